#include "tamlings/display/ContentPicture.h"
#include "tamlings/remote/paths.h"

namespace tamlings {

void ContentPicture::paint(Recorder& r) {
    if (path != shown_) {
        shown_ = path;
        const bool elsewhere = anywhere && (path.starts_with("https://") || path.starts_with("http://"));
        load(elsewhere ? path : contentPath(path));
    }
    RemotePicture::paint(r);
}

}  // namespace tamlings
