// A picture of the content server that follows its path: portrait->path = tamling->spriteAvatar;
#pragma once
#include "core/managers/AssetRetriever.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class ContentPicture : public core::RemotePicture {
public:
    using RemotePicture::RemotePicture;
    std::string path;       // "/noURL" and "": none
    bool anywhere = false;  // it may also be a whole web address: people have their pictures elsewhere

protected:
    void paint(Recorder& recorder) override;

private:
    std::string shown_;
};

}  // namespace tamlings
