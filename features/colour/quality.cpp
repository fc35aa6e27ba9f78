/*
 * Shows the model's print qualities beside a picture of the page, with a check box for glossy
 * printing if the model has that feature. The number of the picture is a sum: a base for the
 * quality, then steps for the orientation, rotation and mirroring of the page. OnCreate() counts
 * the choices and ShowValue() reads the orientation, both before the base class takes over,
 * because GetPicture() depends on them.
 */
#include "features/colour/quality.h"

#include <algorithm>

#include "core/arrays.h"
#include "framework/feature_core.h"
#include "platform/windows/input.h"
#include "printer/model_records.h"
#include "settings/states/conflict_messages.h"
#include "settings/states/dev_mode_states.h"

namespace {

// Pictures of an upright page. Others follow at fixed distances.
constexpr struct {
    std::u16string_view name;  // in the model
    WORD picture;
} kPictures[] = {{u"BEST", 2007}, {u"NORMAL", 2008}, {u"DRAFT", 2009}};
constexpr int kLandscapeStep = 3;
constexpr int kTurnedStep = 6;  // for each 90 degrees

// The model says what its first qualities look like; without a word they go from best to draft.
std::array<WORD, 3> GetPictures(const ConfigElement* element) {
    std::array<WORD, 3> pictures = {};
    for (int i = 0; i < 3; ++i) {
        // The picture for the position stands unless the item has an icon with one of the known
        // names.
        pictures[i] = kPictures[i].picture;
        if (!element || i >= element->GetItems().GetSize()) continue;
        const ConfigAttribute* icon = element->GetItems()[i]->FindAttribute(u"ICON");
        for (const auto& known : kPictures)
            if (icon && icon->GetValue() == known.name) pictures[i] = known.picture;
    }
    return pictures;
}

}  // namespace

CFeatureQuality::CFeatureQuality(IConfigurator* configurator, DWORD featureId)
    : CPictureFeature(configurator, featureId),
      m_hasGlossy(GetModelElement(configurator, kFeatureGlossyPrinting) != nullptr),
      m_pictures(GetPictures(GetModelElement(configurator, featureId))) {}

std::span<const SettingRow> CFeatureQuality::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kGlossy,
         u"GlossyCheck",
         kInto<&CFeatureQuality::m_glossy>,
         {kColumn, kBottom - 16, kRight - kFrameMargin, kBottom - kFrameMargin}},
    };
    return kRows;
}

bool CFeatureQuality::OnCreate(IDevMode* working) {
    m_count = static_cast<int>(GetChoices(working).size());
    return CPictureFeature::OnCreate(working);
}

// With more than three qualities, all but the first share pictures by threes.
WORD CFeatureQuality::GetPicture(const QualityData& value) const {
    const int index = m_column.Find(value.Quality);
    if (index < 0) return 0;
    // With six qualities the places 0 to 5 give the levels 0, 1, 1, 2, 2, 2. A seventh would give
    // 3, which the limit below brings back to 2.
    const int level = m_count > 3 && index > 0 ? index / 3 + 1 : index;
    int picture = m_pictures[std::min(level, 2)];
    if (KnownOrientation(m_orientation.Orientation) == kLandscape) picture += kLandscapeStep;
    // NORMAL on a landscape page turned by 90 degrees gives 2008 + 3 + 6 = 2017.
    picture += KnownRotation(m_orientation.Rotation) / 90 * kTurnedStep;
    if (m_orientation.Mirror != 0) picture += kMirroredPictureStep;
    return static_cast<WORD>(picture);
}

QualityData CFeatureQuality::GetOffered(UINT id, int row) const {
    QualityData value = CPictureFeature::GetOffered(id, row);
    // A click on the check box offers the opposite of the present value; the quality stays as the
    // base class gave it.
    if (LocalId(id) == kGlossy) value.Glossy = value.Glossy == 0;
    return value;
}

void CFeatureQuality::UpdateControls(IDevMode* settings) {
    CPictureFeature::UpdateControls(settings);
    if (!m_hasGlossy) return;
    CCoreArrayEx<FeatureReason> reasons;
    const bool isEnabled = GetState() == kStateEnabled;
    // The box needs both this feature and the glossy one to be enabled. The conflict is explained
    // only if the glossy feature alone is the obstacle; otherwise the empty text takes an earlier
    // explanation's place.
    const bool isFree = isEnabled && settings->GetFeatureState(kFeatureGlossyPrinting, &reasons,
                                                               kAllChecks) == kStateEnabled;
    EnableWindow(m_glossy, isFree);
    ExplainControls({kGlossy}, isEnabled && !isFree
                                   ? ComposeConflictMessage(reasons, GetConfigurator(), GetID())
                                   : std::u16string());
}

void CFeatureQuality::ShowValue(IDevMode* settings) {
    m_orientation = ReadBlock<OrientationData>(settings, kFeatureOrientation);
    CPictureFeature::ShowValue(settings);
    m_glossy.SetCheck(m_value.Glossy != 0);
}
