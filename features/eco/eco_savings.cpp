/*
 * Builds a panel of three lines, each with an icon, two labels, a percentage and an arrow, and
 * keeps the percentages in step with the settings. OnCreate must run first: it takes the model's
 * parameters, places the lines inside the frame from GetRows and then chooses the fonts. After
 * that UpdateState calls LoadFromSettings, which passes the results of EstimateSavings to
 * ShowFigure. Controls are found by the first id of their line plus a Part, and OnColor uses the
 * same ids to colour figures and separators.
 */
#include "features/eco/eco_savings.h"

#include <algorithm>

#include "controls/dialog_units.h"
#include "features/eco/savings_estimate.h"
#include "interfaces/configurator_interface.h"
#include "platform/drawing/pens_and_brushes.h"
#include "platform/drawing/regions.h"
#include "platform/drawing/text_drawing.h"
#include "platform/text/wide_format.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/window_place.h"

namespace {

// Dialog units.
constexpr int kFrameLeft = 12;
constexpr int kLineGap = 3;
constexpr int kTextGap = 5;
constexpr int kFootnoteHeight = 16;

// Pixels: the icons have one size at every resolution.
constexpr int kLineHeight = 45;
constexpr int kFigureWidth = 64;
// The largest size to try: FitFonts goes down from here until the labels fit.
constexpr int kTextSize = 21;
constexpr int kFigureSize = 25;

constexpr COLORREF kSavingColor = RGB(59, 154, 1);
constexpr COLORREF kSeparatorColor = RGB(228, 228, 228);
constexpr WORD kArrowIcon = 336;

// Rows in their order on the screen. OnCreate reaches them by index up to kLineCount, so another
// row needs a higher count, five ids of its own and one more separator id.
constexpr struct {
    BYTE firstId;
    WORD icon;
    LPCWSTR label;
} kLines[] = {
    {CFeatureEcoSimulation::kCarbonDioxide, 333, u"CoStatic"},
    {CFeatureEcoSimulation::kEnergy, 335, u"EnergyStatic"},
    {CFeatureEcoSimulation::kPaper, 334, u"PaperStatic"},
};

// One line, in the middle of its height.
constexpr ControlStyle kLineOfText{u"STATIC", WS_CHILD | WS_VISIBLE | SS_CENTERIMAGE,
                                   WS_EX_NOPARENTNOTIFY};

}  // namespace

// Lines are given in pixels and have to be converted, while the gaps and margins are dialog units
// already. The sum has to agree with the steps in OnCreate and with the 21 units (16 + 5) that
// GetRows leaves below the frame.
int CFeatureEcoSimulation::GetHeight(IDevMode*) {
    const int lines = kLineCount * PixelsToDLUY(GetOwnerWindow(), kLineHeight);
    return lines + kFrameTop + (kLineCount - 1) * kLineGap + kFrameMargin + kTextGap +
           kFootnoteHeight;
}

// --- Controls ---

std::span<const SettingRow> CFeatureEcoSimulation::GetRows() const {
    // Counted from the bottom, so that the frame takes whatever height is left above the footnote.
    static constexpr Edge kFootnoteTop = kBottom - kFootnoteHeight;
    static constexpr SettingRow kRows[] = {
        {kFrame, u"*", kGroup, {0, 0, kRight, kBottom - (kFootnoteHeight + kTextGap)}},
        {kFootnote, u"Footnote", kText, {kTextGap, kFootnoteTop, kRight - kTextGap, kBottom}},
    };
    return kRows;
}

