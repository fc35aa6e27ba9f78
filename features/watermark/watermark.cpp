/*
 * Shows the user's watermarks in a combo box and puts the chosen one into the settings. FillList
 * builds m_watermarks and the box together, so that a row number is also an index, with one extra
 * row at the end for editing. A choice goes from OnChosen to Take, which works out the character
 * set before handing the watermark on. The extra row goes to OnEdit instead, which runs the
 * dialog, rebuilds the list and then takes the result the same way.
 */
#include "features/watermark/watermark.h"

#include <algorithm>

#include "blocks/field_text.h"
#include "features/watermark/watermark_dialog.h"
#include "features/watermark/watermark_list.h"
#include "framework/page_interface.h"
#include "platform/drawing/text_drawing.h"
#include "platform/machine/clock.h"
#include "platform/windows/input.h"
#include "preview/drawing_tools.h"
#include "printer/printer_texts.h"

namespace {

enum : BYTE { kFrame = 11, kCaption, kList };

constexpr DWORD kEchoTime = 100;  // milliseconds

using PreviewFeature::DrawingHolder;
using PreviewFeature::Selection;

bool HasAllGlyphs(HDC context, const std::u16string& text) {
    constexpr WORD kMissing = 0xFFFF;
    std::vector<WORD> glyphs(text.size());
    // With this flag GDI answers 0xFFFF for a character that the font lacks, so a single such
    // index means that the text can't be written in it.
    return GetGlyphIndicesW(context, text.c_str(), static_cast<int>(text.size()), glyphs.data(),
                            GGI_MARK_NONEXISTING_GLYPHS) != GDI_ERROR &&
           std::ranges::find(glyphs, kMissing) == glyphs.end();
}

// That of the watermark's font, or the system's when the font can't write the text.
BYTE ComputeWatermarkCharset(const WatermarkData& watermark, const std::u16string& text) {
    // A new memory context holds the system's stock font, so its metrics have to be read before
    // the watermark's font is selected.
    const HDC context = CreateCompatibleDC(nullptr);
    TEXTMETRICW usual{};
    GetTextMetricsW(context, &usual);
    const std::u16string face(FieldText(watermark.Face));
    const DrawingHolder font(CreateFontW(
        0, 0, 0, 0, watermark.Style & kWatermarkBold ? FW_BOLD : FW_NORMAL,
        (watermark.Style & kWatermarkItalic) != 0, FALSE, FALSE, DEFAULT_CHARSET,
        OUT_TT_ONLY_PRECIS, CLIP_DEFAULT_PRECIS, PROOF_QUALITY, DEFAULT_PITCH, face.c_str()));
    TEXTMETRICW own{};
    bool isWritable = false;
    {
        // The inner block ends the selection before DeleteDC, as a font shouldn't be in use by a
        // context when that goes away.
        const Selection writing(context, font.get());
        GetTextMetricsW(context, &own);
        // Symbol fonts pass without a look at their glyphs, since they don't map ordinary
        // characters and would fail the test.
        isWritable = own.tmCharSet == SYMBOL_CHARSET || HasAllGlyphs(context, text);
    }
    DeleteDC(context);
    return isWritable ? own.tmCharSet : usual.tmCharSet;
}

}  // namespace

std::span<const SettingRow> CFeatureWatermark::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kFrame, u"*", kGroup, {}},
        {kList,
         u"WatermarkCombo",
         kInto<&CFeatureWatermark::m_list>,
         {kColumn, 13, kRight - 6, 27},
         {kCaption, u"WatermarkStatic", 12}},
    };
    return kRows;
}

// The frame shows the feature's name, but has help of its own.
std::u16string CFeatureWatermark::GetControlName(UINT id) const {
    return LocalId(id) == kFrame ? u"WatermarkGroup" : CFeatureOf::GetControlName(id);
}

bool CFeatureWatermark::OnCreate(IDevMode* working) {
    CFeatureOf::OnCreate(working);
    FillList();
    return true;
}

void CFeatureWatermark::FillList() {
    // The row for no watermark is the scratch settings' block with its text emptied, so choosing
    // it keeps the font, colour and angle found there.
    auto none = ReadBlock<WatermarkData>(GetPage()->GetScratchDevMode(), GetFeatureId());
    SetFieldText(none.Text, {});
    m_watermarks = ListWatermarks(GetConfigurator());
    m_watermarks.insert(m_watermarks.begin(), none);

    m_list.ResetContent();
    for (const WatermarkData& watermark : m_watermarks) {
        const std::u16string text = GetWatermarkText(GetConfigurator(), FieldText(watermark.Text));
        // The first row has no text of its own and therefore gets the caption for none.
        m_list.AddItem(text.empty() ? GetItemText(u"WatermarkCombo", u"None") : text, 0);
    }
    // This row has no watermark behind it: its number equals m_watermarks.size(), by which
    // OnChosen and OnHover tell it from the others.
    m_list.AddItem(GetItemText(u"WatermarkCombo", u"Edit"), 0);
}

// A watermark that the list doesn't have, such as another program's, leaves no row chosen.
void CFeatureWatermark::ShowValue(IDevMode*) {
    m_list.SetCurSel(FindWatermark(GetConfigurator(), m_watermarks, m_value));
}

// --- What the user does ---

BOOL CFeatureWatermark::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                             LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CFeatureWatermark::OnChosen>(kList, CBN_SELCHANGE),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeatureOf::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CFeatureWatermark::OnHover(UINT code) {
    const std::size_t row = HIWORD(code);
    if (row < m_watermarks.size()) Hover(m_watermarks[row]);
}

void CFeatureWatermark::OnChosen() {
    // With no row chosen, -1 becomes a huge number here and takes the same way as the last row.
    const auto row = static_cast<std::size_t>(m_list.GetCurSel());
    if (row >= m_watermarks.size()) return OnEdit();
    m_wasEdited = false;
    Take(m_watermarks[row]);
}

void CFeatureWatermark::Take(WatermarkData watermark) {
    const std::u16string text = GetWatermarkPrintText(GetConfigurator(), FieldText(watermark.Text));
    // The character set has to suit the text that gets printed, which can differ from the stored
    // one. Without text the old value stays.
    if (!text.empty()) watermark.CharSet = ComputeWatermarkCharset(watermark, text);
    Choose(watermark);
}

// The list can report its last row once more when the dialog has closed.
void CFeatureWatermark::OnEdit() {
    const DWORD now = GetTickCount();
    // The difference is unsigned, so it holds when the tick count wraps: from 0xFFFFFFF0 to 5 are
    // 21 milliseconds, still an echo.
    const bool isEcho = m_wasEdited && now - m_editTime < kEchoTime;
    m_editTime = now;
    if (isEcho) return ShowValue(nullptr);

    WatermarkData chosen = m_value;
    const bool isChosen =
        CWatermarkDlg(GetConfigurator(), m_watermarks, chosen, *GetWorkingDevMode()).Run();
    // The list is read anew even after a cancel. This clears the box, so ShowValue must follow to
    // select a row again.
    FillList();
    if (isChosen) Take(chosen);
    ShowValue(nullptr);
    // Taken again at the end, because the dialog usually stays open for far longer than kEchoTime.
    m_editTime = GetTickCount();
    m_wasEdited = true;
}
