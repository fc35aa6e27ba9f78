// Message boxes whose texts come from the printer's description.
#pragma once

#include <string>

#include "platform/dialogs/dialog_window.h"
#include "platform/dialogs/message_box.h"

class IConfigurator;

// Written in the direction of those texts. Answers the button's id.
int ShowQuestion(IConfigurator* configurator, HWND owner, const std::u16string& text,
                 const std::u16string& title, UINT type = MB_YESNO);
