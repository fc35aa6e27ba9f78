// Paper sources: of the pages, of separator sheets, of the first and the last page.
#include "settings/rules/rule_terms.h"
#include "settings/rules/source_causes.h"

// Moves the separator sheets to a source that suits the output paper or, when the separator
// setting is locked, puts back what forbids the source.
void CheckSeparator(const RuleTerms& rule) {
    CDevModeStates& settings = rule.settings;
    WORD source = 0;
    if (!settings.IsOhpSeparatorOn(&source) || source == 0) return;

    const OutputPaper paper = settings.GetOutputPaper();
    const PaperSourceContext context = settings.GetPaperSourceContext(paper.size, 0);
    SourceConflicts conflicts = settings.FindSourceConflicts(source, context);
    conflicts.type = false;  // separators are paper of another type anyway
    const bool isAutomatic = source == settings.GetAutoSource();
    // The automatic source goes on from here even without a conflict, so it can be replaced where
    // nothing forbids it.
    if (!conflicts.Any() && !isAutomatic) return;

    if (rule.IsLocked(kFeatureTransparencySeparator)) {
        // With the automatic source and no conflict nothing is restored here, so nothing is marked
        // either.
        if (RestoreSourceCauses(rule, conflicts, paper.fitted)) rule.Mark(field::kSeparatorSource);
        return;
    }
    auto separator = ReadBlock<SeparatorData>(&settings, kFeatureTransparencySeparator);
    const auto picked = settings.PickSeparatorSource(context, separator.Source);
    if (!picked) return;
    separator.Source = *picked;
    if (!rule.ForceBlock(field::kSeparatorSource, separator)) return;
    rule.MarkIf(isAutomatic, kFeatureTransparencySeparator);
    MarkSourceCauses(rule, conflicts, GetPaperField(paper.fitted), kFeaturePaperType);
}

void CheckPaperSource(const RuleTerms& rule) {
    CDevModeStates& settings = rule.settings;
    const WORD source = settings.Value(kFeaturePaperSource);
    const OutputPaper paper = settings.GetOutputPaper();
    const PaperSourceContext context =
        settings.GetPaperSourceContext(paper.size, settings.Value(kFeaturePaperType));
    const SourceConflicts conflicts = settings.FindSourceConflicts(source, context);
    const bool byDuplex = settings.IsSourceConstrainedByManualDuplex(source);
    const bool byBooklet = settings.IsSourceConstrainedByBooklet(source);
    if (!conflicts.Any() && !byDuplex && !byBooklet) return;

    if (rule.IsLocked(kFeaturePaperSource)) {
        // Each cause that applies is put back, not just the first, because |= doesn't skip the
        // call once changed is true. The source itself isn't replaced and is marked only if
        // something changed.
        bool changed = RestoreSourceCauses(rule, conflicts, paper.fitted);
        if (byDuplex) changed |= rule.Restore(kFeatureDuplexManual);
        if (byBooklet) changed |= rule.Restore(kFeatureLayoutOptions);
        rule.MarkIf(changed, kFeaturePaperSource);
        return;
    }
    // The scratch copy's source is the preferred one, not the forbidden one. If nothing can be
    // picked, the setting stays as it is and no cause is marked.
    const auto picked = settings.PickPaperSource(context, rule.ScratchValue(kFeaturePaperSource));
    if (!picked || !rule.ForceBlock(kFeaturePaperSource, *picked)) return;
    MarkSourceCauses(rule, conflicts, GetPaperField(paper.fitted), kFeaturePaperType);
    rule.MarkIf(byDuplex, kFeatureDuplexManual);
    rule.MarkIf(byBooklet, kFeatureLayoutOptions);
}

namespace {

// The type that the page prints on, after it was made to suit the paper.
WORD CheckPageType(const RuleTerms& rule, CapabilityType id, WORD type, const OutputPaper& paper) {
    // A locked page keeps its type and the paper gives way; otherwise the page gets a type picked
    // for the paper. The caller needs the returned value, because source conflicts depend on it.
    if (!rule.settings.IsValueConstrainedByPaperSize(kFeaturePaperType, type, paper.size))
        return type;
    const ConstraintField field = field::PageType(id);
    if (rule.IsLocked(id)) {
        if (rule.manager.ResetPaperSize(paper.fitted)) rule.Mark(field);
        return type;
    }
    auto page = rule.ScratchBlock<EndPageData>(id);
    const auto picked = rule.settings.PickPaperType(paper.size, page.Type);
    if (!picked) return type;
    page.Type = *picked;
    if (rule.ForceBlock(field, page)) rule.Mark(GetPaperField(paper.fitted));
    return *picked;
}

// Where a page of another type than the others is looked for first.
WORD GetUsualSource(CDevModeStates& settings) {
    // The automatic source counts only if the configurator lists an item with its number;
    // otherwise the document's source is used.
    const WORD automatic = settings.GetAutoSource();
    return settings.GetConfigurator()->FindItem(kFeaturePaperSource, u"VALUE=%u", automatic)
               ? automatic
               : settings.Value(kFeaturePaperSource);
}

// Settles the page's type before its source, since the source context is built from the type that
// CheckPageType returns. A page without a type of its own is judged by the document's type.
void CheckEndPage(const RuleTerms& rule, CapabilityType id) {
    CDevModeStates& settings = rule.settings;
    const bool isLocked = rule.IsLocked(id);
    const ConstraintField sourceField = field::PageSource(id);
    const WORD source = settings.Value(sourceField);
    // Source 0 on an unlocked page takes the page's type back as well; the source is marked only
    // if that changed something.
    if (source == 0 && !isLocked && rule.Restore(field::PageType(id))) rule.Mark(sourceField);

    const OutputPaper paper = settings.GetOutputPaper();
    const auto ownType = settings.GetPageType(id);
    const WORD type =
        ownType ? CheckPageType(rule, id, *ownType, paper) : settings.Value(kFeaturePaperType);

    const PaperSourceContext context = settings.GetPaperSourceContext(paper.size, type);
    SourceConflicts conflicts = settings.FindSourceConflicts(source, context);
    if (!conflicts.Any()) return;
    if (isLocked) {
        if (ownType) conflicts.type = false;  // the page's own type is locked too
        rule.MarkIf(RestoreSourceCauses(rule, conflicts, paper.fitted), sourceField);
        return;
    }
    auto page = rule.ScratchBlock<EndPageData>(id);
    // Without a source of its own the page would lose its type too.
    const bool isOther = ownType && type != settings.Value(kFeaturePaperType);
    // A page with its own type 5 in a document of type 3 starts from GetUsualSource, while one of
    // type 3 starts from the source in the scratch copy.
    const WORD preferred = isOther ? GetUsualSource(settings) : page.Source;
    // Where no source fits, the page falls back to 0, unlike CheckPaperSource, which then leaves
    // its setting alone.
    page.Source = settings.PickPaperSource(context, preferred).value_or(0);
    if (rule.ForceBlock(sourceField, page))
        MarkSourceCauses(rule, conflicts, GetPaperField(paper.fitted),
                         ownType ? field::PageType(id) : ConstraintField(kFeaturePaperType));
}

}  // namespace

void CheckEndPages(const RuleTerms& rule) {
    CheckEndPage(rule, kFeatureFirstPage);
    CheckEndPage(rule, kFeatureLastPage);
}
