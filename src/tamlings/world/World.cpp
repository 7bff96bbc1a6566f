/*
 * Puts the Holds into effect and brings zones to the screen. Each change of the Holds runs
 * follow(), which sets input, visibility, notices and sound from the needs held at that moment.
 * show() places the player, swaps the zone and calls follow() again, so that the new zone obeys
 * Holds taken before it came. step() then moves the figures and draws.
 */
#include "tamlings/world/World.h"
#include "core/display/StageProxy.h"
#include "core/engine/LightRadius.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/ui/popups/NoticeQueue.h"
#include "tamlings/ui/popups/RPGAlert.h"

namespace tamlings {
using namespace core::engine;
using core::StageProxy;

World::World() : viewport(add(make<Viewport>())), cover_(make<Box>(0.f, 0.f, Color(0xff000000))) {
    name = "world";
    add(make<RPGAlert>());
    add(cover_);
    // The cover lies over the viewport, so it must let clicks through. Whether they count is
    // decided by the Input need.
    cover_->pointer = false;
    viewport->camera->offsetY = -40;
    viewport->camera->follow(avatar.get());
    holds_.changed().add(this, [this] { follow(); });
    StageProxy::resized.add(this, [this] { layOut(); });
    layOut();
}
void World::layOut() {
    viewport->scaleX = viewport->scaleY = float(TamlingsGlobals::viewportContainerScale);
    cover_->w = StageProxy::width();
    cover_->h = StageProxy::height();
    if (auto* dark = dynamic_cast<LightRadius*>(darkness_.get()))
        dark->resize(StageProxy::width(), StageProxy::height());
}

void World::follow() {
    // The two are equal just when the viewport is in the wrong state, so the switch is made only
    // on a change.
    if (viewport->pointer == held(Input)) viewport->enableMouseInteraction(!held(Input));
    if (held(Picture)) avatar->killWalking();
    // After a screen or a fight, whose pictures leave much memory unused.
    if (rests_ && !held(Picture)) after(this, 1, [] { returnMemory(); });
    rests_ = held(Picture);
    viewport->visible = !held(View);
    quiet_ = held(Notices) ? NoticeQueue::hold() : nullptr;
    if (zone() && held(Sound)) zone()->worldAudioManager->pause();
    if (zone() && !held(Sound)) zone()->worldAudioManager->resume();
}

// ---- covers

Ref<Tween> World::cover(double seconds, Color color, Ease ease) {
    cover_->fill = color;
    return tween(cover_, seconds, {.fade = 1}, {.ease = ease});
}
Ref<Tween> World::uncover(double seconds, Ease ease) {
    return tween(cover_, seconds, {.fade = 0}, {.ease = ease});
}
void World::coverAtOnce(Color color) {
    cover_->fill = color;
    // A running fade would otherwise go on changing the alpha set below.
    stopTweens(cover_);
    cover_->alpha = 1;
    cover_->visible = true;
}

void World::show(const Ref<WorldZone>& zone, const EntryPoint& entry) {
    avatar->killWalking();
    avatar->put(middle(entry.cell));
    avatar->face(entry.faceDir);
    zone->additionalRenderItems.push_back(avatar);
    if (this->zone()) this->zone()->worldAudioManager->pause();  // something may still hold the old one
    viewport->setWorldZone(zone);
    viewport->camera->killShake();
    viewport->camera->follow(avatar.get());
    if (darkness_) remove(darkness_);
    darkness_ = nullptr;
    if (zone->lightRadius) {
        // Directly above the viewport, and so below the cover, which can still hide it. layOut()
        // then gives it the size of the stage.
        darkness_ = addAt(make<LightRadius>(zone->lightRadius->radius, zone->lightRadius->darkAlpha),
                          indexOf(viewport.get()) + 1);
        layOut();
    }
    // Before signalEntered, so listeners find the new zone with its sound and visibility already
    // set.
    follow();
    signalEntered.emit();
}

void World::step(float seconds) {
    const Ref<WorldZone> zone = this->zone();
    // The zone and a copy of its list are kept, because a figure's step may change the zone or the
    // list. After a change of zone, drawing waits for the next step.
    const auto figures = zone->additionalRenderItems;
    for (const auto& figure : figures)
        if (auto* walker = dynamic_cast<Walker*>(figure.get())) walker->step(seconds);
    if (zone == this->zone()) viewport->render(seconds);
    if (darkness_) darkness_->visible = !viewport->debug;
}

}  // namespace tamlings
