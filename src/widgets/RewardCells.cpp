/*
 * Fills a list cell with one invite stage and passes the stage's id to the onClaim listeners when
 * the button is pressed. SetData has to come before a press, since the handler reads the stage
 * stored there.
 */
#include "widgets/RewardCells.h"
#include "assets/AssetsManager.h"
#include "config/model/Events.h"
#include "config/model/Rewards.h"
#include "engine/scene/SceneObject.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(InviteScrollViewCell);

void InviteScrollViewCell::onFirstFrame() {
    if (ClaimBtn) ClaimBtn->onClick.add({this, &InviteScrollViewCell::ClaimClicked});
}
void InviteScrollViewCell::ClaimClicked() { onClaim.run(inviteCycle->Id); }

void InviteScrollViewCell::SetData(const Ref<InviteCycle>& cycle, bool claim, bool done, int invited) {
    Enable(true);
    inviteCycle = cycle;
    if (ClaimBtn) ClaimBtn->object()->setActive(claim);
    if (DoneObj) DoneObj->setActive(done);
    auto& reward = cycle->Rewards[0];
    if (auto assets = AssetsManager::Instance())
        RewardIconImg->setPicture(assets->GetSpriteItemByRewardItem(reward));
    if (reward->RewardType == RewardType::Weapon) RewardIconImg->setNativeSize();
    RewardTxt->setText(ToText(reward->QuantityMin));
    // Counts within this stage: with Amount 5, TotalInvites 15 and 12 invited it is 2, shown as
    // "2/5"; with 8 invited it would be -2 and becomes 0.
    int progress = std::max(invited + cycle->Amount - cycle->TotalInvites, 0);
    int shown = done ? cycle->Amount : std::min(progress, cycle->Amount);
    // Kept from the first call, because setText below overwrites the template and its {0}.
    if (!format_) format_ = ProgressTxt->text();
    ProgressTxt->setText(Format(format_, Format("{0}/{1}", shown, cycle->Amount)));
}

}
