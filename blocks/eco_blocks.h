// Eco printing: the settings that it imposes, and what the user is asked to confirm.
#pragma once

#include "blocks/layout_blocks.h"

enum EcoType : WORD { kEcoNone = 0, kEcoPrinting = 1, kEcoPrinterDefault = 2 };

enum EcoDeviceStatus : WORD {
    kEcoDeviceNone = 0,
    kEcoDevicePrinting = 1,
    kEcoDeviceDefault = 2,
    kEcoDeviceAdminDefault = 3,
};

// Values of the toner-saving setting.
inline constexpr WORD kTonerSaveOff = 1;
inline constexpr WORD kTonerSaveOn = 2;

#pragma pack(push, 2)

struct EcoPrintingData {
    WORD EcoType;
    WORD DeviceStatus;
    DuplexData Duplex;
    LayoutOptionsData Layout;
    WORD ColorMode;
    WORD Quality;
    WORD TonerSave;
    WORD SkipBlankPages;
    WCHAR Password[9];
};
static_assert(sizeof(EcoPrintingData) == 64);

// The host's question before an eco job, with the eco values to show.
struct EcoConfirmData {
    BYTE NupIndex;
    BYTE TonerSave;
    BYTE Duplex;
    BYTE Quality;
    BYTE ColorMode;  // 2: colour
    BYTE SkipBlankPages;
    BYTE Unused[2];
    DWORD ShowDialog;  // goes back to the host: ask again next time
};
static_assert(sizeof(EcoConfirmData) == 12);

// The model's figures behind the savings panel. The host may have none.
struct EcoSimulationParameters {
    BYTE Reserved[4];
    float GrayscaleTonerSaving;       // percent
    float FirstQualityTonerIncrease;  // fraction, as is the next
    float LastQualityTonerSaving;
    float PaperWeight;
    float ColorEnergyWeight;
    float GrayscaleEnergyWeight;
    float ColorTonerWeight;
    float GrayscaleTonerWeight;
};
static_assert(sizeof(EcoSimulationParameters) == 36);

#pragma pack(pop)

inline constexpr EcoSimulationParameters kDefaultEcoSimulation = {
    {}, 20.0f, 0.0f, 0.0f, 640.0f, 27.07f, 27.07f, 24.0f, 19.2f};
