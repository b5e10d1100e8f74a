#pragma once
#include "core/Members.h"
#include "game.h"

namespace game {

struct BackgroundMusicItem;

// Battle music of one level or mode.
struct BackgroundMusic : Record {
    MESSAGE(BackgroundMusic);
    MEMBER(1, On, bool);
    MEMBER(2, TimeOn, float);        // seconds before the first clip
    MEMBER(3, Repeat, float);        // seconds between repeats of the loop clip; 0 plays once
    MEMBER(4, Index, int32_t);       // loop clip; below 0 means no music
    MEMBER(5, StartIndex, int32_t);  // opening clip
    MEMBER(6, BackgroundMusicItems, List<Ref<BackgroundMusicItem>>);  // further clips, played in order
};

// One further clip.
struct BackgroundMusicItem : Record {
    MESSAGE(BackgroundMusicItem);
    MEMBER(1, Index, int32_t);   // clip index; skipped when no such clip exists
    MEMBER(2, TimeOn, float);    // seconds before it starts
    MEMBER(3, TimeLife, float);  // seconds it plays
};

// Battle-music section.
struct BattleMusic : Record {
    MESSAGE(BattleMusic);
    MEMBER(1, Enable, bool);  // the settings screen offers volume and mute of the battle music
    MEMBER(2, StartTime, float);
    MEMBER(3, LoopTime, float);
};

}
