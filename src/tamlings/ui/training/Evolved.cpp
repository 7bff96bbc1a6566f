#include "tamlings/ui/training/Evolved.h"
#include "core/sound/SoundManager.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/screens/Rays.h"

namespace tamlings {

Evolved::Evolved(const Ref<Tamling>& creature, const TrainingResultsNew& results)
    : tamling_(creature), results_(results), evolution_(results.level / 10 + 1) {
    constexpr float left = -256, top = -262;
    const auto okay =
        put(make<UILabelButtonNew>(UILabelButtonNew::DARK_LIGHT_BLUE, 121, 44, "Okay"), -60, top + 484);
    okay->inverted = true;
    okay->label->y += 4;  // the frame hides its upper edge
    okay->on(Click, this, [this] { close(); });
    frame("ButtonBGDarkGreen", left + 4, top, 144, 58);
    text("Evolved!", left + 76, top + 19, 21, White)->style.outlineColor = Moss;
    scene_ = put(make<TamlingScene>(495.f, 438.f, Point{0, 45}), left + 8, top + 45);
    rays_ = scene_->behind->put(make<Rays>(432.f, 0.85f, ColorTransform{1, 0.9f, 0.5f}), 247, 196);
    scene_->stand(247, 322, 260);
    frame("TrainingEvolvedFrame", left, top + 37, 511, 456);
    text(creature->name + " is now Evolution " + std::to_string(evolution_) + "!", 0, top + 57, 20, White)
        ->maxWidth = 330;
    frame("ButtonBGDarkLightBlue3Corner", -243, top + 386, 487, 95);
    frame("ContentBGDark3Corner", -235, top + 394, 471, 79);
    slot_ = put(make<core::Panel>(), -192, top + 433);
    slot_->icon("RelicSlotUnlocked", 0, 0);
    text(creature->name + " unlocked a new Relic slot!", -148, top + 433, 16, White, Align::Left)->maxWidth =
        370;
}
void Evolved::onAdded() {
    PopupWindow::onAdded();
    Value news = Value()
                     .set("evolution_name", results_.evolutionName)
                     .set("sprite_avatar", results_.spriteAvatar)
                     .set("next_evolution_name", results_.nextEvolutionName)
                     .set("next_evolution_avatar", results_.nextEvolutionAvatar)
                     .set("sprite_back", results_.spriteBack)
                     .set("evolution", evolution_);
    if (!results_.name.empty()) news.set("name", results_.name);
    tamling_->update(news);
    scene_->init(tamling_, true);
    tweenFrom(rays_, 0.6, {.scale = 0}, {.delay = 0.4f});
}
void Evolved::onEnter() {
    PopupWindow::onEnter();
    tween(slot_, 0.1, {.rotation = 20}, {.delay = 0.6f, .repeat = 3, .back = true});
    core::SoundManager::playSFX("/game/assets/sfx/ui/training/train_evolve.mp3");
}

}  // namespace tamlings
