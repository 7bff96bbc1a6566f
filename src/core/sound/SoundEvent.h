// A battle effect asks for its sound:
//     emit(SoundEvent::PLAY_SFX, {.path = "/game/assets/sfx/effects/bite.mp3", .offset = 100});
#pragma once
#include "core/sound/SoundManager.h"

namespace core {

struct SoundEvent : Event {
    std::string path;  // below GameGlobals::cdnURL
    int offset = 0;    // ms into the sound
    float volume = SoundManager::VOLUME_SFX;

    static constexpr EventType<SoundEvent> PLAY_SFX{"playSFX", false};
};

}  // namespace core
