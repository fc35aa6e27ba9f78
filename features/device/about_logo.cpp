#include "features/device/about_logo.h"

#include <algorithm>

#include "controls/dialog_units.h"
#include "features/device/about_info.h"
#include "framework/feature_core.h"
#include "interfaces/configurator_interface.h"
#include "platform/drawing/regions.h"
#include "platform/drawing/text_drawing.h"
#include "platform/text/wide_text.h"
#include "platform/windows/window_place.h"
#include "printer/feature_names.h"
#include "printer/model_records.h"

namespace {

using PreviewFeature::DrawingHolder;
using PreviewFeature::FontOfHeight;
using PreviewFeature::Selection;

// Dialog units.
constexpr int kPageMargin = 7;  // the logo covers the one above it
constexpr int kLockModeRoom = 60;

// Pixels of the picture.
constexpr int kTextLeft = 320;
constexpr int kTextLeftAligned = 20;
constexpr int kModelAloneLeft = 330;
constexpr int kTextRightMargin = 5;
constexpr int kBottomMargin = 10;
constexpr int kNoticeLine = 11;

// Where texts stand: with the version below them they move up.
struct TextPlaces {
    int makerTop;
    int makerHeight;
    int modelGap;
    int modelHeight;
    int typeGap;
    int typeHeight;
    int noticeHeight;
};
constexpr TextPlaces kWithVersion = {30, 16, 4, 24, 10, 11, 40};
constexpr TextPlaces kWithoutVersion = {70, 19, 12, 30, 11, 16, 11};
constexpr int kModelAloneTop = 104;
constexpr int kModelAloneHeight = 12;

struct LogoText {
    std::u16string text;
    COLORREF color;
    int weight = FW_NORMAL;
};

// As high as the place, unless the text needs a smaller font for its width.
void DrawFittedLine(HDC context, HFONT base, const LogoText& line, const RECT& place) {
    const int length = static_cast<int>(line.text.size());
    SetTextColor(context, line.color);
    for (int height = Height(place); height > 0; --height) {
        const DrawingHolder font = FontOfHeight(base, height, line.weight);
        const Selection selection(context, font.get());
        SIZE size{};
        GetTextExtentPoint32W(context, line.text.c_str(), length, &size);
        if (size.cx >= Width(place)) continue;
        TextOutW(context, place.left, place.top, line.text.c_str(), length);
        return;
    }
}

// Several lines at the bottom of the place. Answers where they begin.
int DrawFittedBlock(HDC context, HFONT base, const LogoText& block, const RECT& place,
                    int highest) {
    SetTextColor(context, block.color);
    for (int height = std::min<int>(Height(place), highest); height > 0; --height) {
        const DrawingHolder font = FontOfHeight(base, height, block.weight);
        const Selection selection(context, font.get());
        RECT needed = {0, 0, Width(place), 0};
        DrawTextW(context, block.text.c_str(), -1, &needed, DT_CALCRECT | DT_WORDBREAK);
        if (Width(needed) > Width(place) || Height(needed) > Height(place)) continue;
        RECT lines = {place.left, place.bottom - Height(needed), place.right, place.bottom};
        DrawTextW(context, block.text.c_str(), -1, &lines, DT_WORDBREAK);
        return place.bottom - Height(needed);
    }
    return place.bottom;
}

}  // namespace

CFeatureAboutLogo::CFeatureAboutLogo(IConfigurator* configurator, DWORD featureId)
    : CAboutFeature(configurator, featureId), m_hasVersion(HasModelFlag(u"SHOWVERSIONINLOGO")) {
    // One queue for many models has one logo for them all.
    const ConfigElement* element = GetModelElement(configurator, featureId);
    if (!element || configurator->IsUniversalMode()) return;
    m_layout = element->GetIntAttribute(u"LAYOUTVERSION", kAllTexts);
    if (m_layout == kAllTexts && HasModelFlag(u"HIDEMODELNAME")) m_layout = kNoTexts;
}

std::u16string CFeatureAboutLogo::GetPicturePath() const {
    return std::u16string(GetConfigurator()->GetDataFolder()) + u"yc.bmp";
}

int CFeatureAboutLogo::GetHeight(IDevMode*) {
    PreviewFeature::CGraphicBitmap picture;
    if (!picture.LoadPicture(GetPicturePath())) return 0;
    return PixelsToDLUY(GetOwnerWindow(), picture.GetSize().cy) - kPageMargin;
}

