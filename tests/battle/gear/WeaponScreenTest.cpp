/*
 * Drives the weapon screen by its buttons and compares what it shows with the account, the
 * configuration and the battle. Tests enter with a sum of gold, open a weapon, choose a slot by
 * its marker and pay, and the fixture's helpers wait for the model and the upgrade effect in
 * between. The later tests read the figures from the screens, or work them out from the
 * configuration, and check them against the weapons, health and damage used in battle. Purchases
 * of tickets, boosters and rounds are covered at the end.
 */
#include "assets/FittedParts.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/hud/UIManager.h"
#include "battle/player/PlayerShooter.h"
#include "battle/results/C_LPopupSupporter.h"
#include "battle/session/InfoExtensions.h"
#include "battle/weapon/LocalWeapon.h"
#include "battle/weapon/PlayerInventory.h"
#include "config/model/Ammunition.h"
#include "config/model/Boosters.h"
#include "config/model/Damage.h"
#include "config/model/Events.h"
#include "config/model/Mail.h"
#include "config/model/Rewards.h"
#include "config/model/Turrets.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Rewards.h"
#include "config/rules/Find.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "net/api/ServerCall.h"
#include "screens/arsenal/gear/GearScreen.h"
#include "screens/arsenal/supplies/C_LPopupBuyBooster.h"
#include "screens/arsenal/weapon/C_LArsenalAccessory.h"
#include "screens/arsenal/weapon/WeaponNotes.h"
#include "state/queries/Armory.h"
#include "state/queries/Weapons.h"
#include "tests/battle/gear/ArmouryTest.h"
#include "text/ArsenalTexts.h"
#include "widgets/items/GearPanels.h"
#include "wiring/entities/ShopEntities.h"

namespace game {

using enum WeaponStat;

class WeaponScreenTest : public ArmouryTest {
protected:
    static constexpr int Gun = 26, Launcher = 38, DoubleClick = 2;

