#include "features/layout/booklet_finishing.h"

#include "blocks/layout_blocks.h"
#include "core/arrays.h"
#include "interfaces/dev_mode_interface.h"
#include "settings/states/conflict_messages.h"

namespace {

// By BookletFinishing.
constexpr WORD kPictures[] = {2121, 2120, 2119};
constexpr LPCWSTR kControlNames[] = {u"NoneRadio", u"FoldOnlyRadio", u"FoldStitchRadio"};

}  // namespace

int BookletFinishingColumn::GetHeight() {
    return PictureColumn::GetHeight(std::size(kPictures));
}

void BookletFinishingColumn::Create(const PictureColumn::Frame& frame,
                                    const CFeatureDescriptor& texts, IDevMode* settings) {
    m_texts = &texts;
    m_tips = frame.parent.tips;
    auto choices = DescribeChoices(texts, kFeatureBookletFinishing, settings);
    std::erase_if(choices, [](const auto& choice) { return choice.value >= std::size(kPictures); });
    for (auto& choice : choices) choice.description.id = kControlNames[choice.value];
    m_column.Create(frame, choices);
}

void BookletFinishingColumn::Show(WORD finishing) {
    if (!m_texts) return;
    m_column.Select(finishing);
    m_column.Show(kPictures[KnownBookletFinishing(finishing)]);
}

void BookletFinishingColumn::BlinkOffered(UINT id) {
    if (const auto finishing = GetOffered(id)) m_column.Blink(kPictures[*finishing]);
}

std::u16string BookletFinishingColumn::UpdateState(IDevMode* settings, bool isShown) {
    if (!m_texts || !settings) return {};
    CCoreArrayEx<FeatureReason> reasons;
    const DWORD state =
        isShown ? settings->GetFeatureState(kFeatureBookletFinishing, &reasons, kAllChecks)
                : kStateHidden;
    m_column.UpdateStates(settings, kFeatureBookletFinishing, state, m_tips, *m_texts);
    if (state != kStateDisabled) return {};
    return ComposeConflictMessage(reasons, m_texts->GetConfigurator(), m_texts->GetID());
}
