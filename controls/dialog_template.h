// The empty template from which every page and dialog is made: the controls come later, by code.
#pragma once

#include <memory>

#include "platform/types/basic_types.h"

class IConfigurator;
struct DLGTEMPLATE;

struct DialogTemplateEnder {
    void operator()(const DLGTEMPLATE* bytes) const;
};
// Must outlive the page that is made from it.
using DialogTemplateHolder = std::unique_ptr<const DLGTEMPLATE, DialogTemplateEnder>;

inline constexpr DWORD kUsualStyle = 0xFFFFFFFF;  // that of a page of a sheet

// The size is in dialog units. Null when there is no memory.
DialogTemplateHolder CreateDialogTemplate(SIZE size, DWORD style = kUsualStyle,
                                          DWORD exStyle = kUsualStyle);
// The same, written from right to left where the printer's texts are.
DialogTemplateHolder BuildDialogTemplate(IConfigurator* configurator, SIZE size,
                                         DWORD style = kUsualStyle, DWORD exStyle = kUsualStyle);
