/*
 * Carries the orientation block between the settings and print tickets, lists what a printer
 * offers, and words the differences between two settings. All conversions share kOrientations,
 * which ties each option name to an orientation and a rotation. Where m_privateRotate is set, the
 * orientation goes out unturned and a second feature holds the rotation; otherwise one option name
 * stands for both. Reading accepts either form, whatever the printer uses.
 */
#include "features/layout/orientation_core.h"

#include "blocks/block_access.h"
#include "blocks/layout_blocks.h"
#include "interfaces/configurator_interface.h"
#include "platform/text/wide_format.h"
#include "printer/change_text.h"
#include "printer/model_records.h"
#include "printticket/option_converters.h"
#include "printticket/ps_nodes.h"

namespace {

// In the order in which capabilities list them.
constexpr struct {
    PSKeyword option;
    WORD orientation;
    WORD rotation;
} kOrientations[] = {
    {Public(u"Landscape"), kLandscape, 0},           //
    {Public(u"Portrait"), kPortrait, 0},             //
    {Public(u"ReverseLandscape"), kLandscape, 180},  //
    {Public(u"ReversePortrait"), kPortrait, 180},    // unless only landscape pages turn
    {Private(u"Landscape90"), kLandscape, 90},       //
    {Private(u"Portrait90"), kPortrait, 90},         //
};

// Pairs each rotation with its option; used in both directions and, in this order, for the
// capabilities.
constexpr DMOption kRotationOptions[] = {
    {0, Private(u"Rotate0")},
    {180, Private(u"Rotate180")},
    {90, Private(u"Rotate90")},
};
constexpr DMOptionMap kRotations(kRotationOptions);

constexpr PSKeyword kRotate = Private(u"PageRotate");
constexpr PSKeyword kMirror = Public(u"PageMirrorImage");
constexpr PSKeyword kMirrored = Public(u"MirrorImageWidth");
constexpr PSKeyword kNotMirrored = Public(u"None");

}  // namespace

// No rotation is offered even without a profile; any other needs an item of its own in the
// profile.
bool CFeatureOrientationCore::OffersRotation(int degrees) const {
    const ConfigElement* element = GetProfile();
    return degrees == 0 || (element && element->FindItemByValue(degrees));
}

bool CFeatureOrientationCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target) return false;
    const CPSOption option = ticket->GetOption(*GetPrintSchemaName());
    // A ticket that says nothing about orientation leaves the target untouched, its rotation and
    // mirroring included.
    if (!option) return false;
    // Starts from the target's present block, so whatever the ticket doesn't name keeps its value.
    auto page = ReadBlock<OrientationData>(target, kFeatureOrientation);
    const std::u16string name = option.GetName().name;
    for (const auto& known : kOrientations) {
        // Names are compared without their namespace. A name that isn't in the table changes
        // neither orientation nor rotation.
        if (known.option.name != name) continue;
        page.Orientation = known.orientation;
        page.Rotation = known.rotation;
    }
    // The separate feature counts only if the orientation brought no turn: ReverseLandscape stays
    // at 180, while Landscape together with Rotate90 becomes landscape at 90.
    if (page.Rotation == 0)
        page.Rotation =
            static_cast<WORD>(kRotations.GetValue(ticket->GetOption(kRotate).GetName()));
    const CPSOption mirror = ticket->GetOption(kMirror);
    // An absent mirror option, or a model without mirroring, keeps the block's own value.
    if (mirror && HasModelFlag(u"MIRROR")) page.Mirror = mirror.GetName().name == kMirrored.name;
    return WriteBlock(target, kFeatureOrientation, page);
}

bool CFeatureOrientationCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket) return false;
    const CPSFeature feature = RecreatePSFeature(ticket);
    const auto page = ReadBlock<OrientationData>(source, kFeatureOrientation);
    const WORD rotation = KnownRotation(page.Rotation);
    // Landscape at 90 becomes Landscape90 where the name holds the turn. With a separate feature
    // the search is for rotation 0, which finds Landscape, and Rotate90 follows below.
    for (const auto& known : kOrientations)
        if (known.orientation == page.Orientation &&
            known.rotation == (m_privateRotate ? 0 : rotation))
            feature.AppendChild(CPSOption::Create(*ticket, known.option));
    // Settings without an orientation have none in the ticket.
    if (!feature.GetOption()) return false;
    ticket->AppendToRoot(feature);

    if (m_privateRotate) {
        // The old feature goes first, or the ticket would hold two of the same name.
        ticket->GetFeature(kRotate).Remove();
        ticket->AppendToRoot(
            CPSFeature::CreateChoice(*ticket, kRotate, kRotations.GetOption(rotation)));
    }
    // Removed for every model, so that a ticket for one without mirroring keeps no setting of it.
    ticket->GetFeature(kMirror).Remove();
    if (HasModelFlag(u"MIRROR"))
        ticket->AppendToRoot(CPSFeature::CreateChoice(*ticket, kMirror,
                                                      page.Mirror != 0 ? kMirrored : kNotMirrored));
    return true;
}

bool CFeatureOrientationCore::GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) {
    if (!source || !capabilities) return false;
    const CPSFeature feature = RecreatePSOffer(capabilities);
    for (const auto& known : kOrientations) {
        // Turned entries are left out where a separate feature lists the rotations. Otherwise a
        // profile with 180 but not 90 gives Landscape, Portrait and their two reverse forms.
        if (known.rotation != 0 && (m_privateRotate || !OffersRotation(known.rotation))) continue;
        const bool isReversePortrait = known.orientation == kPortrait && known.rotation == 180;
        // Under this flag an upright page isn't offered upside down, though ReverseLandscape still
        // can be.
        if (isReversePortrait && HasModelFlag(u"LSROTATE")) continue;
        feature.OfferOptions({known.option});
    }
    capabilities->AppendToRoot(feature);

    if (m_privateRotate) {
        const CPSFeature rotate = capabilities->RecreateOffer(kRotate, u"Rotate");
        for (const DMOption& rotation : kRotations)
            if (OffersRotation(rotation.value)) rotate.OfferOptions({rotation.keyword});
        capabilities->AppendToRoot(rotate);
    }
    if (HasModelFlag(u"MIRROR")) {
        const CPSFeature mirror = capabilities->RecreateOffer(kMirror);
        mirror.OfferOptions({kMirrored, kNotMirrored});
        capabilities->AppendToRoot(mirror);
    }
    return true;
}

// Compares the stored numbers as they are. A changed orientation other than portrait is worded as
// landscape, and null on either side gives an empty text.
std::u16string CFeatureOrientationCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const auto old = ReadBlock<OrientationData>(first, kFeatureOrientation);
    const auto now = ReadBlock<OrientationData>(second, kFeatureOrientation);
    ChangeText text;
    if (now.Orientation != old.Orientation)
        text.Add(LoadText(now.Orientation == kPortrait ? u"Portrait" : u"Landscape"));
    if (now.Rotation != old.Rotation)
        text.Add(GetControlText(u"Rotate"), Format(u"%u", now.Rotation));
    if (now.Mirror != old.Mirror)
        text.Add(GetControlText(u"Mirror"), GetOnOffText(now.Mirror != 0));
    return text.Text();
}
