// The dojo, played by hand against a real server.
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/training/UITraining.h"
#include "world.h"

namespace {

using UI = TamlingsUIEvent;

struct InDojo : InWorld {
    explicit InDojo(Sandbox& box, int width = 1136, int height = 640) : InWorld(box, width, height) {
        open();
    }
    void open() {
        stage.emit(UI::LOAD_TRAINING_UI, UI());
        REQUIRE(until([this] { return shows("TRAIN NOW"); }));
        run(1);
    }
    void twice(std::string_view button) {
        click(button);
        click(button);
    }
};

}  // namespace

TEST_CASE("dojo: looks") {
    Sandbox box;
    InDojo d(box);
    d.shot("dojo");
    d.click("Digby");
    d.run(1);
    d.move({593, 100});
    d.run(0.3);
    d.shot("dojo-benefits");
    d.twice("Evolve Now");
    REQUIRE(d.until([&] { return d.shows("Level Up!"); }));
    d.run(0.5);
    d.shot("dojo-level-up-counting");
    d.run(3);
    d.click("Add 1 Bonus Stat for 3");
    d.run(1.5);
    d.shot("dojo-bonus");
    d.run(12);
    d.shot("dojo-bonus-done");
    d.click("Continue");
    d.run(1);
    d.shot("dojo-new");
    d.click("Continue");
    d.run(1.5);
    d.shot("dojo-evolved");
    d.click("Okay");
    d.run(1.5);
    d.shot("dojo-after");
    d.click(Point{860, 270});
    d.run(1);
    d.shot("dojo-relics");
    d.click("Cancel");
    d.run(1);
    d.click(Point{540, 473});
    d.click(Point{540, 473});
    d.run(1);
    d.shot("dojo-enchant");
}
