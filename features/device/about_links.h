// Links to the maker's services, and to the page that shows what the printer can do.
#pragma once

#include <memory>
#include <vector>

#include "controls/hyperlink.h"
#include "features/device/about_feature.h"

class ConfigItem;

class CFeatureAboutService : public CAboutFeature {
public:
    using CAboutFeature::CAboutFeature;

    int GetHeight(IDevMode* working) override;
    void EnableControls(bool enable) override;
    std::u16string GetControlName(UINT id) const override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool OnCreate(IDevMode* working) override;

private:
    void AddLink(const ConfigItem& item, const RECT& place, UINT id);
    void OfferDemoPage(CHyperLinkBase& link, const RECT& place, UINT id);

    std::vector<std::unique_ptr<CHyperLinkBase>> m_links;
    std::vector<HWND> m_deadLinks;  // to a demo page that isn't there
};