bool CFeatureEcoSimulation::OnCreate(IDevMode* working) {
    CFeature::OnCreate(working);
    // A failed call may have touched m_model, so the defaults are put back.
    if (!GetConfigurator()->GetEcoSimulationParameters(&m_model)) m_model = kDefaultEcoSimulation;
    m_separatorBrush.reset(CreateSolidBrush(kSeparatorColor));

    // The lines aren't rows of GetRows; they are placed from the frame's real rectangle, so the
    // frame has to exist by now.
    const RECT frame = RectInParent(GetControl(kFrame));
    RECT line{frame.left + DLUToPixelsX(kFrameLeft), frame.top + DLUToPixelsY(kFrameTop),
              frame.right - DLUToPixelsX(kFrameMargin), 0};
    line.bottom = line.top + kLineHeight;
    const int step = kLineHeight + DLUToPixelsY(kLineGap);
    // Separators stand only between lines, half a gap above the lower one: i = 1 gives
    // kFirstSeparator, i = 2 gives kSecondSeparator.
    for (int i = 0; i < kLineCount; ++i, line = Moved(line, 0, step)) {
        CreateLine(i, line);
        if (i > 0)
            CreateSeparator(static_cast<BYTE>(kFirstSeparator + i - 1), frame,
                            line.top - DLUToPixelsY(kLineGap) / 2);
    }
    // Needs the labels of all lines, since it measures their texts and widths.
    FitFonts();
    return true;
}

// Places the icon and the arrow first, because the texts share the room between them.
void CFeatureEcoSimulation::CreateLine(int line, const RECT& place) {
    const auto& [firstId, icon, label] = kLines[line];
    // The combination works as a sum only while the low bits of GetFirstId() are free. Adding a
    // Part then gives the id of each control.
    const UINT id = GetFirstId() | firstId;
    const ControlDesc description = GetControlDesc(label);
    const ControlParent parent = GetControlParent();
    // Icons have sizes of their own. Answers where this one begins.
    const auto createIcon = [&](CFIcon& control, WORD picture, int x, UINT part) {
        control.Create(parent, {.tooltip = description.tooltip}, place, id + part);
        control.SetIcon(LoadIconImage(picture, IconStore::Module));
        // Measured only once the icon is set; until then the control has the rectangle of the
        // whole line.
        const RECT own = RectInParent(control);
        // For the arrow x is the right edge, for the other icon the left one: an arrow 16 wide at
        // x = 300 begins at 284.
        const int left = part == kArrow ? x - Width(own) : x;
        MoveWindow(control, left, place.top + (kLineHeight - Height(own)) / 2, Width(own),
                   Height(own), TRUE);
        return left;
    };
    // Below the captions of the page, and at the end of the line.
    const int iconLeft =
        (DLUToPixelsX(GetColumn()) + place.left - DLUToPixelsX(kFrameLeft) - kLineHeight) / 2;
    createIcon(m_lines[line].icon, icon, iconLeft, kIcon);
    const int end = createIcon(m_lines[line].arrow, kArrowIcon, place.right, kArrow);

    const int gap = DLUToPixelsX(kTextGap);
    // iconLeft centres a square of kLineHeight between the frame's left edge and the column, so
    // the texts begin where that square ends.
    const int textLeft = iconLeft + kLineHeight;
    // What the two labels share once the figure and the two gaps are taken off. With textLeft =
    // 100, end = 400 and gap = 10 that is 216: the labels get 154 and 61, and the figure gets the
    // remaining 65, including the pixel lost in rounding.
    const int texts = end - kFigureWidth - textLeft - 2 * gap;
    int left = textLeft;
    // Each call moves `left` on, so the order of the calls is the order on the screen.
    const auto createText = [&](const ControlDesc& text, int width, UINT part) {
        CreateControl(kLineOfText, parent, text, {left, place.top, left + width, place.bottom},
                      id + part);
        left += width + gap;
    };
    createText(description, texts * 5 / 7, kLabel);
    createText(GetControlDesc(u"UptoStatic"), texts * 2 / 7, kUpTo);
    createText({}, end - left, kFigure);
    ShowFigure(firstId, 0);
}

// A static control one pixel high and without text; it shows as a line because OnColor recognizes
// its id and answers with the grey brush.
void CFeatureEcoSimulation::CreateSeparator(BYTE id, const RECT& frame, int top) {
    const int margin = DLUToPixelsX(kFrameMargin);
    CreateControl(ControlKind::StaticText, GetControlParent(), {},
                  {frame.left + margin, top, frame.right - margin, top + 1}, GetFirstId() | id);
}

