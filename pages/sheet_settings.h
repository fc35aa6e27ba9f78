// The settings objects of one sheet.
#pragma once

#include "core/dev_mode_holder.h"
#include "platform/types/basic_types.h"

class IConfigurator;
class IDevMode;

// A popup is opened by a button of a page. Its settings go to that page, not to the printer.
enum class SheetKind : BYTE { Document, Device, Popup };

// In the order in which they refer to one another, so that the last one goes first.
struct SheetSettings {
    CDevModeHolder scratch;  // the driver's own defaults, to which ruled-out fields go back
    CDevModeHolder defaults;
    CDevModeHolder document;  // as the sheet was opened, or last applied
    CDevModeHolder working;   // what the controls change
    CDevModeHolder shown;     // working, as the pages last showed it
};

// Makes all others for the document's object, which is validated unless it holds the defaults. The
// mode is 0 when the user may change the settings. False, with the last error set, when the host
// refuses an object.
bool CompleteSettings(IConfigurator* configurator, SheetSettings& settings, SheetKind kind,
                      bool fromNonDefault, DWORD mode);

// Working settings that start as the source. The last step: all objects get to know one another.
bool StartWorking(IConfigurator* configurator, SheetSettings& settings, IDevMode* source,
                  DWORD mode);

// Copies of all objects, linked among themselves.
SheetSettings CloneSettings(const SheetSettings& settings);

CDevModeHolder CopySettings(IConfigurator* configurator, IDevMode* source);
