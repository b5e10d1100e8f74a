#pragma once
#include "battle/gauges/Widgets.h"

namespace game {

// Announces a round, or how one ended, for two seconds. No mode of today has it do so.
class UIMatch : public Component {
    COMPONENT(UIMatch, Component);
    OPTIONAL_FIELD(newRoundClip, Ref<SoundClip>);
    OPTIONAL_FIELD(matchResultClip, Ref<SoundClip>);
    OPTIONAL_FIELD(roundTxt, Ref<Label>);  // with it the banner is written, else made of the pictures
    OPTIONAL_FIELD(matchStatusImage, Ref<Image>);
    OPTIONAL_FIELD(roundImage, Ref<Image>);
    OPTIONAL_FIELD(matchStatusSprite, List<Ref<Sprite>>);
    OPTIONAL_FIELD(roundStatusSprite, List<Ref<Sprite>>);  // the caption, then the numbers
    OPTIONAL_FIELD(soundSource, Ref<SoundSource>);

public:
    MESSAGE_FIELD(SocketO_LocalSpawn, TED_CallMessage<Ref<SceneObject>>);
    MESSAGE_FIELD(SocketO_NewRound, TED_CallMessage<int>);  // counted from 0
    MESSAGE_FIELD(SocketO_RoundResult, TED_CallMessage<int>);

    void SetMatch(int status);
    void SetRound(int index);

    void onActivated() override;

private:
    void OnNewRound(int index);
    Routine Show(bool isRound);
    void ShowBanner(bool shown, bool isRound);
};

// ---- not used by the game

// The title at the end of a timed match.
class UIMatchResult : public Component {
    COMPONENT(UIMatchResult, Component);
    FIELD(youWinObj, Ref<SceneObject>);
    OPTIONAL_FIELD(anim, Ref<Animator>);
    OPTIONAL_FIELD(tileTxt, Ref<Label>);

public:
    void SetMatchEnd5s();
    void SetMatchEnd1s();
    void SetMissionFaile();
};

}
