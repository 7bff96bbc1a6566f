/*
 * Builds the parts of a row once and refills them from person_ whenever look runs, so init only
 * has to store the person. Place decides the medal and the room for text, chosen the colours.
 */
#include "tamlings/ui/creatures/PersonRow.h"

namespace tamlings {

constexpr int rowWide = 247, rowHigh = 64;

PersonRow::PersonRow() : UIBitmapButton("ButtonBGLightBlue2", rowWide, rowHigh) {
    chosenPicture = stretched("ButtonBGLightGreen2", rowWide, rowHigh);
    bright = {1.1f, 1.1f, 1.1f};
    resetOnRemoved = false;
    // Asks for chosen each time, so setting the field is enough to switch clicks off.
    offWhile = [this] { return chosen; };
    rank_ = face->put(make<core::Panel>(), 4, 23);
    rank_->add(make<Shape>())->fill(White).roundRect(0, 0, 16, 16, 4);
    place_ = rank_->plain("", 8, 8, 10, Slate, Align::Center);
    place_->maxWidth = 19;
    face->frame("ContentBGLight", 22, 8, 46, 46);
    nobody_ = face->icon("FriendSilhouette", 45, 31, core::Middle, 0.8f);
    portrait_ = face->put(make<ContentPicture>(core::RemotePicture::Fit{.width = 40, .height = 40}), 45, 31);
    portrait_->anywhere = true;
    name_ = face->plain("", 73, 20, 14);
    words_ = face->plain("", 73, 42, 16);
    medal_ = face->put(make<Picture>(), 201, 5);
}
void PersonRow::look(State state) {
    static constexpr const char* medals[] = {"BattleArenaGoldMedal", "BattleArenaSilverMedal",
                                             "BattleArenaBronzeMedal"};
    // Places 1 to 3 become indexes 0 to 2. Without this test, place 0 would read before the array.
    const bool winner = person_.place >= 1 && person_.place <= 3;
    medal_->bitmap = winner ? picture(medals[person_.place - 1]) : nullptr;
    rank_->visible = person_.place > 0;
    place_->text = std::to_string(person_.place);
    portrait_->path = person_.portrait;
    nobody_->visible = !portrait_->bitmap();
    name_->text = person_.name;
    words_->text = person_.words;
    // Text starts at 73, so 128 ends at 201, where the medal begins, and 171 ends at 244, just
    // inside the row's 247.
    name_->maxWidth = words_->maxWidth = winner ? 128 : 171;  // leaves room for the medal
    name_->style.color = chosen ? Color(0xff22592f) : Slate;
    words_->style.color = chosen ? Color(0xff2f7a30) : Steel;
    UIBitmapButton::look(state);
}

}  // namespace tamlings
