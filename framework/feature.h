// Base of the page parts of features. A feature is made of
//   - its controls (GetRows, OnCreate) and its height,
//   - the way of its value between them and the settings (LoadFromSettings, SaveToSettings), for
//     which most derive from CFeatureOf,
//   - a message map that calls ReportChange when the user has chosen.
#pragma once

#include <cstring>

#include "blocks/block_access.h"
#include "framework/control_owner.h"
#include "framework/feature_interface.h"
#include "platform/window_library/message_map.h"

class CFeature : public IFeature, public CMessageMap, public CControlOwner {
public:
    CFeature(IConfigurator* configurator, DWORD featureId);

    // As the data part of the feature words it.
    std::u16string Compare(IDevMode* first, IDevMode* second) override;

    bool Create(HWND parent, IXMLDOMNode* node, const RECT& rect, IDevMode* working,
                IFeaturePage* page, BYTE index) override;
    BYTE GetIndex() const override { return m_index; }
    void GetFeatureName(std::u16string& name) override { name = GetID(); }
    int GetWidth(IDevMode*) override { return 250; }
    CapabilityType GetFeatureId() const override { return m_featureId; }

    bool UpdateFromSettings(IDevMode*) override { return true; }
    bool SaveHoverToSettings(IDevMode*) override { return false; }
    bool ReplaceUnoffered(IDevMode*) override { return false; }

    void EnableControls(bool enable) override;
    void ShowControls(bool show) override;
    bool UpdateState(IDevMode* settings) override;
    void GetRect(RECT& rect) override;  // where the page has scrolled it
    void AttachToPage(IFeaturePage* page) override;
    bool Apply() override { return true; }
    void OnHelp(HELPINFO* info) override;

    // Help, and notifications back to the control that sent them. Maps of features end here.
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

    // The name in the description, else that of the feature id.
    std::u16string GetID() const override;
    HWND GetOwnerWindow() const override { return m_parent; }
    IFeaturePage* GetPage() const { return m_page; }  // null before Create

protected:
    // Makes the controls of the table. Features that override it go on from there: they fill lists,
    // set ranges, add what no table can tell.
    virtual bool OnCreate(IDevMode* working);
    const RECT& GetArea() const { return m_rect; }  // in pixels of the page

    // Ids in the maps of features are those of the table, without the feature's index.
    BOOL Dispatch(std::span<const MessageEntry> map, HWND window, UINT message, WPARAM wParam,
                  LPARAM lParam, LRESULT& result, DWORD mapId);
    static constexpr BYTE LocalId(UINT id) { return static_cast<BYTE>(id); }

    IToolTipSupport* GetToolTips() override;
    UINT GetFirstId() const override { return UINT{m_index} << 8; }

    bool HasModelFlag(std::u16string_view attribute) const;
    IDevMode* GetWorkingDevMode() const;
    DWORD GetState() const { return m_state; }  // kState…, 0 before the first UpdateState

    void ReportChange();  // the user has chosen
    void ReportHover();   // the mouse rests on a value, or has left it
    // After paper or stapling changed: staples may land on the wrong edge.
    void ShowStaplePositionWarning();

    // Passed on when the settings are asked for the state.
    DWORD m_skippedChecks = kAllChecks;

private:
    std::vector<HWND> GetControls() const;

    const CapabilityType m_featureId;
    IFeaturePage* m_page = nullptr;
    HWND m_parent = nullptr;
    RECT m_rect{};
    BYTE m_index = 0;
    DWORD m_state = 0;
};

// A feature whose setting is one record, such as a WORD or a ColorModeData.
template <class Record>
class CFeatureOf : public CFeature {
public:
    using CFeature::CFeature;

    bool LoadFromSettings(IDevMode* settings) override {
        if (!settings) return false;
        m_value = m_hovered = FitToOffer(ReadBlock<Record>(settings, GetFeatureId()), settings);
        ShowValue(settings);
        return true;
    }
    bool SaveToSettings(IDevMode* settings) override {
        return WriteBlock(settings, GetFeatureId(), m_value);
    }
    bool SaveHoverToSettings(IDevMode* settings) override {
        return WriteBlock(settings, GetFeatureId(), m_hovered);
    }
    bool ReplaceUnoffered(IDevMode* settings) override {
        Record stored;
        if (!ReadBlock(settings, GetFeatureId(), stored)) return false;
        const Record offered = FitToOffer(stored, settings);
        return std::memcmp(&offered, &stored, sizeof stored) != 0 &&
               WriteBlock(settings, GetFeatureId(), offered);
    }

protected:
    // The value as the controls can show it. It must do without them: their page may never open.
    virtual Record FitToOffer(Record value, IDevMode*) const { return value; }
    virtual void ShowValue(IDevMode* settings) = 0;  // m_value, in the controls

    void Choose(const Record& value) {
        m_value = m_hovered = value;
        ReportChange();
    }
    void Hover(const Record& value) {
        m_hovered = value;
        ReportHover();
    }

    Record m_value{};
    Record m_hovered{};  // the value under the mouse; without one, m_value
};
