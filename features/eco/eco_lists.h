// The lists in which the user chooses what eco printing saves: their rows, and how the settings
// hold them.
#pragma once

#include "blocks/eco_blocks.h"

class CComboBoxExt;
class CFeatureEcoPrintingCore;
class IDevMode;
struct ControlDesc;

struct EcoList {
    DWORD feature;  // whose setting it changes
    // The texts are those of eco printing where its description has any.
    void (*fill)(CComboBoxExt& list, const CFeatureEcoPrintingCore& eco, IDevMode* settings);
    LONGLONG (*getRow)(const EcoPrintingData& eco);  // data of the row that shows the setting
    void (*takeRow)(EcoPrintingData& eco, LONGLONG row);

    ControlDesc GetCaption(const CFeatureEcoPrintingCore& eco) const;
};

extern const EcoList kEcoTypeList;
extern const EcoList kEcoDuplexList;
extern const EcoList kEcoLayoutList;
extern const EcoList kEcoColorList;
extern const EcoList kEcoQualityList;
extern const EcoList kEcoSkipBlanksList;
extern const EcoList kEcoTonerList;

// Marks rows that the settings refuse, before the list opens.
void MarkEcoDuplexRows(CComboBoxExt& list, IDevMode* settings);
void MarkEcoBookletRow(CComboBoxExt& list, IDevMode* settings);
