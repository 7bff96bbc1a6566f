/*
 * Drives the viewer through two visits that share one sandbox server. On the first visit the file
 * list is refused once, then effects are chosen from it, filtered and played; a new Driver on the
 * second visit must find what was played marked as viewed. Waiting depends on what the screen
 * shows and on whether the controls are free again. Both visits end by waiting until no job is
 * pending.
 */
#include "fight.h"
#include "sandbox.h"
#include "viewer/ToolPanel.h"
#include "viewer/viewer.h"

TEST_CASE("viewer: effects are chosen, played, and marked as viewed") {
    Sandbox box;
    box.misbehave("/game/backend.php", {.refuse = true, .times = 1});
    // Climbs from the label to the button around it and reads whether that takes the pointer; a
    // missing label counts as not free.
    const auto free = [](Driver& d) {  // nothing is loading or playing
        const DisplayObject* o = d.find("Any");
        while (o && !dynamic_cast<const core::UIBitmapButton*>(o)) o = o->parent();
        return o && o->pointer;
    };
    {
        Driver d;
        viewer::open(*d.app, box.url);
        const std::string failed = "No list of files has come from " + box.url + ". Click here to try again.";
        d.until([&] { return d.shows(failed); });
        box.misbehave(
            "/game/backend.php",
            {.reply = "<files><effect>/game/assets/effects/cast_fire.swf</effect>"
                      "<effect>/game/../../etc/impact_bash.swf</effect><effect>impact_bite.swf</effect>"
                      "<effect>impact_buff.swf</effect>"
                      "<tamling>/a/one_back.png</tamling><tamling>/a/one_eyes.png</tamling><tamling>/a/"
                      "two_back.png</tamling>"
                      "<background>/a/hill.jpg</background><background>/a/hill@2x.jpg</background><music>/a/"
                      "tune.mp3</music></files>"});
        d.click(failed);
        d.until([&] { return free(d); });  // both creatures are there
        d.click("hill");
        CHECK(!d.shows("hill@2x"));  // not listed as a picture of its own
        d.key(Key::Escape);

        d.click("action_spawn");
        CHECK((d.shows("--NEW-- cast_fire") && d.shows("--NEW-- impact_bite") &&
               !d.shows("--NEW-- impact_bash") && !d.shows("--NEW-- impact_buff")));
        // The typed letters narrow the list: cast_fire contains them, impact_bite does not.
        d.type("fir");
        CHECK(!d.shows("--NEW-- impact_bite"));
        d.click("--NEW-- cast_fire");
        d.click("Hit by player");
        d.run(0.2);
        CHECK((!free(d) && d.shows("cast_fire") && d.shows("/game/assets/sfx/effects/cast_fire.mp3")));
        d.until([&] { return free(d); });

        d.click("Cached");  // no longer: a picture may have been drawn anew
        // With the cache off the pictures are fetched again, 3 seconds late, so after 2.9 seconds
        // the effect must still be waiting for them.
        box.misbehave("/game/assets/effects/cast_fire/", {.delay = 3});
        d.click("Hit by player");
        d.run(2.9);
        CHECK(!free(d));
        d.until([&] { return free(d); });

        d.click("cast_fire");
        d.click("action_death");
        d.click("Hit by enemy");
        d.run(1.9);
        CHECK(!free(d));
        d.until([&] { return free(d); });  // visible again
        d.until([] { return !pendingJobs(); });
    }
    Driver d;
    viewer::open(*d.app, box.url);
    d.until([&] { return free(d); });
    d.click("action_spawn");
    // cast_fire has lost its mark because it was played on the first visit; impact_bite was not.
    CHECK((d.shows("cast_fire") && d.shows("--NEW-- impact_bite")));
    d.key(Key::Escape);
    d.click("All viewed");
    d.click("action_spawn");
    CHECK((d.shows("impact_bite") && d.shows("action_exit")));
    d.until([] { return !pendingJobs(); });
}
