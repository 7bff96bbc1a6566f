// Creatures and all that shows them, in every state. The buttons at the top change the records, and the page
// follows.
#include "core/data/GameGlobals.h"
#include "gallery/gallery.h"
#include "platform/data/json.h"
#include "tamlings/data/TamlingsFriends.h"
#include "tamlings/display/AnimatedTamlingPackSprite.h"
#include "tamlings/display/BattleTamlingSprite.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/creatures/AvatarTile.h"
#include "tamlings/ui/creatures/TamlingCard.h"
#include "tamlings/ui/creatures/UIFightResultsTamlingHealthBar.h"
#include "tamlings/ui/creatures/UIFightResultsTamlingXPBar.h"
#include "tamlings/ui/creatures/UIPartyFilterPanel.h"
#include "tamlings/ui/creatures/UIPlayerAvatarPreview.h"
#include "tamlings/ui/creatures/UITrainingAbilityButtons.h"
#include "tamlings/ui/creatures/UITrainingRelicSlot.h"
#include "tamlings/ui/screens/ElementsCarousel.h"

namespace gallery {
using namespace tamlings;
using core::Panel;

namespace {

// globals is declared before team, so it is set up before any creature exists and is destroyed
// after the vector has let them go. Each page makes its own Game, so health or levels changed on
// one page start afresh on the next.
struct Game : Container {  // lives as long as the page
    TamlingsGlobals globals;
    std::vector<Ref<Tamling>> team;
    Game() {
        TamlingsGlobals::animateTamlings = true;
        struct Kind {
            const char *name, *file;
            int element, level, health;
        };
        // The four health values are chosen against the max_health of 120 in the record below: 96
        // is a little hurt, 120 is full, 54 is under half and 0 is fainted.
        for (const Kind& kind :
             {Kind{"Cinderam", "cinderam", 2, 14, 96}, Kind{"Narlet", "narlet", 1, 12, 120},
              Kind{"Mossnout", "mossnout", 3, 11, 54}, Kind{"Breezle", "breezle", 4, 9, 0}}) {
            const std::string path = "/game/assets/tamlings/" + std::string(kind.file);
            // All four creatures share this record, and the lines after it overwrite what differs.
            // The abilities vary on purpose: one can be enchanted, one already is, one has limited
            // charges, one has a long name and one has almost no data. They are listed from slot 4
            // down to slot 0, so the order in the record is not the slot order.
            const Value data =
                parseJson(R"({"max_health": 120, "xp": {"xp": 180, "xp_needed": 300}, "abilities": [
                {"slot": 4, "name": "Ember Dance", "element_id": 2, "base_dmg": 45, "accuracy": 0.9,
                 "desc_short": "It jumps from flame to flame.", "enchant": {"enchantable": true}},
                {"slot": 3, "name": "Horn Bump", "element_id": 7, "base_dmg": 30, "accuracy": 1, "enchanted": true},
                {"slot": 2, "name": "Warm Breeze", "element_id": 8, "attributes": {"speed": 5}, "max_charges": 3},
                {"slot": 1, "name": "Wool Blaze of the Northern Hills", "element_id": 2, "base_dmg": 60},
                {"slot": 0, "name": "Stare", "element_id": 8}]})")
                    .value;
            // This is a second Ref to the creature already in the vector, so what is set through
            // it below shows in team too.
            auto creature = team.emplace_back(make<Tamling>(data));
            creature->name = kind.name;
            creature->level = kind.level;
            creature->element.elementID = kind.element;
            creature->spriteBack = path + "_back.png";
            creature->spriteHouse = path + "_house.png";
            creature->spriteAvatar = path + "_avatar.png";
            creature->currentHealth = kind.health;
            // Derived from the health so the two cannot disagree: 0 gives true, which here is only
            // Breezle.
            creature->isDead = !kind.health;
        }
    }
};

}  // namespace

