// The options that have fixed names, in the order in which capabilities list them. Misspelt and
// doubled names are known to stored tickets and stay as they are.
#pragma once

#include "printticket/option_converters.h"

inline constexpr DMOption kDocumentCollate[] = {
    {1, Public(u"Collated")},
    {0, Public(u"Uncollated")},
};

inline constexpr DMOption kPageOutputColor[] = {
    {1, Public(u"Color")},
    {0, Public(u"Grayscale")},
};

inline constexpr DMOption kDocumentBannerSheet[] = {
    {0, Public(u"None")},
    {1, Public(u"Standard")},
};

inline constexpr DMOption kJobPageOrder[] = {
    {0, Public(u"Standard")},
    {1, Public(u"Reverse")},
    {2, Private(u"OddPages")},
    {3, Private(u"EvenPages")},
};

inline constexpr DMOption kDocumentOverlay[] = {
    {0, Private(u"NoOverlay")},
    {1, Private(u"LoadOverlay")},
    {2, Private(u"CreateOverlay")},
};

inline constexpr DMOption kJobDeviceLanguage[] = {
    {1, Public(u"PCL-XL")},
};

inline constexpr DMOption kPublicSwitch[] = {
    {0, Public(u"Off")},
    {1, Public(u"On")},
};

inline constexpr DMOption kPrivateSwitch[] = {
    {0, Private(u"Off")},
    {1, Private(u"On")},
};

inline constexpr DMOption kEcoPreview[] = {
    {0, Private(u"Off")},
    {1, Private(u"On")},
    {2, Private(u"FPPT")},
};

inline constexpr DMOption kDocumentDuplex[] = {
    {3, Private(u"PrinterDefault")},
    {0, Public(u"OneSided")},
    {2, Public(u"TwoSidedShortEdge")},
    {1, Public(u"TwoSidedLongEdge")},
};

inline constexpr DMOption kDocumentBinding[] = {
    {255, Public(u"None")},
    {0, Public(u"Booklet")},
    {1, Public(u"Fold")},
    {2, Private(u"FoldStitch")},
};

inline constexpr DMOption kDocumentPrintHold[] = {
    {0, Private(u"Normal")},      {2, Private(u"Proof")}, {4, Private(u"Private")},
    {6, Private(u"Store")},       {8, Private(u"Delay")}, {9, Private(u"Spool")},
    {10, Private(u"StorePrint")},
};

inline constexpr DMOption kPageTrueTypeFontMode[] = {
    {0, Public(u"DownloadAsOutlineFont")},
    {1, Public(u"RenderAsBitmap")},
    {2, Public(u"DownloadAsRasterFont")},
};

inline constexpr DMOption kDocumentImageMode[] = {
    {0, Private(u"ImageModePrinter")},
    {1, Private(u"ImageModeNormal")},
    {2, Private(u"ImageModeText")},
    {3, Private(u"ImageModeImage")},
};

inline constexpr DMOption kPageJobAccounting[] = {
    {0, Private(u"PersonalPermission")},
    {1, Private(u"GroupPermission")},
};

inline constexpr DMOption kJobEcoType[] = {
    {0, Private(u"None")},
    {1, Private(u"EcoPrinting")},
    {2, Private(u"PrintDefault")},
};

inline constexpr DMOption kJobEcoDeviceStatus[] = {
    {0, Private(u"None")},
    {1, Private(u"EcoPrinting")},
    {2, Private(u"PrintDefault")},
    {3, Private(u"AdminPrintDefault")},
};

inline constexpr DMOption kDocumentType[] = {
    {0, Private(u"Standard")}, {1, Private(u"Photo")},   {2, Private(u"BusinessGraphic")},
    {3, Private(u"CAD")},      {4, Private(u"Browser")},
};

