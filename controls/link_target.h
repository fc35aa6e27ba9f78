// What links lead to: web addresses, programs that came with the driver, the demo page.
#pragma once

#include <string>
#include <string_view>

#include "platform/types/basic_types.h"

class IConfigurator;

// Begins with http:// or https://, in any case.
bool IsWebAddress(std::u16string_view text);

// The address as a browser's command line takes it, with http:// in front when it had none. Empty
// for a text with control characters.
std::u16string MakeWebAddress(std::u16string_view text);

// Opens it with the program that is registered for web addresses.
void LaunchUrl(std::u16string_view address);

// The printer's names, as its links need them.
class PrinterLinks {
public:
    explicit PrinterLinks(IConfigurator* configurator);

    void SetDemoPageFile(LPCWSTR path);  // one that doesn't exist counts as none

    // A web address is opened, a program is started with the printer's names; without a target the
    // demo page is printed. False when nothing could be opened.
    bool Follow(HWND owner, const std::u16string& target) const;

private:
    void PrintDemoPage() const;

    std::u16string m_queueName;
    std::u16string m_printerName;
    std::u16string m_programFolder;  // and stem; names are appended
    std::u16string m_demoPage;
    bool m_takesXps = false;
};
