/*
 * Both functions end in one Windows message box. The asker's form looks up its two texts by id
 * through the descriptor, then hands them to the plain form, which adds right-to-left reading
 * where the configurator calls for it.
 */
#include "framework/questions.h"

#include "interfaces/configurator_interface.h"
#include "printer/feature_description.h"

int ShowQuestion(IConfigurator* configurator, HWND owner, const std::u16string& text,
                 const std::u16string& title, UINT type) {
    if (configurator->IsRightToLeft()) type |= MB_RTLREADING;
    return MessageBoxW(owner, text.c_str(), title.c_str(), type);
}

int AskQuestion(const CFeatureDescriptor& asker, std::u16string_view text,
                std::u16string_view title, UINT type) {
    return ShowQuestion(asker.GetConfigurator(), asker.GetOwnerWindow(),
                        asker.LoadMessageText(text), asker.LoadMessageText(title), type);
}
