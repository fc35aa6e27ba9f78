// Base of the features that show their setting as a picture beside radio buttons. While the mouse
// rests on a control, the picture blinks with what a click would give.
//
// The buttons choose the first field of the record. A feature says which picture a value has. When
// its record holds more, it adds rows, the height that they need, and what a click on them gives.
#pragma once

#include <cstring>

#include "controls/control_interfaces.h"
#include "framework/feature.h"
#include "framework/picture_column.h"

// From the number of a picture of pages to that of the same pages mirrored.
inline constexpr WORD kMirroredPictureStep = 500;

template <class Record>
class CPictureFeature : public CFeatureOf<Record>, public CHoverHandler {
    using Base = CFeatureOf<Record>;

public:
    using Base::Base;

    int GetHeight(IDevMode* working) override {
        if (!working) return 0;
        const int height = PictureColumn::GetHeight(GetChoices(working).size(), GetRowsHeight());
        return HasFrame() ? kFrameTop + height + kFrameMargin : height;
    }

    bool UpdateState(IDevMode* settings) override {
        if (!settings) return false;
        const bool hasChanged = Base::UpdateState(settings);
        UpdateControls(settings);
        ShowValue(settings);
        return hasChanged;
    }

    std::u16string GetControlName(UINT id) const override {
        const std::u16string choice = m_column.GetName(id);
        return choice.empty() ? Base::GetControlName(id) : choice;
    }

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override {
        static constexpr MessageEntry kMap[] = {
            CommandRangeTo<&CPictureFeature::OnClicked>(kPicture, 0xFF, BN_CLICKED),
        };
        return this->Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
               Base::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
    }

    void OnHover(UINT code) override {
        const Record value = GetOffered(LOWORD(code), HIWORD(code));
        this->Hover(value);
        if (GetPicture(value) != GetPicture(m_value)) m_column.Blink(GetPicture(value));
    }
    void OnHoverLeave(UINT) override {
        this->Hover(m_value);
        m_column.Show(m_picture);
    }

protected:
    using Base::m_value;

    // The first id for rows of the feature's own.
    static constexpr BYTE kFirstRow = 64;

    virtual bool HasFrame() const { return true; }
    virtual std::vector<PictureColumn::Choice> GetChoices(IDevMode* working) const {
        return DescribeChoices(*this, this->GetFeatureId(), working);
    }
    virtual int GetRowsHeight() const { return 0; }          // below the buttons, gaps included
    virtual WORD GetPicture(const Record& value) const = 0;  // 0: none

    // What a click on a control, or on that row of its list, gives.
    virtual Record GetOffered(UINT id, [[maybe_unused]] int row) const {
        Record value = m_value;
        if (const auto choice = m_column.GetOffered(id)) ChoiceOf(value) = *choice;
        return value;
    }

    // Which controls are free when the feature is.
    virtual void UpdateControls(IDevMode* settings) {
        m_column.UpdateStates(settings, this->GetFeatureId(), this->GetState(), this->GetToolTips(),
                              *this);
    }

    void ShowValue(IDevMode*) override {
        m_column.Select(ChoiceOf(m_value));
        if (m_column.Find(ChoiceOf(m_value)) >= 0) m_picture = GetPicture(m_value);
        m_column.Show(m_picture);
    }

    virtual void OnClicked(WORD, WORD id, HWND) { Take(GetOffered(id, 0)); }
    void Take(const Record& value) {
        if (std::memcmp(&value, &m_value, sizeof(Record)) == 0) return;
        m_value = value;
        ShowValue(this->GetWorkingDevMode());
        this->Choose(value);
    }

    bool OnCreate(IDevMode* working) override {
        static constexpr SettingRow kFrameRow{kFrame, u"*", kGroup, {}};
        RECT area = this->GetArea();
        if (HasFrame()) {
            this->CreateRow(kFrameRow, area);
            area.top += this->DLUToPixelsY(kFrameTop);
            area.right -= this->DLUToPixelsX(kFrameMargin);
        } else {
            // The picture then stands a little further from the buttons.
            area.left -= this->DLUToPixelsX(2 * kFrameMargin);
        }
        const ControlDesc picture =
            HasFrame() ? this->GetDescription() : this->GetFirstControlDesc();
        m_column.Create({.parent = this->GetControlParent(),
                         .tip = picture.tooltip,
                         .area = area,
                         .column = this->DLUToPixelsX(this->GetColumn()),
                         .firstId = this->GetFirstId() | kPicture,
                         .hoverHandler = this},
                        GetChoices(working));
        return Base::OnCreate(working);
    }

    PictureColumn m_column;

private:
    enum : BYTE { kFrame = 11, kPicture };

    static WORD& ChoiceOf(Record& value) { return reinterpret_cast<WORD&>(value); }

    WORD m_picture = 0;  // of the last value that had a button
};
