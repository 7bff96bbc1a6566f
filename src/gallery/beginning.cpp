// What a new player sees before the world: the film, and the picture that invites to begin.
#include "gallery/gallery.h"
#include "tamlings/main/TamlingsIntroVideo.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/tutorial/UITutorialPlayScreenNew.h"

namespace gallery {
using namespace tamlings;

void beginning(Container& page) {
    const auto film = page.add(make<UILabelButtonNew>(UILabelButtonNew::ORANGE, 240, 54, "The Film", 22));
    film->on(Click, film.get(), [] { addIntroVideo(*app().stage); });
    const auto invitation =
        page.add(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_GREEN, 240, 54, "The Invitation", 22));
    invitation->x = 260;
    invitation->on(Click, &page, [&page] {
        page.visible = false;
        const auto screen = page.parent()->add(make<UITutorialPlayScreenNew>());
        screen->signalOffScreen.add(&page, [&page, screen = screen.get()] {
            screen->removeFromParent();
            page.visible = true;
        });
    });
}

}  // namespace gallery
