// A setting that is a button on its page, and a dialog behind it.
#pragma once

#include "framework/feature.h"
#include "platform/controls/button.h"

template <class Record>
class CDialogButton : public CFeatureOf<Record> {
public:
    using CFeatureOf<Record>::CFeatureOf;

    int GetHeight(IDevMode*) override { return kHeight; }

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override {
        static constexpr MessageEntry kMap[] = {
            CommandTo<&CDialogButton::OnButton>(kOpen, BN_CLICKED),
        };
        return this->Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
               CFeatureOf<Record>::ProcessWindowMessage(window, message, wParam, lParam, result,
                                                        mapId);
    }

protected:
    static constexpr int kHeight = 14;

    // Whether the user pressed OK, and the record is as he wants it.
    virtual bool Edit(Record& record) = 0;

    std::span<const SettingRow> GetRows() const override {
        static constexpr SettingRow kRows[] = {
            {kOpen, u"*", kButton, {kRight - 92, 0, kRight, kHeight}},
        };
        return kRows;
    }
    void ShowValue(IDevMode*) override {}

private:
    static constexpr BYTE kOpen = 11;

    void OnButton() {
        Record record = this->m_value;
        if (Edit(record)) this->Choose(record);
    }
};
