// The colours of words, by name.
#pragma once
#include "core/core.h"

namespace core {
inline namespace palette {

// On dark panels and on buttons; with an outline, as text() draws them.
inline constexpr Color White = 0xffffffff;   // on buttons and tabs
inline constexpr Color Cream = 0xfffff6de;   // on panels
inline constexpr Color Gold = 0xffffd95a;    // what changes: numbers, levels, prices
inline constexpr Color Pale = 0xffc9eef9;    // hints, and whatever comes second
inline constexpr Color Faint = 0xff8fb9cc;   // not yet, none
inline constexpr Color Fresh = 0xffc9f56e;   // better, won, new
inline constexpr Color Salmon = 0xffffb9a0;  // worse, or why something cannot be had

inline constexpr Color Moss = 0xff304300;  // outlines of titles on green tabs

// On light blue and gold; without an outline, as plain() draws them.
inline constexpr Color Slate = 0xff1d3f57;  // names
inline constexpr Color Steel = 0xff2e5570;  // descriptions
inline constexpr Color Brown = 0xff5c3410;  // names on gold
inline constexpr Color Tan = 0xff8a5418;    // descriptions on gold

inline constexpr Color Ink = 0xff12263a;  // outlines of pictures

}  // namespace palette
}  // namespace core
