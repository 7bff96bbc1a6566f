// Pictures from the content server. Each address is loaded once for all who want it, and decoded off the main
// thread.
#pragma once
#include "core/core.h"

namespace core {

class AssetRetriever {
public:
    // Calls back with the picture, at once if it is here already, or with nothing if it cannot be had now;
    // and again, as long as the owner lives, whenever there is another: it has come after all, or in double
    // size because the window has moved to a large screen. Of each address an owner hears only as it asked
    // last. For an address that names no picture ("", ".../noURL") nothing happens at all. A path is one on
    // the content server.
    static void getImageAsset(std::string_view url, Object* owner, Fn<void(Ref<const Bitmap>)> done);
    static Ref<const Bitmap> loaded(std::string_view url);  // if it is here
    // Folders of the content server that have every picture in double size, too: "name@2x.png".
    static inline std::vector<std::string> doubleSize;
};

// Shows one of them: always the newest that it was asked for.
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
