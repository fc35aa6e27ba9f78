#include "host/printer_model.h"

#include <algorithm>

#include "blocks/field_text.h"
#include "host/config_tree.h"
#include "host/text_table.h"
#include "printer/feature_names.h"

namespace {

constexpr int kDefaultMargin = 50;  // dots

// The driver's own attributes begin with a capital letter, those of this format don't.
void HandOnAttributes(const ConfigNode& node, ConfigRecord& record) {
    for (const ConfigAttributeText& attribute : node.attributes)
        if (attribute.name.front() >= u'A' && attribute.name.front() <= u'Z')
            record.SetAttribute(attribute.name, attribute.value);
}

}  // namespace

PrinterModel::PrinterModel(const ConfigNode& model, const TextTable& texts) {
    for (const ConfigNode& node : model.children) {
        if (node.name == u"feature") AddFeature(node, texts);
        if (node.name == u"forbid" || node.name == u"allow") m_constraints.Add(node);
        if (node.name == u"paper") AddPaper(node);
        if (node.name == u"watermark") AddWatermark(node);
    }
    ListConstraintsOfItems();
}

void PrinterModel::AddFeature(const ConfigNode& node, const TextTable& texts) {
    const std::u16string_view name = node.Get(u"name");
    const DWORD id = FindFeatureIdByName(name);
    if (id == 0) return;

    const std::u16string* value = node.Find(u"value");
    auto feature = std::make_unique<Feature>(value ? *value : std::u16string(u"TRUE"));
    HandOnAttributes(node, *feature);
    for (const ConfigNode& child : node.children) {
        const std::u16string_view childName = child.Get(u"name");
        if (child.name == u"default")
            feature->defaults.emplace_back(FindFeatureIdByName(childName),
                                           static_cast<WORD>(child.GetInt(u"value")));
        if (child.name != u"item") continue;
        ConfigItem& item = feature->AddItem(childName, child.Get(u"value"));
        HandOnAttributes(child, item);
        const std::u16string* text = texts.Find(name, childName);
        item.SetDisplayName(text ? std::u16string_view(*text) : childName);
    }
    m_features[id] = std::move(feature);
}

void PrinterModel::AddPaper(const ConfigNode& node) {
    PaperGeometry paper{};
    paper.Left = paper.Right = paper.Top = paper.Bottom = kDefaultMargin;
    paper.Width = static_cast<SHORT>(node.GetInt(u"width"));
    paper.Height = static_cast<SHORT>(node.GetInt(u"height"));
    SetFieldText(paper.Name, node.Get(u"name"));
    m_papers.emplace_back(node.GetInt(u"code"), paper);
}

void PrinterModel::AddWatermark(const ConfigNode& node) {
    WatermarkData watermark{};
    watermark.FontSize = static_cast<WORD>(node.GetInt(u"size"));
    watermark.Angle = static_cast<SHORT>(node.GetInt(u"angle"));
    watermark.Color = static_cast<COLORREF>(node.GetInt(u"color", 0xC0C0C0));
    SetFieldText(watermark.Text, node.Get(u"text"));
    SetFieldText(watermark.Face, node.Find(u"face") ? node.Get(u"face") : u"Arial");
    m_watermarks.push_back(watermark);
}

void PrinterModel::ListConstraintsOfItems() {
    for (const ConstraintEntry& entry : m_constraints.GetEntries()) {
        const ConfigElement* feature = GetFeature(entry.feature);
        if (!feature || !entry.isForValues) continue;
        for (ConfigItem* item : feature->GetItems())
            if (entry.values.Has(LONGLONG{item->GetValue()})) item->AddConstraint(&entry.record);
    }
}

bool PrinterModel::GetDefault(const ConfigElement* feature, DWORD id, WORD* value) const {
    if (!feature) return false;
    for (const auto& [defaultId, defaultValue] : static_cast<const Feature*>(feature)->defaults) {
        if (defaultId != id) continue;
        *value = defaultValue;
        return true;
    }
    return false;
}

const PaperGeometry* PrinterModel::FindPaper(DWORD code) const {
    for (const auto& [paperCode, paper] : m_papers)
        if (paperCode == code) return &paper;
    return nullptr;
}
