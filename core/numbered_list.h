// Writes a list that is stored as numbered values: favourites, watermarks, overlays, custom papers.
#pragma once

#include <functional>
#include <string_view>

#include "platform/types/basic_types.h"

// The functions answer the platform's error codes, 0 for success.
struct NumberedList {
    std::u16string_view name;  // for the log
    int first = 0;             // number of the first value
    int size = 0;
    std::function<LONG(int number)> write;
    std::function<LONG()> writeCount;  // empty where the list ends at the first missing value
    std::function<LONG(int number)> remove;
};

// The values, then the count, then away with what a longer list has left behind. The first failure
// is logged and ends it, so nothing is deleted before everything new has been stored.
bool WriteNumberedList(const NumberedList& list);
