// A person in a list: place, portrait, name, a line of text, and a medal for the first three. 247 x 64.
//   auto list = put(make<PagedView<PersonRow>>(1, 6, 0, 70), 672, 102);
//   list->show({{.name = "Tobin", .words = "17 Wins", .portrait = friend->avatar, .place = 1}, ...});
// A `chosen` row is green and takes no clicks, like the player's own, or the one whose card is open.
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/display/ContentPicture.h"

namespace tamlings {

struct Person {
    std::string name, words;
    std::string portrait{};  // may be on any web server
    int place = 0;           // 0: none
    bool operator==(const Person&) const = default;
};

class PersonRow : public core::UIBitmapButton {
public:
    PersonRow();
    void init(const Person& person) { person_ = person; }

protected:
    void look(State state) override;

private:
    Person person_;
    Ref<core::Panel> rank_;
    Ref<core::Text> place_, name_, words_;
    Ref<ContentPicture> portrait_;
    Ref<Picture> nobody_, medal_;  // nobody_: until the portrait is loaded
};

}  // namespace tamlings
