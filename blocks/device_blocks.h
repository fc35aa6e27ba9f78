// What the device has: trays, memory, installed options.
#pragma once

#include "blocks/paper_blocks.h"

inline constexpr int kOptionalTrays = 6;
inline constexpr int kMaxDeviceTrayEntries = 16;

// Bytes of the built-in font substitution list. A list is a multi-string of any length.
inline constexpr DWORD kDefaultFontTableSize = 414;

#pragma pack(push, 2)

// Values of the model's tray items; 0: no tray.
struct OptionalTrayData {
    WORD Trays[kOptionalTrays];
};
static_assert(sizeof(OptionalTrayData) == 12);

// Kilobytes.
struct AvailableMemoryData {
    DWORD Available;
    DWORD Largest;  // of the model, whatever was written
};
static_assert(sizeof(AvailableMemoryData) == 8);

struct PreviewDeviceData {
    WORD Source;
    WORD OutputBin;
};
static_assert(sizeof(PreviewDeviceData) == 4);

// The installed options as device and host exchange them. Fields of options that the model can't
// ask the device for hold only ones.
struct DeviceOptionsRecord {
    BYTE Unused1[4];
    WORD DuplexUnit;
    WORD OptionalHdd;
    WORD Finisher;
    BYTE Unused2[2];
    WORD PrinterMemory;
    WORD OptionalOutputBin;
    WORD Temperature;
    WORD MailBox;
    OptionalTrayData OptionalTray;
    AdvancedTrayOptionEntry TrayOptions[kMaxDeviceTrayEntries];
    SHORT TrayOptionCount;
    WORD OptionalHolePunch;
    BYTE Unused3[2];
    WORD OptionalInnerOutputBin;
    WORD RamDisk;
    BYTE Unused4[4];
    WORD InternalUsbMemory;
    BYTE Unused5[1092];
};
static_assert(sizeof(DeviceOptionsRecord) == 1268);

// How a tray of the device feeds a paper.
struct TrayFeedEntry {
    WORD Source;
    WORD Size;
    WORD Unread;
    WORD Feed;
};
static_assert(sizeof(TrayFeedEntry) == 8);

#pragma pack(pop)
