/*
 * Loads a picture, adjusts it to the current settings and draws it into the buffer, alone or as a
 * comparison. The pixels pass through three stages: the source, the colours as matched by the
 * library, and the levels applied on top. Update recomputes the stages that a change affects and
 * draws nothing, so RefreshImage or DrawComparison has to follow it. Loading a picture empties the
 * adjusted stage, which makes the next Update compute it anew. The geometry must be calculated
 * before a picture is loaded, since its size and place come from the pane.
 */
#include "preview/adjustment_picture.h"

#include <algorithm>
#include <cstring>

#include "blocks/block_access.h"
#include "blocks/profile_name.h"
#include "controls/dialog_units.h"
#include "core/registry.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/feature_ids.h"
#include "platform/drawing/regions.h"
#include "platform/drawing/text_drawing.h"
#include "preview/colour_adjuster.h"
#include "preview/colour_library.h"
#include "preview/printer_context.h"

namespace PreviewFeature {

namespace {

constexpr COLORREF kFrame = 1;
constexpr COLORREF kCaptionColor = 0xFFFFFF;
constexpr int kCaptionHeight = 8;  // dialog units
constexpr int kGap = 3;

// Triangles that point to the hidden parts of a picture.
constexpr int kArrowGap = 5;
constexpr int kArrowLength = 10;
constexpr int kArrowWidth = 14;

// Modes of the colour library, by the tables of the settings; 0 and unknown ones are "Standard".
constexpr LPCWSTR kRgbModes[] = {u"Standard", u"Vivid", u"Device", u"RGBColor_3"};
constexpr LPCWSTR kRegionalModes[] = {u"Standard", u"American", u"European", u"Oriental"};

// Empty when the library has nothing to do, as for a profile without a valid name.
LPCWSTR FindMode(const ColorMatchingData& matching) {
    const auto choose = [](const auto& modes, WORD table) {
        // A table beyond the list falls back to the first mode: with four modes, table 7 gives
        // "Standard".
        return modes[table < std::size(modes) ? table : 0];
    };
    switch (matching.Method) {
        case kMatchingDefault:
        case kMatchingIcm:
            return u"";
        case kMatchingRgbTable:
            return choose(kRgbModes, matching.RgbTable);
        case kMatchingRegionalTable:
            return choose(kRegionalModes, matching.RegionalTable);
        case kMatchingUserProfile:
            return GetProfileName(matching).empty() ? u"" : u"USER";
        default:
            return kRgbModes[0];
    }
}

std::u16string FindProfile(const ColorMatchingData& matching, IConfigurator& configurator) {
    if (matching.Method != kMatchingUserProfile) return {};
    WCHAR folder[kTextRoom + 4]{};
    configurator.GetColorProfileFolder(folder, std::size(folder), matching.ProfileFolderKind);
    return folder + std::u16string(GetProfileName(matching)) + u".ucs";
}

// Each user's choice for a printer.
class OwnPicture {
public:
    explicit OwnPicture(IConfigurator* configurator) : m_registry(configurator, u"UI", 0, nullptr) {
        m_registry.SetSection(u"ColorPreview");
    }
    std::u16string Get() { return m_registry.GetString(kName); }
    void Set(const std::u16string& path) { m_registry.SetString(kName, path.c_str()); }
    void Forget() { m_registry.DeleteValue(kName); }

private:
    static constexpr LPCWSTR kName = u"FileName";
    CRegistryHandler m_registry;
};

template <class Record>
bool IsSame(const Record& first, const Record& second) {
    // Compares raw bytes, so it suits plain records without pointers to their data.
    return std::memcmp(&first, &second, sizeof(Record)) == 0;
}

void MakePicture(const Pixels& pixels, CGraphicPrimitive& picture) {
    picture.Create(pixels.GetSize());
    pixels.WriteTo(picture.GetBitmap());
}

// A picture larger than the pane in both directions is made as small as covers it.
SIZE CoverPane(SIZE picture, SIZE pane) {
    // A picture that fits in at least one direction keeps its size; what juts out in the other one
    // is reached by moving it.
    if (picture.cx <= pane.cx || picture.cy <= pane.cy) return picture;
    const float ratio = static_cast<float>(picture.cx) / picture.cy;
    // A picture of 800 x 400 has the ratio 2. For a pane of 500 x 200, 500 is more than 400, so it
    // becomes 500 x 250. For a pane of 300 x 200 it becomes 400 x 200. One side then equals the
    // pane's and the other is at least as long.
    if (pane.cx > pane.cy * ratio) return {pane.cx, static_cast<int>(pane.cx / ratio)};
    return {static_cast<int>(pane.cy * ratio), pane.cy};
}

}  // namespace

AdjustmentSettings ReadAdjustmentSettings(IDevMode& settings) {
    AdjustmentSettings read;
    ReadBlock(&settings, kFeatureAdjustmentLevels, read.levels);
    ReadBlock(&settings, kFeatureAdjustmentColorMatching, read.matching);
    // The mode comes from the colour mode's own block and replaces what the levels' block holds.
    // Update compares it to see whether the picture must be loaded again in grey or in colour.
    read.levels.Mode = ReadBlock<ColorModeData>(&settings, kFeatureColorMode).Color;
    return read;
}

CAdjPreviewBuffer::~CAdjPreviewBuffer() {
    // Runs before the base class is destroyed, while the buffer's device context that the proofing
    // is tied to still exists.
    StopProofing();
}

void CAdjPreviewBuffer::SetCaptions(std::u16string_view upper, std::u16string_view lower,
                                    HFONT font) {
    m_upperCaption = upper;
    m_lowerCaption = lower;
    m_captionFont = BoldFont(font);
}

void CAdjPreviewBuffer::CreateInDims(HWND parent, UINT id, COLORREF fill) {
    const PreviewFrame frame = CalcBottomLabelRect(m_dims.previewRect);
    Create(parent, frame, id, fill, kFrame);
}

bool CAdjPreviewBuffer::ImportImage(const std::u16string& path) {
    // LoadImage replaces the members after the file has been read, so a file that fails leaves
    // both the present picture and the remembered path alone.
    if (!LoadImage(path)) return false;
    m_isDefaultPicture = false;
    OwnPicture(GetConfigurator()).Set(path);
    return true;
}

void CAdjPreviewBuffer::ReturnToDefaultImage() {
    OwnPicture(GetConfigurator()).Forget();
    LoadChosenImage();
}

// The user's picture may have gone since.
void CAdjPreviewBuffer::LoadChosenImage() {
    const std::u16string own = OwnPicture(GetConfigurator()).Get();
    // An empty path is not tried at all. When a file can't be loaded the path stays remembered, so
    // the picture returns at a later load once the file is there again.
    m_isDefaultPicture = own.empty() || !LoadImage(own);
    if (m_isDefaultPicture) LoadImage(GetPicturePath(*GetConfigurator(), u"zc.bmp"));
}

bool CAdjPreviewBuffer::LoadImage(const std::u16string& path) {
    const RECT& pane = m_dims.picturePane;
    const SIZE room{Width(pane), Height(pane)};
    const PictureColors colors = m_settings.levels.Mode ? PictureColors::Own : PictureColors::Gray;
    CGraphicBitmap loaded;
    if (!loaded.LoadPicture(path, colors, [&](SIZE own) { return CoverPane(own, room); }))
        return false;
    m_source = Pixels(loaded.GetBitmap());
    // The empty picture tells Update to match and adjust again even if the settings are the same.
    m_adjusted = {};

    const auto [width, height] = loaded.GetSize();
    // A picture of 400 x 200 in a pane of 300 x 200 hides 100 columns and starts at offset 50, in
    // the middle. A picture that is too high starts at its top.
    m_hidden = {std::max(width - room.cx, 0), std::max(height - room.cy, 0)};
    m_offset = {m_hidden.cx / 2, 0};
    // A smaller picture is centred: 200 columns in a pane of 300 leave 50 free on the left.
    const POINT free{std::max(room.cx - width, 0) / 2, std::max(room.cy - height, 0) / 2};
    const POINT corner{pane.left + free.x, pane.top + free.y};
    m_pictureRect = {corner.x, corner.y, corner.x + std::min(width, room.cx),
                     corner.y + std::min(height, room.cy)};
    return true;
}

bool CAdjPreviewBuffer::Update(const AdjustmentSettings& next, IDevMode& settings) {
    // The new settings must be in place before a picture is loaded, because LoadImage takes grey
    // or colour from them.
    const AdjustmentSettings previous = std::exchange(m_settings, next);
    if (m_source.IsEmpty() || next.levels.Mode != previous.levels.Mode) LoadChosenImage();
    // Tested after the loading, which empties m_adjusted and so brings about a new match.
    const bool isMatchedAnew = m_adjusted.IsEmpty() || !IsSame(next.matching, previous.matching);
    if (isMatchedAnew) MatchColors(settings);
    if (!isMatchedAnew && IsSame(next.levels, previous.levels)) return false;
    // If just the levels changed, the matched pixels of the last call are used again. Without a
    // result from the library the levels are applied to the source.
    m_adjusted = CColorAdjuster(next.levels).Apply(m_matched.IsEmpty() ? m_source : m_matched);
    return true;
}

// The system matches what is drawn to the printer's colours, or the printer's own library does.
void CAdjPreviewBuffer::MatchColors(IDevMode& settings) {
    // Ends the proofing of the former settings first. Otherwise the old printer context would be
    // lost when a new one is stored, and the buffer would stay matched after a change to another
    // method.
    StopProofing();
    const ColorMatchingData& matching = m_settings.matching;
    if (matching.Method == kMatchingIcm) {
        m_printerContext =
            CreatePrinterContext(GetConfigurator()->GetQueueName(), settings.GetDevModePtr());
        SetICMMode(GetDC(), ICM_ON);
        SetICMMode(m_printerContext, ICM_ON);
        ColorMatchToTarget(GetDC(), m_printerContext, CS_ENABLE);
    }
    const std::u16string mode = FindMode(matching);
    // Grey pictures are loaded with 8 bits per pixel and skip the library, which is given 3 bytes
    // per pixel.
    const bool canConvert = !mode.empty() && m_source.BytesPerPixel() == 3;
    m_matched = canConvert ? ConvertWithLibrary(*GetConfigurator(), mode,
                                                FindProfile(matching, *GetConfigurator()), m_source)
                           : Pixels();
}

void CAdjPreviewBuffer::StopProofing() {
    if (!m_printerContext) return;
    // The link to the printer's context is undone before that context is deleted. The member is
    // set to null with it, so a second call does nothing.
    ColorMatchToTarget(GetDC(), m_printerContext, CS_DISABLE);
    SetICMMode(GetDC(), ICM_OFF);
    DeleteDC(std::exchange(m_printerContext, nullptr));
}

void CAdjPreviewBuffer::RefreshImage() {
    // m_picture keeps this state after later updates, and DrawComparison shows it as the upper
    // picture.
    MakePicture(m_adjusted, m_picture);
    DrawImage();
}

void CAdjPreviewBuffer::DrawImage() {
    // The arrows are drawn into the same buffer as the picture, so each redraw begins from the
    // ground again.
    RestoreGround();
    m_picture.DrawPart(GetDC(), {m_pictureRect.left, m_pictureRect.top}, m_offset,
                       {Width(m_pictureRect), Height(m_pictureRect)});
    DrawArrows();
    Invalidate(m_dims.picturePane);
}

void CAdjPreviewBuffer::DrawArrows() {
    const auto [left, top, right, bottom] = m_pictureRect;
    const POINT middle{(left + right) / 2, (top + bottom) / 2};
    const auto draw = [this](POINT tip, SIZE towards) {
        // From the tip back to both ends of the base.
        const POINT base{tip.x - towards.cx * kArrowLength, tip.y - towards.cy * kArrowLength};
        // For a tip at (25, 100) and the direction {-1, 0}, the base is at (35, 100) and `half` is
        // {0, -7}. The other corners are then (35, 107) and (35, 93), and the arrow points left.
        const POINT half{towards.cy * kArrowWidth / 2, towards.cx * kArrowWidth / 2};
        CGraphicTriangle arrow;
        arrow.SetPoints(tip, {base.x - half.x, base.y - half.y},
                        {base.x + half.x, base.y + half.y});
        arrow.Draw(GetDC(), {});
    };
    // CoverPane leaves at most one direction larger than the pane, so one pair of arrows is
    // enough.
    if (m_hidden.cx) {
        draw({left + kArrowGap, middle.y}, {-1, 0});
        draw({right - kArrowGap, middle.y}, {1, 0});
    } else if (m_hidden.cy) {
        draw({middle.x, top + kArrowGap}, {0, -1});
        draw({middle.x, bottom - kArrowGap}, {0, 1});
    }
}

// Both show the same part, from the middle of what the pane shows.
void CAdjPreviewBuffer::DrawComparison() {
    const bool hasCaptions = !m_upperCaption.empty() || !m_lowerCaption.empty();
    const int caption = hasCaptions ? DLUToPixelsY(nullptr, kCaptionHeight) + kGap : 0;
    const int half = Height(m_pictureRect) / 2;
    // With a height of 200 and captions of 23 with their gap, each part is 100 - 23 - 3 = 74 high.
    // The second one starts at 103 + 23 = 126 and ends at 200, the bottom of the picture.
    const SIZE size{Width(m_pictureRect), half - caption - kGap};
    const POINT from{m_offset.x, m_offset.y + half / 2};

    RestoreGround();
    const Selection writing(GetDC(), m_captionFont.get());
    SetBkMode(GetDC(), TRANSPARENT);
    SetTextColor(GetDC(), kCaptionColor);
    // There is no bitmap until RefreshImage has run once. Until then the source serves as the
    // upper picture.
    const bool wasShownAlone = m_picture.GetBitmap() != nullptr;
    CGraphicPrimitive original;
    if (!wasShownAlone) MakePicture(m_source, original);
    CGraphicPrimitive adjusted;
    MakePicture(m_adjusted, adjusted);
    int top = m_pictureRect.top;
    const auto show = [&](const std::u16string& text, const CGraphicPrimitive& picture) {
        RECT place{m_pictureRect.left, top, m_pictureRect.right, top + caption};
        DrawTextW(GetDC(), text.c_str(), -1, &place, DT_CENTER | DT_SINGLELINE | DT_NOPREFIX);
        picture.DrawPart(GetDC(), {m_pictureRect.left, top + caption}, from, size);
        // Each call moves on to the next half, so the order of the two calls decides which picture
        // is on top.
        top += half + kGap;
    };
    show(m_upperCaption, wasShownAlone ? m_picture : original);
    show(m_lowerCaption, adjusted);
    Invalidate(m_dims.picturePane);
}

void CAdjPreviewBuffer::MoveImage(POINT delta) {
    // A direction that fits has nothing hidden, and its offset stays 0. With 100 hidden and an
    // offset of 50, a move by 80 stops at 100.
    m_offset = {std::clamp<LONG>(m_offset.x + delta.x, 0, m_hidden.cx),
                std::clamp<LONG>(m_offset.y + delta.y, 0, m_hidden.cy)};
    DrawImage();
}

}  // namespace PreviewFeature