void creatures(Container& page) {
    const auto game = page.add(make<Game>());
    const auto all = page.add(make<Panel>());
    const Ref<Tamling> first = game->team[0];
    float x = 0;
    // Catches x and all by reference, so it may only be called while this function runs. Each call
    // moves x on by 118, the 110 of a button and a gap of 8.
    const auto button = [&](const char* label, Fn<void()> run) {
        auto button =
            all->put(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_BLUE, 110, 34, label, 14), x, 0);
        // The handler outlives this call, so it takes its own copy of run.
        button->on(Click, button.get(), [run] { run(); });
        x += 118;
    };

    // Breathing, lit by an effect, under the pointer, fainted.
    auto stand = all->put(make<Panel>(), 0, 290);
    stand->scaleX = stand->scaleY = 0.85f;
    for (size_t i = 0; i < 4; ++i) {
        // Hides the outer x on purpose, which the buttons need untouched. The sprites stand at
        // 125, 350, 575 and 800 inside the scaled panel.
        const float x = 125 + 225 * float(i);
        auto shadow = stand->add(make<Shape>());
        // The ellipse reaches 90 to either side of x, so it is centred under the sprite. It is
        // added before the sprite, to lie beneath it.
        shadow->fill(0x4d1c4440).ellipse(x - 90, -28, 180, 44);
        auto sprite = stand->put(make<BattleTamlingSprite>(), x, 0);
        // Set before init, so that init already finds it. It matters for the fourth creature, the
        // one with no health.
        sprite->showDead = true;
        sprite->init(game->team[i], i < 2);
        if (i != 1) continue;
        // Only the second sprite gets this far. The band is clear at both edges and solid in the
        // middle, and it is 120 wide, so at -130 it covers -190 to -70 and at 130 it covers 70 to
        // 190: it sweeps right across and back.
        auto light = sprite->maskedLayer->add(make<Shape>());
        light
            ->fill(
                Gradient::linear({-60, 0}, {60, 0}, {{0, 0x00ffe060}, {0.5f, 0xffffe060}, {1, 0x00ffe060}}))
            .rect(-60, -260, 120, 260);
        light->x = -130;
        tween(light, 1.5, {.x = 130}, {.ease = Ease::SineInOut, .repeat = -1, .back = true});
    }
    auto small = all->put(make<AnimatedTamlingSprite>(0.f, 120.f), 840, 290);
    small->glowIn = true;
    small->init(first);
    auto box = all->put(make<AnimatedTamlingPackSprite>(), 1000, 200);
    box->scaleX = box->scaleY = 0.7f;
    // The box is on the page at once and gets its sheet when the image arrives. The callback holds
    // a bare pointer, so it does not keep the box alive by itself.
    core::AssetRetriever::getImageAsset(
        "/game/assets/packs/tamling_pack_box_sheet.png", box.get(),
        [box = box.get()](const Ref<const Bitmap>& sheet) { box->boxImageLoaded(sheet); });

    auto xp = all->put(make<UIFightResultsTamlingXPBar>(), 0, 320);
    auto largeXp = all->put(make<UIFightResultsTamlingXPBar>(292, 2), 160, 312);
    for (auto& bar : {xp, largeXp}) bar->init(first);
    for (size_t i = 0; i < 4; ++i) {
        // The second argument alternates, so both looks of the bar appear twice, across different
        // amounts of health.
        auto bar =
            all->put(make<UIFightResultsTamlingHealthBar>(110.f, i % 2 == 0), 470 + 118 * float(i), 322);
        bar->init(game->team[i]);
    }
    all->put(make<UIFightResultsTamlingHealthBar>(150.f, true, 2), 945, 312)->init(game->team[2]);

    x = 0;
    button("Hurt", [first] { first->changeHealth(-20); });
    // The vector is copied but its Refs point to the same creatures, so healing reaches the ones
    // on show.
    button("Heal", [team = game->team] {
        for (auto& creature : team) creature->healMe();
    });
    // Each bar is asked for its own newXP and given 60 more, so the two do not depend on each
    // other.
    button("Win 60 XP", [xp = xp.get(), largeXp = largeXp.get()] {
        for (auto* bar : {xp, largeXp}) bar->addNewXP(bar->newXP() + 60);
    });
    button("Level up", [first] {
        ++first->level;
        first->xp = 0;
    });
    button("Appear", [small = small.get(), first] { small->init(first); });
    // The captured path is const inside the lambda, so swap works on a local copy and the old path
    // is dropped with it. The first press turns cinderam_back.png into mossnout_back.png, and
    // later presses set the same path again.
    button("Evolve", [first, to = game->team[2]->spriteBack] {
        std::string other = to;
        std::swap(first->spriteBack, other);
        // spriteBack is a plain string and cannot announce a change, so the signal has to be sent
        // by hand.
        first->signalUpdated.emit();
    });

    x = 0;
    for (auto& creature : game->team) {
        auto card = all->put(make<TamlingCard>(), x, 442);
        card->init(creature);
        card->golden = creature == first;
        x += 176;
    }
    // A card without a creature, in the fifth place at 704, shows the empty state.
    all->put(make<TamlingCard>(), x, 442)->init(nullptr);

    x = 0;
    for (auto& creature : game->team) {
        all->put(make<TamlingAvatar>(), x, 366)->init(creature);
        x += 66;
    }
    // This one is never given a creature, so it shows how an avatar looks before init.
    all->put(make<TamlingAvatar>(), x, 366);
    x += 66;
    for (auto& creature : game->team) {
        all->put(make<UIFightResultsTamlingAvatar>(), x, 366)->init(creature);
        x += 48;
    }
    auto next = all->put(make<UIFightResultsTamlingAvatar>(), x, 366);
    // Both flags are set before init, and the record holds nothing but a level, so the tile has to
    // manage without name or pictures.
    next->useNextEvo = next->useEvoName = true;
    next->init(make<Tamling>(Value{}.set("level", 31)));
    x += 60;
    for (auto& creature : game->team) {
        all->put(make<UISimpleTamlingButton>(), x, 366)->init(creature->spriteAvatar);
        x += 45;
    }
    // Not a path like the four before it, to show what the button does with a picture it cannot
    // find.
    all->put(make<UISimpleTamlingButton>(), x, 366)->init("unknown");
    x += 60;
    all->put(make<FriendAvatar>(), x, 366)
        ->init(make<TamlingsFriend>(Value::object(
            {{"name", "Mira Fern"},
             {"avatar", core::GameGlobals::cdnURL + "/game/assets/avatars/faces/female/buns_7F5027.png"}})));
}

