// Asks the user about a page image that was made, or is to be merged with every page of a job.
#pragma once

#include "platform/types/structures.h"

class IConfigurator;

enum class OverlayQuestion { Created, Loaded };

// Both answer IDYES or IDNO. The text names the image.
int AskAboutOverlay(IConfigurator* configurator, OverlayQuestion question, LPCWSTR text);
// The settings name the image's file. When it was made for other settings, the user is warned; when
// it can't be used at all, the answer is IDNO.
int CheckOverlay(IConfigurator* configurator, OverlayQuestion question, const DEVMODEW* settings);
