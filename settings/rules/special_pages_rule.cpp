// Inserts and exception pages against the paper, and exceptions against duplex.
#include "settings/rules/rule_terms.h"
#include "settings/rules/source_causes.h"

namespace {

// Spans the block from its first byte up to Cover, which stays out of the restore.
constexpr ConstraintField kTables{kFeatureSpecialPages, 0, offsetof(SpecialPagesData, Cover)};

constexpr ConstraintField WordAt(std::size_t offset) {
    return {kFeatureSpecialPages, offset};
}

struct SheetMedia {
    WORD type;
    WORD source;
};

// What the sheets that a rule corrects have in common.
struct SheetTerms {
    OutputPaper paper;
    WORD usualType;
    WORD usualSource;
};

// Makes one sheet's type suit the paper, then its source both.
SheetMedia CheckSheet(const RuleTerms& rule, const SheetTerms& terms, SheetMedia sheet,
                      const ConstraintField& typeField, const ConstraintField& sourceField) {
    CDevModeStates& settings = rule.settings;
    const ConstraintField paperField = GetPaperField(terms.paper.fitted);
    // The type has to be settled first, because the source context below is built from it. If no
    // type suits the paper, the old one stays and the source is still checked.
    if (settings.IsValueConstrainedByPaperSize(kFeaturePaperType, sheet.type, terms.paper.size)) {
        if (const auto type = settings.PickPaperType(terms.paper.size, terms.usualType)) {
            sheet.type = *type;
            if (rule.Force(typeField, *type)) rule.Mark(paperField);
        }
    }
    const PaperSourceContext context = settings.GetPaperSourceContext(terms.paper.size, sheet.type);
    const SourceConflicts conflicts = settings.FindSourceConflicts(sheet.source, context);
    if (!conflicts.Any()) return sheet;
    if (const auto source = settings.PickPaperSource(context, terms.usualSource)) {
        // The local sheet is updated whatever Force returns, so the caller gets the type and
        // source that were picked, not those the record was read with.
        sheet.source = *source;
        if (rule.Force(sourceField, *source))
            MarkSourceCauses(rule, conflicts, paperField, typeField);
    }
    return sheet;
}

// Turns an exception's duplex off unless its state is enabled for the sheet's type and source,
// then tells why. The sheet must come from CheckSheet, so that duplex isn't judged by a type or
// source that was just replaced.
void CheckExceptionDuplex(const RuleTerms& rule, const SheetMedia& sheet, std::size_t offset) {
    Reasons reasons;
    // Hidden where sheets are turned by hand, which single pages can't be.
    if (rule.settings.GetDuplexState(kFeatureDuplex, sheet.type, sheet.source, reasons) ==
        kStateEnabled)
        return;
    const ConstraintField duplex{kFeatureSpecialPages, offset + offsetof(ExceptionRecord, Duplex),
                                 1};
    const BYTE off = kDuplexOff;
    WriteFeatureField(rule.manager.GetScratchCopy(), duplex, &off);
    // Without a unit the printer's default is one-sided too: nothing is lost.
    const BYTE open = kDuplexPrinterDefault;
    // Must be read before Reset, which can change the field. If it is true, Reset still runs but
    // no reason is reported.
    const bool isSame =
        rule.settings.IsDuplexUnitMissing() && HoldsField(&rule.settings, duplex, &open);
    if (!rule.manager.Reset(duplex, !isSame, true) || isSame) return;

    // The page has a type and a source of its own: the document's are not to blame.
    const struct {
        FeatureReason reason;
        std::size_t field;
    } ownCauses[] = {
        {kReasonChangePaperType, offsetof(ExceptionRecord, Type)},
        {kReasonChangePaperSource, offsetof(ExceptionRecord, Source)},
    };
    // A cause found here is marked on the exception's own field and taken out of the set, so
    // MarkReasons below doesn't blame the document's type or source for it.
    for (const auto& cause : ownCauses) {
        if (!reasons.Contains(cause.reason)) continue;
        reasons.Remove(cause.reason);
        rule.Mark(WordAt(offset + cause.field));
        rule.RecordFor(kFeatureSpecialPages, cause.reason);
    }
    rule.manager.MarkReasons(reasons);
    rule.RecordFor(kFeatureSpecialPages, reasons);
}

}  // namespace

void CheckSpecialPages(const RuleTerms& rule) {
    // In a booklet the tables go back as a whole and no single sheet is checked.
    if (rule.settings.IsBookletLayout()) {
        if (rule.Restore(kTables)) rule.Mark(kFeatureLayoutOptions);
        return;
    }
    // One reading serves both loops: later corrections don't show in this copy, and each record is
    // checked by its own values.
    const auto pages = ReadBlock<SpecialPagesData>(&rule.settings, kFeatureSpecialPages);
    const SheetTerms terms{rule.settings.GetOutputPaper(), rule.ScratchValue(kFeaturePaperType),
                           rule.ScratchValue(kFeaturePaperSource)};

    for (int i = 0, count = CountInserts(pages); i < count; ++i) {
        const InsertRecord& insert = pages.Inserts[i];
        // Insert records are counted from byte 0 of the block. If a record took 8 bytes, insert 2
        // would start at 16, and its field offsets are added to that.
        const std::size_t offset = i * sizeof(InsertRecord);
        CheckSheet(rule, terms, {insert.Type, insert.Source},
                   WordAt(offset + offsetof(InsertRecord, Type)),
                   WordAt(offset + offsetof(InsertRecord, Source)));
    }
    for (int i = 0, count = CountExceptions(pages); i < count; ++i) {
        const ExceptionRecord& exception = pages.Exceptions[i];
        // Exceptions have a base of their own: exception 2 starts two records after the offset of
        // Exceptions.
        const std::size_t offset =
            offsetof(SpecialPagesData, Exceptions) + i * sizeof(ExceptionRecord);
        const SheetMedia sheet = CheckSheet(rule, terms, {exception.Type, exception.Source},
                                            WordAt(offset + offsetof(ExceptionRecord, Type)),
                                            WordAt(offset + offsetof(ExceptionRecord, Source)));
        CheckExceptionDuplex(rule, sheet, offset);
    }
}
