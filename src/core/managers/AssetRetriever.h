// Pictures from the content server. Each address is loaded once for all who want it, and decoded off the main
// thread.
#pragma once
#include "core/core.h"

namespace core {

class AssetRetriever {
public:
    // Calls `done` with the picture, at once if it is loaded, or with null if the download fails. `done` may
    // be called again while the owner lives: when a later attempt succeeds, or when the window moves to a
    // large screen and the picture comes in double size. An owner has one callback for each address: a new
    // one replaces the old. Addresses that name no picture ("", ".../noURL") never call back. `url` may be a
    // path on the content server.
    static void getImageAsset(std::string_view url, Object* owner, Fn<void(Ref<const Bitmap>)> done);
    static Ref<const Bitmap> loaded(std::string_view url);  // if it is here
    static float arrived(std::string_view url);  // the share of its bytes, 0 to 1, while it is downloaded
    static void giveUp(std::string_view url);    // breaks its download off, for all who have asked
    static size_t arriving();                    // bytes that have come of all that are under way
    // Folders of the content server that have every picture in double size, too: "name@2x.png".
    static inline std::vector<std::string> doubleSize;
};

// Tells when to stop waiting for pictures: no byte has come for 25 seconds. Mobile lines pause; a slow one is
// shared by a dozen pictures, each in encrypted pieces of 16 kB.
class Patience {
public:
    bool over();  // ask in every frame

private:
    size_t arrived_ = AssetRetriever::arriving();
    double since_ = gameTime();
};

// Shows one of them, always the last one asked for.
//   auto portrait = add(make<RemotePicture>(RemotePicture::Fit{.maxWidth = 36, .maxHeight = 36}));
//   portrait->load(tamling->spriteAvatar);
class RemotePicture : public Container {
public:
    struct Fit {
        Point at{0.5f, 0.5f};  // which point of the picture lies on the origin: {0.5f, 1} its lower middle
        float width = 0, height = 0;        // 0: as it is
        float maxWidth = 0, maxHeight = 0;  // made smaller, never larger; keeps its proportions
        bool mirrored = false;
        bool fadeIn = false;
        std::string otherwise;  // the program's own picture that is shown if it cannot be had
    };
    RemotePicture() = default;
    explicit RemotePicture(Fit fit) : fit(std::move(fit)) {}
    Fit fit;
    void load(std::string_view url);  // shows nothing until it has come
    Ref<const Bitmap> bitmap() const { return picture_ ? picture_->bitmap : nullptr; }
    Signal<> settled;  // it has come, or cannot be had: then bitmap() may be none

private:
    void show(Ref<const Bitmap> bitmap);
    Ref<Picture> picture_;
    uint64_t newest_ = 0;
};

}  // namespace core
