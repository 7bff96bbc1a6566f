#include "tamlings/display/ContentPicture.h"
#include "tamlings/remote/paths.h"

namespace tamlings {

void ContentPicture::paint(Recorder& r) {
    if (path != shown_ || (!bitmap() && gameTime() > again_)) {  // the network may be back
        again_ = gameTime() + 10;
        shown_ = path;
        load(anywhere ? portraitPath(path) : contentPath(path));
    }
    RemotePicture::paint(r);
}

}  // namespace tamlings
