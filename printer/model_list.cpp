#include "printer/model_list.h"

#include "core/log.h"
#include "core/xml_document.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/files/file_access.h"

namespace {

constexpr const char16_t* kFunction = u"LoadXldModelList";

std::u16string ReadOemId(const XmlNode& model) {
    return CDomParser::GetNodeText(CDomParser::SelectSingleNode(model, u"./OEMID"), true);
}

}  // namespace

std::u16string StripSeriesSuffix(std::u16string_view model) {
    constexpr std::u16string_view suffix = u" Series";
    if (model.ends_with(suffix)) model.remove_suffix(suffix.size());
    return std::u16string(model);
}

bool LoadXldModelList(IConfigurator* configurator, XldModelList* models) {
    const std::u16string path = std::u16string(configurator->GetModulePrefix()) + u"a.xml";
    if (!PathFileExistsW(path.c_str())) {
        LogFunctionLine(kInsideFunction, kFunction, u"Can't find model list XML (%s)", path);
        return false;
    }

    models->clear();
    CDomParser parser;
    if (!parser.CreateDomDocument()) {
        LogFunctionLine(kInsideFunction, kFunction, u"Can't create DOM parser");
        return false;
    }
    if (!parser.SetFileName(path.c_str())) {
        LogFunctionLine(kInsideFunction, kFunction, u"Can't load model list XML (%s)", path);
        return false;
    }
    for (const XmlNode& model : parser.SelectDocumentNodes(u".//Model")) {
        const std::u16string name = CDomParser::GetAttributeValue(model, u"Name");
        // Of two models with one name the first one stays.
        models->try_emplace(
            StripSeriesSuffix(name),
            XldModelInfo{CDomParser::GetAttributeValue(model, u"DrvName"), ReadOemId(model)});
    }
    return true;
}

std::u16string GetModelFromDevMode(IDevMode* settings) {
    if (!settings) return {};
    const DWORD size = settings->GetFeatureData(kFeatureXLDPrinterModel, nullptr, 0);
    std::u16string model(size / sizeof(WCHAR), u'\0');
    if (model.empty()) return model;
    settings->GetFeatureData(kFeatureXLDPrinterModel, model.data(), size);
    return model.c_str();
}

void SetModelToDevMode(IDevMode* settings, std::u16string_view model) {
    if (!settings) return;
    settings->SetFeatureData(kFeatureXLDPrinterModel, model.data(),
                             static_cast<DWORD>(model.size() * sizeof(WCHAR)));
}
