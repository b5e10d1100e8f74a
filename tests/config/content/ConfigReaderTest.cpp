/*
 * Short texts in the configuration language are read into a fresh GameConfig, and the tests
 * compare the records, or the lines of complaint, with what is expected. The fixture's read gives
 * the texts to one ConfigReader and gathers complaints in `problems`, which a test inspects
 * afterwards. Formulas are tested apart from the reader, by calling workOut with a set of Names.
 */
#include "config/content/ConfigReader.h"
#include "config/model/Ammunition.h"
#include "config/model/Armor.h"
#include "config/model/Bots.h"
#include "config/model/Chests.h"
#include "config/model/Common.h"
#include "config/model/EnemyStats.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/Rewards.h"
#include "config/model/Turrets.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"
#include "core/Fault.h"

using namespace game;
using testing::ElementsAre;

namespace {

class ConfigReaderTest : public testing::Test {
protected:
    // The test framework makes a new fixture for each test, so complaints do not carry over from
    // one test to the next.
    core::Problems problems;
    Ref<GameConfig> read(std::initializer_list<std::string_view> files) {
        ConfigReader reader(problems);
        int number = 0;
        // Files are numbered from 1 in the order given, which is where the \"file1:2\" in the
        // expected complaints comes from. All are added before reading starts, so one may use what
        // a later one defines.
        for (auto text : files) reader.add("file" + std::to_string(++number), text);
        auto config = make<GameConfig>();
        reader.read(*config);
        return config;
    }
};

template <class T> std::vector<T> all(const List<T>& list) {
    return {list.span().begin(), list.span().end()};
}

TEST_F(ConfigReaderTest, LinesFillRecordsListsAndMaps) {
    auto config = read({R"(
EnergyConfig Max=60 Time=300
EnergyConfig.Gold 20
Weapons Id=7 Name="Long Noon" Active UnlockByOtherWeapons=1,2
  GunAttribute Damage=12.5
  SkillTypes Head Eye
  UnlockInfo.VideoNumber 3
Weapons Id=8
ArmorTypeConfig Heads=1,2,3
GunPriceSystem
  LevelUpradeTree 5=0.25,0.75
ChestConfig.ChestItems Id=1 ChestType=Gold
  Rewards 0 cash*50 gold*2..4
  Rewards 0 weapon:7
  Rewards 1 ticket:3*2
)"});
    // Checked first, because a complaint explains a missing value better than the comparisons
    // below.
    EXPECT_THAT(problems.lines(), testing::IsEmpty());
    EXPECT_EQ(config->EnergyConfig->Max, 60);
    EXPECT_EQ(config->EnergyConfig->Gold, 20);
    ASSERT_EQ(config->Weapons.size(), 2);
    auto& gun = *config->Weapons[0];
    EXPECT_EQ(gun.Name, "Long Noon");
    EXPECT_TRUE(gun.Active);
    EXPECT_THAT(all(gun.UnlockByOtherWeapons), ElementsAre(1, 2));
    EXPECT_EQ(gun.GunAttribute->Damage, 12.5f);
    EXPECT_THAT(all(gun.SkillTypes), ElementsAre(SkillType::Head, SkillType::Eye));
    EXPECT_EQ(gun.UnlockInfo->VideoNumber, 3);
    EXPECT_THAT(all(config->GunPriceSystem->LevelUpradeTree[5]), ElementsAre(0.25f, 0.75f));

    // Two lines with the key 0 add to the same list: cash, gold and weapon make three entries. The
    // key 1 starts another list.
    auto& rewards = config->ChestConfig->ChestItems[0]->Rewards;
    ASSERT_EQ(rewards[0].size(), 3);
    EXPECT_EQ(rewards[0][1]->ItemId, int(CurrencyId::Gold));
    EXPECT_EQ(rewards[0][1]->QuantityMax, 4);
    EXPECT_EQ(rewards[0][2]->RewardType, RewardType::Weapon);
    EXPECT_EQ(rewards[1][0]->QuantityMin, 2);
}

TEST_F(ConfigReaderTest, SumsShapesAndLoopsWriteWhatRepeats) {
    auto config = read({R"(
# Used before it is defined, and in another file.
shape Step level price=10*level
  UpgradeInfos
    UpgradeInfo LevelUnlock=level GoldPrice=price
shape Nest id name
  Turrets Id=id Name={name} CashPrice=cost(id)
    Step id
    for step=2..4
      Step step price=step^2 TurretParam.Health=100*step
Nest 2 "Hill {1+1}" Lock
  when cost(2)==400
    LevelUnlock 9
)",
                        "let cost(n)=if(n<1,0,cost(n-1)+200)"});
    EXPECT_THAT(problems.lines(), testing::IsEmpty());
    auto& turret = *config->Turrets[0];
    EXPECT_EQ(turret.Name, "Hill 2");
    // cost(2) is cost(1)+200, cost(1) is cost(0)+200 and cost(0) is 0, which makes 400. The same
    // sum lets the `when` block set LevelUnlock.
    EXPECT_EQ(turret.CashPrice, 400);
    EXPECT_EQ(turret.LevelUnlock, 9);
    EXPECT_TRUE(turret.Lock);  // what is no parameter goes to the first record
    // One step comes from `Step id` and three from the loop over 2..4, both ends included.
    ASSERT_EQ(turret.UpgradeInfos.size(), 4);
    // Without a price of its own the step takes the default, 10*level with level 2.
    EXPECT_EQ(turret.UpgradeInfos[0]->UpgradeInfo->GoldPrice, 20);
    // The last round of the loop has step 4: its given price 4^2 replaces the default of 40, and
    // Health is 100*4.
    EXPECT_EQ(turret.UpgradeInfos[3]->UpgradeInfo->GoldPrice, 16);
    EXPECT_EQ(turret.UpgradeInfos[3]->TurretParam->Health, 400);
}

TEST_F(ConfigReaderTest, MistakesAreNamedWithFileLineRecordAndMember) {
    auto config = read({R"(shape Gun id
  Weapons Id=id CashPrice=prise
Gun 1
Gun 2
EnergyConfig Max=99999999999 Colour=red
Weapons Id=3 GunAttribute=4
ChestConfig.ChestItems ChestType=Golden
Weapon Id=4
Gun
let deep(n)=deep(n)
EnergyConfig.Time deep(1)
for id=7
  Turrets Name=id
shape Foe type
  BotStats Type=type
Foe Tnak
Foe Tank
)"});
    EXPECT_THAT(
        problems.lines(),
        ElementsAre(
            "file1:2: Weapon.CashPrice: \"prise\" names nothing, for file1:3",
            "file1:5: EnergyConfig.Max: 99999999999 is out of range",
            "file1:5: EnergyConfig.Colour: there is no member and no shape \"Colour\"",
            "file1:6: Weapon.GunAttribute: cannot stand in a line with others: give it a line of its own",
            "file1:7: ChestItem.ChestType: \"Golden\" is no ChestType",
            "file1:8: GameConfig.Weapon: there is no member and no shape \"Weapon\"",
            "file1:9: GameConfig.Gun: it needs id",
            "file1:11: GameConfig.EnergyConfig.Time: a curve that needs itself",
            "file1:13: Turret.Name: write {id} for the value of that name",
            "file1:15: EnemyStats.Type: \"Tnak\" is no EnemyType, for file1:16"));
    // The foe with the unknown type still takes place 0, so the tank is at 1.
    EXPECT_TRUE(config->BotStats[1]->IsTank());
    // Two come from the shape Gun and one from the line with Id=3.
    EXPECT_EQ(config->Weapons.size(), 3);  // the rest still loads
}

TEST(Formulas, FollowTheRulesOfArithmetic) {
    Names names;
    names.set("n", 3);
    names.define("double(x)", "2*x");
    struct {
        const char* formula;
        // Powers bind tighter than the minus sign and group from the right: 2^(3^2) is 512. round
        // goes to the nearest multiple, 117 to 125, mod stays positive, pick counts from 1, and
        // sin takes degrees. The division by zero in the branch not chosen must not spoil the
        // result.
        double value;
    } cases[] = {{"1+2*3", 7},
                 {"-2^2", -4},
                 {"2^3^2", 512},
                 {"(1+2)*n", 9},
                 {"10-4-3", 3},
                 {"round(117,25)", 125},
                 {"mod(-1,7)", 6},
                 {"double(n)+1", 7},
                 {"pick(n,10,20,30)", 30},
                 {"if(n>=3,max(1,n),1/0)", 3},
                 {"sin(90)", 1}};
    for (auto& [formula, value] : cases) EXPECT_DOUBLE_EQ(workOut(formula, names), value) << formula;
    for (auto* wrong : {"", "1+", "(1", "x", "n)", "double()", "pick(1)", "1 2"})
        EXPECT_THROW(workOut(wrong, names), core::Fault) << wrong;
}

}
