// What features and dialogs have in common: controls made from a table, known by small ids, with
// texts, tips and help from one description.
#pragma once

#include <initializer_list>
#include <span>

#include "framework/setting_rows.h"
#include "printer/feature_description.h"

class CControlOwner : public CFeatureDescriptor {
public:
    using CFeatureDescriptor::CFeatureDescriptor;

    // Under which a control's help stands: its name in the table, else the thing's own.
    virtual std::u16string GetControlName(UINT id) const;

protected:
    virtual std::span<const SettingRow> GetRows() const { return {}; }
    // Rows that the model doesn't need aren't made.
    virtual bool HasRow(BYTE) const { return true; }

    virtual IToolTipSupport* GetToolTips() = 0;
    virtual UINT GetFirstId() const { return 0; }  // what all ids of the controls have in common

    // Places are pixels of the controls' window.
    virtual void CreateRows(const RECT& area);
    HWND CreateRow(const SettingRow& row, const RECT& area);
    // For a place that a table can't tell; the row's own, and its caption, don't count then.
    HWND CreateRowAt(const SettingRow& row, const RECT& rect);

    ControlParent GetControlParent();
    ControlDesc DescribeRow(LPCWSTR name) const;
    HWND GetControl(BYTE id) const;
    void ShowControl(BYTE id, bool show) const;
    // Tells over controls that can't be used why that is; an empty text takes it back. The first
    // one's id stands for them all.
    void ExplainControls(std::initializer_list<BYTE> ids, const std::u16string& text);
    void ShowHelpOf(UINT id) { ShowHelpOf(GetControlName(id)); }
    void ShowHelpOf(std::u16string_view control);  // without a topic of its own, the thing's

    // Of fields, in dialog units from the window's left. Pages with boxes that lock their settings
    // have it further to the right.
    virtual int GetColumn() const;
    static constexpr int kUsualColumn = 106;
    int DLUToPixelsX(int units) const;
    int DLUToPixelsY(int units) const;
    SIZE DLUToPixels(SIZE units) const;
    RECT DLURectToPixels(RECT units) const;

private:
    std::u16string GetFullName(std::u16string_view name) const;
    RECT PlaceOf(const Place& place, const RECT& area) const;
};
