// The picture of a creature. Its origin is between its feet.
#pragma once
#include "tamlings/data/Tamling.h"

namespace tamlings {

class TamlingSprite : public Container {
public:
    // Larger pictures are made smaller to fit, smaller ones stay as they are; 0: no limit.
    explicit TamlingSprite(float maxWidth = 0, float maxHeight = 0);
    // Shows nothing until its picture has come. Pictures look to the left; flip turns them round.
    void init(const Ref<Tamling>& creature, bool flip = false, bool useHouse = false);
    virtual void dispose();  // empty again
    const Ref<Tamling>& tamling() const { return tamling_; }
    bool showDead = false;     // it is grey while the creature has fainted
    Signal<> mainSpriteReady;  // with every new picture

    const Ref<Picture> bitmap;                                     // what is seen of it
    const Ref<const Bitmap>& mainSprite() const { return main_; }  // its eyes open
    int actualWidth() const { return width_; }                     // of the last one, also when it has gone
    int actualHeight() const { return height_; }
    void mainSpriteLoaded(const Ref<const Bitmap>& picture);  // shows this one

protected:
    virtual void change(const Ref<const Bitmap>& to);
    virtual void load(const std::string& path);
    // Nothing comes back once another picture is asked for.
    void ask(const std::string& path, Fn<void(const Ref<const Bitmap>&)> done);
    bool usingHouse() const { return house_; }
    bool usingDefault() const { return default_; }  // its own picture could not be had
    void paint(Recorder& recorder) override;

private:
    void follow();
    Ref<const Bitmap> turned(const Ref<const Bitmap>& picture) const;
    Ref<Tamling> tamling_;
    std::string path_;
    Ref<const Bitmap> main_;
    const float maxWidth_, maxHeight_;
    int width_ = 0, height_ = 0;
    uint64_t newest_ = 0;
    bool flipped_ = false, house_ = false, default_ = false;
};

}  // namespace tamlings