// The value is the paper's number in a DEVMODE.
inline constexpr DMOption kPageMediaSize[] = {
    {1, Public(u"NorthAmericaLetter")},
    {3, Public(u"NorthAmericaTabloid")},
    {5, Public(u"NorthAmericaLegal")},
    {6, Public(u"NorthAmericaStatement")},
    {7, Public(u"NorthAmericaExecutive")},
    {8, Public(u"ISOA3")},
    {9, Public(u"ISOA4")},
    {11, Public(u"ISOA5")},
    {12, Public(u"JISB4")},
    {13, Public(u"JISB5")},
    {14, Public(u"OtherMetricFolio")},
    {15, Public(u"NorthAmericaQuarto")},
    {16, Public(u"NorthAmerica10x14")},
    {17, Public(u"NorthAmerica11x17")},
    {18, Public(u"NorthAmericaNote")},
    {19, Public(u"NorthAmericaNumber9Envelope")},
    {20, Public(u"NorthAmericaNumber10Envelope")},
    {21, Public(u"NorthAmericaNumber11Envelope")},
    {22, Public(u"NorthAmericaNumber12Envelope")},
    {23, Public(u"NorthAmericaNumber14Envelope")},
    {24, Public(u"NorthAmericaCSheet")},
    {25, Public(u"NorthAmericaDSheet")},
    {26, Public(u"NorthAmericaESheet")},
    {27, Public(u"ISODLEnvelope")},
    {28, Public(u"ISOC5Envelope")},
    {29, Public(u"ISOC3Envelope")},
    {30, Public(u"ISOC4Envelope")},
    {31, Public(u"ISOC6Envelope")},
    {33, Public(u"ISOB4Envelope")},
    {34, Public(u"ISOB5Envelope")},
    {37, Public(u"NorthAmericaMonarchEnvelope")},
    {38, Public(u"NorthAmericaPersonalEnvelope")},
    {42, Public(u"ISOB4")},
    {44, Public(u"NorthAmerica9x11")},
    {45, Public(u"NorthAmerica10x11")},
    {50, Public(u"NorthAmericaLetterExtra")},
    {51, Public(u"NorthAmericaLegalExtra")},
    {52, Public(u"NorthAmericaTabloidExtra")},
    {53, Public(u"ISOA4Extra")},
    {59, Public(u"NorthAmericaLetterPlus")},
    {63, Public(u"ISOA3Extra")},
    {64, Public(u"ISOA5Extra")},
    {65, Public(u"ISOB5Extra")},
    {66, Public(u"ISOA2")},
    {70, Public(u"ISOA6")},
    {71, Public(u"JapanKaku2Envelope")},
    {72, Public(u"JapanKaku3Envelope")},
    {73, Public(u"JapanChou3Envelope")},
    {74, Public(u"JapanChou4Envelope")},
    {75, Public(u"NorthAmericaLetterRotated")},
    {76, Public(u"ISOA3Rotated")},
    {77, Public(u"ISOA4Rotated")},
    {78, Public(u"ISOA5Rotated")},
    {79, Public(u"JISB4Rotated")},
    {80, Public(u"JISB5Rotated")},
    {83, Public(u"ISOA6Rotated")},
    {84, Public(u"JapanKaku2EnvelopeRotated")},
    {85, Public(u"JapanKaku3EnvelopeRotated")},
    {86, Public(u"JapanChou3EnvelopeRotated")},
    {87, Public(u"JapanChou4EnvelopeRotated")},
    {88, Public(u"JISB6")},
    {89, Public(u"JISB6Rotated")},
    {91, Public(u"JapanYou4Envelope")},
    {92, Public(u"JapanYou4EnvelopeRotated")},
    {93, Public(u"PRC16K")},
    {94, Public(u"PRC32K")},
    {95, Public(u"PRC32KBig")},
    {96, Public(u"PRC1Envelope")},
    {97, Public(u"PRC2Envelope")},
    {98, Public(u"PRC3Envelope")},
    {99, Public(u"PRC4Envelope")},
    {100, Public(u"PRC5Envelope")},
    {101, Public(u"PRC6Envelope")},
    {102, Public(u"PRC7Envelope")},
    {103, Public(u"PRC8Envelope")},
    {104, Public(u"PRC9Envelope")},
    {105, Public(u"PRC10Envelope")},
    {106, Public(u"PRC16KRotated")},
    {107, Public(u"PRC32K")},
    {109, Public(u"PRC1EnvelopeRotated")},
    {110, Public(u"PRC2EnvelopeRotated")},
    {111, Public(u"PRC3EnvelopeRotated")},
    {112, Public(u"PRC4EnvelopeRotated")},
    {113, Public(u"PRC5EnvelopeRotated")},
    {114, Public(u"PRC6EnvelopeRotated")},
    {115, Public(u"PRC7EnvelopeRotated")},
    {116, Public(u"PRC8EnvelopeRotated")},
    {117, Public(u"PRC9EnvelopeRotated")},
    {118, Public(u"PRC10EnvelopeRotated")},
};

// For settings whose options are named by the model's items alone.
inline constexpr std::span<const DMOption> kNoOptions;
