// Quests and the tutorial go on with what the player does, before the server is asked again.
#include "config/model/Battle.h"
#include "config/model/Features.h"
#include "config/model/Modes.h"
#include "config/model/Quests.h"
#include "config/model/Rewards.h"
#include "tests/account/AccountSession.h"

using namespace game;

// Wraps an order in a function, so that a table can hold it and run it later. The request is
// written as JSON and built when the function runs; CALL passes plain arguments on instead. Both
// capture this, so they work only inside a fixture's members.
#define ASK(operation, request, json) [this] { screens.operation->Call(of<request>(json)); }
#define CALL(operation, ...) [this] { screens.operation->Call(__VA_ARGS__); }

class QuestProgress : public AccountSession {
protected:
    QuestProgress() {
        // Main quests are asked for at most once a second, and a call that comes too early answers
        // null, which the next line could not use.
        RequestResponeHandler::CurrentTime += 100;
        quests_ = screens.GetMainQuest->Call()->Data->Quests;
        // This empties the list that the game itself goes by, not a copy. Quests that add() puts
        // in later are therefore seen by the game, and quests that the game removes vanish from
        // quests_ too.
        quests_.clear();
    }
    // Parameters are the target and the items that count.
    template <class Kind>
    void add(const char* name, QuestType type, Kind kind, List<int> parameters = {9999}) {
        auto& config = *ConfigDataHelper::data;
        // Ids count down from 200 with each quest: 200, 199, 198. Family, information and
        // attribute share the id, since the quest refers to them by it.
        int id = 200 - int(names_.size());
        auto family = make<Quest>();
        auto information = make<QuestInfo>();
        auto attribute = make<QuestAttribute>();
        auto quest = make<QuestPlayer>();
        family->Id = information->Id = attribute->Id = id;
        quest->ID = quest->QuestInfoID = quest->QuestAttributeID = id;
        family->Type = type;
        information->Type = int(kind);
        attribute->Parameters = parameters;
        attribute->Difficulty = 1;
        config.MainQuests.add(family);
        config.QuestInfos.add(information);
        config.MainQuestAttributes.add(attribute);
        quests_.add(quest);
        names_[id] = name;
    }
    // Names the quests that moved since the last call, in the order in which they were added, and
    // sets them back to 0. So each case shows its own effect alone, and the expected texts depend
    // on the order of the add() calls.
    std::string gains() {
        std::string text;
        for (auto& quest : quests_) {
            if (quest->Progress)
                text +=
                    (text.empty() ? "" : ", ") + names_[quest->ID] + " " + std::to_string(quest->Progress);
            quest->Progress = 0;
        }
        return text;
    }

    List<Ref<QuestPlayer>> quests_;
    std::map<int, std::string> names_;
};

