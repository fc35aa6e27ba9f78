// Tells those who manage universal queues that something happened to a printer.
#pragma once

#include "platform/types/structures.h"

class IConfigurator;
class IDevMode;

enum PrinterDriverEventType : DWORD {
    kEventStamp1 = 1,  // these two ask for a fresh stamp
    kEventStamp2 = 2,
    kEventDeviceSheetOpens = 5,
    kEventSelectModel = 8,
    kEventDocumentSheetOpens = 11,
    kEventDocumentSheetEnds = 12,
    kEventPresetMade = 13,
    kEventDeviceSheetEnds = 17,
};

inline constexpr LONGLONG kAgentFailed = 0;
inline constexpr LONGLONG kAgentDone = 1;
inline constexpr LONGLONG kAgentModelChanged = 2;

// The request that the agent library gets, and gives back when a model changed.
#pragma pack(push, 1)
struct PRINTERINFO {
    DWORD Reserved;  // 0
    HANDLE Printer;
    LPCWSTR Text1;  // the queue's name
    LPCWSTR Text2;
    DWORD Event;
};
#pragma pack(pop)
static_assert(sizeof(PRINTERINFO) == 32);

// Settings are validated in any case; the flag then tells whether they fitted without a change.
// An agent library that can't be loaded is no failure: callers only look for kAgentFailed.
LONGLONG CallXldAgent(IConfigurator* configurator, HANDLE printer, LPCWSTR text1, LPCWSTR text2,
                      DWORD event, IDevMode* settings, bool* compatible);

// What the agent calls when it changed a model.
LONGLONG DrvModelChangedEvent(PRINTERINFO* info, DEVMODEW* devMode);
