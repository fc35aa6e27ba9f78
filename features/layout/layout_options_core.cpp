/*
 * Carries the page layout between device settings and print tickets, lists what is offered, and
 * tells in words how two settings differ. Both conversions pass one LayoutOptionsData through a
 * booklet, a pages-per-side and a poster part, run by ConvertParts. When a ticket is read, the
 * booklet part has to come first, since the next part looks at the type found so far. Comparing
 * uses LayoutWords, which holds both layouts with their indexes brought into range and collects
 * the text.
 */
#include "features/layout/layout_options_core.h"

#include <functional>

#include "blocks/block_access.h"
#include "features/layout/layout_items_core.h"
#include "interfaces/configurator_interface.h"
#include "platform/text/wide_format.h"
#include "printer/change_text.h"
#include "printer/feature_names.h"
#include "printer/length_text.h"
#include "printer/printer_texts.h"
#include "printticket/ps_document.h"

namespace {

// Stands for "no part has set a type yet" while a ticket is read. It has to differ from every real
// type, and it is replaced before the settings are written.
constexpr WORD kUndecidedType = 0xFFFF;

// The parts of a document. A printer without a namespace of its own writes all of them into each
// ticket, and a ticket that lacks one isn't understood; else one of them is enough.
bool ConvertParts(bool needsAll, std::initializer_list<std::function<bool()>> parts) {
    // Parts run in the order given, because later ones may depend on what earlier ones left in the
    // shared layout.
    bool isAnyDone = false;
    for (const auto& convert : parts) {
        const bool isDone = convert();
        // With needsAll the first failure ends the run and later parts aren't called. Otherwise
        // all of them run, and results of false, true, false give true.
        if (!isDone && needsAll) return false;
        isAnyDone |= isDone;
    }
    return isAnyDone;
}

// With every field in the range of its list.
LayoutOptionsData ReadKnownLayout(IDevMode* settings) {
    // The words below use these fields as indexes into arrays without a check, so a value out of
    // range in the settings has to be caught here. A new field that picks from a list needs its
    // line too.
    auto layout = ReadBlock<LayoutOptionsData>(settings, kFeatureLayoutOptions);
    layout.Type = KnownLayoutType(layout.Type);
    layout.PagesPerSideIndex = KnownPagesPerSideIndex(layout.PagesPerSideIndex);
    layout.PageOrder = KnownPageOrder(layout.PageOrder);
    layout.PosterIndex = KnownPosterIndex(layout.PosterIndex);
    layout.FoldMethod = KnownFoldMethod(layout.FoldMethod);
    layout.BookletPagesPerSideIndex = KnownPagesPerSideIndex(layout.BookletPagesPerSideIndex);
    layout.BookletPageOrder = KnownPageOrder(layout.BookletPageOrder);
    return layout;
}

}  // namespace

// Starts from the block in the target, so what the ticket doesn't mention keeps its stored value.
bool CFeatureLayoutOptionsCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target || !GetConfigurator()) return false;
    auto layout = ReadBlock<LayoutOptionsData>(target, kFeatureLayoutOptions);
    // Kept aside because the type is overwritten next. If the ticket sets none, a stored
    // kLayoutNup stays, while a stored poster or booklet becomes a single page.
    const WORD storedType = layout.Type;
    layout.Type = kUndecidedType;
    // The pages-per-side part picks the booklet's or the sheet's fields by layout.Type, which the
    // booklet part may just have set. Swapped, it would write a booklet's page count into the
    // sheet's fields.
    const bool isRead = ConvertParts(IsPrivateNamespaceOff(GetConfigurator()),
                                     {[&] { return ConvertBookletPTToDM(*ticket, layout, target); },
                                      [&] { return ConvertNupPTToDM(*ticket, layout); },
                                      [&] { return ConvertPosterPTToDM(*ticket, layout); }});
    if (!isRead) return false;
    // The stored counts of pages and sheets are also there when they aren't in use.
    if (layout.Type == kUndecidedType)
        layout.Type = storedType == kLayoutNup ? kLayoutNup : kLayoutSinglePage;
    // The layout is written once, at the end, so a ticket that fails above leaves the stored
    // layout block as it was.
    return WriteBlock(target, kFeatureLayoutOptions, layout);
}

bool CFeatureLayoutOptionsCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket || !GetConfigurator()) return false;
    LayoutOptionsData layout = ReadKnownLayout(source);
    // The settings keep counts of types that aren't in use, but the ticket must not ask for them.
    // A single page with a stored index of 2, four pages, is written with index 0, one page. Only
    // the local copy changes.
    if (layout.Type != kLayoutNup) layout.PagesPerSideIndex = 0;
    if (layout.Type != kLayoutPoster) layout.PosterIndex = 0;
    return ConvertParts(IsPrivateNamespaceOff(GetConfigurator()),
                        {[&] { return ConvertBookletDMToPT(layout, *ticket, source); },
                         [&] { return ConvertNupDMToPT(layout, *ticket); },
                         [&] { return ConvertPosterDMToPT(layout, *ticket); }});
}

bool CFeatureLayoutOptionsCore::GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) {
    if (!source || !capabilities || !GetConfigurator()) return false;
    // Unlike the conversions, an offer needs all three parts whatever the namespace, and the first
    // failure ends it.
    return GetBookletPC(*capabilities) && GetNupPC(*capabilities) &&
           GetPosterPC(*capabilities, source);
}

// --- Words ---

namespace {

using Field = WORD LayoutOptionsData::*;

// The first four are indexed by the stored order. The last four are for two pages a side, and
// FindOrderName picks among them by position, so the sequence must stay.
constexpr std::u16string_view kOrders[] = {
    u"RightThenDown", u"DownThenRight", u"LeftThenDown", u"DownThenLeft",
    u"LeftThenRight", u"RightThenLeft", u"Down",         u"Up"};

// Two pages have only one way to follow each other, which the sheet's orientation decides.
int FindOrderName(WORD order, WORD pagesPerSideIndex, bool isPortrait) {
    // With two pages in portrait, kOrderRightThenDown gives 4, "LeftThenRight", and any other
    // order gives 5, "RightThenLeft". In landscape the results are 6, "Down", and 7, "Up".
    if (PagesPerSide(pagesPerSideIndex) != 2) return order;
    const int first = isPortrait ? 4 : 6;
    return order == kOrderRightThenDown ? first : first + 1;
}

// Tells the settings that differ. Another type of layout is told with all that belongs to it.
class LayoutWords {
public:
    // Keeps copies of both layouts but only a reference to the names, so the object must not
    // outlive the feature that made it.
    LayoutWords(const CFeatureDescriptor& names, IDevMode* first, IDevMode* second)
        : m_names(names), m_old(ReadKnownLayout(first)), m_now(ReadKnownLayout(second)) {}

    // The layout of the second settings, whose values are the ones told.
    const LayoutOptionsData& GetLayout() const { return m_now; }
    bool HasNewType() const { return m_old.Type != m_now.Type; }
    bool Differs(Field field) const { return m_old.*field != m_now.*field; }
    // After a change of type, a field is told even if its value is the same in both settings,
    // since it wasn't in use before.
    bool Tells(Field field) const { return HasNewType() || Differs(field); }

    void Add(std::u16string_view label, std::u16string_view value) {
        m_text.Add(m_names.GetControlText(label), value);
    }
    void AddItem(Field field, std::u16string_view label, std::u16string_view list,
                 LayoutItems items) {
        if (Tells(field)) Add(label, m_names.GetItemText(list, items[m_now.*field]));
    }
    void AddSwitch(Field field, std::u16string_view checkBox) {
        if (Tells(field))
            Add(checkBox, m_names.GetItemText(checkBox, m_now.*field != 0 ? u"On" : u"Off"));
    }
    void AddLength(Field field, std::u16string_view label) {
        // The unit is that of the second settings. A change of unit alone isn't told, as only the
        // length itself is compared.
        if (Tells(field)) Add(label, FormatLength(m_now.*field, m_now.Inch != 0));
    }
    void AddNumber(Field field, std::u16string_view label) {
        if (Tells(field)) Add(label, Format(u"%d", m_now.*field));
    }
    void AddOrder(Field field, WORD pagesPerSideIndex, bool isPortrait) {
        if (!Tells(field)) return;
        const int order = FindOrderName(m_now.*field, pagesPerSideIndex, isPortrait);
        Add(u"PageOrderStatic", m_names.GetItemText(u"PageOrderCombo", kOrders[order]));
    }
    const std::u16string& Text() const { return m_text.Text(); }

private:
    const CFeatureDescriptor& m_names;
    const LayoutOptionsData m_old;
    const LayoutOptionsData m_now;
    ChangeText m_text;
};

}  // namespace

std::u16string CFeatureLayoutOptionsCore::DescribeBorder(WORD border) const {
    // Whatever differs from the value for off counts as on. With the default pair 0 and 8, a
    // stored 5 is also told as "On".
    if (m_flags.borderAsCheckBox)
        return GetItemText(u"PrintPageBorderCheck",
                           border == m_flags.borderValues[0] ? u"Off" : u"On");
    // The list of the model gives the name. A value it has no name for gets the general text for
    // missing values instead of an empty one.
    const std::u16string name =
        GetValueText(GetConfigurator(), FeatureIdNameMap::GetName(kFeatureNupBorder), border);
    return name.empty() ? DescribeMissingValue() : name;
}

