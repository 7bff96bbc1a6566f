/*
 * Compares paths at each paint, so a new path starts loading only when the picture is painted.
 */
#include "tamlings/display/ContentPicture.h"
#include "tamlings/remote/paths.h"

namespace tamlings {

void ContentPicture::paint(Recorder& recorder) {
    if (path != shown_) {
        shown_ = path;
        load(anywhere ? portraitPath(path) : contentPath(path));
    }
    RemotePicture::paint(recorder);
}

}  // namespace tamlings
