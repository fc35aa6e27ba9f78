// The public fields of a DEVMODE: which bit says that a field holds a value, and which features
// are kept there.
#pragma once

#include <cstddef>

#include "interfaces/feature_ids.h"
#include "platform/types/structures.h"

struct PublicField {
    DWORD bit;  // of dmFields
    WORD offset;
    WORD size;
    CapabilityType feature;  // the whole block of this feature; 0 when there is none
};

inline constexpr CapabilityType kNoBlock{};

// The fields that together are the paper.
inline constexpr DWORD kPaperBits = DM_PAPERSIZE | DM_PAPERLENGTH | DM_PAPERWIDTH | DM_FORMNAME;

// The fields that hold a value in every DEVMODE of ours. Colour is there only where it can be had.
inline constexpr DWORD kFilledBits = kPaperBits | DM_ORIENTATION | DM_COPIES | DM_DEFAULTSOURCE |
                                     DM_DUPLEX | DM_TTOPTION | DM_COLLATE | DM_ICMMETHOD |
                                     DM_ICMINTENT | DM_MEDIATYPE;

// Numbers are little-endian, so a feature's word is also the low word of a wider field.
inline constexpr PublicField kPublicFields[] = {
    {DM_ORIENTATION, offsetof(DEVMODEW, dmOrientation), 2, kFeatureOrientation},
    {DM_PAPERSIZE, offsetof(DEVMODEW, dmPaperSize), 2, kNoBlock},
    {DM_PAPERLENGTH, offsetof(DEVMODEW, dmPaperLength), 2, kNoBlock},
    {DM_PAPERWIDTH, offsetof(DEVMODEW, dmPaperWidth), 2, kNoBlock},
    {DM_SCALE, offsetof(DEVMODEW, dmScale), 2, kNoBlock},
    {DM_COPIES, offsetof(DEVMODEW, dmCopies), 2, kFeatureCopies},
    {DM_DEFAULTSOURCE, offsetof(DEVMODEW, dmDefaultSource), 2, kFeaturePaperSource},
    {DM_PRINTQUALITY, offsetof(DEVMODEW, dmPrintQuality), 2, kNoBlock},
    {DM_COLOR, offsetof(DEVMODEW, dmColor), 2, kNoBlock},
    {DM_DUPLEX, offsetof(DEVMODEW, dmDuplex), 2, kNoBlock},
    {DM_YRESOLUTION, offsetof(DEVMODEW, dmYResolution), 2, kNoBlock},
    {DM_TTOPTION, offsetof(DEVMODEW, dmTTOption), 2, kFeaturePrinterFonts},
    {DM_COLLATE, offsetof(DEVMODEW, dmCollate), 2, kFeatureCollate},
    {DM_FORMNAME, offsetof(DEVMODEW, dmFormName), sizeof(DEVMODEW::dmFormName), kNoBlock},
    {DM_NUP, offsetof(DEVMODEW, dmNup), 4, kNoBlock},
    {DM_ICMMETHOD, offsetof(DEVMODEW, dmICMMethod), 4, kNoBlock},
    {DM_ICMINTENT, offsetof(DEVMODEW, dmICMIntent), 4, kNoBlock},
    {DM_MEDIATYPE, offsetof(DEVMODEW, dmMediaType), 4, kFeaturePaperType},
    {DM_DITHERTYPE, offsetof(DEVMODEW, dmDitherType), 4, kNoBlock},
};

// The field that is a feature's whole block, or null.
constexpr const PublicField* FindPublicField(DWORD feature) {
    for (const PublicField& field : kPublicFields)
        if (field.feature == feature && feature != kNoBlock) return &field;
    return nullptr;
}

// Takes over every public field that the source says it holds. All else stays as it is: name,
// sizes, private part.
void CopyPublicFields(DEVMODEW& target, const DEVMODEW& source);
