/*
 * Runs battle effects one after another, and loads the pictures and sounds that they need. add()
 * starts unpacking the pictures of an effect and puts it into waiting_; castNext() moves the front
 * one to now_ when nothing runs and its pictures are unpacked. From then on step(), called by the
 * app's frame signal, drives it until it is over, and end() clears up and casts the next. Which
 * pictures a package has is told by a manifest that is loaded on its own.
 */
#include "tamlings/battle/effects/EffectManager.h"
#include <algorithm>
#include "core/console/Console.h"
#include "core/sound/SoundManager.h"
#include "platform/data/json.h"
#include "platform/text/markup.h"
#include "tamlings/data/TamlingsGlobals.h"

namespace tamlings::battle {

using core::Console;

// A flash, for effects that are unknown or not loaded.
struct EffectImpactDefault : Effect {
    Tint tint{0xFFFFFF};
    // The tint has no `fades`, so it loses no alpha by itself and the effect does not wait for it.
    // What keeps the effect alive is the tween in play().
    EffectImpactDefault() { tint.alpha = 0.8; }
    Script play() override { co_await tween(tint, 0.3, {.alpha = 0}); }
};
static const Moves moves{{"Default", cast<EffectImpactDefault>, {.pictures = false}}};

// The sounds of the final boss have names of their own.
static const char* ownSound(std::string_view package) {
    static constexpr std::pair<std::string_view, const char*> all[] = {{"action_zir1_enter", "zir1_enter"},
                                                                       {"action_zir1_exit", "zir1_trans"},
                                                                       {"action_zir2_exit", "zir2_trans"},
                                                                       {"action_zir3_exit", "zir3_death"}};
    for (auto& [name, sound] : all)
        if (name == package) return sound;
    return nullptr;
}
static std::string soundOf(const std::string& package) {
    const char* const own = ownSound(package);
    const bool move = package.starts_with("impact_") && package != "impact_default";
    // Moves drop the seven characters of "impact_": impact_bash plays bash.mp3. Other packages
    // keep their prefix, as in cast_fire.mp3.
    return "/game/assets/sfx/effects/" + (own ? own : package.substr(move ? 7 : 0)) + ".mp3";
}

// ---- pictures -----------------------------------------------------------------------------------

static int manifestsComing = 0;
static Signal<> manifestSettled;
static std::string manifestURL;

void EffectManager::loadEffectManifestData(const std::string& url, bool forceReload) {
    if (manifest.isObject() && !forceReload)
        return Console::logTrace("Using already acquired asset manifest");
    Console::logTrace("Attempting to load effect manifest: " + escapeHtml(url));
    manifestURL = url;
    ++manifestsComing;
    httpGet(&app(), url, [url](HttpReply& r) {
        if (r.ok()) {
            Console::log("Effect asset manifest loaded from " + escapeHtml(url));
            const Parsed json = parseJson(r.body);
            if (json.value.isObject())
                manifest = json.value;
            else
                Console::logError("Could not parse effect asset manifest: " + escapeHtml(json.error));
        } else {
            Console::logError("Could not load effect asset manifest: " + escapeHtml(r.error));
        }
        // The count must fall before the signal: those who wait call loadAssetsForEffect() again,
        // and after a failed load they would otherwise queue up once more, with nothing left to
        // wake them.
        --manifestsComing;
        manifestSettled.emit();
    });
}

EffectPictures* EffectManager::pictures(const std::string& package) {
    Ref<EffectPictures>& p = packages_[package];
    // Without a manifest, and with none on its way, each call asks for it again, so a failed load
    // is made good later. This call still returns null unless the package was loaded before.
    if (manifest.isNull() && !manifestsComing && !manifestURL.empty()) loadEffectManifestData(manifestURL);
    const Value& images = manifest.at(package)["images"];
    if (!p && images.isList() && isPlainName(package)) {
        p = make<EffectPictures>();
        p->load(TamlingsGlobals::effectsBaseURL + TamlingsGlobals::effectBasePath + package + "/",
                TamlingsGlobals::swfRevisionAbilities, images);
        // The final boss's second phase enters out of the white light in which the first one leaves. If it had
        // to wait for its picture, the stage would show in between.
        if (package.starts_with("action_")) p->unpack();
    }
    return p.get();
}
void EffectManager::loadAssetsForEffect(const std::string& package, Object* owner, Fn<void()> done) {
    if (manifest.isNull() && manifestsComing)
        return manifestSettled.once(this, [this, package, owner = Weak<Object>(owner), done] {
            // A dead owner cancels the load if it wanted to be told. Without `done` it is a mere
            // preload, which goes on without its owner.
            if (owner || !done) loadAssetsForEffect(package, owner.get(), done);
        });
    core::SoundManager::addSound(soundOf(package));
    EffectPictures* const p = pictures(package);
    if (!done) return;
    if (p && p->loading())
        p->loaded.once(owner, done);
    else
        done();
}
bool EffectManager::loadsEnough() const {
    constexpr int together = 3;  // packages at a time
    const auto loading = [](const auto& package) { return package.second && package.second->loading(); };
    return manifestsComing || std::ranges::count_if(packages_, loading) >= together;
}

// ---- the queue ----------------------------------------------------------------------------------

EffectManager::EffectManager(const Ref<FightLayer>& stage) : stage_(stage) {
    app().frame.add(this, [this] { step(); });
}
const char* EffectManager::castOf(int elementID) {
    static constexpr const char* ELEMENT_CAST_PKG[] = {"cast_water",   "cast_fire",  "cast_nature",
                                                       "cast_wind",    "cast_earth", "cast_lightning",
                                                       "cast_neutral", "cast_status"};
    // Ids count from 1: 1 gives cast_water, 8 gives cast_status.
    return elementID >= 1 && elementID <= 8 ? ELEMENT_CAST_PKG[elementID - 1] : "";
}
std::string EffectManager::packageOf(const TamlingAbility& move) {
    return move.attackSWF.substr(0, move.attackSWF.find(".swf"));
}
void EffectManager::addEffect(std::string_view package, BattleSprite& caster, BattleSprite& target) {
    add({.caster = &caster, .target = &target, .package = std::string(package)});
}
void EffectManager::addEffect(TamlingAbility& move, BattleSprite& caster, BattleSprite& target) {
    add({.caster = &caster,
         .target = &target,
         .package = packageOf(move),
         .className = "EffectImpact" + move.attackClass,
         .move = &move});
}
void EffectManager::add(Entry e) {
    // Unpacking starts here, not in castNext(), which merely waits for it; so the pictures can get
    // ready while earlier effects still run.
    if (EffectPictures* const p = e.make ? nullptr : pictures(e.package)) p->unpack();
    waiting_.push_back(std::move(e));
    castNext();
}

void EffectManager::castNext() {
    if (now_.effect || casting_ || waiting_.empty()) return;
    running_ = true;
    const auto next = packages_.find(waiting_.front().package);
    if (next != packages_.end() && next->second && next->second->unpacking()) return;
    now_ = {.entry = std::move(waiting_.front()), .since = gameTime()};
    waiting_.pop_front();
    const Entry& e = now_.entry;
    Cast with{stage_, e.caster, e.target, nullptr, e.move};
    Fn<Ref<Effect>()> make = e.make;
    if (!make) {  // from the list, not a text: it needs both creatures at rest
        e.caster->arrive();
        e.target->arrive();
        const EffectList::Entry* found = EffectList::find(e.package);
        if (found && !e.className.empty() && found->className != e.className) found = nullptr;
        // Taken before the flash may replace `found`: `after` and `longest` stay those of the
        // effect that was asked for, while sound and maker below come from what is really cast.
        if (found) now_.row = found->row.rest;
        with.pictures = pictures(e.package);
        // Without pictures a cast would be a violet band.
        const bool listed = e.package.starts_with("cast_") ? bool(with.pictures) : manifest.isObject();
        const bool known = !now_.row.pictures || listed;
        if (!found || !found->row.make || !known || (with.pictures && with.pictures->loading()))
            found = EffectList::find("impact_default");
        make = e.caster == e.target && found->row.rest.onSelf ? found->row.rest.onSelf : found->row.make;
        with.dark = found->className.starts_with("EffectImpactDark");
        const std::string sound = soundOf(found->package);
        playSFX.emit(sound, found->row.rest.soundFrom);
        core::SoundManager::playSFX(sound, found->row.rest.soundFrom, 1, found->row.rest.volume);
    }
    // While the effect is being made, now_.effect is still empty. If something adds another effect
    // meanwhile, this flag keeps castNext() from casting that one inside this cast.
    casting_ = true;
    const Ref<Effect> effect = Effect::cast(make, with);
    casting_ = false;
    now_.effect = effect;
    if (now_.effect->statusChanged) updateStatusIcons.emit(e.target->tamling());
    if (now_.effect->over) end();
}
void EffectManager::step() {
    if (!now_.effect) return castNext();
    const bool stuck = gameTime() - now_.since > now_.row.longest;
    if (stuck) Console::logError("The effect " + escapeHtml(now_.entry.package) + " did not end in time");
    // Effects run at 30 steps a second at any frame rate.
    const int due = int((gameTime() - now_.since) * 30 + 1e-3);
    bool runs = !stuck;
    // Catches up with the clock: 0.1 s after the cast three steps are due, even if only one frame
    // was drawn. The 1e-3 keeps a product such as 2.9999 from being cut to 2.
    while (runs && now_.steps < due) {
        ++now_.steps;
        runs = now_.effect->step();
    }
    if (!runs) end();
}
void EffectManager::end() {
    const Entry last = now_.entry;
    const auto after = now_.row.after;
    now_ = {};  // resets the fighters and the stage
    const auto again = [&](const Entry& e) { return e.package == last.package; };
    // Pictures stay unpacked if the same package waits again, because its unpack() was already
    // called in add() and would not be repeated before the cast.
    if (EffectPictures* const p = last.make ? nullptr : packages_[last.package].get();
        p && std::none_of(waiting_.begin(), waiting_.end(), again))
        p->pack();
    if (const Ref<Tamling> creature = last.target->tamling(); creature && after) (creature.get()->*after)();
    // This may cast an effect that ends at once, and so run end() again inside. The inner call
    // then clears running_, so queueComplete is not sent twice.
    castNext();
    if (running_ && !now_.effect && waiting_.empty()) {
        running_ = false;
        queueComplete.emit();
    }
}

}  // namespace tamlings::battle
