/*
 * Plays a unit's sounds by their number and hands chosen sources their clip on activation.
 */
#include "battle/enemies/infantry/BotSounds.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(botSoundRecords, SoundData);
REGISTER_COMPONENT(BotSounds, OPERATION(PlaySound));

void BotSounds::PlaySound(int soundDataIndex) {
    if (soundDataIndex < 0 || soundDataIndex >= soundDatas.size()) return;
    if (auto& sound = soundDatas[soundDataIndex]; sound.audioSource)
        sound.audioSource->playOnce(sound.clipPlay);
}

void BotSounds::onActivated() {
    // Only the clip is assigned, with no call to play it; entries without source or clip are
    // passed over.
    for (auto& sound : soundDatas)
        if (sound.SetOnStart && sound.audioSource && sound.clipPlay) sound.audioSource->clip = sound.clipPlay;
}

}
