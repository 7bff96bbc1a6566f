// A postcard with two pictures of the content server. A click turns it over.
#pragma once
#include "core/managers/AssetRetriever.h"

namespace core {

class FlipCard : public Card {
public:
    FlipCard(std::string_view front, std::string_view back);  // addresses; empty until both have come
    bool flipping() const { return turn != target_; }

protected:
    void paint(Recorder& recorder) override;

private:
    void flip();
    const Ref<RemotePicture> front_, back_;
    float target_ = 0;
};

}  // namespace core
