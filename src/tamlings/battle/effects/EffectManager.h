// Plays the effects of one fight, one after another, and fetches their pictures.
//
//     effects->addEffect("action_spawn", *enemy);
//     effects->addEffect(*move, *player, *enemy);
//     effects->addEffect<EffectTextHitpoints>(*enemy, -35);
//     effects->queueComplete.add(this, [this] { goOn(); });
//
// The fight never waits for a download: if an effect's pictures are not loaded yet, a flash plays instead.
// Pictures are unpacked while earlier effects play.
#pragma once
#include <deque>
#include "tamlings/battle/effects/EffectList.h"
#include "tamlings/battle/effects/EffectPictures.h"

namespace tamlings::battle {

class EffectManager : public Object {
public:
    explicit EffectManager(const Ref<FightLayer>& stage);

    // What pictures each package has, for all fights. It is loaded once, unless that is forced.
    static void loadEffectManifestData(const std::string& url, bool forceReload = false);
    static inline Value manifest;
    // Downloads them in advance. `done` runs when all are loaded or have failed.
    void loadAssetsForEffect(const std::string& package, Object* owner = nullptr, Fn<void()> done = {});
    // More downloads at a time would only delay each other, and the messages of the fight's server.
    bool loadsEnough() const;
    // Its pictures from now on; none: they are fetched again.
    void setAssets(const std::string& package, Ref<EffectPictures> p) { packages_[package] = p; }

    void addEffect(std::string_view package, BattleSprite& on) { addEffect(package, on, on); }
    void addEffect(std::string_view package, BattleSprite& caster, BattleSprite& target);
    void addEffect(TamlingAbility& move, BattleSprite& caster, BattleSprite& target);
    template <class E, class... A>  // one that needs to be told something
    void addEffect(BattleSprite& on, A... details) {
        add({.caster = &on, .target = &on, .package = typeid(E).name(), .make = [=]() -> Ref<Effect> {
                 return make<E>(details...);
             }});
    }
    static std::string packageOf(const TamlingAbility& move);
    static const char* castOf(int elementID);  // the package of what precedes a move of this element

    bool isRunning() const { return running_; }
    Signal<> queueComplete;                  // nothing is left to play
    Signal<Ref<Tamling>> updateStatusIcons;  // an effect has changed its statuses
    Signal<std::string, int> playSFX;        // a path on the content server; where it begins, in ms

private:
    struct Entry {
        Ref<BattleSprite> caster, target;
        std::string package, className;  // className: "", or the only one that it may have
        Ref<TamlingAbility> move;
        Fn<Ref<Effect>()> make;  // if it is not in the list
    };
    void add(Entry e);
    void castNext();
    void step();
    void end();
    EffectPictures* pictures(const std::string& package);  // none: it has no pictures

    const Ref<FightLayer> stage_;
    std::map<std::string, Ref<EffectPictures>> packages_;
    std::deque<Entry> waiting_;
    bool running_ = false, casting_ = false;
    struct {
        Ref<Effect> effect;
        Entry entry;
        EffectRow::Rest row;
        double since = 0;
        int steps = 0;  // that it has taken
    } now_;
};

}  // namespace tamlings::battle
