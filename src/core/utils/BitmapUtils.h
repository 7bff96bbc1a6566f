// Colours grey pictures.
#pragma once
#include "core/core.h"

namespace core {

// Multiplies by the colour: skin->color = tintGreyscale(0xffe0b090); or, for good,
// bitmap->colorTransform(area, ...).
ColorTransform tintGreyscale(Color color, float strength = 1);

// Keeps light and shade strong, as on a coloured light: middle grey becomes the colour.
void tintGreyscaleOverlay(Bitmap& bitmap, Color color);

}  // namespace core