// All labels in the largest size in which each of them fits.
void CFeatureEcoSimulation::FitFonts() {
    using PreviewFeature::FontOfHeight;
    const HFONT face = GetControlParent().font;
    const auto fits = [&](HFONT font) {
        return std::ranges::all_of(kLines, [&](const auto& line) {
            return std::ranges::all_of(std::initializer_list<BYTE>{kLabel, kUpTo}, [&](BYTE part) {
                // GetControl takes the id within the panel, without the GetFirstId() that was
                // needed to create the control.
                const HWND label = GetControl(line.firstId + part);
                return TextWidth(font, WindowText(label)) <= Width(RectInParent(label));
            });
        });
    };
    // Each try replaces the font before. If no size fits, size 1 stays.
    for (int size = kTextSize; size > 0; --size) {
        m_textFont = FontOfHeight(face, size);
        if (fits(m_textFont.get())) break;
    }
    m_figureFont = FontOfHeight(face, kFigureSize);
    // Sent only after the search, so no control is left with a font that a later try has deleted.
    // WM_SETFONT doesn't hand over ownership: the members have to keep the fonts while the
    // controls use them.
    for (const auto& line : kLines)
        for (const BYTE part : {kLabel, kUpTo, kFigure})
            SendMessageW(
                GetControl(line.firstId + part), WM_SETFONT,
                reinterpret_cast<WPARAM>((part == kFigure ? m_figureFont : m_textFont).get()),
                TRUE);
}

// --- Figures ---

bool CFeatureEcoSimulation::LoadFromSettings(IDevMode* settings) {
    if (!settings) return false;
    const Savings savings = EstimateSavings(GetConfigurator(), settings, m_model);
    // An unknown value leaves the figure as it is, at first the 0 % from CreateLine. With eco
    // printing off the estimate is a known 0 and is shown.
    if (savings.carbonDioxide) ShowFigure(kCarbonDioxide, *savings.carbonDioxide);
    ShowFigure(kEnergy, savings.energy);
    ShowFigure(kPaper, savings.paper);
    return true;
}

// `line` is the first id of a line, not its index: kEnergy is 17, so its figure is control 20.
void CFeatureEcoSimulation::ShowFigure(BYTE line, int percent) {
    SetWindowTextW(GetControl(line + kFigure), Format(u"%d %%", percent).c_str());
}

// A locked panel still tells what is saved; only reasons of its own hide it.
bool CFeatureEcoSimulation::UpdateState(IDevMode* settings) {
    if (!settings) return false;
    // The first pass leaves out the general checks, so a hidden state after it comes from the
    // panel's own reasons, and the figures needn't be worked out.
    m_skippedChecks = kSkipGeneralChecks;
    const bool hasChanged = CFeature::UpdateState(settings);
    // Set before the early return, so that the value for the first pass doesn't stay in force for
    // later calls.
    m_skippedChecks = kAllChecks;
    if (GetState() == kStateHidden) return hasChanged;
    LoadFromSettings(settings);
    // The second pass decides the final state. It stands on the left of || because it must run
    // even when the first pass has already reported a change.
    return CFeature::UpdateState(settings) || hasChanged;
}

// --- Colours ---

BOOL CFeatureEcoSimulation::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                                 LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        MessageTo<&CFeatureEcoSimulation::OnColor>(WM_CTLCOLORSTATIC),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeature::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

// The caller gets a brush that it doesn't own: the separators' brush belongs to the panel, the
// other one to the system.
HBRUSH CFeatureEcoSimulation::OnColor(WPARAM context, LPARAM control) {
    const BYTE id = LocalId(static_cast<UINT>(GetDlgCtrlID(reinterpret_cast<HWND>(control))));
    if (id == kFirstSeparator || id == kSecondSeparator) return m_separatorBrush.get();
    const bool isFigure = std::ranges::any_of(
        kLines, [id](const auto& line) { return id == line.firstId + kFigure; });
    if (!isFigure) {
        // Labels and the footnote keep their usual colours: the message counts as unhandled and
        // goes on to CFeature.
        SetMsgHandled(FALSE);
        return nullptr;
    }
    SetTextColor(reinterpret_cast<HDC>(context), kSavingColor);
    SetBkMode(reinterpret_cast<HDC>(context), TRANSPARENT);
    // An empty brush and a transparent text background let what lies behind the figure show
    // through.
    return GetStockObject(NULL_BRUSH);
}
