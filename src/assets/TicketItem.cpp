/*
 * Turns the attributes of a ticket into one short text for its label. BonusOf tries groups of
 * fields in a fixed order and stops at the first that is not zero, so a ticket with several
 * bonuses shows just one.
 */
#include "assets/TicketItem.h"
#include "config/model/Boosters.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(TicketItem);

using T = TicketAttribute;

// The first bonus of a ticket names it.
Text TicketItem::BonusOf(const Ticket& ticket) {
    if (!ticket.TicketAttribute) return nullptr;
    auto& bonus = *ticket.TicketAttribute;
    // The order within each list is the priority. A spawn rate of 0.3 with scale 100 fills the
    // form as 30%.
    auto find = [&](const char* form, float scale, std::initializer_list<float T::*> bonuses) -> Text {
        for (auto member : bonuses)
            if (bonus.*member != 0) return Format(form, bonus.*member * scale);
        return nullptr;
    };
    if (auto spawns = find("{0}%", 100,
                           {&T::SpecialSpawnRate, &T::AssassinSpawnRate, &T::UncannySpawnRate,
                            &T::SubSpawnRate, &T::BigSpawnRate, &T::OccultSpawnRate, &T::AllSpawnRate}))
        return spawns;
    // Time ranks below the spawn rates above but ahead of everything that follows,
    // MissileSpawnRate and HealSpawnRate included.
    if (bonus.Time) return Format("{0}s", bonus.Time);
    if (auto scales =
            find("{0}%", 100,
                 {&T::SpecialRewardScale, &T::AssassinRewardScale, &T::UncannyRewardScale, &T::SubRewardScale,
                  &T::AllRewardScale, &T::BigRewardScale, &T::OccultRewardScale, &T::MainRewardScale,
                  &T::MissileSpawnRate, &T::HealSpawnRate, &T::MachineGunPowerup, &T::SupportGunPowerup,
                  &T::DurabilityBonus, &T::ArmorBonus}))
        return scales;
    if (auto calls = find("+{0}", 1,
                          {&T::RepairKit, &T::InfantryCall, &T::HelicopterCall, &T::NapalmCall, &T::AirDrop}))
        return calls;
    return find("x{0}", 1, {&T::ScaleAmmoSupportGun});
}

void TicketItem::SetInfo(const Ref<Ticket>& ticket) {
    // Without a bonus the label keeps the text it had.
    if (Text bonus = ticket ? BonusOf(*ticket) : nullptr) myText->setText(bonus);
}

}
