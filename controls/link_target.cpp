#include "controls/link_target.h"

#include <algorithm>

#include "core/registry.h"
#include "interfaces/configurator_interface.h"
#include "platform/files/file_access.h"
#include "platform/programs/process_start.h"
#include "platform/programs/shell_start.h"
#include "platform/spooler/print_jobs.h"
#include "platform/spooler/printer_queues.h"
#include "platform/text/wide_format.h"
#include "platform/text/wide_text.h"
#include "platform/values/registry.h"
#include "printer/controller_program.h"

namespace {

bool BeginsWith(std::u16string_view text, std::u16string_view beginning) {
    return EqualNoCase(text.substr(0, beginning.size()), beginning);
}

bool IsControlCharacter(WCHAR unit) {
    return !iswprint(unit);
}

bool NamesProgram(std::u16string target) {
    CharLowerW(target.data());
    const auto place = target.find(u".exe");
    return place != target.npos && place > 0;
}

// An address of the newest kind may name a network card behind a percent sign, which a browser
// doesn't understand: "[fe80::1%12]".
std::u16string_view FindCardName(std::u16string_view address) {
    const auto percent = address.find(u'%');
    if (percent == address.npos) return {};
    const auto bracket = address.substr(0, percent).find_last_of(u"[]");
    const bool isInside = bracket != address.npos && address[bracket] == u'[';
    return isInside ? address.substr(percent) : std::u16string_view();
}

// "C:\Browser\browser.exe" "%1"
std::u16string ReadBrowserCommand() {
    HKEY key = nullptr;
    if (RegOpenKeyExW(HKEY_CLASSES_ROOT, u"http\\shell\\open\\command", 0, KEY_READ, &key) !=
        ERROR_SUCCESS)
        return {};
    const std::u16string command = ReadRegistryText(key, u"");
    RegCloseKey(key);
    return command;
}

bool Open(HWND owner, const std::u16string& file, const std::u16string& parameters = {}) {
    const HINSTANCE answer =
        ShellExecuteW(owner, u"open", file.c_str(),
                      parameters.empty() ? nullptr : parameters.c_str(), nullptr, SW_SHOWNORMAL);
    return reinterpret_cast<LONG_PTR>(answer) > 32;
}

}  // namespace

bool IsWebAddress(std::u16string_view text) {
    return BeginsWith(text, u"http://") || BeginsWith(text, u"https://");
}

std::u16string MakeWebAddress(std::u16string_view text) {
    if (text.empty() || std::ranges::any_of(text, IsControlCharacter)) return {};
    std::u16string address = IsWebAddress(text) ? u"" : u"http://";
    const std::u16string_view cardName = FindCardName(text);
    text.remove_suffix(cardName.size());
    for (const WCHAR unit : text) {
        if (unit == u'"')
            address += u"%22";
        else if (unit == u' ')
            address += u"%20";
        else
            address += unit;
    }
    return cardName.empty() ? address : address + u']';
}

void LaunchUrl(std::u16string_view text) {
    const std::u16string address = MakeWebAddress(text);
    std::u16string command = ReadBrowserCommand();
    if (address.empty() || command.empty()) return;
    constexpr std::u16string_view kAddressPlace = u"\"%1\"";
    const auto place = command.find(kAddressPlace);
    if (place == command.npos)
        command += u' ' + address;
    else
        command.replace(place + 1, 2, address);
    STARTUPINFOW startup{};
    startup.cb = sizeof startup;
    PROCESS_INFORMATION started{};
    if (!CreateProcessW(nullptr, command.data(), nullptr, nullptr, FALSE, 0, nullptr, nullptr,
                        &startup, &started))
        return;
    CloseHandle(started.hProcess);
    CloseHandle(started.hThread);
}

PrinterLinks::PrinterLinks(IConfigurator* configurator) {
    if (!configurator) return;
    m_queueName = configurator->GetQueueName();
    m_printerName = configurator->GetPrinterName();
    m_programFolder = configurator->GetModulePrefix();
    m_takesXps = configurator->UseXpsPassThrough();
}

void PrinterLinks::SetDemoPageFile(LPCWSTR path) {
    m_demoPage = path && PathFileExistsW(path) ? path : u"";
}

bool PrinterLinks::Follow(HWND owner, const std::u16string& target) const {
    if (target.empty()) {
        PrintDemoPage();
        return true;
    }
    if (!IsWebAddress(target) && NamesProgram(target))
        return Open(owner, m_programFolder + target,
                    QuoteArgument(m_printerName) + u' ' + QuoteArgument(m_queueName));
    return Open(owner, target) ||
           Open(owner, u"rundll32.exe", u"url.dll,FileProtocolHandler " + target);
}

// Read first, and opened with the rights that every user has: a file that can't be read leaves no
// empty job behind.
void PrinterLinks::PrintDemoPage() const {
    if (m_demoPage.empty()) return;
    const auto page = ReadWholeFile(m_demoPage.c_str());
    if (!page || page->empty()) return;
    PRINTER_DEFAULTSW access{nullptr, nullptr, PRINTER_ACCESS_USE};
    HANDLE printer = nullptr;
    if (!OpenPrinterW(m_queueName.c_str(), &printer, &access)) return;
    std::u16string name = u"Demo page";
    std::u16string dataType = m_takesXps ? u"XPS_PASS" : u"RAW";
    DOC_INFO_1W document{name.data(), nullptr, dataType.data()};
    if (StartDocPrinterW(printer, 1, reinterpret_cast<BYTE*>(&document))) {
        DWORD written = 0;
        WritePrinter(printer, page->data(), static_cast<DWORD>(page->size()), &written);
        EndDocPrinter(printer);
    }
    ClosePrinter(printer);
}