TEST_F(QuestProgress, FollowsEachOperation) {
    passFirstDay();
    add("gold", QuestType::SpentMoney, SpentMoneyType::Gold);
    add("cash", QuestType::SpentMoney, SpentMoneyType::Cash);
    add("weapons", QuestType::CollectItem, CollectItemType::Weapon);
    // The target is 1 and the only item that counts is 7, so buying weapon 1 must not move this
    // quest.
    add("launcher", QuestType::CollectItem, CollectItemType::WeaponX, {1, 7});
    add("armour", QuestType::CollectItem, CollectItemType::Armor);
    add("turrets", QuestType::CollectItem, CollectItemType::Turret);
    add("tickets", QuestType::CollectItem, CollectItemType::TicketAmount);
    add("upgrades", QuestType::Upgrade, UpgradeType::All);
    add("weapon upgrades", QuestType::Upgrade, UpgradeType::Weapon);
    // Shows the damage as it stands rather than what an order added: 30 after the purchase, 35
    // after one upgrade and 50 when full, although gains() sets it to 0 in between.
    add("rifle's damage", QuestType::Upgrade, UpgradeType::WeaponXMaxDamage, {9999, 1});
    add("armour upgrades", QuestType::Upgrade, UpgradeType::Armor);
    add("turret upgrades", QuestType::Upgrade, UpgradeType::Turret);
    add("levels", QuestType::ReachPoint, ReachPointType::Level);
    add("sign-in", QuestType::ConnectSocial, ConnectSocialType::Google);
    add("kept for later", QuestType::Kill, KillsType::KillPeople);
    // Difficulty 0 instead of the 1 that add() gives. This quest must be missing from the list for
    // battles at the end.
    ConfigDataHelper::data->MainQuestAttributes.last()->Difficulty = 0;
    // The cases build on each other and cannot change places: weapon 1 is bought before it is
    // upgraded, and armour 1 likewise. An empty text means that the operation moves no quest.
    struct Case {
        std::function<void()> run;
        const char* gains;
    } cases[] = {
        {ASK(BuyWeapon, BuyWeaponRequestData, R"({"WeaponID":1,"CashBy":true})"),
         "cash 2000, weapons 1, rifle's damage 30"},
        {ASK(BuyWeapon, BuyWeaponRequestData, R"({"WeaponID":7})"), "gold 84, weapons 1, launcher 1"},
        {ASK(UpgradeWeapon, UpgradeWeaponRequestData, R"({"WeaponID":1,"AccessoryType":1})"),
         "gold 5, upgrades 1, weapon upgrades 1, rifle's damage 35"},
        {ASK(UnlockUpgradeWeapon, UnlockUpgradeWeaponRequestData,
             R"({"WeaponID":1,"AccessoryType":1,"CashBy":true})"),
         "cash 100"},
        {ASK(UnlockUpgradeWeapon, UnlockUpgradeWeaponRequestData,
             R"({"WeaponID":1,"AccessoryType":13,"CashBy":true})"),
         "gold 76, upgrades 5, weapon upgrades 5, rifle's damage 50"},
        {CALL(BuyArmor, 1, false), "gold 30, armour 1"},
        {ASK(UpgradeArmor, UpgradeArmorRequestData, R"({"ArmorID":1})"),
         "gold 20, upgrades 1, armour upgrades 1"},
        {ASK(UnlockUpgradeArmor, UnlockUpgradeArmorRequestData, R"({"ItemID":1})"), "gold 14"},
        {ASK(UpgradeAllArmor, UpgradeAllArmorRequestData, R"({"ArmorID":1})"),
         "gold 80, upgrades 1, armour upgrades 1"},
        {CALL(BuyTurret, 2, false), "gold 200, turrets 1"},
        {ASK(UpgradeTurret, UpgradeTurretRequestData, R"({"ItemID":1})"),
         "gold 20, upgrades 1, turret upgrades 1"},
        {ASK(UnlockUpgradeTurret, UnlockUpgradeTurretRequestData, R"({"ItemID":1,"AdmobBy":true})"), ""},
        {ASK(UpgradeAllTurret, UpgradeAllTurretRequestData, R"({"ItemID":1})"),
         "gold 80, upgrades 1, turret upgrades 1"},
        {ASK(BuyTicket, BuyTicketRequestData, R"({"TicketID":1,"Amount":2})"), "gold 12, tickets 1"},
        {ASK(BuyEnergy, BuyEnergyRequestData, "{}"), ""},
        {CALL(LinkDeviceToSocial, "wren", "", ConnectSocialType::Google), "sign-in 1"},
    };
    for (auto& c : cases) {
        c.run();
        EXPECT_EQ(gains(), c.gains);
    }

    // Of the fifteen quests four are left, in the reverse of the order in which they were added.
    std::string shown;
    for (auto& quest : Config::PlayerData->MainQuestInGame) shown += names_[quest->ID] + " ";
    EXPECT_EQ(shown, "sign-in levels cash gold ") << "in battles, what can go on there";
}

TEST_F(QuestProgress, CountsTheLevelsThatWereGained) {
    add("levels", QuestType::ReachPoint, ReachPointType::Level);
    // The game stands at level 4 and the prepared answer says 6, so the quest has to move by 6 - 4
    // = 2, not by 1 for the one call.
    info().Level = 4;
    account->SocketI->LevelUpReward->Register([] {
        return codec::fromJson<HttpResponse<LevelUpRewardResponseData>>(
            R"({"ReturnCode":200,"Data":{"NewLevel":6,"NewExp":1,"QuantityReward":[{}]}})");
    });
    screens.LevelUpReward->Call();
    EXPECT_EQ(gains(), "levels 2");
    EXPECT_EQ(info().Level, 6);
}

TEST_F(QuestProgress, EndsWhenTheRewardIsBought) {
    add("kills", QuestType::Kill, KillsType::KillPeople);
    add("earns the launcher", QuestType::Kill, KillsType::KillPeople);
    auto& config = *ConfigDataHelper::data;
    // The second quest would pay out weapon 7. Once the player has bought that weapon the quest
    // goes, and the one without a reward stays.
    config.MainQuestAttributes.last()->Rewards =
        codec::fromJson<List<Ref<RewardItem>>>(R"([{"RewardType":1,"ItemId":7}])");
    screens.BuyWeapon->Call(of<BuyWeaponRequestData>(R"({"WeaponID":7})"));
    ASSERT_EQ(quests_.size(), 1);
    EXPECT_EQ(names_[quests_[0]->ID], "kills");
}

