// The watermarks that a user can choose from: those of the printer, until the user keeps a list of
// his own.
#pragma once

#include <span>
#include <vector>

#include "blocks/watermark_blocks.h"

class IConfigurator;

std::vector<WatermarkData> ListWatermarks(IConfigurator* configurator);
void SaveWatermarkList(IConfigurator* configurator, std::span<const WatermarkData> watermarks);

// The place of the one that prints the same text; -1: there is none.
int FindWatermark(IConfigurator* configurator, std::span<const WatermarkData> watermarks,
                  const WatermarkData& sought);
