#include "core/engine/ViewportMarks.h"
#include "core/engine/Viewport.h"

namespace core::engine {

static Ref<Shape> diamond(Color color) {
    const auto shape = make<Shape>();
    shape->fill(color).path({{38, 0}, {76, 19}, {38, 38}, {0, 19}}, true);
    return shape;
}
static void onCell(const Ref<DisplayObject>& mark, const Viewport& view, Cell cell) {
    const Point point = view.worldToStage(corner(cell));
    mark->x = point.x - 38;
    mark->y = point.y;
}
static std::string number(float v) { return std::to_string(int(std::lround(v))); }
static std::string pair(float x, float y) { return number(x) + ", " + number(y); }

static std::string describe(const WorldEntity& entity) {
    std::string text = entity.name.empty() ? "no name" : entity.name;
    if (entity.interactable) text += " (can be pressed)";
    text += "\ncell " + pair(float(entity.cell().x), float(entity.cell().y)) + "   place " +
            pair(entity.x, entity.y) + "   z " + number(entity.z) + "\nstands on " +
            pair(entity.anchor().x, entity.anchor().y) + "   regX, regY " +
            pair(float(entity.regX), float(entity.regY)) + "\nlayer " +
            (entity.layer ? entity.layer->name : "none") + "   frame " + std::to_string(entity.curFrameIdx) +
            "\nsprite " + std::to_string(entity.spriteId);
    if (entity.sprite) text += " " + entity.sprite->path;
    if (entity.trigger)
        text += "\n" + entity.trigger->conditionType + " " + toJson(entity.trigger->conditionData) + "\n" +
                entity.trigger->actionType + " " + toJson(entity.trigger->actionData);
    return text;
}

ViewportMarks::ViewportMarks(const Viewport& of)
    : of_(of),
      obstructions_(add(make<Container>())),
      cell_(add(diamond(0x80aee8ec))),
      frame_(add(make<Shape>())),
      back_(add(make<Box>(0.f, 0.f, Color(0xa0000000)))),
      thing_(add(make<Label>("", TextStyle{.size = 10, .font = Font::Sans}))),
      place_(add(make<Label>("", TextStyle{.size = 10, .outline = 1, .font = Font::Sans}))),
      regions_(add(make<Label>("", TextStyle{.size = 12, .outline = 1, .font = Font::Sans}))) {
    blocked_->draw(*diamond(0x80ff4040));
    thing_->x = 10;
    thing_->y = 155;
    back_->y = 150;
    regions_->x = 7;
    regions_->y = 5;
}

void ViewportMarks::update() {
    visible = of_.debug || of_.showObstructions;
    obstructions_->removeAll();
    if (!visible) return;
    const WorldZone& zone = *of_.currentWorldZone();
    const Rect view = of_.localBounds();
    if (of_.showObstructions)
        for (int y = 0; y < zone.grid().height; ++y)
            for (int x = 0; x < zone.grid().width; ++x) {
                const Point point = of_.worldToStage(middle({x, y}));
                if (zone.pathfinder.getBlocked({x, y}) && view.has(point))
                    onCell(obstructions_->add(make<Picture>(blocked_)), of_, {x, y});
            }

    for (const auto& mark :
         {Ref<DisplayObject>(cell_), Ref<DisplayObject>(frame_), Ref<DisplayObject>(back_),
          Ref<DisplayObject>(thing_), Ref<DisplayObject>(place_), Ref<DisplayObject>(regions_)})
        mark->visible = of_.debug;
    const Point mouse = of_.mouse(), place = of_.stageToWorldCoords(mouse);
    const Cell cell = cellAt(place);
    onCell(cell_, of_, cell);
    place_->text = pair(float(cell.x), float(cell.y)) + "\n" + pair(place.x, place.y);
    place_->x = mouse.x + 20;
    place_->y = mouse.y;

    const Cell middle = of_.camera->cell();
    const WorldZoneFootstepRegion& steps = zone.getZoneFootstepRegion(middle);
    regions_->text = "Current Zone Region: " + of_.currentZoneRegion().displayName + " (" +
                     of_.currentZoneRegion().name + ")\nCurrent Footstep Region: " + steps.name + " (" +
                     steps.type + ")";

    const auto entity = of_.entityAt(mouse, true);
    frame_->clear();
    thing_->text = entity ? describe(*entity) : "";
    back_->w = entity ? thing_->width() + 20 : 0;
    back_->h = thing_->height() + 10;
    if (!entity) return;
    const auto& picture = entity->frame();
    const Point at = of_.worldToStage({}) + entity->corner(*picture);
    const Point foot = of_.worldToStage(entity->anchor());
    frame_->noFill().line(1, 0xffffffff, Cap::Butt, Join::Miter);
    frame_->rect(at.x, at.y, float(picture->width()), float(picture->height()));
    frame_->line(1, 0xffffff00).path({{foot.x - 5, foot.y - 2.5f}, {foot.x + 5, foot.y + 2.5f}});
    frame_->path({{foot.x - 5, foot.y + 2.5f}, {foot.x + 5, foot.y - 2.5f}});
}

}  // namespace core::engine
