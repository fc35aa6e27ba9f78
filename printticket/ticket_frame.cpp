/*
 * Writes the parts of a document that aren't features: the XML declaration, a snapshot of the
 * default settings, and the sheet's size with its printable area. Lengths are worked out in
 * microns from the paper, its orientation and the model's margins.
 */
#include "printticket/ticket_frame.h"

#include "blocks/block_access.h"
#include "blocks/layout_blocks.h"
#include "blocks/secret_fields.h"
#include "core/dev_mode_holder.h"
#include "interfaces/configurator_interface.h"
#include "platform/text/base64.h"
#include "platform/text/text_conversion.h"
#include "printer/model_records.h"
#include "printticket/paper_size_option.h"
#include "printticket/ps_parameters.h"

namespace {

// A sixth of an inch, or about 4233 microns.
constexpr int kUsualMargin = 50;  // dots of 1/300 inch

void AddLength(const CPSProperty& parent, std::u16string_view name, int microns) {
    parent.AppendChild(CPSProperty::CreateNamedWithValue(
        parent.GetParser(), name, kKeywordNamespace, kIntegerType, OwnedVariant(microns)));
}

}  // namespace

void WriteXmlDeclaration(CPSParser& document) {
    // XML allows one declaration, at the very start. The old one goes first, so that the first
    // child looked up below isn't that node.
    document.RemoveNode(document.FindProcessingInstruction(u"xml"));
    document.InsertBefore(
        document.CreateProcessingInstruction(u"xml", uR"(version="1.0" encoding="UTF-8")"),
        document.GetDocumentFirstChild());
}

void WriteDevModeSnapshotDef(CPSParser& capabilities, IDevMode* defaults) {
    // Secret fields are cleared in a copy, as the caller goes on using the defaults. This has to
    // happen before the encoding, or they would be in the document.
    const CDevModeHolder copy(defaults->Clone(defaults, kPlainCopy));
    if (!copy) return;
    ClearSecretFields(copy.Get());
    const std::u16string text = ToWide(EncodeBase64(copy->GetDevModePtr(), copy->GetSize()));
    CPSParameterDef::ReplaceString(capabilities, {.name = Private(u"PageDevmodeSnapshot"),
                                                  .defaultValue = text,
                                                  .maxLength = static_cast<DWORD>(text.size()),
                                                  .mandatory = PSMandatory::Optional});
}

void WriteImageableSize(IConfigurator* configurator, CPSParser& capabilities, IDevMode* settings) {
    if (!configurator->AreCapabilitiesAvailable()) return;
    const auto paper = ReadBlock<PaperSizeData>(settings, kFeaturePaperSize);
    const auto orientation = ReadBlock<OrientationData>(settings, kFeatureOrientation);
    // Landscape swaps the sides unless its rotation is 90; portrait swaps them only at 90.
    const bool rotated = orientation.Orientation == kLandscape
                             ? orientation.Rotation != 90
                             : orientation.Orientation == kPortrait && orientation.Rotation == 90;
    // Paper sizes are in tenths of a millimetre. A sheet of 2100 by 2970 is 210000 microns wide,
    // or 297000 when rotated.
    const int width = (rotated ? paper.Length : paper.Width) * 100;
    const int height = (rotated ? paper.Width : paper.Length) * 100;

    const ConfigElement* model = configurator->GetFeatureNode(kFeatureCustomPaper);
    const int left = model ? model->GetIntAttribute(u"LEFT", kUsualMargin) : kUsualMargin;
    const int top = model ? model->GetIntAttribute(u"TOP", kUsualMargin) : kUsualMargin;
    // The margins turn with the sheet, so the top one becomes the horizontal origin.
    const int originWidth = MicronsFromDots(rotated ? top : left);
    const int originHeight = MicronsFromDots(rotated ? left : top);

    capabilities.GetProperty(Public(u"PageImageableSize")).Remove();
    const auto size =
        CPSProperty::CreateNamed(capabilities, u"PageImageableSize", kKeywordNamespace);
    const auto area = CPSProperty::CreateNamed(capabilities, u"ImageableArea", kKeywordNamespace);
    AddLength(size, u"ImageableSizeWidth", width);
    AddLength(size, u"ImageableSizeHeight", height);
    AddLength(area, u"OriginWidth", originWidth);
    AddLength(area, u"OriginHeight", originHeight);
    // The margin counts on both sides: 210000 less twice 4233 leaves 201534.
    AddLength(area, u"ExtentWidth", width - 2 * originWidth);
    AddLength(area, u"ExtentHeight", height - 2 * originHeight);
    size.AppendChild(area);
    capabilities.AppendToRoot(size);
}
