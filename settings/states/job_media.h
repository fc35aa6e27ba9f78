// The papers, paper types and sources of a job, and which of them a value conflicts with.
#pragma once

#include <optional>

#include "blocks/device_blocks.h"
#include "platform/types/basic_types.h"

// The print system's numbers of the usual papers.
inline constexpr WORD kPaperLetter = 1;
inline constexpr WORD kPaperA4 = 9;

// The paper that a job prints on: that of the document, or another one that it is fitted to.
struct OutputPaper {
    bool fitted;
    WORD size;
};

// Covers and end pages count only with what they have of their own.
struct JobMedia {
    OutputPaper paper;
    std::optional<WORD> coverSize;
    WORD type;
    std::optional<WORD> coverType;
    std::optional<WORD> firstPageType;
    std::optional<WORD> lastPageType;
};

struct MediaConflicts {
    bool paper = false;
    bool coverSize = false;
    bool type = false;
    bool coverType = false;
    bool firstPageType = false;
    bool lastPageType = false;

    bool Any() const {
        return paper || coverSize || type || coverType || firstPageType || lastPageType;
    }
};

// What a paper source must suit.
struct PaperSourceContext {
    WORD size;
    WORD type;
    WORD manualFeeder;
    OptionalTrayData trays;
};

struct SourceConflicts {
    bool paper;
    bool type;
    bool trays;
    bool manualFeeder;

    bool Any() const { return paper || type || trays || manualFeeder; }
};
