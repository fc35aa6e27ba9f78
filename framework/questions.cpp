#include "framework/questions.h"

#include "interfaces/configurator_interface.h"

int ShowQuestion(IConfigurator* configurator, HWND owner, const std::u16string& text,
                 const std::u16string& title, UINT type) {
    if (configurator->IsRightToLeft()) type |= MB_RTLREADING;
    return MessageBoxW(owner, text.c_str(), title.c_str(), type);
}
