// Staples, holes and binding edges on a sheet, or on one side of it.
#pragma once

#include "platform/types/basic_types.h"

namespace PreviewFeature {

// Positions are those of the stapling and punching settings: left, right, top.
void DrawStapleMarks(HDC target, SIZE sheet, int count, WORD position);
// Beside staples of the same edge the holes lie further in.
void DrawPunchMarks(HDC target, SIZE sheet, int count, WORD position, bool besideStaples);
// The two staples of a booklet, on the fold through the middle of the sheet.
void DrawFoldStaples(HDC target, SIZE sheet, bool isFoldUpright);

void DrawBindingStrip(HDC target, SIZE sheet, WORD position);  // along the whole edge
// The edge around which the sheet is turned over, if it is.
void DrawBindingEdge(HDC target, SIZE sheet, WORD duplexMode);

// Counts behind the stored kinds; 0 for a kind that no model has.
int StaplesOf(WORD kind);
int HolesOf(WORD kind);

}  // namespace PreviewFeature
