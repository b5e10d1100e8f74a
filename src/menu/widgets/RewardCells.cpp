/*
 * Fills two kinds of cell in the menus. A ticket cell shows one bonus, found by trying groups of
 * fields in a fixed order, each group with its own way of writing the number. An invitation cell
 * shows the first reward of a cycle and how far the player has come in it. SetData must come
 * before a claim, since ClaimClicked takes the id from the cycle stored there.
 */
#include "menu/widgets/RewardCells.h"
#include "config/model/Boosters.h"
#include "config/model/Events.h"
#include "config/model/Rewards.h"
#include "engine/scene/SceneObject.h"
#include "startup/AssetsManager.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(TicketItem);
REGISTER_COMPONENT(InviteScrollViewCell);

// ---- tickets: the first bonus of a ticket names it

using T = TicketAttribute;

Text TicketItem::BonusOf(const Ticket& ticket) {
    if (!ticket.TicketAttribute) return nullptr;
    auto& bonus = *ticket.TicketAttribute;
    // Goes through the fields in the order given and writes the first that is not 0. Null means
    // that none was set and lets the caller try its next group.
    auto find = [&](const char* form, float scale, std::initializer_list<float T::*> bonuses) -> Text {
        for (auto member : bonuses)
            if (bonus.*member != 0) return Format(form, bonus.*member * scale);
        return nullptr;
    };
    // Rates are fractions: 0.25 becomes "25%". This group comes first, so a ticket with both a
    // spawn rate and a time of 30 shows the rate and not "30s".
    if (auto spawns = find("{0}%", 100,
                           {&T::SpecialSpawnRate, &T::AssassinSpawnRate, &T::UncannySpawnRate,
                            &T::SubSpawnRate, &T::BigSpawnRate, &T::OccultSpawnRate, &T::AllSpawnRate}))
        return spawns;
    if (bonus.Time) return Format("{0}s", bonus.Time);
    if (auto scales =
            find("{0}%", 100,
                 {&T::SpecialRewardScale, &T::AssassinRewardScale, &T::UncannyRewardScale, &T::SubRewardScale,
                  &T::AllRewardScale, &T::BigRewardScale, &T::OccultRewardScale, &T::MainRewardScale,
                  &T::MissileSpawnRate, &T::HealSpawnRate, &T::MachineGunPowerup, &T::SupportGunPowerup,
                  &T::DurabilityBonus, &T::ArmorBonus}))
        return scales;
    // Calls are plain counts, so 2 becomes "+2".
    if (auto calls = find("+{0}", 1,
                          {&T::RepairKit, &T::InfantryCall, &T::HelicopterCall, &T::NapalmCall, &T::AirDrop}))
        return calls;
    return find("x{0}", 1, {&T::ScaleAmmoSupportGun});
}

void TicketItem::SetInfo(const Ref<Ticket>& ticket) {
    // Without a ticket or a bonus the label keeps the text it had.
    if (Text bonus = ticket ? BonusOf(*ticket) : nullptr) myText->setText(bonus);
}

// ---- invitations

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
    // This comes after the picture is set, because the native size is that of the picture.
    if (reward->RewardType == RewardType::Weapon) RewardIconImg->setNativeSize();
    RewardTxt->setText(ToText(reward->QuantityMin));
    // TotalInvites counts through the end of this cycle, so its start is subtracted. With Amount 5
    // and TotalInvites 10, 7 invited give 2 and "2/5"; 3 give -2, raised to 0; 12 give 7, cut to
    // 5.
    int progress = std::max(invited + cycle->Amount - cycle->TotalInvites, 0);
    int shown = done ? cycle->Amount : std::min(progress, cycle->Amount);
    // The label's first text is the pattern. It is saved before being overwritten, or a second
    // SetData would find no placeholder in it.
    if (!format_) format_ = ProgressTxt->text();
    ProgressTxt->setText(Format(format_, Format("{0}/{1}", shown, cycle->Amount)));
}

}
