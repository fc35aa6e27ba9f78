#include "pages/change_validation.h"

#include <algorithm>
#include <vector>

#include "core/arrays.h"
#include "core/dev_mode_holder.h"
#include "core/log.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "interfaces/feature_core_interface.h"
#include "pages/changes_list.h"
#include "printer/feature_names.h"
#include "printer/printer_texts.h"
#include "settings/states/conflict_messages.h"

namespace {

constexpr std::size_t kShortLength = 50;
constexpr std::size_t kWrapWidth = 70;

// Further lines begin with two blanks: at a break between words, the blank that stood there is one.
std::u16string WrapText(std::u16string_view rest) {
    std::u16string text;
    while (rest.size() > kWrapWidth) {
        const std::size_t blank = rest.substr(0, kWrapWidth).rfind(u' ');
        const bool isInWord = blank == rest.npos || blank == 0;
        const std::size_t length = isInWord ? kWrapWidth : blank;
        text.append(rest.substr(0, length)).append(isInWord ? u"\n  " : u"\n ");
        rest.remove_prefix(length);
    }
    return text.append(rest);
}

std::u16string FitItem(const std::u16string& item, bool shorten) {
    if (!shorten || item.size() <= kShortLength) return WrapText(item);
    return item.substr(0, kShortLength) + u"...";
}

// What becomes of a setting that finds no words for the difference. One that is in the way is still
// worth its name; a correction without words has put back something that had no effect.
enum class Wordless { Named, LeftOut };

// One line for each setting that has something to say.
std::u16string ListSettings(IConfigurator* configurator, const FeatureIdList& ids, IDevMode* first,
                            IDevMode* second, Wordless wordless, bool shorten) {
    std::u16string list;
    for (const DWORD id : ids) {
        if (!configurator->GetFeatureNode(id)) continue;
        const auto core = CreateFeatureCore(configurator, id);
        if (!core) continue;
        const std::u16string name = FeatureIdNameMap::GetName(id);
        const std::u16string text = core->Compare(first, second);
        if (text == kChangedWithoutText || (text.empty() && wordless == Wordless::LeftOut))
            continue;
        const std::u16string item = text.empty() ? GetFeatureTitle(configurator, name)
                                                 : GetFeatureLabel(configurator, name) + text;
        list += u"\n  " + FitItem(item, shorten);
    }
    return list;
}

}  // namespace

bool ValidateDevModeChange(DWORD featureId, IDevMode* target, IDevMode* work, IDevMode* source,
                           FeatureIdList* changed, FeatureIdList* corrected,
                           FeatureIdList* conflicting, FeatureReasonList* reasons,
                           CDevModeHolder* snapshot, CDevModeHolder* copy) {
    if (!work) return false;
    work->SetDefaultDevMode(source);
    work->ValidateExtra(changed, featureId, target);
    if (snapshot) snapshot->Attach(work->Clone(work, kPlainCopy));
    if (copy) copy->Attach(work->Clone(work, kPlainCopy));
    return work->Validate(changed, corrected, conflicting, reasons,
                          snapshot ? snapshot->Get() : nullptr, featureId, target);
}

bool UIValidationManager::ValidateUI(IConfigurator* configurator, DWORD featureId,
                                     IDevMode* previous, IDevMode* working, IDevMode* defaults,
                                     std::u16string* message, bool shorten, FeatureIdList* changed,
                                     LPCWSTR section) {
    CCoreArrayEx<CapabilityType> corrected;
    CCoreArrayEx<CapabilityType> conflicting;
    CCoreArrayEx<FeatureReason> reasons;
    CDevModeHolder snapshot;
    CDevModeHolder copy;
    const bool wasCorrected =
        ValidateDevModeChange(featureId, previous, working, defaults, changed, &corrected,
                              &conflicting, &reasons, &snapshot, &copy);
    if (!wasCorrected && reasons.IsEmpty()) return false;
    LogFunctionLine(kInsideFunction, u"UIValidationManager::ValidateUI",
                    u"ValidateDevMode is true");
    if (!message || !message->empty()) return true;

    const std::u16string corrections =
        ListSettings(configurator, corrected, copy.Get(), working, Wordless::LeftOut, shorten);
    if (corrections.empty() && reasons.IsEmpty()) return true;
    // The colour mode comes first: it explains most of the others.
    std::stable_partition(conflicting.begin(), conflicting.end(),
                          [](DWORD id) { return id == kFeatureColorMode; });
    const std::u16string_view texts = section ? section : u"";
    *message = LoadUiText(configurator, texts, u"Conflicting:") +
               ListSettings(configurator, conflicting, snapshot.Get(), copy.Get(), Wordless::Named,
                            shorten);
    if (!corrections.empty())
        *message += u"\n" + LoadUiText(configurator, texts, u"Corrected:") + corrections;
    const std::u16string why = ComposeConflictMessage(reasons, configurator, {});
    if (!why.empty()) *message += u"\n" + why;
    return true;
}
