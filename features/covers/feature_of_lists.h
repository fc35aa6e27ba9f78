// Base of features that are a frame with lists in it, one below the other, each for one word of the
// setting. A feature names its lists (GetRows), says what each of them chooses (GetField), and
// which ones the model doesn't need (HasRow).
#pragma once

#include <cstddef>

#include "controls/combo_box.h"
#include "core/arrays.h"
#include "framework/feature.h"
#include "platform/windows/input.h"
#include "printer/feature_names.h"
#include "printer/printer_texts.h"

struct ListField {
    std::size_t offset;     // of the word in the record
    DWORD options;          // by this id the settings offer values and try them
    CapabilityType naming;  // the setting that gives the values their names
    bool hasNone = false;   // a first row for 0, which stands in the description
};

template <class Record>
class CFeatureOfLists : public CFeatureOf<Record> {
    using Base = CFeatureOf<Record>;

public:
    using Base::Base;

    int GetHeight(IDevMode*) override {
        int height = kFrameTop + kFrameMargin - kGap;
        for (const SettingRow& row : this->GetRows())
            if (IsList(row)) height += kRowHeight + kGap;
        return height;
    }

    bool UpdateState(IDevMode* settings) override {
        const bool hasChanged = Base::UpdateState(settings);
        if (this->GetState() == kStateEnabled)
            ForEachList([this](BYTE id) {
                EnableWindow(this->GetControl(CaptionId(id)), IsUsed(id));
                EnableWindow(this->GetControl(id), IsUsed(id));
            });
        return hasChanged;
    }

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override {
        static constexpr MessageEntry kMap[] = {
            CommandRangeTo<&CFeatureOfLists::OnDropDown>(kFirstList, kLastList, CBN_DROPDOWN),
            CommandRangeTo<&CFeatureOfLists::OnSelectionChanged>(kFirstList, kLastList,
                                                                 CBN_SELCHANGE),
        };
        return this->Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
               Base::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
    }

protected:
    using Base::m_value;

    // Each list has the id of its caption and one more.
    static constexpr BYTE kFrame = 11;
    static constexpr BYTE kFirstList = 13;
    static constexpr int kMostLists = 5;
    static constexpr BYTE ListId(int index) { return static_cast<BYTE>(kFirstList + 2 * index); }
    static constexpr BYTE CaptionId(BYTE list) { return static_cast<BYTE>(list - 1); }

    // Rows for the feature's table.
    static constexpr SettingRow FrameRow() { return {kFrame, u"*", kGroup}; }
    static constexpr SettingRow ListRow(BYTE id, LPCWSTR caption, LPCWSTR list) {
        return {id,
                list,
                MakeList,
                {kColumn, 0, kRight - kFrameMargin, kRowHeight},
                {CaptionId(id), caption, kCaptionLeft}};
    }

    virtual ListField GetField(BYTE id) const = 0;
    // Whether the list means anything beside what the others say.
    virtual bool IsUsed(BYTE) const { return true; }
    // The user has chosen in this list; the record holds it.
    virtual void OnChosen(BYTE, Record&) {}

    template <class Action>
    void ForEachList(Action action) const {
        for (const SettingRow& row : this->GetRows())
            if (IsList(row)) action(row.id);
    }

    void CreateRows(const RECT& area) override {
        RECT place = area;
        place.top += this->DLUToPixelsY(kFrameTop);
        for (const SettingRow& row : this->GetRows()) {
            if (row.id == kFrame) this->CreateRow(row, area);
            if (!IsList(row)) continue;
            this->CreateRow(row, place);
            place.top += this->DLUToPixelsY(kRowHeight) + this->DLUToPixelsY(kGap);
        }
    }

    bool OnCreate(IDevMode* working) override {
        Base::OnCreate(working);
        ForEachList([&](BYTE id) { FillList(id, working); });
        return true;
    }

    void ShowValue(IDevMode*) override {
        ForEachList([this](BYTE id) {
            GetList(id).SelectItemByData(WordOf(m_value, id));
            UpdateMark(id);
        });
    }

private:
    static constexpr BYTE kLastList = ListId(kMostLists - 1);
    // Dialog units.
    static constexpr int kCaptionLeft = 12;
    static constexpr int kRowHeight = 14;
    static constexpr int kGap = 5;

    static HWND MakeList(CControlOwner& owner, const ControlParent& parent,
                         const ControlDesc& description, const RECT& rect, UINT id) {
        auto& feature = static_cast<CFeatureOfLists&>(owner);
        return feature.GetList(Base::LocalId(id)).Create(parent, description, rect, id);
    }

    bool IsList(const SettingRow& row) const { return row.id != kFrame && this->HasRow(row.id); }
    CFComboBox& GetList(BYTE id) { return m_lists[(id - kFirstList) / 2]; }
    const CFComboBox& GetList(BYTE id) const { return m_lists[(id - kFirstList) / 2]; }

    WORD& WordOf(Record& record, BYTE id) const {
        return *reinterpret_cast<WORD*>(reinterpret_cast<BYTE*>(&record) + GetField(id).offset);
    }

    void FillList(BYTE id, IDevMode* working) {
        const ListField field = GetField(id);
        CCoreArrayEx<std::int64_t> values;
        if (!working || working->GetVisibleOptions(field.options, &values) == 0) return;
        CFComboBox& list = GetList(id);
        if (field.hasNone) list.AddItem(this->GetItemText(this->GetControlName(id), u"None"), 0);
        const LPCWSTR naming = FeatureIdNameMap::GetName(field.naming);
        for (const LONGLONG value : values)
            list.AddItem(GetValueText(this->GetConfigurator(), naming, value), value);
    }

    void UpdateMark(BYTE id) {
        GetList(id).UpdateSelectedItemState(this->GetWorkingDevMode(), GetField(id).options);
    }

    void OnDropDown(WORD, WORD id, HWND) {
        const BYTE list = Base::LocalId(id);
        GetList(list).UpdateAllItemStates(this->GetWorkingDevMode(), GetField(list).options);
    }

    void OnSelectionChanged(WORD, WORD id, HWND) {
        const BYTE list = Base::LocalId(id);
        Record value = m_value;
        WordOf(value, list) = GetSelectedWord(GetList(list));
        OnChosen(list, value);
        this->Choose(value);
        UpdateMark(list);
    }

    CFComboBox m_lists[kMostLists];
};
