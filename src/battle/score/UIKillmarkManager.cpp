/*
 * Shows a kill mark for a medal and books its reward. ShowMedal first announces the mark, which
 * makes UIBattleMedalManager clear its ordinary pop-ups, then fills the next slot with pictures,
 * starts its animation and sounds, and adds cash, experience and rank points to that manager's
 * totals. The slots are reused in turn, so each call must overwrite whatever the previous mark
 * left in its slot.
 */
#include "battle/score/UIKillmarkManager.h"
#include "battle/score/UIBattleMedalManager.h"
#include "config/rules/Find.h"
#include "engine/Log.h"
#include "engine/scene/World.h"
#include "services/SoundManager.h"
#include "state/queries/Battle.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(UIMedal);
REGISTER_COMPONENT(UIKillmarkManager);

static Ref<UIKillmarkManager> instance;

Ref<UIKillmarkManager> UIKillmarkManager::Instance() {
    if (!instance) instance = world().find<UIKillmarkManager>();
    return instance;
}

void UIKillmarkManager::onCreated() {
    instance = Ref(this);
    if (auto sounds = SoundManager::Instance())
        for (auto& source : {soundSource, voiceSource})
            if (source) source->group = sounds->soundMixerMaster;
}

namespace {

// How a grade is shown: places in the lists of pictures and sounds, -1 for none, and its kind of entrance.
struct MarkLook {
    int index = -1, wings = -1, entrance = 0;
};

// Great, for example, takes the third picture and sound, the first wings and entrance 1. Medals
// outside the five grades get no picture.
MarkLook lookOf(MedalType medal) {
    switch (medal) {
    case MedalType::Goodjob:
        return {0, -1, 0};
    case MedalType::Welldone:
        return {1, -1, 0};
    case MedalType::Great:
        return {2, 0, 1};
    case MedalType::Excellent:
        return {3, 1, 1};
    case MedalType::Perfect:
        return {4, 2, 2};
    default:
        return {};
    }
}

void showPicture(const Ref<Image>& image, const Ref<Sprite>& picture) {
    if (!image) return;
    image->setPicture(picture);
    image->setColor(Color());
    // Switched off without a picture, so wings from an earlier, higher grade do not stay in a
    // reused slot.
    image->setEnabled(bool(picture));
}

void showBonus(const Ref<Label>& text, int amount) {
    text->setText(ToText(amount));
    // Hides the whole parent, so whatever stands beside the number goes with a zero bonus.
    text->object()->parent()->setActive(amount != 0);
}

}

void UIKillmarkManager::ShowMedal(MedalType medal) {
    // Published before the test below, so the medal pop-ups give way even when the mark itself
    // cannot be shown.
    KillMarkShow->Publish();
    if (ShowDebug)
        Log::info(Format("<color=magenta>Showing medal {0}</color>", Text(namesOf(medal)->nameOf(int(medal))))
                      .view());
    if (!soundSource || !iconFxs || !iconSources || !textSources) return;

    // With three slots the fourth mark takes the first slot again, even if that one is still
    // showing. The list must not be empty, as its size is the divisor.
    UIMedal& slot = *uiMedals[uiMedalIndex_++ % uiMedals.size()];
    slot.object()->setActive(true);
    Rectangle::of(*slot.object())->setAnchoredPosition(Vec2(0));
    slot.BirthTime = world().time();

    MarkLook look = lookOf(medal);
    showPicture(slot.ImageFx, at(iconFxs, look.index));
    showPicture(slot.ImageMedal, at(iconSources, look.index));
    showPicture(slot.Image2Medal, at(textSources, look.index));
    if (count(slot.WingImgs) == 2)
        for (auto& wing : slot.WingImgs) showPicture(wing, at(wingSources, look.wings));
    if (auto animator = slot.object()->get<Animator>()) {
        // Counts from 1, which leaves 0 for a medal without a look. Both numbers are set before
        // the trigger, so the replay starts with the new values.
        animator->setWhole("hh", look.index + 1);
        animator->setWhole("type", look.entrance);
        animator->setTrigger("replay");
    }
    if (auto sound = at(audioClips, look.index)) soundSource->playOnce(sound);
    if (auto voice = at(voiceAudioClips, look.index); voice && voiceSource) voiceSource->playOnce(voice);

    int cash = ConfigDataHelper::GetCashRewardByMedalType(medal);
    int exp = ConfigDataHelper::GetExpRewardByMedalType(medal);
    int rankPoints = ConfigDataHelper::GetRankpointRewardByMedalType(medal);
    showBonus(slot.TextCashBonus, cash);
    showBonus(slot.TextExpBonus, exp);
    showBonus(slot.TextRankBonus, rankPoints);
    if (auto book = UIBattleMedalManager::Instance()) {
        // The labels above show the configured amounts; a settled book adds nothing for them.
        book->AddFarmCash(cash);
        book->AddFarmExp(exp);
        book->AddFarmRankPoint(rankPoints);
    }
}

void UIKillmarkManager::DisableAllMedal() {
    // Leaves the turn as it is: the next mark takes the following slot and switches it on again.
    for (auto& slot : uiMedals) slot->object()->setActive(false);
}

void UIKillmarkManager::ShowAlpha(float alpha) { layer->setOpacity(alpha); }

}