// From the left edge of the page, and from the top one too when it is the first thing there.
RECT CFeatureAboutLogo::GetLogoRect() const {
    RECT rect = GetArea();
    if (rect.top <= DLUToPixelsY(kPageMargin)) rect.top = 0;
    const bool hasLocks = GetConfigurator()->GetCapabilityFlags() & kCapabilityLockMode;
    rect.right += rect.left - (hasLocks ? DLUToPixelsX(kLockModeRoom) : 0);
    rect.left = 0;
    return rect;
}

bool CFeatureAboutLogo::OnCreate(IDevMode*) {
    m_logo.isRightAligned = HasModelFlag(u"IMAGEALIGNEDRIGHT");
    const RECT place = GetLogoRect();
    if (m_logo.picture.LoadPicture(GetPicturePath()))
        DrawTexts({Width(place), Height(place)}, GetControlParent().font);
    return m_logo.Create(GetOwnerWindow(), place, GetFirstId() | kLogo) != nullptr;
}

void CFeatureAboutLogo::DrawTexts(SIZE window, HFONT font) {
    const ConfigElement* element = GetModelElement(GetConfigurator(), GetFeatureId());
    const auto color = [element](std::u16string_view attribute, COLORREF usual) {
        return element ? static_cast<COLORREF>(
                             element->GetIntAttribute(attribute, static_cast<int>(usual)))
                       : usual;
    };
    const ConfigAttribute* typeKey = element ? element->FindAttribute(u"PRINTERTYPE") : nullptr;
    LogoText maker{GetControlText(u"OemName"), color(u"OEMNAMECOLOR", 0xA24D0C)};
    if (!m_hasVersion) CharUpperW(maker.text.data());
    const LogoText model{GetControlText(u"PrinterModel"), color(u"PRINTERNAMECOLOR", 0),
                         HasModelFlag(u"PRINTERNAMEFONTBOLD") ? FW_BOLD : FW_NORMAL};
    const LogoText type{typeKey ? LoadText(typeKey->GetValue()) : std::u16string(),
                        color(u"PRINTERTYPECOLOR", 0x757575)};

    const SIZE picture = m_logo.picture.GetSize();
    const int offset = m_logo.isRightAligned ? picture.cx - window.cx : 0;
    const int left = m_layout == kModelOnly             ? kModelAloneLeft
                     : HasModelFlag(u"TEXTALIGNEDLEFT") ? kTextLeftAligned
                                                        : kTextLeft;
    const auto placeOf = [&](int top, int height) {
        return RECT{offset + left, top, offset + window.cx - kTextRightMargin, top + height};
    };
    const TextPlaces& places = m_hasVersion ? kWithVersion : kWithoutVersion;
    const HDC context = m_logo.picture.GetDC();
    SetBkMode(context, TRANSPARENT);
    if (m_layout == kAllTexts) {
        int top = places.makerTop;
        DrawFittedLine(context, font, maker, placeOf(top, places.makerHeight));
        top += places.makerHeight + places.modelGap;
        DrawFittedLine(context, font, model, placeOf(top, places.modelHeight));
        top += places.modelHeight + places.typeGap;
        DrawFittedLine(context, font, type, placeOf(top, places.typeHeight));
    } else if (m_layout == kModelOnly) {
        DrawFittedLine(context, font, model, placeOf(kModelAloneTop, kModelAloneHeight));
    }
    if (!m_hasVersion) return;

    const CFeatureDescriptor info(GetConfigurator(), FeatureIdNameMap::GetName(kFeatureAboutInfo));
    const LogoText notice{info.GetControlText(u"AboutCopyright"),
                          color(u"COPYRIGHTCOLOR", 0x757575)};
    const LogoText version{DescribeVersion(info), color(u"DRIVERVERSIONCOLOR", 0)};
    const int bottom = std::min(window.cy, picture.cy) - kBottomMargin;
    const int noticeTop =
        DrawFittedBlock(context, font, notice,
                        placeOf(bottom - places.noticeHeight, places.noticeHeight), kNoticeLine);
    DrawFittedLine(context, font, version,
                   placeOf(noticeTop - kBottomMargin - kNoticeLine, kNoticeLine));
}

void CFeatureAboutLogo::CLogoPreview::DoPaint(HDC context) {
    RECT client{};
    GetClientRect(m_hWnd, &client);
    const SIZE size = {Width(client), Height(client)};
    if (isRightAligned)
        picture.DrawRightAligned(context, size);
    else
        picture.DrawSized(context, size, {});
}
