// Measuring and drawing text. Both add up the same whole-pixel widths, so they always agree.
#pragma once

#include <string_view>
#include <vector>

#include "platform/drawing/fonts.h"
#include "platform/types/basic_types.h"

inline constexpr int TRANSPARENT = 1;
inline constexpr int OPAQUE = 2;

COLORREF SetTextColor(HDC context, COLORREF color);
int SetBkMode(HDC context, int mode);

// Of the unrotated text on one line.
BOOL GetTextExtentPoint32W(HDC context, LPCWSTR text, int length, SIZE* size);
BOOL GetTextExtentPointW(HDC context, LPCWSTR text, int length, SIZE* size);
BOOL GetTextMetricsW(HDC context, TEXTMETRICW* metrics);

inline constexpr DWORD GDI_ERROR = 0xFFFFFFFF;
inline constexpr DWORD GGI_MARK_NONEXISTING_GLYPHS = 1;
// 0xFFFF marks a character that the selected font itself lacks. Characters beyond the first plane
// take two places, the second one a copy of the first.
DWORD GetGlyphIndicesW(HDC context, LPCWSTR text, int length, WORD* glyphs, DWORD flags);

// (x, y) is the top left corner of the first character's cell, in a mirrored context the right one.
BOOL TextOutW(HDC context, int x, int y, LPCWSTR text, int length);

inline constexpr UINT DT_LEFT = 0;
inline constexpr UINT DT_CENTER = 0x1;
inline constexpr UINT DT_RIGHT = 0x2;
inline constexpr UINT DT_VCENTER = 0x4;
inline constexpr UINT DT_BOTTOM = 0x8;
inline constexpr UINT DT_WORDBREAK = 0x10;
inline constexpr UINT DT_SINGLELINE = 0x20;
inline constexpr UINT DT_NOCLIP = 0x100;
inline constexpr UINT DT_CALCRECT = 0x400;
inline constexpr UINT DT_NOPREFIX = 0x800;
inline constexpr UINT DT_EDITCONTROL = 0x2000;
inline constexpr UINT DT_END_ELLIPSIS = 0x8000;
inline constexpr UINT DT_RTLREADING = 0x20000;
inline constexpr UINT DT_WORD_ELLIPSIS = 0x40000;
inline constexpr UINT DT_HIDEPREFIX = 0x100000;
// Answers the height of the text; with DT_VCENTER and DT_BOTTOM the distance from the rectangle's
// top to the text's bottom. Length -1: up to the terminator.
int DrawTextW(HDC context, LPCWSTR text, int length, RECT* rect, UINT format);

// For controls that lay out text themselves; `font` may be null for the context default.
int LineHeight(HFONT font);
int TextWidth(HFONT font, std::u16string_view text);
// Where a caret stands before each code unit and at the end: text.size() + 1 distances from the
// line's left edge. A code unit inside a character repeats the character's place.
std::vector<int> CaretPositions(HFONT font, std::u16string_view text);

struct TextLine {
    int start;   // in code units
    int length;  // without its line end, and with DT_WORDBREAK without the blanks before that
    int next;    // where the next line starts
};
// Lines as DrawTextW breaks them: at CR LF, LF and CR, and with DT_WORDBREAK also at `width`.
// Behind a line end stands one more line, though it be empty, so that a caret finds its place.
std::vector<TextLine> BreakLines(HFONT font, std::u16string_view text, int width, UINT format);