    static C_LArsenalAccessory& screen() { return *world().find<C_LArsenalAccessory>(); }
    // Looked up anew on each call, so a result is never left over from an account that has since
    // been renewed.
    static Ref<WeaponInfo> owned(int id) { return find(account().WeaponInfos, &WeaponInfo::WeaponID, id); }
    void open(int id) {
        menus().ShowArsenalAccessory(id);
        // The model may not be there at once, and many tests look into it. A failed assertion in
        // this helper leaves only the helper, and the calling test goes on.
        ASSERT_TRUE(until([] { return bool(screen().stage->Model()); })) << id;
        pass(1);
    }
    void choose(AccessoryType slot) {
        screen().stage->onTap.run();
        find(screen().markers, &SlotMarker::slot, slot)->button->click();
    }
    // One step for gold, and its wait; the last one has none.
    void raise(AccessoryType slot) {
        choose(slot);
        // The first button starts the step and the second ends its wait. If either is not offered
        // the helper returns without complaint, so callers that depend on the level have to check
        // it themselves.
        for (auto& button : {screen().goldButton, screen().skipButton}) {
            if (!button->isRunning()) return;
            paysTheGoldItNames(button, DoubleClick);
            // The cheer has to be over before the next button is looked for.
            ASSERT_TRUE(until([] { return !screen().effectUpgrade->isActive(); }));
        }
    }
    static WeaponStats shown() {
        WeaponStats stats;
        // Rows are matched to values by position alone, so the screen's rows must stand in the
        // order of WeaponStat.
        for (int i = 0; i < WeaponStats::Count; ++i)
            stats.values[size_t(i)] = screen().statRows[i]->m_CurrentValue;
        return stats;
    }
    void goIntoBattle() {
        menus().HideArsenalAccessory();
        app::BattleStart way("mission-1", nullptr);
        // Each poll takes the start one step further. An empty answer means that it is through,
        // and any other text is printed if the time runs out.
        ASSERT_TRUE(until([&] { return way.step().empty(); }, 60)) << way.step();
        awaitBattle();
    }
    // Like launcher(), this can be used only once a battle is running, as it reads the inventory
    // of the player in it.
    LocalWeapon& gun() { return *player().PlayerInventory->currentWeapon; }
    LocalWeapon& launcher() { return *player().PlayerInventory->secondWeapon; }
};

TEST_F(WeaponScreenTest, AGunAndALauncherAreBoughtEquippedAndUpgradedForWhatTheButtonsSay) {
    enter(90'000);
    // One gun and one launcher take the same path, each through a slot of its own kind.
    for (auto [id, slot] : {std::pair{29, AccessoryType::Muzzle}, {39, AccessoryType::Rocket}}) {
        open(id);
        paysTheGoldItNames(screen().goldButton, DoubleClick);
        touch("E_LPopupOk/btn_Ok");
        touch("equipButton");
        ASSERT_TRUE(until([] { return sees("EQUIPPED"); }));
        for (int level = 1; level <= 5; ++level) {
            raise(slot);
            EXPECT_EQ(LevelOf(owned(id), slot), level);
            auto part = find(screen().stage->Model()->get<WeaponParts>()->Parts, &WeaponPart::Slot, slot);
            // The list of parts begins with the one for level 0, so the level itself is the index.
            EXPECT_TRUE(part->Parts[level]->isActive()) << level;
        }
        // After the fifth level the slot is complete, and neither gold nor cash may be asked for
        // it.
        EXPECT_FALSE(screen().goldButton->isRunning() || screen().cashButton->isRunning());
        choose(AccessoryType::Full);
        paysTheGoldItNames(screen().goldButton, DoubleClick);
        pass(1);
        // The full upgrade also covers the slots that were never raised singly, so the rows must
        // now equal the best that the configuration allows.
        EXPECT_EQ(shown().values, BestStats(*ConfigDataHelper::GetWeaponById(id)).values);
        EXPECT_FALSE(shows("Markers/Full"));
    }
}

// The fourth magazine needs a better muzzle first: what leads there must not bring its price under the
// pointer.
TEST_F(WeaponScreenTest, WhoPressesOnWhereHeUpgradesPaysForNothingMore) {
    enter(90'000);
    open(27);
    paysTheGoldItNames(screen().goldButton);
    touch("E_LPopupOk/btn_Ok");
    // Two steps are bought and their waits paid off. The third is left for the presses below.
    for (int level = 1; level <= 2; ++level) raise(AccessoryType::Magazine);
    choose(AccessoryType::Magazine);
    pass(1);
    EXPECT_TRUE(sees("UPGRADE FOR")) << "time alone brings no next one";
    // The place is taken once and kept, because the test is about what appears under a pointer
    // that does not move.
    const Vec2 at = app::Seen().find("Offer/Gold")->area.middle();
    // Twelve presses half a second apart cover six seconds, long enough to go on pressing after
    // the third step and its wait are paid. If the muzzle's price came up here, a press would buy
    // it and its level would not stay 0.
    for (int presses = 0; presses < 12; ++presses) {
        Input::get().pointerDown(at);
        Input::get().pointerUp(at);
        pass(.5f);
    }
    EXPECT_EQ(LevelOf(owned(27), AccessoryType::Magazine), 3);
    EXPECT_EQ(LevelOf(owned(27), AccessoryType::Muzzle), 0);
    EXPECT_TRUE(shows("Offer/okButton"));
}

TEST_F(WeaponScreenTest, AClickOnADiscountThatHasJustEndedShowsTheFullPriceAndPaysNothing) {
    enter(90'000);
    open(29);
    Text fullPrice = screen().goldButton->priceText->text();
    // The offer starts one hour before this moment and lasts one hour, so it ends exactly here,
    // three seconds from now.
    DateTime end = RequestResponeHandler::UtcNow().addSeconds(3);
    auto offer = make<EventData>();
    offer->EventType = EventType::NotByWeapons;
    offer->Parameters = {0, 29};
    offer->TimeStart = end.addHours(-1);
    offer->LifeTimeHour = 1;
    offer->ItemEffects = {make<RewardItem>()};
    offer->ItemEffects[0]->QuantityMin = 50;
    screen().SocketI->GetWeaponEvents->Register([offer] { return List{offer}; });
    // Opened a second time, so that the price is worked out with the offer that has just been
    // registered.
    open(29);
    ASSERT_TRUE(until([&] { return RequestResponeHandler::UtcNow() >= end; }));
    // Time alone has not redrawn the button: it still names the discount although the offer is
    // over. Without this check the click below would prove nothing.
    ASSERT_NE(screen().goldButton->priceText->text(), fullPrice);
    screen().goldButton->button->click();
    // The first click only corrects the price. The payment after it goes by the full one.
    EXPECT_EQ(screen().goldButton->priceText->text(), fullPrice);
    paysTheGoldItNames(screen().goldButton);
}

TEST_F(WeaponScreenTest, AGunThatIsPaidForInTheStoreWaitsInTheMailbox) {
    constexpr int SoldForMoney = 50;
    enter(0);
    open(SoldForMoney);
    ASSERT_TRUE(sees("BUY FOR"));
    auto mail = make<MailRewardIAP>();
    // The product is what ties the mail to the gun, so it has to be the one that the configuration
    // gives for this weapon.
    mail->ProductID = ConfigDataHelper::GetWeaponById(SoldForMoney)->ProductID;
    auto mails = make<HttpResponse<GetMailPurchaseResponseData>>();
    mails->Data = make<GetMailPurchaseResponseData>();
    mails->Data->Mails = {mail};
    // Plays the part of the server's answer by raising the event with a response built by hand. No
    // purchase is made.
    screen().SocketO->OnMailPurchasesResponseDataChange->Call(mails);
    pass(1);
    EXPECT_TRUE(sees("IN THE MAILBOX"));
    EXPECT_FALSE(sees("BUY FOR"));
}

// Another game may have bought it, or this one, whose answer was lost.
TEST_F(WeaponScreenTest, AnUpgradeThatThePlayerHasAlreadyIsNoLongerOfferedOncePressed) {
    enter(90'000);
    open(Gun);
    choose(AccessoryType::Scope);
    screen().cashButton->button->click();
    ASSERT_TRUE(until([] { return shows("E_LPopupUpgrade"); }));
    using Upgrade = UpgradeWeaponRequestData;
    // Buys the step directly from the server while the popup still offers it, so the popup is out
    // of date when its button is pressed.
    api::with(api::UpgradeWeapon, &Upgrade::WeaponID, &Upgrade::AccessoryType)(Gun,
                                                                               int(AccessoryType::Scope));
    renewAccount();
    pass(1);
    touch("E_LPopupUpgrade/cashButton");
    EXPECT_TRUE(until([] { return !shows("E_LPopupUpgrade"); }));
    // Still one step, not two: the press in the outdated popup has bought nothing further.
    EXPECT_EQ(LevelOf(owned(Gun), AccessoryType::Scope), 1);
}

TEST_F(WeaponScreenTest, TheFullUpgradeTellsAllItsGainsAndLeavesNoStepWaiting) {
    enter(90'000);
    open(Gun);
    choose(AccessoryType::Full);
    EXPECT_TRUE(screen().statRows[int(Magazine)]->borderObj->isActive());
    // Raises the muzzle three times with the waits paid off. The fourth step is then paid without
    // its wait, so that the full upgrade meets a step that is still under way.
    for (int level = 1; level < 4; ++level) raise(AccessoryType::Muzzle);
    paysTheGoldItNames(screen().goldButton);
    ASSERT_TRUE(screen().countDownText->isRunning());
    pass(1);
    choose(AccessoryType::Full);
    paysTheGoldItNames(screen().goldButton);
    pass(1);
    // The best values can only be reached if the waiting fourth step is finished along with the
    // rest.
    EXPECT_EQ(shown().values, BestStats(*ConfigDataHelper::GetWeaponById(Gun)).values);
}

TEST_F(WeaponScreenTest, AGunStaysAsItWasTurnedUntilAPartOfItIsChosen) {
    enter(0);
    open(Gun);
    // Turns a unit vector by the rotation of the model's parent, which gives a direction and not a
    // place. Two such directions are 0 to 2 apart: 0.5 is a turn of about 29 degrees, and 0.1 is
    // one of about 6.
    auto muzzle = [] { return screen().stage->Model()->parent()->localRotation() * Vec3(1, 0, 0); };
    Vec3 atRest = muzzle();
    Input::get().pointerDown({300, 600});
    pass(0.1);
    Input::get().pointerMove({500, 600});
    pass(0.1);
    Input::get().pointerUp({500, 600});
    // Five seconds without a touch would be enough for the gun to swing back, if it did so by
    // itself.
    pass(5);
    EXPECT_GT(glm::distance(muzzle(), atRest), 0.5f);
    choose(AccessoryType::Muzzle);
    pass(5);
    EXPECT_LT(glm::distance(muzzle(), atRest), 0.1f);
}

TEST_F(WeaponScreenTest, ItWorksOnWhenTheShopHasCoveredItsCheer) {
    enter(90'000);
    open(Gun);
    choose(AccessoryType::Body);
    screen().goldButton->button->click();
    ASSERT_TRUE(until([] { return screen().effectUpgrade->isActive(); }));
    // The shop is opened while the effect is still playing, so the screen is hidden in the middle
    // of its own sequence.
    menus().ShowShopCash({}, 0);
    pass(1);
    EXPECT_FALSE(screen().ContentObj->isActive());
    Input::get().press(Key::Back);
    // Being visible again is not enough. The details must also accept input, or the press on the
    // skip button would be lost.
    ASSERT_TRUE(until([] { return screen().details->isRunning() && screen().details->isInteractable(); }));
    paysTheGoldItNames(screen().skipButton);
}

TEST_F(WeaponScreenTest, EverySlotOfEveryGunAndLauncherHasItsPointAndAModelForEachLevel) {
    enter(0);
    for (auto& weapon : ConfigDataHelper::data->Weapons) {
        if (!ConfigDataHelper::IsDunecrestWeapon(weapon->Id)) continue;
        open(weapon->Id);
        EXPECT_TRUE(screen().stage->HasPoint(AccessoryType::Full)) << weapon->Id;
        for (auto& marker : screen().markers) {
            int levels = TopLevelOf(*weapon, marker->slot);
            // A slot without levels on this weapon cannot be upgraded and needs neither a point
            // nor models.
            if (levels == 0) continue;
            auto part =
                find(screen().stage->Model()->get<WeaponParts>()->Parts, &WeaponPart::Slot, marker->slot);
            // One model more than there are levels, because level 0 has its own: five levels need
            // six. The part is tested first, as a slot may have none.
            EXPECT_TRUE(part && part->Parts.size() == levels + 1 && screen().stage->HasPoint(marker->slot))
                << weapon->Id << ", slot " << int(marker->slot);
        }
    }
}

TEST_F(WeaponScreenTest, AValueLeadsThroughTheSlotsThatChangeItAndALockedStepToWhatItNeeds) {
    enter(90'000);
    open(27);
    paysTheGoldItNames(screen().goldButton);
    touch("E_LPopupOk/btn_Ok");
    // Two slots change the reload time, so the third touch comes round to the first of them again.
    for (auto slot : {"BODY", "MAGAZINE", "BODY"}) {
        touch("Stats/Reload");
        EXPECT_EQ(screen().headText->text(), slot);
    }
    // The list begins with the slot numbered 1, hence the minus one. The level is set only in the
    // game's copy of the account, which is enough for what the screen offers.
    owned(27)->AccessoryLevel[int(AccessoryType::Scope) - 1] = 3;
    choose(AccessoryType::Scope);
    EXPECT_FALSE(screen().goldButton->isRunning() || screen().cashButton->isRunning());
    // No price is shown, yet the slot is not complete: a missing checkmark tells a locked step
    // from a finished one.
    EXPECT_FALSE(
        find(screen().markers, &SlotMarker::slot, AccessoryType::Scope)->levels->Checkmark->isActive());
    touch("Offer/okButton");
    EXPECT_EQ(screen().headText->text(), "MUZZLE");
}

TEST_F(WeaponScreenTest, ANewScopeIsMountedAndAnOlderOneCanBeChosen) {
    enter(90'000);
    open(Gun);
    choose(AccessoryType::Full);
    paysTheGoldItNames(screen().goldButton);
    pass(1);
    choose(AccessoryType::Scope);
    EXPECT_EQ(shown()[Zoom], 4);
    EXPECT_FALSE(screen().nextButton->isRunning());
    // Kept from before the change, so that a single value can be replaced below and all the others
    // compared as they were.
    auto inBattle = shown();
    touch("preButton");
    EXPECT_TRUE(until([] { return shown()[Zoom] == 3; }));
    inBattle[Zoom] = 3;
    EXPECT_EQ(shown().values, inBattle.values) << "all else comes from the best that was bought";
    touch("nextButton");
    EXPECT_TRUE(until([] { return shown()[Zoom] == 4; }));
}

TEST_F(WeaponScreenTest, ToldThatTheNewsHaveClosedItShortensAWaitForNothing) {
    enter(90'000);
    open(Gun);
    choose(AccessoryType::Body);
    paysTheGoldItNames(screen().goldButton);
    // Read after the step is paid, so that only the cost of ending the wait could make a
    // difference.
    int64_t gold = goldOnServer();
    ASSERT_TRUE(screen().countDownText->isRunning());
    screen().SocketO->LayerDestroy->Call(world().create("News")->add<E_LPopupNewFeed>());
    // The cash button returns when the next step is on offer, which shows that the wait is over.
    EXPECT_TRUE(until([] { return screen().cashButton->isRunning(); }));
    EXPECT_EQ(goldOnServer(), gold);
}

TEST_F(WeaponScreenTest, AnotherPlayersWeaponIsOnlyLookedAt) {
    enter(90'000);
    auto theirs = make<WeaponInfo>();
    theirs->WeaponID = 39;
    theirs->AccessoryLevel = List<int>::of(11, 2);
    theirs->UpgradeTime = List<DateTime>::of(12, DateTime());
    theirs->AmmoAmount = {{int(AmmoType::Rocket), 7}};
    menus().ShowArsenalAccessory(ConfigDataHelper::GetWeaponById(39), theirs);
    // Undefined stands for the first look, before any slot has been chosen.
    for (auto slot : {AccessoryType::Undefined, AccessoryType::Scope, AccessoryType::Full}) {
        pass(1);
        if (slot != AccessoryType::Undefined) choose(slot);
        for (auto control :
             {"Offer/Gold", "Offer/Cash", "skipButton", "equipButton", "buyAmmoButton", "nextButton"})
            EXPECT_FALSE(shows(control)) << control;
    }
    EXPECT_EQ(shown()[Magazine], 5);

    // Single rounds are sold for one's own of the same kind.
    EXPECT_FALSE(shows("openButton"));
    // The same weapon record is turned into the launcher, which the player owns himself, and shown
    // again.
    theirs->WeaponID = Launcher;
    menus().ShowArsenalAccessory(ConfigDataHelper::GetWeaponById(Launcher), theirs);
    pass(1);
    EXPECT_TRUE(shows("openButton"));
}

TEST_F(WeaponScreenTest, ARifleTellsOfItsSkillsAndItsSpecialUpgrade) {
    enter(0);
    open(1);
    auto& skills = *screen().C_SkillInfo;
    for (auto& line : skills.skillNameTxt) EXPECT_THAT(line->text().str(), testing::HasSubstr("PVP"));
    EXPECT_EQ(screen().object()->get<C_LArsenalAccessoryHelper>()->rocketOrGrenadeText->text(),
              WeaponAttribute::AMMOUPGRADE());
}

// ---- what the arsenal says is true in battle

enum class Upgraded { Not, OneStep, Fully };

class PromisesTest : public WeaponScreenTest, public testing::WithParamInterface<Upgraded> {
protected:
    WeaponStats promiseOf(int id, std::initializer_list<AccessoryType> slots) {
        open(id);
        // Not is the case without a branch: the weapon is opened and its values are read as they
        // stand. OneStep pays once in each slot given, and Fully buys everything at once.
        if (GetParam() == Upgraded::OneStep)
            for (auto slot : slots) raise(slot);
        if (GetParam() == Upgraded::Fully) {
            choose(AccessoryType::Full);
            paysTheGoldItNames(screen().goldButton);
        }
        pass(1);
        return shown();
    }
};

TEST_P(PromisesTest, TheBattleUsesWhatTheScreensShowOfGunLauncherAndTurret) {
    using Slot = AccessoryType;
    enter(90'000);
    menus().ShowArsenalTurret(1);
    auto& turret = *world().find<ArsenalTurretInfo>();
    if (GetParam() == Upgraded::Fully) touch("targetIndicator/Name");
    if (GetParam() == Upgraded::Fully) paysTheGoldItNames(turret.upgradeAllButton);
    if (GetParam() == Upgraded::OneStep) paysTheGoldItNames(turret.goldUpgradeButton);
    pass(1);
    // Copied before the turret screen is hidden, to be compared when the battle has begun.
    float health = turret.health->m_CurrentValue, protection = turret.reduce->m_CurrentValue;
    menus().HideArsenalTurret();
    // Both weapons are bought and read before the battle starts, because the upgrades are made in
    // the arsenal and have to be in the account by then.
    WeaponStats ofGun = promiseOf(Gun, {Slot::Muzzle, Slot::Body, Slot::Grip, Slot::Magazine, Slot::Scope});
    WeaponStats ofLauncher = promiseOf(Launcher, {Slot::Rocket, Slot::Body});
    goIntoBattle();

    EXPECT_EQ(InfoExtensions::GetHealth(), health);
    EXPECT_EQ(TUtilities::GetDamageReduce(), protection);
    EXPECT_EQ(player().PlayerShooter->damage, ofGun[DamagePVE]);
    for (auto [weapon, promised] : {std::pair{&gun(), ofGun}, {&launcher(), ofLauncher}})
        for (auto [stat, used] : {std::pair{DamagePVE, weapon->damage},
                                  {FireRate, weapon->firingRate},
                                  {Reload, weapon->reloadTime},
                                  {Magazine, float(weapon->currentAmmo)},
                                  {SpreadNormal, weapon->spreadNormal},
                                  {SpreadAim, weapon->spreadAim}})
            EXPECT_FLOAT_EQ(used, promised[stat])
                << "weapon " << weapon->weapon->Id << ", value " << int(stat);
    auto rocket = launcher().ammoAttribute;
    ASSERT_TRUE(rocket);
    // The radius on the screen is that of the last damage area in the list.
    EXPECT_EQ(rocket->RadiusDamageAreas.last()->Radius, ofLauncher[Radius]);
    EXPECT_EQ(rocket->MaxVelocity, ofLauncher[Velocity]);
    EXPECT_EQ(rocket->TargetAngle, ofLauncher[TargetAngle]);
}

INSTANTIATE_TEST_SUITE_P(Arsenal, PromisesTest,
                         testing::Values(Upgraded::Not, Upgraded::OneStep, Upgraded::Fully));

TEST_F(WeaponScreenTest, EachStepOfEveryGunAndLauncherGainsInBattleWhatItShowsAndGainsSomething) {
    startEmpty();
    for (auto& weapon : ConfigDataHelper::data->Weapons) {
        if (!ConfigDataHelper::IsDunecrestWeapon(weapon->Id)) continue;
        bool isLauncher = ConfigDataHelper::IsDunecrestSecondaryWeapon(weapon->Id);
        // Loads the weapon into the running battle with a single slot raised and reads back what
        // it then uses. The other slots stay at zero, so a difference between two calls belongs to
        // this slot alone.
        auto inBattle = [&](AccessoryType slot, int level) {
            auto data = make<WeaponData>();
            data->WeaponId = weapon->Id;
            data->AccessoryLevel = List<int>::of(11);
            data->AccessoryLevel[int(slot) - 1] = level;
            data->AmmoAmount = {{int(AmmoType::Rocket), 1000}};
            auto& taken = isLauncher ? launcher() : gun();
            taken.Init(data);
            EXPECT_EQ(taken.PiercingArmorPower, weapon->PiercingArmorPower) << "the figure of its page";
            WeaponStats stats;
            stats[DamagePVE] = taken.damage;
            stats[FireRate] = taken.firingRate;
            stats[Reload] = taken.reloadTime;
            stats[Magazine] = float(taken.currentAmmo);
            if (isLauncher) {  // its rockets know neither spread nor zoom
                auto& rings = taken.ammoAttribute->RadiusDamageAreas;
                // The screen gives one figure for a rocket's damage, so that of the first area is
                // added to the rocket's own.
                stats[DamagePVE] += rings.first()->PVEDamage;
                stats[Radius] = rings.last()->Radius;
            } else {
                stats[SpreadNormal] = taken.spreadNormal;
                stats[SpreadAim] = taken.spreadAim;
                // Taken from the same source as the screen's figure, so both sides of the
                // comparison change alike in this value.
                stats[Zoom] = float(StatsOfSlot(*weapon, slot, level)[Zoom]);  // told in degrees
            }
            return stats;
        };
        for (auto slot = AccessoryType::Muzzle; slot <= AccessoryType::Fire;
             slot = AccessoryType(int(slot) + 1))
            for (int level = 1; level <= TopLevelOf(*weapon, slot); ++level) {
                // Compares gains and not totals: if a level brings the damage from 20 to 26,
                // screen and battle must both say 6. A small tolerance covers the rounding in the
                // subtractions.
                auto shown = StatsOfSlot(*weapon, slot, level) - StatsOfSlot(*weapon, slot, level - 1);
                auto gained = inBattle(slot, level) - inBattle(slot, level - 1);
                // inBattle never fills this value, so the comparison would fail if it were left
                // in.
                shown[Reserve] = 0;  // the popup leaves it out
                EXPECT_THAT(shown.values, testing::Pointwise(testing::FloatNear(0.001f), gained.values))
                    << weapon->Id << ", slot " << int(slot) << ", level " << level;
                // A step must gain in something else than the reserve, which has just been set to
                // zero.
                EXPECT_NE(shown.values, WeaponStats().values) << weapon->Id << ", slot " << int(slot);
            }
    }
}

TEST_F(WeaponScreenTest, TicketsDoInBattleWhatTheirTextsSay) {
    enter(90'000);
    const std::pair<int, const char*> tickets[] = {{3, "20% more damage"},
                                                   {5, "25% more health"},
                                                   {6, "twice as much"},
                                                   {12, "three times as many rockets"}};
    for (auto [id, promise] : tickets) {
        menus().ShowPopupBuyTicket(ConfigDataHelper::GetTicketById(id));
        EXPECT_TRUE(until([promise] { return sees(promise); })) << promise;
        paysTheGoldItNames(world().find<C_LPopupBuyBooster>()->goldBtn);
        touch("E_LPopupOk/btn_Ok");
        touch("E_LPopupBuyBooster/closeBtn");
    }
    menus().ShowBackpack();
    touch("ticketTgl");
    // All four tickets have to be equipped before the battle, as buying them only puts them into
    // the backpack.
    for (auto cell : {"Item1", "Item2", "Item3", "Item4"}) {
        touch(cell);
        touch("equipBtn");
    }
    Input::get().press(Key::Back);
    pass(1);
    goIntoBattle();

    auto& turret = *ConfigDataHelper::GetTurretById(1)->UpgradeInfos[0]->TurretParam;
    // The result is cut and not rounded: 33 * 1.2 is 39.6 and counts as 39. The health below is
    // cut in the same way, so 250 * 1.25 = 312.5 becomes 312.
    EXPECT_EQ(player().PlayerShooter->damage, int(gun().weapon->GunAttribute->PVEDamage * 1.2f));
    EXPECT_EQ(InfoExtensions::GetHealth(), int(turret.Health * 1.25));
    EXPECT_EQ(TUtilities::GetDamageReduce(), 2 * turret.Reduce);
    EXPECT_EQ(launcher().currentAmmo, 3 * launcher().weapon->GunAttribute->MagazineSize);
}

// ---- supplies

TEST_F(WeaponScreenTest, TheBusyOverlayKeepsADoubleClickFromBuyingSuppliesTwice) {
    enter(90'000);
    auto clicksTwice = [&](const char* button, int price) {
        ASSERT_TRUE(until([&] { return shows(button); }));
        pass(1);
        int64_t before = goldOnServer();
        // Found once, before the first click. The second click must hit the same pixel, whatever
        // lies over the button by then.
        Vec2 pixel = app::Seen().find(button)->area.middle();
        // No time passes between the two clicks, so the second arrives while the first purchase is
        // still on its way.
        for (int click = 0; click < DoubleClick; ++click) {
            Input::get().pointerDown(pixel);
            Input::get().pointerUp(pixel);
        }
        touch("E_LPopupOk/btn_Ok");
        // Two purchases would have taken twice the price.
        EXPECT_EQ(before - goldOnServer(), price) << button;
        EXPECT_EQ(account().AccountInfo->Gold, goldOnServer());
        Input::get().press(Key::Back);
        pass(1);
    };
    auto ticket = ConfigDataHelper::GetTicketById(3);
    menus().ShowPopupBuyTicket(ticket);
    clicksTwice("goldBtn", ticket->GetBuyInfoByLevel(40)->GoldPrice);
    auto booster = ConfigDataHelper::GetBoosterByType(BoosterType::HealthKit);
    menus().ShowPopupBuyBooster(booster);
    clicksTwice("goldBtn", booster->GetBuyInfoByLevel(40)->GoldPrice);
    auto launcher = ConfigDataHelper::GetWeaponById(Launcher);
    menus().ShowArsenalAccessory(launcher, true);
    clicksTwice("ammoGoldButton", launcher->AmmoInfos[0]->BuyInfo->GoldPrice);
}

TEST_F(WeaponScreenTest, TheListOfRoundsSellsThePackThatItNames) {
    constexpr int Pack = 5;
    // The pack is set in both configurations, the game's and the server's: the first decides what
    // the list names, the second what is delivered.
    auto setPack = [](const GameConfig& config) {
        find(config.Weapons, &Weapon::Id, Launcher)->AmmoInfos[0]->BuyInfo->Amount = Pack;
    };
    enter(90'000);
    setPack(*ConfigDataHelper::data);
    range.server().between([&](auto&, GameConfig& config) { setPack(config); });
    auto rounds = [] { return owned(Launcher)->AmmoAmount.get(int(AmmoType::Rocket)); };
    int before = rounds();
    open(Launcher);
    touch("openButton");
    pass(1);
    auto row = world().findObject("Kind1");
    ASSERT_TRUE(row);
    paysTheGoldItNames(row->find("goldButton")->get<PriceButton>());
    EXPECT_EQ(rounds() - before, Pack);
}

TEST_F(WeaponScreenTest, ReinforcementsAreSoldInBattleToWhoeverHasTheGold) {
    startEmpty();
    auto offer = [&] {
        world().find<UIManager>()->SocketO_ShowPopupMoreSupporter->Call();
        pass(1);
        return world().find<C_LPopupSupporter>();
    };
    // Loaded and spare rockets are counted together, so a reload in between does not change the
    // sum.
    auto rockets = [&] { return launcher().Reserve() + launcher().currentAmmo; };
    int before = rockets();
    auto popup = offer();
    int price = std::stoi(popup->GoldPurchaseTxt->text().str());
    // One gold short is the nearest case that must still be refused. The exact price further down
    // is the nearest that must go through, and it leaves 0.
    me().Gold = price - 1;
    popup->GoldPurchaseBtn->click();
    ASSERT_TRUE(until([] { return shows("E_LPopupOk"); }));
    popup->CloseBtn1->click();
    EXPECT_EQ(rockets(), before);

    me().Gold = price;
    offer()->GoldPurchaseBtn->click();
    EXPECT_EQ(me().Gold, 0);
    // The popup found at the first offer is still in use here, so the second offer has to open the
    // same object again.
    EXPECT_EQ("x" + std::to_string(rockets() - before), popup->offers[0]->amountTxt->text().str());
    EXPECT_FALSE(popup->isRunning());
}

}