TEST_F(QuestProgress, AnOpenScreenFollowsAnAccountThatIsFetchedAnew) {
    int finished = server->between([&](server::Store& store, auto&) {
        auto player = store.load(info().AccountID);
        player->MainQuests[0]->Done = true;
        store.save(player);
        return player->MainQuests[0]->ID;
    });
    // Filled by the event alone, so finding the quest in it proves that renew() told the screens
    // that are open.
    List<Ref<QuestPlayer>> shown;
    screens.OnMainQuestChange->AddListener([&](auto answer) { shown = answer->Data->Quests; });
    renew();
    auto quest = find(shown, &QuestPlayer::ID, finished);
    ASSERT_TRUE(quest);
    auto request = make<ClaimQuestRequestData>();
    request->ID = quest->ID;
    request->InfoID = quest->QuestInfoID;
    request->AttributeID = quest->QuestAttributeID;
    EXPECT_EQ(screens.ClaimMainQuest->Call(request)->ReturnCode, ReturnCode::OK);
    EXPECT_FALSE(shown.contains(quest)) << "nor can it be claimed again";
}

TEST_F(AccountSession, QuestsAreThereThoughTheGameHasJustStarted) {
    // At 0.5 less than a second has passed since 0, so a limit that counted from 0 would refuse
    // even the first call. The clock is static and is put back below.
    float now = std::exchange(RequestResponeHandler::CurrentTime, 0.5f);
    EXPECT_TRUE(screens.GetMainQuest->Call());
    RequestResponeHandler::CurrentTime = now;
}

TEST_F(QuestProgress, IsAskedForOnceASecond) {
    List<Ref<QuestPlayer>> told;
    screens.OnMainQuestChange->AddListener([&](auto answer) { told = answer->Data->Quests; });
    // The constructor has just asked, so this call falls in the same second. It answers null, and
    // yet the listeners get the list that the game holds.
    EXPECT_EQ(screens.GetMainQuest->Call(), nullptr);
    EXPECT_EQ(told, quests_) << "a screen that has just opened would stay empty";
    RequestResponeHandler::CurrentTime += 1.5f;
    EXPECT_EQ(screens.GetMainQuest->Call()->Data->Quests, quests_);
}

class TutorialProgress : public AccountSession {
protected:
    // The flag is a negative one: false turns the tutorial on.
    TutorialProgress() { ConfigDataHelper::data->FeatureConfig->NotUseTutorial = false; }
    int& step = Config::PlayerData->TutStep;
};

TEST_F(TutorialProgress, MovesWithItsLessons) {
    server->between([&](server::Store& store, auto&) {
        auto skilled = store.load(info().AccountID);
        skilled->info().Exp = 450;
        store.save(skilled);
    });
    screens.BuyTicket->Call(of<BuyTicketRequestData>(R"({"TicketID":1,"Amount":1})"));
    // Each case sets its own step first. An operation moves the tutorial only from the step of its
    // own lesson: equipping a ticket leads from 3 to 5, and leaves 9 as it is.
    struct Case {
        int before, after;
        std::function<void()> run;
    } cases[] = {
        {1, 2, CALL(LevelUpReward)},
        {0, 0, CALL(LevelUpReward)},
        {2, 3,
         ASK(UnlockUpgradeWeapon, UnlockUpgradeWeaponRequestData, R"({"WeaponID":26,"AccessoryType":13})")},
        {3, 5, ASK(EquipTicket, EquipTicketRequestData, R"({"TicketID":1})")},
        {9, 9, ASK(EquipTicket, EquipTicketRequestData, R"({"TicketID":1})")},
    };
    for (auto& c : cases) {
        step = c.before;
        c.run();
        EXPECT_EQ(step, c.after) << "from " << c.before;
    }
}

TEST_F(TutorialProgress, ListsWaitForItsEnd) {
    C_DataManager::ClearStaticData();
    // Ten calls give ten flags. A call added here changes the 10 in both comparisons.
    auto answers = [&] {
        return std::vector<bool>{
            bool(screens.GetMailNews->Call()),      bool(screens.GetMailRewards->Call()),
            bool(screens.GetMailPurchases->Call()), bool(screens.GetTicket->Call()),
            bool(screens.GetEnergy->Call(true)),    bool(screens.GetFriend->Call(nullptr)),
            bool(screens.GetPlayerOffer->Call()),   bool(screens.GetDailyGift->Call()),
            bool(screens.GetChest->Call()),         bool(screens.UpdateRegion->Call())};
    };
    step = 2;
    EXPECT_EQ(answers(), std::vector<bool>(10, false));
    // The step is still 2, so it is the level alone that opens the lists now.
    Config::PlayerData->AccountLevel = 3;
    EXPECT_EQ(answers(), std::vector<bool>(10, true)) << "or until somebody has come that far without it";
}
