#include "battle/hud/Standstill.h"
#include "engine/scene/World.h"
#include "services/SoundManager.h"
#include "state/Config.h"

namespace game {

static std::array<bool, 2> standsStill;

bool IsStandstill(Standstill by) { return standsStill[size_t(by)]; }

// Only a pause silences the music, too.
void SetStandstill(Standstill by, bool on) {
    standsStill[size_t(by)] = on;
    const bool isPaused = IsStandstill(Standstill::Pause),
               isStill = isPaused || IsStandstill(Standstill::Lesson);
    world().setTimeScale(isStill ? 0 : 1);
    SoundManager::SetMuteSound(isStill);
    auto sound = SoundManager::Instance();
    if (!sound) return;
    sound->SetVolumeSound(isStill || Config::GetSoundMute() ? 0 : Config::GetSound());
    sound->SetVolumeEnviromentMusic(isStill || Config::GetEnviromentMute() ? 0 : Config::GetEnviroment());
    sound->SetVolumeMusic(isPaused || Config::GetMusicMute() ? 0 : Config::GetMusic());
    sound->SetVolumeBattleMusic(isPaused || Config::GetBattleMusicMute() ? 0 : Config::GetBattleMusic());
}

}
