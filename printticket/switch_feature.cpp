/*
 * Stores a yes or no as one of two private options of a feature.
 */
#include "printticket/switch_feature.h"

std::optional<bool> ReadSwitch(const CPSFeature& feature) {
    const CPSOption option = feature.GetOption();
    // Any private name but "On" reads as off, a missing name too; a public "On" gives nothing.
    if (!option || !option.GetName().isPrivate) return {};
    return option.GetName() == kOn;
}

CPSFeature CreateSwitch(CPSParser& ticket, PSKeyword name, bool on) {
    return CPSFeature::CreateChoice(ticket, name, on ? kOn : kOff);
}

CPSFeature CreateSwitchOffer(CPSParser& capabilities, PSKeyword name) {
    CPSFeature feature = CPSFeature::Create(capabilities, name);
    feature.OfferOptions({kOff, kOn});
    return feature;
}
