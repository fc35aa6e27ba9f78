// A paper size inside an option: what tickets and capabilities say of it.
#pragma once

#include <array>

#include "blocks/paper_blocks.h"
#include "printticket/ps_nodes.h"

// From dots of 1/300 inch.
constexpr int MicronsFromDots(int dots) {
    return (dots * 25400 + 150) / 300;
}
// Tickets can hold any number.
constexpr LONGLONG TenthsFromMicrons(LONGLONG microns) {
    return (microns + 50) / 100;
}

struct PaperSizeInfo {
    WORD value = 0;
    PaperGeometry geometry = {};
    // Tenths of a millimetre. Custom papers have only this: they can be longer than dots reach.
    SIZE size = {};
    PrintSchemaName printSchemaName;
    int offsetX = 0;  // dots of 1/300 inch, like the geometry
    int offsetY = 0;
    bool valid = false;  // a paper was found

    // The model's paper of this value, or one that the host knows beside the model.
    static PaperSizeInfo InitFromValue(IConfigurator* configurator, WORD value);
    static PaperSizeInfo InitFromItem(IConfigurator* configurator, const ConfigItem* item);
    // The model's paper, or a custom one as the record describes it.
    static PaperSizeInfo InitFromDevMode(IConfigurator* configurator, const PaperSizeData& paper);

    SIZE GetSize() const { return size; }
    SIZE GetSizeInMicrons() const;
    std::u16string GetName() const;
};

// The properties of a paper, each with a bit that selects it. Every feature has names of its own
// for them, in this order.
enum PaperSizePart : DWORD {
    kPaperSizeID = 1,
    kPaperSizeWidth = 2,
    kPaperSizeHeight = 4,
    kPaperSizeName = 8,
    kPaperSizeOffsetX = 16,
    kPaperSizeOffsetY = 32,
    kWholePaperSize = 63,
};
using PaperSizeNames = std::array<PSKeyword, 6>;

// Reads the option's properties over the paper that the option's name stands for, if it is to be
// looked up. The record is valid when there is a value: of the model's paper or of a custom one.
PaperSizeInfo ReadPaperSizeOption(IConfigurator* configurator, const CPSOption& option,
                                  const PaperSizeNames& names, bool resolveName);

void WritePaperSizeOption(const CPSOption& option, const PaperSizeNames& names,
                          const PaperSizeInfo& paper, DWORD parts = kWholePaperSize);

// In capabilities: the properties refer to parameters, whose definitions have the paper as default.
void AddPaperSizeParameterRefs(const CPSOption& option, const PaperSizeNames& names,
                               const PaperSizeNames& parameters, DWORD parts = kWholePaperSize);
void WritePaperSizeParameterDefs(CPSParser& capabilities, const PaperSizeNames& parameters,
                                 const PaperSizeInfo& paper, DWORD parts = kWholePaperSize);

// The paper as settings keep it. False, and nothing stored, for one without a value, or of a size
// that no paper can have.
bool StorePaperSize(const PaperSizeInfo& paper, PaperSizeData& record);
// The unit in which a size is shown doesn't count.
bool IsSamePaper(const PaperSizeData& a, const PaperSizeData& b);
