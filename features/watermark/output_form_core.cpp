#include "features/watermark/output_form_core.h"

#include "blocks/block_access.h"
#include "blocks/field_text.h"
#include "blocks/watermark_blocks.h"
#include "printticket/scored_values.h"

namespace {

constexpr PSKeyword kPrinter = Private(u"Printer");
constexpr PSKeyword kSaveAsForm = Private(u"SaveAsForm");
constexpr PSKeyword kFileName = Private(u"FileName");
constexpr PSKeyword kFileNameParameter = Private(u"DocumentSaveAsFileName");
constexpr DWORD kMaxFileName = std::size(OutputFormData{}.Path);

}  // namespace

bool CFeatureOutputFormCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target) return false;
    const CPSOption option = ticket->GetOption(*GetPrintSchemaName());
    if (!option) return false;
    auto form = ReadBlock<OutputFormData>(target, GetFeatureId());
    form.Mode = option.GetName().name == kSaveAsForm.name;
    if (form.Mode != 0) {
        // A name that was cut would be another file.
        const auto file = GetScoredText(option, kFileName);
        if (!file || file->size() >= kMaxFileName) return false;
        SetFieldText(form.Path, *file);
    }
    return WriteBlock(target, GetFeatureId(), form);
}

bool CFeatureOutputFormCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket) return false;
    const CPSFeature feature = RecreatePSFeature(ticket);
    const auto form = ReadBlock<OutputFormData>(source, GetFeatureId());
    const CPSOption option = CPSOption::Create(*ticket, form.Mode != 0 ? kSaveAsForm : kPrinter);
    if (form.Mode != 0) AddScoredText(option, kFileName, FieldText(form.Path));
    feature.AppendChild(option);
    return ticket->AppendToRoot(feature);
}

bool CFeatureOutputFormCore::GetPrintCapabilities(IDevMode*, CPSParser* capabilities) {
    if (!capabilities) return false;
    const CPSFeature feature = RecreatePSOffer(capabilities);
    feature.OfferOptions({kPrinter});
    const CPSOption option = CPSOption::CreateConstrained(*capabilities, kSaveAsForm);
    AddScoredParameter(option, kFileName, kFileNameParameter);
    feature.AppendChild(option);
    if (!capabilities->AppendToRoot(feature)) return false;
    CPSParameterDef::ReplaceString(
        *capabilities,
        {.name = kFileNameParameter, .defaultValue = u"", .maxLength = kMaxFileName});
    return true;
}

// While jobs are printed, the name of the file means nothing.
std::u16string CFeatureOutputFormCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const auto old = ReadBlock<OutputFormData>(first, GetFeatureId());
    const auto now = ReadBlock<OutputFormData>(second, GetFeatureId());
    const bool hasNewMode = (now.Mode != 0) != (old.Mode != 0);
    if (now.Mode == 0) return hasNewMode ? GetOnOffText(false) : std::u16string();
    const std::u16string_view path = FieldText(now.Path);
    if (!hasNewMode) return path == FieldText(old.Path) ? u"" : std::u16string(path);
    return path.empty() ? GetOnOffText(true) : GetOnOffText(true) + u": " + std::u16string(path);
}
