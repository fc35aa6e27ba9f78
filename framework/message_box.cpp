/*
 * Shows a text with an optional picture in a modal box with an OK button, and picks the texts and
 * the picture for staple position warnings. Show plans the height for one line of text;
 * OnInitDialog then measures the real text, moves the picture by the difference and grows the box
 * by as much. ShowStaplePositionBox looks the warning up in a table and shows nothing for a value
 * that isn't there.
 */
#include "framework/message_box.h"

#include "controls/dialog_units.h"
#include "controls/fitted_text.h"
#include "interfaces/dev_mode_interface.h"
#include "printer/printer_texts.h"

namespace {

constexpr BYTE kTextId = 11;
constexpr BYTE kIconId = 12;

// Dialog units; the picture has 64 pixels.
constexpr int kWidth = 250;
constexpr int kGap = 3;
constexpr int kLineHeight = 8;
constexpr int kIconMargin = 5;
constexpr int kIconSize = 64;

// With the first key, the texts are looked up as StaplePositionWarningLefTextLine1,
// StaplePositionWarningLefTextLine2 and StaplePositionWarningLefCaption.
constexpr struct {
    DWORD warning;
    std::u16string_view key;  // begins the keys of the texts
    WORD picture;
} kStapleWarnings[] = {
    {kLongEdgeFeedWarning, u"StaplePositionWarningLef", 4328},
    {kShortEdgeFeedWarning, u"StaplePositionWarningSef", 4329},
};

}  // namespace

CFMessageBox::CFMessageBox(IConfigurator* configurator, std::u16string text, std::u16string caption,
                           WORD picture)
    : CFeatureDialog(configurator),
      m_text(std::move(text)),
      m_caption(std::move(caption)),
      m_picture(picture) {}

void CFMessageBox::Show(HWND parent) {
    int height = kGap + kLineHeight;
    if (m_picture) height += PixelsToDLUY(nullptr, kIconSize) + 2 * kIconMargin;
    DoModal({kWidth, height}, parent, DialogButtons::Ok);
}

bool CFMessageBox::OnInitDialog() {
    CFeatureDialog::OnInitDialog();
    SetTitle(m_caption);
    const RECT content = GetContentRect();
    RECT place = content;
    place.top += DLUToPixelsY(kGap);
    place.bottom = place.top + DLUToPixelsY(kLineHeight);
    const HWND text = CreateControl(ControlKind::StaticText, GetControlParent(), {.text = m_text},
                                    place, kTextId);
    // One line is planned; what the text needs beyond it makes the box higher.
    const int more = -FitTextHeight(text, m_text.c_str(), true);
    if (m_picture) {
        // Centred in the content: if that spans 0 to 400 pixels, the picture spans 168 to 232.
        const int left = (content.left + content.right - kIconSize) / 2;
        // Starts from the text's new bottom, as more is positive when the text outgrew its line.
        // Both margins that Show planned lie above the picture.
        const int top = place.bottom + more + 2 * DLUToPixelsY(kIconMargin);
        m_icon.Create(GetControlParent(), {}, {left, top, left + kIconSize, top + kIconSize},
                      kIconId);
        m_icon.SetIcon(LoadIconImage(m_picture, IconStore::Module));
    }
    GrowBy(more);
    return true;
}

void ShowStaplePositionBox(IConfigurator* configurator, DWORD warning, HWND parent) {
    for (const auto& known : kStapleWarnings) {
        if (known.warning != warning) continue;
        const auto find = [&](std::u16string_view end) {
            return FindUiText(configurator, {}, std::u16string(known.key).append(end));
        };
        std::u16string text = find(u"TextLine1");
        const std::u16string secondLine = find(u"TextLine2");
        // The second line is optional; without it no line break is left at the end.
        if (!secondLine.empty()) text += u'\n' + secondLine;
        CFMessageBox(configurator, text, find(u"Caption"), known.picture).Show(parent);
    }
}
