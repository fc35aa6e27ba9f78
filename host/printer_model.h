// What a printer model offers: features with their items and defaults, constraints, papers.
#pragma once

#include <array>
#include <memory>

#include "blocks/paper_blocks.h"
#include "blocks/watermark_blocks.h"
#include "host/constraint_table.h"
#include "interfaces/feature_ids.h"
#include "printer/model_records.h"

struct ConfigNode;
class TextTable;

class PrinterModel {
public:
    // Items are shown by the names that the texts give them.
    PrinterModel(const ConfigNode& model, const TextTable& texts);

    // Always the same record; null for a feature that the model doesn't offer.
    ConfigElement* GetFeature(DWORD id) const {
        return id <= kLastFeatureId ? m_features[id].get() : nullptr;
    }
    // Profiles and features can hold default values for other features.
    bool GetDefault(const ConfigElement* feature, DWORD id, WORD* value) const;

    ConstraintTable& GetConstraints() { return m_constraints; }
    const std::vector<WatermarkData>& GetWatermarks() const { return m_watermarks; }
    // A paper that is no item of the paper size.
    const PaperGeometry* FindPaper(DWORD code) const;

private:
    struct Feature : ConfigElement {
        using ConfigElement::ConfigElement;
        std::vector<std::pair<DWORD, WORD>> defaults;
    };

    void AddFeature(const ConfigNode& node, const TextTable& texts);
    void AddPaper(const ConfigNode& node);
    void AddWatermark(const ConfigNode& node);
    void ListConstraintsOfItems();

    std::array<std::unique_ptr<Feature>, kLastFeatureId + 1> m_features;
    ConstraintTable m_constraints;
    std::vector<std::pair<DWORD, PaperGeometry>> m_papers;
    std::vector<WatermarkData> m_watermarks;
};
