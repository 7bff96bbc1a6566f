// The window on the world: draws a zone as its camera sees it, and tells what the player presses there.
//
//     viewport->camera->follow(avatar);
//     viewport->setWorldZone(zone);
//     viewport->tileClicked.add(this, [this](Cell c) { walkTo(c); });
//     ...every frame: viewport->render(seconds);
//
// While render() is not called the last picture stays.
#pragma once
#include "core/engine/ViewportTooltip.h"
#include "core/engine/WorldCamera.h"
#include "core/engine/WorldZone.h"

namespace core::engine {

class ViewportMarks;

class Viewport : public Container {
public:
    explicit Viewport(int width = 0, int height = 0);  // 0: follows the size of the stage
    ~Viewport() override;
    const Ref<WorldCamera> camera = make<WorldCamera>();

    // Another zone, or none. Forgets additionalUnsortedItems and what was pressed.
    void setWorldZone(Ref<WorldZone> zone);
    const Ref<WorldZone>& currentWorldZone() const { return zone_; }
    void render(float seconds);
    void sound(float seconds);  // render() includes it
    // Every picture of the last frame is loaded or has failed: a new zone can be shown.
    bool complete() const { return zone_ && awaited_ == 0; }
    // Above everything else, in this order: things found, words that rise.
    std::vector<Ref<WorldEntity>> additionalUnsortedItems;
    const WorldZoneRegion& currentZoneRegion() const;  // in the middle of the picture
    Ref<Bitmap> getCanvas();                           // what it shows now

    // The player's input. While the pointer is held down, the thing under it lights up and shows its tooltip.
    Signal<> tilePressed;
    Signal<Ref<WorldEntity>> objectPressed;
    Signal<Cell> tileClicked;                // at the release; the cell that is under the pointer then
    Signal<Ref<WorldEntity>> objectClicked;  // pressed and released there, or touched: rolloverTrigger
    bool mouseDown = false, mouseDownOnObject = false;
    Ref<WorldEntity> lastInteractedWith;   // by the last click; none: it was on a tile
    std::string tutorialEntityName;        // if there is one, only things of that name can be pressed
    void enableMouseInteraction(bool on);  // off: what is pressed or lit up is forgotten
    const Ref<ViewportTooltip> newTooltip = make<ViewportTooltip>();

    Point mouse() const;  // the pointer, in its own pixels, like all that follows
    Point stageToWorldCoords(Point point) const { return toLand(point + origin()); }
    Cell stageToTile(Point point) const { return cellAt(stageToWorldCoords(point)); }
    Point worldToStage(Point place, float z = 0) const { return toScreen(place, z) - origin(); }
    // The foremost thing that has a pixel there. Without `any` only things that can be pressed count.
    Ref<WorldEntity> entityAt(Point point, bool any = false) const;
    bool hides(Cell cell) const;  // whether things would cover most of a figure on this cell

    // For the developer: describes what is under the pointer; marks the cells that are blocked.
    bool debug = false, showObstructions = false;

    Rect localBounds() const override { return {0, 0, scroll.w, scroll.h}; }

protected:
    void paint(Recorder& recorder) override;
    bool hitsLocal(Point point) const override { return localBounds().has(point); }

private:
    struct Near {  // may be seen
        uint64_t depth;
        Ref<WorldEntity> entity;
    };
    struct Drawn {
        Ref<const Bitmap> picture;
        Ref<WorldEntity> entity;  // none: a background that repeats
        Point at;
        bool asIs;  // neither fading nor in other colours
        bool flipH = false, flipV = false;
        Point stretch{1, 1};             // about its lower middle
        bool covers(Point point) const;  // with one of its pixels
    };
    static const Bitmap& ready(Recorder& recorder, const Drawn& drawn, float scale);
    Point origin() const;  // the screen point that lies in the upper left corner
    void resize();
    void shakeCamera(float seconds);
    void collect();
    void draw(const Layer& layer, const RenderState& frame);
    bool draw(const Ref<WorldEntity>& entity, const RenderState& frame);  // false: it has died
    void record(Recorder& recorder, float scale);
    void onPress();
    void onRelease();
    void look();
    void hover(const Ref<WorldEntity>& entity);

    const int width_, height_;
    Ref<WorldZone> zone_;
    std::vector<std::vector<Near>> near_;  // by layer
    std::vector<Drawn> drawn_;
    Point from_;       // the screen point that lay in the upper left corner then
    double time_ = 0;  // seconds that it has rendered
    static constexpr int notDrawn = 1'000'000;
    int awaited_ = notDrawn;
    Ref<WorldEntity> hovered_, pressed_;
    Point pressedAt_;  // where the pointer was then
    const Ref<Picture> colored_ = make<Picture>();
    const Ref<ViewportMarks> marks_;
};

}  // namespace core::engine
