// Pictures and fonts that the program carries, by name.
#pragma once
#include "platform/draw/bitmap.h"

namespace platform {

// Decoded when first asked for, and shared. An unknown name gives a red square, a file that is no picture a
// yellow one, and both a line in the log. Of "package.Name" and "package::Name" only the last word counts.
Ref<const Bitmap> picture(std::string_view name);
void forgetPictures();  // frees those that nothing holds; each is decoded again when it is next asked for
bool hasPicture(std::string_view name);
std::vector<std::string_view> pictureNames();

// The row and the column of a picture that stretch.
struct Slices {
    int row = 0, column = 0;
};
Slices slices(std::string_view name);
// The picture stretched to a size, as frames and buttons need it. Never smaller than it is.
Ref<Bitmap> stretched(std::string_view name, int width, int height);

std::string_view embeddedFile(std::string_view name);  // its bytes; empty if there is none

}  // namespace platform