void moves(Container& page) {
    const auto game = page.add(make<Game>());
    const auto all = page.add(make<Panel>());
    const Ref<Tamling> first = game->team[0];
    auto panel = all->put(make<Panel>(), 0, 40);
    panel->frame("ContentBGDark", -6, -10, 347, 146);
    panel->put(make<UITrainingAbilityButtons>(), 0, 0)->init(first);
    float y = 30;
    // The type serves twice: it sets the look of the button and, as a number, picks the ability
    // from the sorted list. Its value must therefore stay below five, the number of abilities in
    // the record.
    for (auto type :
         {UITrainingAbilityButtonNew::TYPE_NEWLY_LEARNED, UITrainingAbilityButtonNew::TYPE_FORGETTABLE}) {
        all->put(make<UITrainingAbilityButtonNew>(true, type), 520, y)
            ->init(first->abilitiesCollection.sorted()[size_t(type)]);
        y += 64;
    }

    auto bar = all->put(make<Panel>(), 60, 200);
    bar->frame("ButtonBGDarkLightBlue", 0, 0, 684, 105);
    bar->frame("ContentBGDark", 10, 11, 664, 84);
    auto fight =
        bar->put(make<UITrainingAbilityButtons>(UITrainingAbilityButtonNew::TYPE_FIGHT, true), 14, 23);
    fight->init(first);
    auto words = gallery::caption(page, 800, 240, "Choose a move: press it twice");
    // The caption is caught as a Ref, and each chosen move replaces its text.
    fight->on(AbilitySelectedEvent::ABILITY_SELECTED, fight.get(),
              [words](AbilitySelectedEvent& event) { words->text = event.ability->name + "!"; });

    float x = 710;
    // Three states side by side: the first slot holds a relic, the second is empty and the third
    // is locked.
    for (int i = 0; i < 3; ++i) {
        auto slot = all->put(make<UITrainingRelicSlot>(i), x, 30);
        slot->locked = i == 2;
        if (i == 0)
            slot->init(make<TamlingsRelic>(
                parseJson(R"({"name": "Tide Ring", "sprite": "/game/assets/items/relic_ring.png",
                "attributes": {"magical_attack": 2, "speed": 1}})")
                    .value));
        x += 70;
    }
    all->put(make<UIPartyFilterPanel>(), 710, 110);
    auto signs = all->put(make<ElementsCarousel>(), 860, 338);
    signs->scaleX = signs->scaleY = 0.5f;

    x = 0;
    const std::string people = "/game/assets/avatars/sprites/";
    struct Look {
        const char *gender, *hair, *body;
        uint32_t skin;
    };
    for (const Look& look : {Look{"male", "tousled", "ranger", 0xe2a971},
                             {"female", "ponytail", "captain", 0xb87848},
                             {"female", "curls", "gardener", 0xfadcc2},
                             {"male", "spiky", "knight", 0x8a5a3a},
                             {"male", "", "", 0xe2a971}}) {
        const std::string folder = people + look.gender;
        auto someone = all->put(make<UIPlayerAvatarPreview>(), x, 350);
        someone->scaleX = someone->scaleY = 0.6f;
        // Portraits are 85 wide and 0.66 of the 130 step is 85.8, so they stand next to each other
        // without overlapping.
        auto portrait = all->put(make<Picture>(), 660 + 0.66f * x, 400);
        // Connected before init below, so that an update sent during init is not missed. The
        // pointers are bare because a Ref to someone inside its own signal would make it hold
        // itself.
        someone->signalUpdated.add(portrait.get(), [portrait = portrait.get(), someone = someone.get()] {
            portrait->bitmap = someone->getAccountPortrait(0, 85, 85);
        });
        // An empty body or hair becomes "/" instead of a path to a file with no name. The last
        // look has neither. The test reads the first character, so these pointers must not be
        // null.
        someone->init({look.gender, Color::rgb(look.skin),
                       *look.body ? folder + "/body/" + look.body + ".png" : "/",
                       *look.hair ? folder + "/hair/" + look.hair + ".png" : "/"});
        x += 130;
    }
}

}  // namespace gallery
