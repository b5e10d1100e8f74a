/*
 * Plays the shared sounds and turns volume settings into mixer levels. The static calls go through
 * the one instance that onCreated stores. A SoundDefine is routed by its type to the music stack
 * or to the button source, while a bare clip goes to the effects source. Volumes come from Config,
 * on the first frame and then through its change events, and pass through GetMixerVolume before
 * they reach a mixer.
 */
#include "services/SoundManager.h"
#include "core/RecordTables.h"
#include "framework/packages/AssetBundleName.h"
#include "framework/packages/TMK_AssetBundleManager.h"
#include "state/Config.h"

namespace game {

RECORDS(soundRecords, SoundDefine);
REGISTER_COMPONENT(SoundManager);

static Ref<SoundManager> instance;
Ref<SoundManager> SoundManager::Instance() { return instance; }
static Ref<SoundSource> effects() { return instance ? instance->soundSource : nullptr; }

void SoundManager::onCreated() {
    instance = Ref<SoundManager>(this);
    Config::OnSoundVolumeChange.add({this, &SoundManager::SetVolumeSound});
    Config::OnMusicVolumeChange.add({this, &SoundManager::SetVolumeMusic});
    Config::OnBattleMusicVolumeChange.add({this, &SoundManager::SetVolumeBattleMusic});
    Config::OnEnvironmentVolumeChange.add({this, &SoundManager::SetVolumeEnviromentMusic});
}

void SoundManager::onFirstFrame() {
    // A muted channel is given 0 here, while the volume stored in Config stays as it was.
    SetVolumeMusic(Config::GetMusicMute() ? 0 : Config::GetMusic());
    SetVolumeSound(Config::GetSoundMute() ? 0 : Config::GetSound());
    SetVolumeEnviromentMusic(Config::GetEnviromentMute() ? 0 : Config::GetEnviroment());
    SetVolumeBattleMusic(Config::GetBattleMusicMute() ? 0 : Config::GetBattleMusic());
}

float SoundManager::GetMixerVolume(float volume) {
    // A volume of 0.5 gives -15 and 1 gives 0. At 0.02 the result is -29.4, which lies below -29
    // and so drops to -80.
    float level = lerp(-30, 0, volume);
    return level < -29 ? -80 : level;
}

static void setLevel(const Ref<Mixer>& mixer, const char* name, float volume) {
    if (mixer) mixer->setLevel(name, SoundManager::GetMixerVolume(volume));
}
void SoundManager::SetVolumeMusic(float volume) { setLevel(mixerMaster, "MusicVolume", volume); }
void SoundManager::SetVolumeEnviromentMusic(float volume) {
    setLevel(mixerMaster, "EnviromentVolume", volume);
}
void SoundManager::SetVolumeBattleMusic(float volume) { setLevel(mixerMaster, "BattleMusicVolume", volume); }
void SoundManager::SetVolumeSound(float volume) {
    setLevel(mixerMaster, "SoundVolume", volume);
    setLevel(bulletLineMaster, "SoundVolume", volume);
    if (soundBtnSource) soundBtnSource->volume = Config::GetSound();  // also when the rest is silent
}

void SoundManager::PlayButtonSound(const SoundDefine& sound) {
    if (soundBtnSource && sound.Clip) soundBtnSource->playOnce(sound.Clip);
}

void SoundManager::PlayMusic(const SoundDefine& music) {
    if (musicSource) musicSource->stop();
    // Pushed even when there is no source or clip, so that the StopMusic that belongs to this call
    // finds an entry of its own to take away.
    musicStack_.push_back(music);
    PlayPeekMusic();
}
void SoundManager::PlayPeekMusic() {
    if (musicStack_.empty() || !musicSource) return;
    auto& top = musicStack_.back();
    musicSource->loop = top.Loop;
    // An entry without a clip still covers the music below it: PlayMusic and StopMusic have
    // stopped the source before they come here, and it stays stopped.
    if (!top.Clip) return;
    musicSource->clip = top.Clip;
    musicSource->play();
}
void SoundManager::StopMusic() {
    if (musicSource) musicSource->stop();
    // Takes off the top entry, whichever music it is, so starts and stops have to nest.
    if (!musicStack_.empty()) musicStack_.pop_back();
    PlayPeekMusic();
}

static List<Ref<SoundClip>> soundTheme() {
    auto packages = TMK_AssetBundleManager::Instance();
    if (!packages) return nullptr;
    packages->LoadAssetBundle(AssetBundleName::SoundTheme);
    auto theme = packages->GetAssetBundle(AssetBundleName::SoundTheme);
    return theme ? theme->loadAll<SoundClip>() : nullptr;
}

Ref<SoundClip> SoundManager::GetBattleMusicByIndex(int index) {
    // An empty list counts as not loaded, so a load that brought nothing is tried again at the
    // next call.
    if (!audioClips || !audioClips.size()) audioClips = soundTheme();
    return audioClips && index >= 0 && index < audioClips.size() ? audioClips[index] : nullptr;
}

void SoundManager::PlaySound(const Ref<SoundClip>& clip, float volume) {
    if (auto source = effects(); source && clip) source->playOnce(clip, volume);
}
void SoundManager::PlaySound(const SoundDefine& sound) {
    if (!instance) return;
    // Effect, Slider and Hide go to the button source too, so SetMuteSound, which reaches the
    // effects source, does not silence them.
    if (sound.soundType == SoundType::BackgroundMusic)
        instance->PlayMusic(sound);
    else
        instance->PlayButtonSound(sound);
}
void SoundManager::StopSound(const SoundDefine& sound) {
    if (instance && sound.soundType == SoundType::BackgroundMusic) instance->StopMusic();
}
void SoundManager::StopSound() {
    if (auto source = effects()) source->stop();
}
void SoundManager::SetMuteSound(bool mute) {
    if (auto source = effects()) source->mute = mute;
}
bool SoundManager::SoundIsPlaying() {
    auto source = effects();
    return source && source->isPlaying();
}
void SoundManager::MuteAudio(bool mute) {
    SetMuteSound(mute);
    if (instance && instance->musicSource) instance->musicSource->mute = mute;
}

}
