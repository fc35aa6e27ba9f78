// Message boxes whose texts come from the printer's description.
#pragma once

#include <string>

#include "platform/dialogs/dialog_window.h"
#include "platform/dialogs/message_box.h"

class CFeatureDescriptor;
class IConfigurator;

// Written in the direction of those texts. Answers the button's id.
int ShowQuestion(IConfigurator* configurator, HWND owner, const std::u16string& text,
                 const std::u16string& title, UINT type = MB_YESNO);
// With messages of a feature or dialog, by their ids, before its window.
int AskQuestion(const CFeatureDescriptor& asker, std::u16string_view text,
                std::u16string_view title, UINT type = MB_YESNO);
