// Sheets of other paper: first and last page, covers, separators, inserts and exceptions.
#pragma once

#include "blocks/paper_blocks.h"

enum CoverMode : WORD {
    kCoverNone = 0,
    kCoverFront = 1,
    kCoverBack = 2,
    kCoverFrontAndBack = 3,
};

// Values of the model's cover option that more than one place knows.
inline constexpr WORD kCoverBlank = 1;

#pragma pack(push, 2)

// The paper source of the first or the last page; 0: none of its own.
struct EndPageData {
    WORD Source;
    WORD Type;
};
static_assert(sizeof(EndPageData) == 4);

// Sheets between transparencies. Without a mode the source isn't used.
struct SeparatorData {
    WORD Mode;
    WORD Source;
};
static_assert(sizeof(SeparatorData) == 4);

struct CoverPageData {
    WORD Mode;
    WORD Option;  // value of the model's cover option
    WORD Type;
    WORD Source;
    PaperSizeData Size;
};
static_assert(sizeof(CoverPageData) == 80);

// One sheet after a page; page 0: before the first.
struct InsertRecord {
    WORD Type;
    WORD Source;
    WORD Page;
};
static_assert(sizeof(InsertRecord) == 6);

// Pages printed on other paper. Nine bytes long, so every second one stands at an odd address: the
// attribute keeps the compiler from handing out references to its fields.
struct [[gnu::packed]] ExceptionRecord {
    WORD Type;
    WORD Source;
    WORD FirstPage;
    WORD LastPage;
    BYTE Duplex;  // a DuplexMode
};
static_assert(sizeof(ExceptionRecord) == 9);

inline constexpr int kMaxInserts = 250;
inline constexpr int kMaxExceptions = 100;

// A list ends before its first empty slot, whatever stands behind it.
struct SpecialPagesData {
    InsertRecord Inserts[kMaxInserts];
    ExceptionRecord Exceptions[kMaxExceptions];
    CoverPageData Cover;  // the same bytes as the block of kFeatureCoverPage
};
static_assert(sizeof(SpecialPagesData) == 2480);

#pragma pack(pop)

// Empty means that every byte is 0.
bool IsEmptyInsertRecord(const InsertRecord& record);
bool IsEmptyExceptionRecord(const ExceptionRecord& record);
int CountInserts(const SpecialPagesData& pages);
int CountExceptions(const SpecialPagesData& pages);
