// Base of the dialogs for accounting, held and stored jobs. What is chosen in them decides which of
// their controls are needed, and which of those can be used.
#pragma once

#include <initializer_list>

#include "framework/control_set.h"
#include "framework/feature_dialog.h"

class CEditHandler;
class CParseEdit;

class CJobDialog : public CFeatureDialog {
protected:
    // These controls stand side by side, each in the middle of the line's height. A
    // frame is a line by itself, before the first one inside; kFrameEnd follows the last one.
    struct Line {
        ControlSet controls;
        SHORT gap = 5;  // to the line above, in dialog units
    };
    static constexpr Line kFrameEnd = {{}, 6};

    CJobDialog(IConfigurator* configurator, std::u16string_view id)
        : CFeatureDialog(configurator, id) {}

    // Each line stands below the one before. Without lines, rows stand where their table says.
    virtual std::span<const Line> GetLines() const { return {}; }
    // Lines that aren't needed leave no gap, unless the dialog keeps their places.
    virtual bool KeepsPlaces() const { return false; }
    int GetLinesHeight() const;

    virtual bool IsNeeded(BYTE id) const = 0;
    virtual bool IsUsable(BYTE id) const = 0;
    virtual void UpdateControls();

    void CreateRows(const RECT& area) override;

    // A moment in two pickers, one for the date and one for the time.
    void ShowTime(BYTE date, BYTE time, const SYSTEMTIME& moment) const;
    void ReadTime(BYTE date, BYTE time, SYSTEMTIME& moment) const;

    // --- What may be typed ---
    // The edit explains a refusal by the messages that begin with `balloon`.
    void SetRules(CParseEdit& edit, int mostCharacters,
                  std::initializer_list<const CEditHandler*> rules, std::u16string_view balloon);
    // A text such as "4 to 8 digits", from the description of another control.
    void ShowHint(BYTE id, std::u16string_view control, int least, int most);
    // Whether the edit is locked and still has the stored text: OK takes that as it is, since the
    // user couldn't correct it. What was typed before the edit was locked has to pass the checks.
    bool IsSettled(BYTE edit, std::u16string_view stored) const;
    // For OnOK: false.
    bool Refuse(const std::u16string& text, const std::u16string& title) const;

private:
    struct PlacedLine {
        const Line* line;
        int top;  // dialog units
        int height;
    };
    std::vector<PlacedLine> PlaceLines() const;
    std::vector<const SettingRow*> GetRowsOf(const Line& line) const;
    void MoveLine(const PlacedLine& placed, int areaTop) const;
};
