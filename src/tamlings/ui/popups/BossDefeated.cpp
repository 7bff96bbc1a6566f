/*
 * Builds the whole window in its constructor: background, picture, frame, title and story. The
 * element chooses both the picture and the words, and "zir" switches to those of the last boss.
 * The parts are put from back to front, so the picture has to come before the frame that surrounds
 * it.
 */
#include "tamlings/ui/popups/BossDefeated.h"
#include "core/managers/AssetRetriever.h"
#include "platform/text/letters.h"
#include "tamlings/remote/paths.h"

namespace tamlings {

// The offset at which each essence, at half its size, looks best in the frame.
static constexpr std::pair<std::string_view, Point> ELEMENTUM_COORDS[] = {
    {"earth", {16, 64}}, {"nature", {-4, 59}},     {"water", {-30, 67}},
    {"wind", {14, -3}},  {"lightning", {12, -22}}, {"fire", {-32, -23}}};

BossDefeated::BossDefeated(const std::string& bossName, const std::string& element)
    : ScreenWindow(
          "Defeated", 401, 448,
          {.tab = "ButtonBGRed", .body = nullptr, .outline = 0xff660303, .tabWidth = 157, .tabLeft = 6}) {
    const bool last = element == "zir";
    // Raises the first letter only, so "earth" becomes "Earth". The empty string needs its own
    // case, because substr(1) throws on it.
    const std::string name = element.empty() ? "" : upperCase(element.substr(0, 1)) + element.substr(1);
    home.y -= 20;
    hang(make<UILabelButtonNew>(UILabelButtonNew::DARK_LIGHT_BLUE, 100, 46, "Okay"), 150, 438)
        ->on(Click, this, [this] { close(); });
    put(make<Box>(386.f, 382.f, Color(0xff677a90)), 8, 56);

    // Cuts the picture off at 383 by 210, since several of the offsets start it outside this area.
    const auto window = put(make<core::Panel>(), 9, 56);
    window->clipped = true;
    window->scroll = {0, 0, 383, 210};
    const auto show = [&](const std::string& path, Point at, float scale) {
        // The offsets count from the corner of the popup, so the panel's own position of 9, 56 is
        // taken off: earth at 16, 64 lands at 7, 8 in the panel.
        const auto boss = window->put(make<core::RemotePicture>(), at.x - 9, at.y - 56);
        boss->fit.at = core::Corner;
        boss->scaleX = boss->scaleY = scale;
        boss->load(contentPath("/game/assets/tamlings/" + path + ".png"));
    };
    if (last) show("radivo1_back", {78, 68}, 1);
    // An element that is not in the table, such as "zir", gets no essence.
    for (const auto& [which, at] : ELEMENTUM_COORDS)
        if (which == element) show(element + "_elementum_back", at, 0.5f);

    frame("TrainingEvolvedFrame", 0, 40, 401, 408);
    text(last ? "You've defeated Verava Zad" : "You've defeated the " + bossName, 201, 60, 15, White)
        ->maxWidth = 311;
    frame("ButtonBGDarkLightBlue3Corner", 13, 246, 375, 186);
    frame("ContentBGDark3Corner", 20, 255, 361, 170);
    const std::string message =
        last ? "You've defeated Verava Zad, and helped restore peace back to the land of Tamlia!"
             : "You have released the \"Essence of " + name + "\" from the control of the " + bossName +
                   ". The darkness upon the land can begin to fade as the magic of the " + name +
                   " now flows properly to its rightful place: the mystical creatures of Tamlia.";
    const auto words = paragraph(message, 32, 0, 336, 15, White, Align::Left);
    words->maxHeight = 146;
    // The text is first put at 0 and measured, then moved so that its visible top is at 270: if
    // its bounds begin at -4, y becomes 274.
    words->y = 270 - words->bounds().y;
}

}  // namespace tamlings
