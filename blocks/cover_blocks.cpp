/*
 * Tests slots of the insert and exception lists for emptiness and finds the length of each list by
 * searching for its first empty slot.
 */
#include "blocks/cover_blocks.h"

#include <algorithm>

bool IsEmptyInsertRecord(const InsertRecord& record) {
    return record.Type == 0 && record.Source == 0 && record.Page == 0;
}

bool IsEmptyExceptionRecord(const ExceptionRecord& record) {
    return record.Type == 0 && record.Source == 0 && record.FirstPage == 0 &&
           record.LastPage == 0 && record.Duplex == 0;
}

int CountInserts(const SpecialPagesData& pages) {
    const InsertRecord* slots = pages.Inserts;
    // With slots 0 and 1 filled and slot 2 empty the answer is 2. A full list has no empty slot;
    // find_if then returns the end, which gives 250.
    return static_cast<int>(std::find_if(slots, slots + kMaxInserts, IsEmptyInsertRecord) - slots);
}

int CountExceptions(const SpecialPagesData& pages) {
    const ExceptionRecord* slots = pages.Exceptions;
    return static_cast<int>(std::find_if(slots, slots + kMaxExceptions, IsEmptyExceptionRecord) -
                            slots);
}
