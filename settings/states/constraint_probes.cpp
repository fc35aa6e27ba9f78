// What the model forbids, where more than one setting decides.
#include "printer/feature_names.h"
#include "settings/states/dev_mode_states.h"

// The layout is tested first, so a finishing value that stays in the settings after the booklet is
// gone never reaches the model.
bool CDevModeStates::IsConstrainedByBookletFinishing(DWORD id) {
    return IsAnyBookletLayout() && IsConstrainedByFeature(id, kFeatureBookletFinishing);
}

bool CDevModeStates::IsConstrainedByFoldMethod(DWORD id) {
    return IsBookletLayout() && IsConstrainedByFeature(id, field::kFoldMethod);
}

// Rules that the model ties to the booklet layout catch the preformatted one through this mapping.
// Other values pass unchanged, including the 0 for settings without a layout.
WORD CDevModeStates::GetConstrainingLayout() {
    const WORD type = Value(kFeatureLayoutOptions);
    return type == kLayoutPreformattedBooklet ? WORD{kLayoutBooklet} : type;
}

// IsValueConstrainedByFeature would pass the raw layout value and so miss the rules for a
// preformatted booklet.
bool CDevModeStates::IsCoverOptionConstrainedByLayout(WORD option) {
    return IsValueConstrained(kFeatureCoverOption, option, kFeatureLayoutOptions,
                              GetConstrainingLayout());
}

// The model is asked by name here, since the item's value comes as text; both ids are turned into
// names first.
bool CDevModeStates::IsItemExcludedByLanguage(DWORD id, LPCWSTR valueText) const {
    return m_configurator->IsValueConstrainedByName(FeatureIdNameMap::GetName(id), valueText,
                                                    FeatureIdNameMap::GetName(kFeatureLang),
                                                    m_configurator->GetLanguageValue());
}

// The state tells which question was asked last, not whether the answer was yes: it can be 1 while
// the result is false. It stays 0 when the model lacks the feature, or when there is neither pull
// printing nor an installed manager.
bool CDevModeStates::IsConstrainedBySecurityManager(DWORD id, WORD* managerState) {
    *managerState = 0;
    if (!HasFeature(kFeatureBriskSecurityManager)) return false;
    if (m_configurator->IsQsmPullPrint()) {
        *managerState = kSecurityManagerPullPrint;
        // A yes ends here with state 2. On a no, the state becomes 1 and the rules for an
        // installed manager are asked too.
        if (IsFeatureConstrained(id, kFeatureBriskSecurityManager, kSecurityManagerPullPrint))
            return true;
    } else if (!m_configurator->IsQsmInstalled()) {
        return false;
    }
    *managerState = kSecurityManagerInstalled;
    return IsFeatureConstrained(id, kFeatureBriskSecurityManager, kSecurityManagerInstalled);
}

// A mode that both can serve is gone only when neither does.
bool CDevModeStates::IsMultiBinModeConstrained() {
    const bool byMailBox = IsConstrainedByFeature(kFeatureMultiBinMode, kFeatureMailBox);
    const bool byFinisher = IsConstrainedByFeature(kFeatureMultiBinMode, kFeatureFinisher);
    // A false probe can mean "allowed" or "no rule at all". Without these two tests, a mode that
    // the model ties to the finisher alone would count as free, because byMailBox is then false
    // and the last line needs both.
    if (!m_configurator->HasConstraint(kFeatureMultiBinMode, kFeatureMailBox)) return byFinisher;
    if (!m_configurator->HasConstraint(kFeatureMultiBinMode, kFeatureFinisher)) return byMailBox;
    return byMailBox && byFinisher;
}

// --- Storage ---

namespace {

// Storage that the model doesn't relate to the feature has no say. When it relates none, the
// memory stick decides.
template <class IsRelated, class IsBlocked>
bool IsBlockedByStorage(IsRelated isRelated, IsBlocked isBlocked, StorageFlags* relations) {
    // Starts from "blocked", and one related storage that allows the feature turns that to false
    // for good. With the hard disk blocking and the RAM disk allowing, the result is false: the
    // job can use the RAM disk.
    bool anyRelated = false;
    bool blocked = true;
    for (std::size_t i = 0; i < kStorages.size(); ++i) {
        const bool related = isRelated(kStorages[i].feature);
        // The flags are filled for each storage, so the loop must not stop early once the result
        // is settled.
        if (relations) (*relations)[i] = related;
        anyRelated |= related;
        if (related) blocked = blocked && isBlocked(i);
    }
    // Relies on the memory stick being the last entry of kStorages. The relation flags are all
    // false in this case.
    return anyRelated ? blocked : isBlocked(kStorages.size() - 1);
}

}  // namespace

// Values stand in the order of kStorages, and IsValueConstrainedByStorage reads them by the same
// index. One snapshot can serve the test of many values.
StorageValues CDevModeStates::GetStorageValues() {
    StorageValues values;
    for (std::size_t i = 0; i < kStorages.size(); ++i) values[i] = Value(kStorages[i].feature);
    return values;
}

bool CDevModeStates::IsConstrainedByStorage(DWORD id, StorageFlags* related) {
    return IsBlockedByStorage(
        [&](DWORD storage) { return m_configurator->HasConstraint(id, storage); },
        [&](std::size_t i) { return IsConstrainedByFeature(id, kStorages[i].feature); }, related);
}

bool CDevModeStates::IsValueConstrainedByStorage(DWORD id, WORD value, const StorageValues& storage,
                                                 StorageFlags* related) const {
    return IsBlockedByStorage(
        [&](DWORD other) { return m_configurator->HasValueConstraint(id, value, other); },
        [&](std::size_t i) {
            return IsValueConstrained(id, value, kStorages[i].feature, storage[i]);
        },
        related);
}

// --- Trays ---

bool CDevModeStates::IsConstrainedByOptionalTrays(DWORD id, WORD value,
                                                  const OptionalTrayData& trays) const {
    // Trays[i] belongs to kTrayFeatures[i], so both must keep the same order. The first tray that
    // forbids the value settles it.
    for (std::size_t i = 0; i < kTrayFeatures.size(); ++i) {
        if (kTrayFeatures[i] == id) continue;  // a tray doesn't exclude itself
        if (IsValueConstrained(id, value, kTrayFeatures[i], trays.Trays[i])) return true;
    }
    return false;
}
