// Controls of a page that belong to no feature.
#pragma once

#include "controls/hover_buttons.h"
#include "printer/feature_description.h"

class CPage;

class CPageControl {
public:
    // The index among the page's items is the id of its window; the name is the key of its texts.
    CPageControl(CPage& page, std::u16string_view name, BYTE index)
        : m_page(page), m_name(name), m_index(index) {}
    virtual ~CPageControl() = default;
    CPageControl(const CPageControl&) = delete;
    CPageControl& operator=(const CPageControl&) = delete;

    BYTE GetIndex() const { return m_index; }
    virtual SIZE GetSize() const = 0;            // in dialog units
    virtual void Create(const RECT& place) = 0;  // in pixels of the page
    virtual void UpdateState() {}                // the settings have changed
    virtual void OnClicked() = 0;
    virtual std::u16string_view GetPopupId() const { return {}; }  // of the popup that it opens

protected:
    CPage& GetPage() const { return m_page; }
    const std::u16string& GetName() const { return m_name; }
    // Empty when the page has no such text.
    std::u16string LoadText(std::u16string_view kind) const;
    ControlDesc GetDescription() const;
    // A disabled control can't have a tip, so the page explains over its place.
    void Enable(HWND control, bool enable) const;

private:
    CPage& m_page;
    const std::u16string m_name;
    const BYTE m_index;
};

// Lets the sheet open with this page.
class CStartupCheckbox final : public CPageControl {
public:
    using CPageControl::CPageControl;

    SIZE GetSize() const override { return {153, 10}; }
    void Create(const RECT& place) override;
    void UpdateState() override;
    void OnClicked() override;

private:
    CFCheckBox m_checkBox;
};
