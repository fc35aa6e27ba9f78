// The watermarks that a user can choose from: those of the printer, until the user keeps a list of
// his own.
#pragma once

#include <span>
#include <vector>

#include "blocks/watermark_blocks.h"

class IConfigurator;

std::vector<WatermarkData> ListWatermarks(IConfigurator* configurator);
// In place of those that were listed. Stored ones that weren't, because they or one before them
// couldn't be read, stay behind them.
void SaveWatermarkList(IConfigurator* configurator, std::span<const WatermarkData> watermarks,
                       std::span<const WatermarkData> listed);

// The place of the one with the same text, else of one that prints the same; -1: there is none.
int FindWatermark(IConfigurator* configurator, std::span<const WatermarkData> watermarks,
                  const WatermarkData& sought);
