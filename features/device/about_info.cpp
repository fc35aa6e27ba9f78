#include "features/device/about_info.h"

#include "interfaces/configurator_interface.h"
#include "platform/text/wide_text.h"
#include "platform/window_library/control_wrappers.h"

namespace {

enum : BYTE { kPrinter = 11, kVersion, kNotice };

// "2026-01-31", with whatever stands between the numbers. Empty for a text that is no day.
std::u16string FormatBuildDate(IConfigurator* configurator, const std::u16string& text) {
    if (!configurator || text.size() < 10) return {};
    const auto read = [&](int at, int length) {
        return static_cast<WORD>(_wtoi(text.substr(at, length).c_str()));
    };
    const WORD year = read(0, 4);
    const WORD month = read(5, 2);
    const WORD day = read(8, 2);
    DWORD length = 0;
    if (year == 0 || month == 0 || day == 0 ||
        !configurator->FormatDate(year, month, day, nullptr, &length))
        return {};
    std::u16string date(length, u'\0');
    if (!configurator->FormatDate(year, month, day, date.data(), &length)) return {};
    return date.c_str();
}

}  // namespace

std::u16string DescribeVersion(const CFeatureDescriptor& texts) {
    const std::u16string version = texts.GetControlText(u"AboutDriverVersion");
    const std::u16string date =
        FormatBuildDate(texts.GetConfigurator(), texts.GetControlText(u"AboutBuildDate"));
    return date.empty() ? version : version + u" (" + date + u")";
}

std::span<const SettingRow> CFeatureAboutInfo::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kPrinter, u"AboutPrinterName", kText, {0, 0, kRight, 8}},
        {kVersion, u"AboutDriverVersion", kText, {0, 8, kRight, 16}},
        {kNotice, u"AboutCopyright", kText, {0, 16, kRight, 32}},
    };
    return kRows;
}

bool CFeatureAboutInfo::OnCreate(IDevMode* working) {
    CAboutFeature::OnCreate(working);
    SetWindowTextW(GetControl(kVersion), DescribeVersion(*this).c_str());
    for (const BYTE id : {kPrinter, kVersion, kNotice}) AddWindowStyle(GetControl(id), SS_RIGHT);
    return true;
}