// Tells the second settings as seen from the first, and only what belongs to the second's type.
// Null settings give an empty text.
std::u16string CFeatureLayoutOptionsCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    LayoutWords words(*this, first, second);
    const LayoutOptionsData& layout = words.GetLayout();

    const auto addBorder = [&](Field field) {
        if (words.Tells(field))
            words.Add(m_flags.borderAsCheckBox ? u"PrintPageBorderCheck" : u"PrintPageBorderStatic",
                      DescribeBorder(layout.*field));
    };
    // Serves the sheet and the booklet alike: the caller passes the set of fields. The orientation
    // is read from the second settings, because it decides the name of the order for two pages.
    const auto addNup = [&](const NupFields& fields) {
        addBorder(fields.border);
        words.AddItem(fields.pagesPerSideIndex, u"PagesPSideStatic", u"PagesPSideCombo",
                      kPagesPerSideItems);
        words.AddOrder(
            fields.pageOrder, layout.*fields.pagesPerSideIndex,
            ReadBlock<OrientationData>(second, kFeatureOrientation).Orientation == kPortrait);
    };
    const auto addBinding = [&] {
        if (m_flags.nonReducedBooklet)
            words.AddSwitch(&LayoutOptionsData::NonReducedBooklet, u"FoldNoneReducedCheck");
        if (m_flags.rtlBookshelf)
            words.AddSwitch(&LayoutOptionsData::PassRightPage, u"FoldPassOnRightPageCheck");
    };
    const auto addFinishing = [&] {
        if (!m_flags.hasBookletFinishing) return;
        // Finishing has a block of its own that LayoutWords doesn't hold, so the comparison that
        // Tells makes for layout fields is repeated here by hand.
        const WORD finishing = ReadBlock<WORD>(second, kFeatureBookletFinishing);
        if (!words.HasNewType() && finishing == ReadBlock<WORD>(first, kFeatureBookletFinishing))
            return;
        const std::u16string name = GetValueText(
            GetConfigurator(), FeatureIdNameMap::GetName(kFeatureBookletFinishing), finishing);
        if (!name.empty()) words.Add(u"FoldOption", name);
    };

    if (words.HasNewType())
        words.AddItem(&LayoutOptionsData::Type, u"TypeCombo", u"TypeCombo", kLayoutTypeItems);
    switch (layout.Type) {
        case kLayoutSinglePage:
            // Asks Differs and not Tells, so going from a poster to a single page with an
            // unchanged border tells the type alone.
            if (m_flags.singlePageBorder && words.Differs(kSheetFields.border))
                addBorder(kSheetFields.border);
            break;
        case kLayoutNup:
            addNup(kSheetFields);
            break;
        case kLayoutPoster:
            words.AddItem(&LayoutOptionsData::PosterIndex, u"PagesLayoutCombo", u"PagesLayoutCombo",
                          kPosterItems);
            words.AddLength(&LayoutOptionsData::PosterOverlap, u"PosterOverlapStatic");
            break;
        case kLayoutBooklet:
            if (m_flags.foldMethodAvailable)
                words.AddItem(&LayoutOptionsData::FoldMethod, u"FoldMethodCombo",
                              u"FoldMethodCombo", kFoldMethodItems);
            // Without a choice of fold method, a new booklet doesn't mention its sheets per set. A
            // changed number is still told when both settings are booklets.
            if (m_flags.foldMethodAvailable || !words.HasNewType())
                words.AddNumber(&LayoutOptionsData::SheetsPerSet, u"FoldMethodSpinEdit");
            // A new booklet is told with its binding first.
            if (words.HasNewType()) addBinding();
            addFinishing();
            // Of the two opposite tests only one holds, so the binding is told once: before the
            // finishing for a new booklet, after it otherwise.
            if (!words.HasNewType()) addBinding();
            if (m_flags.hasGutter) words.AddLength(&LayoutOptionsData::Gutter, u"FoldGutterStatic");
            if (m_flags.nupInBooklet) addNup(kBookletFields);
            break;
        case kLayoutPreformattedBooklet:
            // Finishing is told for this type only if the second settings leave that feature
            // enabled.
            if (second->GetFeatureState(kFeatureBookletFinishing, nullptr, kAllChecks) ==
                kStateEnabled)
                addFinishing();
            break;
    }
    return words.Text();
}
