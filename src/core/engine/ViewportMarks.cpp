/*
 * Keeps a layer of shapes and labels over a viewport and refills it from the view's state at each
 * update(). The pointer becomes a place on the land and then a cell, which moves the cell's
 * diamond and fills the text beside the pointer. The same pointer picks the foremost thing, whose
 * fields go into a panel and whose picture gets an outline and crosses. The static functions above
 * the class code make the shapes and texts; places on the land pass through worldToStage() before
 * anything is put there.
 */
#include "core/engine/ViewportMarks.h"
#include "core/engine/Viewport.h"

namespace core::engine {

// The points fill a box of 76 by 38 exactly. blocked_ has that size and onCell() relies on the
// upper tip at x = 38, so the three have to change together.
static Ref<Shape> diamond(Color color) {
    const auto shape = make<Shape>();
    shape->fill(color).path({{38, 0}, {76, 19}, {38, 38}, {0, 19}}, true);
    return shape;
}
// Puts the diamond's upper tip on the cell's corner: the tip is 38 to the right of the mark's own
// left edge, hence the shift.
static void onCell(const Ref<DisplayObject>& mark, const Viewport& view, Cell cell) {
    const Point point = view.worldToStage(corner(cell));
    mark->x = point.x - 38;
    mark->y = point.y;
}
// Both strokes are 10 wide and 5 high, the slope of the land's axes on the screen, so the cross
// seems to lie on the ground. The second path goes on with the line style of the first.
static void cross(Shape& shape, Point at, Color color) {
    shape.line(1, color).path({{at.x - 5, at.y - 2.5f}, {at.x + 5, at.y + 2.5f}});
    shape.path({{at.x - 5, at.y + 2.5f}, {at.x + 5, at.y - 2.5f}});
}
// The size of a picture; its middle; and a diamond if it is a piece of ground.
static void outline(Shape& shape, Point at, float width, float height) {
    const float middle = at.x + width / 2;
    shape.line(1, 0xffffffff, Cap::Butt, Join::Miter).rect(at.x, at.y, width, height);
    shape.path({{middle - 5, at.y - 5}, {middle, at.y}, {middle + 5, at.y - 5}});
    // Only a picture exactly twice as wide as high is taken for ground: 76 by 38 gets the diamond,
    // 76 by 40 does not.
    if (width != 2 * height) return;
    const float side = at.y + height / 2;
    shape.path({{middle, at.y}, {at.x + width, side}, {middle, at.y + height}, {at.x, side}}, true);
}
// snprintf never writes beyond the buffer: a number too long for it is cut at 31 characters.
static std::string number(float v) {
    char text[32];
    std::snprintf(text, sizeof text, "%.2f", double(v));
    return text;
}
static std::string pair(int x, int y) { return std::to_string(x) + ", " + std::to_string(y); }
static const char* flag(bool on) { return on ? "true" : "false"; }
// Text is shown bare and other values as JSON. A number a of 1 and a text b of "x" give "a = 1 ,b
// = x ".
static std::string fields(const Value& data) {
    std::string all;
    for (const auto& field : data.members())
        all += (all.empty() ? "" : ",") + field.name + " = " +
               (field.value.isText() ? field.value.toText() : toJson(field.value)) + " ";
    return all;
}

// sortX, sortY and sortZ are the values that WorldEntity::depth() packs into its key, cut to whole
// numbers here; there sortY counts first, then sortX, then sortZ. The blocks on sprite, trigger
// and layer are left out where the entity has none.
static std::string describe(const WorldEntity& entity) {
    const Cell cell = entity.cell();
    std::string text =
        "WorldEntity @ " + pair(cell.x, cell.y) + " name: " + entity.name + " tooltip: " + entity.tooltip +
        "\n x: " + number(entity.x) + " y: " + number(entity.y) + " z: " + number(entity.z) +
        " curFrameIdx: " + std::to_string(entity.curFrameIdx) + " reg_x: " + std::to_string(entity.regX) +
        " reg_y: " + std::to_string(entity.regY) + "\n flip_h: " + flag(entity.flipH) +
        " flip_v: " + flag(entity.flipV) + " interactable: " + flag(entity.interactable) +
        " sortX: " + std::to_string(int(entity.x - entity.y)) +
        " sortY: " + std::to_string(int(toScreen(entity.anchor()).y)) +
        " sortZ: " + std::to_string(int(entity.z));
    if (const WorldSprite* sprite = entity.sprite.get())
        text += "\n\nWorldSprite " + std::to_string(entity.spriteId) + "\n" + sprite->path +
                "\ndimensions: " + std::to_string(sprite->frameWidth) + " x " +
                std::to_string(sprite->frameHeight) + "\nreg: " + pair(sprite->regX, sprite->regY);
    if (const EntityTrigger* trigger = entity.trigger.get())
        text += "\n\nWorldEntityTrigger: '" + trigger->name + "' Condition Type: " + trigger->conditionType +
                " Condition Data: " + fields(trigger->conditionData) +
                "\nAction Type: " + trigger->actionType + " Action Data: " + fields(trigger->actionData);
    if (const Layer* layer = entity.layer.get())
        text += "\n\nLayer name: " + layer->name + "\nsort idx: " + std::to_string(layer->place) +
                " depth: " + std::to_string(layer->depth) + " visible: " + flag(layer->visible) +
                " sortBeforeRender: " + flag(layer->sortBeforeRender);
    return text;
}

// Members are initialized in the order of their declaration in the class, and that is also the
// order in which add() stacks them. Moving back_ behind thing_ there would lay the dark panel over
// its text. The text wraps at 180 and starts at 10, which leaves 10 on both sides of the panel's
// 200.
ViewportMarks::ViewportMarks(const Viewport& of)
    : of_(of),
      obstructions_(add(make<Container>())),
      cell_(add(diamond(0x40aee8ec))),
      frame_(add(make<Shape>())),
      back_(add(make<Box>(200.f, 0.f, Color(0x66000000)))),
      thing_(add(make<Label>("", TextStyle{.size = 10, .wrap = 180, .font = Font::Sans}))),
      place_(add(make<Label>("", TextStyle{.size = 10, .font = Font::Sans}))),
      regions_(add(make<Label>("", TextStyle{.size = 12, .leading = 3, .font = Font::Sans}))) {
    place_->filters = regions_->filters = {Filter::shadow(1, 45, 0xff000000, 0)};
    // Drawn once; each blocked cell then shows this same bitmap through a Picture of its own.
    blocked_->draw(*diamond(0x80ff4040));
    thing_->x = 10;
    thing_->y = 155;
    back_->y = 150;
    regions_->x = 7;
    regions_->y = 5;
}

void ViewportMarks::update() {
    visible = of_.debug || of_.showObstructions;
    // Emptied before the test, so that switching the marks off also lets go of the pictures of the
    // last update.
    obstructions_->removeAll();
    if (!visible) return;
    // From here on the viewport must have a zone; with both flags off it needs none.
    const WorldZone& zone = *of_.currentWorldZone();
    const Rect view = of_.localBounds();
    if (of_.showObstructions)
        for (int y = 0; y < zone.grid().height; ++y)
            for (int x = 0; x < zone.grid().width; ++x) {
                // The cell's middle decides: a blocked cell that only reaches into the view with
                // an edge gets no mark.
                const Point point = of_.worldToStage(middle({x, y}));
                if (zone.pathfinder.getBlocked({x, y}) && view.has(point))
                    onCell(obstructions_->add(make<Picture>(blocked_)), of_, {x, y});
            }

    // obstructions_ is not among these, since it has a flag of its own and is simply left empty
    // without it.
    for (const auto& mark :
         {Ref<DisplayObject>(cell_), Ref<DisplayObject>(frame_), Ref<DisplayObject>(back_),
          Ref<DisplayObject>(thing_), Ref<DisplayObject>(place_), Ref<DisplayObject>(regions_)})
        mark->visible = of_.debug;
    const Point mouse = of_.mouse(), place = of_.stageToWorldCoords(mouse);
    const Cell cell = cellAt(place);
    onCell(cell_, of_, cell);
    place_->text = pair(cell.x, cell.y) + "\n" + number(place.x) + ", " + number(place.y);
    place_->x = mouse.x + 20;
    place_->y = mouse.y;

    const WorldZoneRegion& region = of_.currentZoneRegion();
    // Both regions are those where the view looks, not those under the pointer.
    const WorldZoneFootstepRegion& steps = zone.getZoneFootstepRegion(of_.camera->cell());
    regions_->text = "Current Zone Region: " + region.displayName + " ( id: " + std::to_string(region.id) +
                     ", name: " + region.name + " )\nCurrent Footstep Region: " + steps.name +
                     " ( id: " + std::to_string(steps.id) + ", type: " + steps.type +
                     ", volumeMultiplier: " + Value(steps.volumeMultiplier).toText() + " )";

    // With true, things that cannot be pressed are described as well.
    const auto entity = of_.entityAt(mouse, true);
    frame_->clear();
    thing_->text = entity ? describe(*entity) : "";
    // The panel begins 5 above the text, so 14 more than its height leaves 9 below: a text of 100
    // reaches from 155 to 255, the panel from 150 to 264.
    back_->h = entity ? thing_->height() + 14 : 0;
    if (!entity) return;
    const auto& picture = entity->frame();
    // corner() counts in screen points. The place of the land's zero point in the view is the
    // shift that turns them into the view's pixels.
    const Point at = of_.worldToStage({}) + entity->corner(*picture);
    const float width = float(picture->width()), height = float(picture->height());
    frame_->noFill();
    outline(*frame_, at, width, height);
    // These points are those of the unmirrored picture, so a flip counts them from the other side:
    // 30 in a picture 100 wide becomes 70.
    for (const Point on : entity->sprite->regPoints)
        cross(*frame_, at + Point{entity->flipH ? width - on.x : on.x, entity->flipV ? height - on.y : on.y},
              0xff00ffff);
    // This cross marks the point used for sorting, which on a long thing moves along the line of
    // the other crosses as the view moves.
    cross(*frame_, of_.worldToStage(entity->anchor()), 0xffffff00);
}

}  // namespace core::engine
