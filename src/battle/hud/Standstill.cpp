/*
 * Stops or resumes game time and sets the sound volumes to match. Resuming reads them from Config
 * again, so what the player has muted stays silent.
 */
#include "battle/hud/Standstill.h"
#include "engine/scene/World.h"
#include "services/SoundManager.h"
#include "state/Config.h"

namespace game {

void SetStandstill(bool on, bool music) {
    world().setTimeScale(on ? 0 : 1);
    SoundManager::SetMuteSound(on);
    auto sound = SoundManager::Instance();
    if (!sound) return;
    sound->SetVolumeSound(on || Config::GetSoundMute() ? 0 : Config::GetSound());
    sound->SetVolumeEnviromentMusic(on || Config::GetEnviromentMute() ? 0 : Config::GetEnviroment());
    // A standstill begun with music must also end with it, or both music volumes stay at 0.
    if (!music) return;
    sound->SetVolumeMusic(on || Config::GetMusicMute() ? 0 : Config::GetMusic());
    sound->SetVolumeBattleMusic(on || Config::GetBattleMusicMute() ? 0 : Config::GetBattleMusic());
}

}
