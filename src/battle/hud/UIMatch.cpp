/*
 * Fills a banner for a new round or a result, then runs Show, which plays a sound and hides the
 * banner after two seconds. SetRound and SetMatch do the filling, in words if roundTxt is set and
 * in pictures otherwise. UIMatchResult stands apart and drives its own title and animation.
 */
#include "battle/hud/UIMatch.h"
#include "battle/hud/Panel.h"
#include "services/SoundManager.h"
#include "text/BattleTexts.h"
#include "text/ScreenTexts.h"

namespace game {

REGISTER_COMPONENT(UIMatch);
REGISTER_COMPONENT(UIMatchResult, OPERATION(SetMatchEnd5s), OPERATION(SetMatchEnd1s),
                   OPERATION(SetMissionFaile));

void UIMatch::onActivated() {
    SocketO_LocalSpawn->Register([this](Ref<SceneObject>) { OnNewRound(1); });
    SocketO_NewRound->Register({this, &UIMatch::OnNewRound});
    SocketO_RoundResult->Register({this, &UIMatch::SetMatch});
    ShowBanner(false, false);
}

void UIMatch::OnNewRound(int index) {
    constexpr int RankedMatch = 2;
    // A ranked battle has no round numbers here: whatever the index, status 2 is announced.
    player().IsDunecrestRankMode() ? SetMatch(RankedMatch) : SetRound(index);
}

void UIMatch::SetMatch(int status) {
    if (!roundTxt)
        matchStatusImage->setPicture(matchStatusSprite[status]);
    else if (status == 0)
        roundTxt->setText(HudContent::NextRound());
    // On an inactive object the content is still set, but no sound or banner follows.
    if (object()->isActive()) startRoutine(Show(false));
}

void UIMatch::SetRound(int index) {
    if (roundTxt) {
        // The index counts from 0 and players from 1: index 0 is written as 1. In the pictures
        // below it takes sprite 1, because sprite 0 is the caption.
        roundTxt->setText(Format(HudContent::Round(), index + 1));
    } else {
        matchStatusImage->setPicture(roundStatusSprite[0]);
        roundImage->setPicture(roundStatusSprite[index + 1]);
    }
    if (object()->isActive()) startRoutine(Show(true));
}

Routine UIMatch::Show(bool isRound) {
    // Both clips must be set, or neither kind of banner makes a sound.
    if (newRoundClip && matchResultClip) {
        auto& clip = isRound ? newRoundClip : matchResultClip;
        soundSource ? soundSource->playOnce(clip) : SoundManager::PlaySound(clip, 1);
    }
    ShowBanner(true, isRound);
    co_await seconds(2);
    ShowBanner(false, isRound);
}

// Texts and pictures are switched by their objects, so that what decorates them comes and goes along.
void UIMatch::ShowBanner(bool shown, bool isRound) {
    if (roundTxt) return SetActive(roundTxt, shown);
    SetActive(matchStatusImage, shown);
    SetActive(roundImage, shown && isRound);
}

void UIMatchResult::SetMatchEnd5s() {
    youWinObj->setActive(false);
    Write(tileTxt, UITextContent::MATCH_END_IN());
    if (IsShown(anim)) anim->play("anim_matchfinal", 0, 0.18f);
}

void UIMatchResult::SetMatchEnd1s() {
    youWinObj->setActive(false);
    Write(tileTxt, UITextContent::MATCH_END_PVE());
    // The animation is touched only while it is shown; the title is written either way.
    if (IsShown(anim)) anim->setTrigger("end");
}

void UIMatchResult::SetMissionFaile() {
    youWinObj->setActive(true);
    if (IsShown(anim)) anim->setTrigger("lose");
}

}
