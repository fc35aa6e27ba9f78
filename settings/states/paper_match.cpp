// Recognises a paper of the model by its measures.
#include "blocks/field_text.h"
#include "interfaces/configurator_interface.h"
#include "printer/feature_names.h"
#include "printer/model_records.h"
#include "settings/states/dev_mode_states.h"

namespace {

// Papers are the same when they agree to a point, 1/72 inch. Intermediate results have 16 bits.
constexpr int PointsFromTenths(int tenths) {
    return static_cast<WORD>(tenths * 720 / 254 + 5) / 10;
}

int PointsOf(const ConfigItem& paper, LPCWSTR attribute) {
    return PointsFromTenths(
        TenthsFromDots(paper.GetIntAttribute(attribute), paper.GetBoolAttribute(u"METRIC")));
}

}  // namespace

bool CDevModeStates::CheckCustomPaperSize(PaperSizeData* paper) {
    const LPCWSTR feature = FeatureIdNameMap::GetName(kFeaturePaperSize);
    const ConfigElement* papers = paper ? GetConfigurator()->GetProfile(feature) : nullptr;
    if (!papers) return false;

    for (const ConfigItem* item : papers->GetItems()) {
        if (PointsOf(*item, u"WIDTH") != PointsFromTenths(paper->Width) ||
            PointsOf(*item, u"HEIGHT") != PointsFromTenths(paper->Length))
            continue;
        paper->Value = static_cast<WORD>(item->GetIntAttribute(u"VALUE"));
        WCHAR name[kTextRoom];
        GetConfigurator()->GetValueText(name, kTextRoom, feature, paper->Value);
        SetFieldText(paper->Name, name);
        return true;
    }
    return false;
}
