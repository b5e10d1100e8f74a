/*
 * Plays battle music and support sounds, and ties sound sources to the mixer groups of the
 * SoundManager. Timed playback runs in routines that wait by seconds or poll a source each frame
 * until it falls silent. The remaining components set up routing when they are created, or switch
 * sources on and off as the camera's messages demand.
 */
#include "battle/effects/BattleSounds.h"
#include "battle/session/CameraManager.h"
#include "battle/session/GameClient.h"
#include "config/model/Music.h"
#include "engine/math/Chance.h"
#include "engine/scene/World.h"
#include "services/SoundManager.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"

namespace game {

REGISTER_COMPONENT(UIMusic);
REGISTER_COMPONENT(BoosterSound);
REGISTER_COMPONENT(SoundOnShow);
REGISTER_COMPONENT(AssignGameMixer);
REGISTER_COMPONENT(HandleAudioSourceOutput);

// The group is given as a pointer to a SoundManager member. If the source, the manager or that
// group is missing, the source keeps its present group.
static void Route(const Ref<SoundSource>& source, Ref<MixerGroup> SoundManager::* group) {
    auto sounds = SoundManager::Instance();
    if (source && sounds && sounds.get()->*group) source->group = sounds.get()->*group;
}

static void RouteEffects(const List<Ref<SoundSource>>& sources) {
    if (!sources) return;
    for (auto& source : sources) Route(source, &SoundManager::soundMixerMaster);
}

// ---- UIMusic

// Those that have a group keep it: the sound manager's own are among them.
void UIMusic::SetupAudioSources() {
    audioSources = List<Ref<SoundSource>>::empty();
    for (auto& source : world().findAll<SoundSource>(true))
        if (!source->group) audioSources.add(source);
    // While running, the list is routed at once; otherwise it waits in audioSources for onCreated.
    if (isRunning()) onCreated();
}

void UIMusic::onCreated() {
    // The exchange empties the list, so a second call does not route it again. This goes first
    // because the list may hold the two sources below, whose own groups must win.
    RouteEffects(std::exchange(audioSources, nullptr));
    Route(enviromentSource, &SoundManager::enviromentMaster);
    Route(audioSource, &SoundManager::musicBattleMaster);
}

void UIMusic::StopEnviromentSource() {
    if (enviromentSource) enviromentSource->stop();
}

void UIMusic::onFirstFrame() {
    // The event tells only of later changes, so the present setting is applied by hand right
    // after.
    Config::OnBattleMusicSettingChange.add({this, &UIMusic::Play});
    Play(Config::ToggleBattleMusicSetting);
}
void UIMusic::onDestroyed() { Config::OnBattleMusicSettingChange.remove({this, &UIMusic::Play}); }

void UIMusic::Play(bool on) {
    // Ends an earlier playlist or loop before a new one starts; otherwise both would drive the
    // same source.
    stopRoutines();
    if (audioSource) audioSource->stop();
    auto client = GameClient::Instance();
    if (!audioSource || !client || !SoundManager::Instance()) return;
    // Other modes get null here and so stay silent.
    auto music = player().IsPVEMode() || player().IsTutorialMode() ? client->GetBackgroundMusic() : nullptr;
    if (!on || !music || !music->On || music->Index < 0) return;
    bool hasList = music->BackgroundMusicItems && !music->BackgroundMusicItems.isEmpty();
    startRoutine(hasList ? PlayList(music) : PlayStartAndLoop(music));
}

Routine UIMusic::PlayList(Ref<BackgroundMusic> music) {
    for (auto& item : music->BackgroundMusicItems) {
        auto clip = SoundManager::Instance()->GetBattleMusicByIndex(item->Index);
        if (!clip) continue;
        // TimeOn counts from the end of the item before. With TimeOn 2 and TimeLife 30, the first
        // clip starts at 2 seconds and is cut at 32. An item without a clip is skipped with no
        // wait.
        co_await seconds(item->TimeOn);
        audioSource->playOnce(clip);
        co_await seconds(item->TimeLife);
        audioSource->stop();
    }
}

Routine UIMusic::PlayStartAndLoop(Ref<BackgroundMusic> music) {
    auto opening = SoundManager::Instance()->GetBattleMusicByIndex(music->StartIndex);
    auto loop = SoundManager::Instance()->GetBattleMusicByIndex(music->Index);
    if (opening) {
        // TimeOn delays only an opening; without one the loop starts at once.
        co_await seconds(music->TimeOn);
        co_await PlayThrough(opening);
    }
    while (loop) {
        co_await PlayThrough(loop);
        // Repeat is the pause between rounds in seconds, and 0 means that the clip plays just
        // once.
        if (music->Repeat == 0) co_return;
        co_await seconds(music->Repeat);
    }
}

Routine UIMusic::PlayThrough(Ref<SoundClip> clip) {
    audioSource->playOnce(clip);
    while (audioSource->isPlaying()) co_await nextFrame();
}

// ---- BoosterSound

void BoosterSound::onCreated() { RouteEffects(supportAudioSources); }

bool BoosterSound::Play(int source, int clip) {
    // Turns down a missing list, an index out of range and an empty entry, so Play can be called
    // with any numbers.
    auto has = [](auto& list, int i) { return list && i >= 0 && i < list.size() && list[i]; };
    if (!has(supportAudioSources, source) || !has(supportAudioClips, clip)) return false;
    supportAudioSources[source]->playOnce(supportAudioClips[clip]);
    return true;
}

void BoosterSound::PlayAudio(int boosterType, int slot) {
    if (object()->isActive()) startRoutine(CallAndAnswer(boosterType, slot));
}

void BoosterSound::PlayAirdropAudio(int boosterType, int slot) { Play(boosterType, slot); }

Routine BoosterSound::CallAndAnswer(int boosterType, int slot) {
    // Success here also proves that the source exists, which the wait below relies on.
    if (!Play(boosterType, slot)) co_return;
    while (supportAudioSources[boosterType]->isPlaying()) co_await nextFrame();
    co_await seconds(1);
    // The answer lies three places after the call: slot 1 is answered by clip 4. If there is no
    // such clip, Play does nothing.
    Play(boosterType, slot + 3);
}

// ---- SoundOnShow

void SoundOnShow::onActivated() { startRoutine(Play()); }

Routine SoundOnShow::Play() {
    co_await endOfFrame();
    auto source = object()->getAbove<SoundSource>();
    if (!source || !clips || clips.isEmpty()) co_return;
    if (!source->group) Route(source, &SoundManager::soundMixerMaster);
    // A spread of 0.1 gives a pitch between 0.9 and 1.1, drawn anew each time.
    source->pitch = 1 + lookRandom().range(-pitchSpread, pitchSpread);
    source->playOnce(pickForLooks(clips), volume);
}

// ---- routing

void AssignGameMixer::GetAudioSources() { audioSources = object()->getAllBelow<SoundSource>(true); }

void AssignGameMixer::onCreated() {
    // Searches only when no list was set; an empty list counts as set.
    if (!audioSources) GetAudioSources();
    RouteEffects(audioSources);
}

void HandleAudioSourceOutput::OnActionCameraEnable(bool silent) {
    for (auto& source : audioSources)
        if (source) source->setEnabled(!silent);
}

void HandleAudioSourceOutput::onActivated() {
    auto camera = CameraManager::Instance();
    if (!camera) return;
    // Takes over the current state first, since the messages tell only what changes from now on.
    // Both messages reach the same method, so the latest one decides.
    OnActionCameraEnable(camera->IsMuteBotSound);
    for (auto& message : {camera->SocketO_EnableBothCam, camera->SocketO_MuteBotSound})
        message->AddListener({this, &HandleAudioSourceOutput::OnActionCameraEnable});
}

// Undoes onActivated with the same object and method pair, so that switching the object on again
// does not add a second listener.
void HandleAudioSourceOutput::onDeactivated() {
    auto camera = CameraManager::Instance();
    if (!camera) return;
    for (auto& message : {camera->SocketO_EnableBothCam, camera->SocketO_MuteBotSound})
        message->RemoveListener({this, &HandleAudioSourceOutput::OnActionCameraEnable});
}

}
