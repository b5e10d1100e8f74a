#pragma once
#include "config/model/Enumerations.h"
#include "engine/scene/SceneObject.h"
#include "engine/sound/SoundClip.h"
#include "framework/messaging/Messages.h"

namespace game {

struct DropItem;
struct EnemyStats;
struct FarmItemPackConfig;
struct FarmPerGameConfig;
struct FarmerConfig;
struct HitRewardType;
struct KillBossInfo;
struct MapBoosterDrop;
struct PackageDropConfig;
struct RandomReward;
struct RandomRewardType;
struct RewardItem;

// All loot of a battle: what enemies drop when hit or killed, what lies on the map, and what bosses have
// given. The tutorial has none. With `autoPickup` a reward is granted at once instead of becoming a pickup.
class BoosterDropManager : public Component {
    COMPONENT(BoosterDropManager, Component);
    // Pickups that enemies drop, and those that lie on the map.
    OPTIONAL_FIELD(CashPrefab, Ref<SceneObject>);
    OPTIONAL_FIELD(RocketPrefab, Ref<SceneObject>);
    OPTIONAL_FIELD(CashMapPrefab, Ref<SceneObject>);
    OPTIONAL_FIELD(RocketMapPrefab, Ref<SceneObject>);
    OPTIONAL_FIELD(RocketExplosionMapPrefab, Ref<SceneObject>);
    OPTIONAL_FIELD(RocketSlowMapPrefab, Ref<SceneObject>);
    OPTIONAL_FIELD(RocketElectricMapPrefab, Ref<SceneObject>);
    OPTIONAL_FIELD(HPPrefab, Ref<SceneObject>);
    FIELD(SoundDrop, List<Ref<SoundClip>>);  // a supply package: the aircraft, then the drop

public:
    // A set of pickups on the map, cleared and laid anew whenever its cool-down has passed.
    struct BoosterDropDefine : Object {
        BoosterDropDefine();
        ~BoosterDropDefine() override;

        Ref<game::MapBoosterDrop> MapBoosterDrop;
        List<Vec3> LegalPositions;
        // May hold pickups that were collected meanwhile.
        List<Ref<SceneObject>> dropInstances = List<Ref<SceneObject>>::empty();
        float lastTimeRefresh = 0, RefreshCooldown = 0;  // seconds

        void Start();
        bool CanRefresh() const;
        void Refresh();
        void Spawn();
        void SpawnByCount();
        Vec3 GetPosition(int index) const;

    private:
        bool Lay(game::DropItem& item, const Ref<SceneObject>& prefab, Vec3 position);
    };
    enum class FarmType { Cash = 1, HealthKit, Finder, Bandage, Rocket, Grenade };
    static constexpr float BaseChance = -1;  // of a kind that has not been rolled yet
    static constexpr float Certain = 100;

    List<Ref<BoosterDropDefine>> Drops = List<Ref<BoosterDropDefine>>::empty();
    List<Ref<BoosterDropDefine>> SupportDrops = List<Ref<BoosterDropDefine>>::empty();  // one: the air drops
    bool MapPickup = false;
    float currentCashChance = BaseChance, currentRocketChance = BaseChance;  // percent; each miss raises it

    MESSAGE_FIELD(AutoPickup, TED_VoidMessage<Text, Ref<SceneObject>, int>);  // tag, no object, amount
    MESSAGE_FIELD(PickupTicket, TED_VoidMessage<int, int>);                   // item id, amount
    MESSAGE_FIELD(PickupBooster, TED_VoidMessage<int, int>);
    MESSAGE_FIELD(PickupAmmo, TED_VoidMessage<int, int>);
    MESSAGE_FIELD(KillBossReward,
                  TED_VoidMessage<Vec3, List<Ref<game::RewardItem>>, float>);  // and the scale

    BoosterDropManager();
    ~BoosterDropManager() override;
    static Ref<BoosterDropManager> Instance();
    // What falls as ammunition and is none of these is for grenades.
    static bool IsRocketAmmo(int item) { return std::ranges::count(std::array{22, 25, 28}, item) > 0; }
    void onCreated() override;
    void onFrame() override;

    // ---- hits and kills. Nothing drops after a win; drops wait for the end of a bullet's flight.
    void CalculateReawrd(Ref<game::HitRewardType> table, Vec3 position, bool autoPickup, float damage,
                         BossType boss);
    void CalculateReawrd(Ref<game::RandomRewardType> table, Vec3 position, bool autoPickup, float scale,
                         BossType boss);
    void DropItem(Ref<EnemyStats> enemy, Vec3 position, bool autoPickup, BossType boss, float scale);
    void DropItem(float rate, int amount, Vec3 position, bool autoPickup, BossType boss, float scale,
                  RewardType kind);

    // ---- single drops, at once
    void DropRocket(int botLevel, Vec3 position, BossType boss);
    void DropTemp(int botLevel, Vec3 position, float& chance, const Ref<SceneObject>& prefab, FarmType kind,
                  Ref<FarmItemPackConfig> pack = nullptr);
    // Rolls against the chance; answers the pickup, if one was made, and the chance for the next roll.
    std::pair<Ref<SceneObject>, float> DropBonusTemp(Vec3 position, const Ref<FarmItemPackConfig>& pack,
                                                     float chance, const Ref<SceneObject>& prefab,
                                                     bool canFarm, bool autoPickup);
    Ref<SceneObject> DropBonusTemp(Vec3 position, const Ref<SceneObject>& prefab, int value);  // it stays
    int DropByItemReward(Vec3 position, const Ref<game::RewardItem>& item, bool autoPickup, float scale,
                         BossType boss);  // the amount granted

    // ---- the book of bosses
    void HandleBossItems(BossType boss, const Ref<game::RewardItem>& item, int amount);
    int GetTotalCashReward() const;
    int GetTotalExpReward() const;

    // ---- the map
    List<Vec3> itemDropPositions();  // null when the map has none; all sets share and shuffle it
    Ref<SceneObject> GetPrefabByName(const Text& name) const;
    Ref<FarmItemPackConfig> GetFarmItemPackConfigByName(const Text& name) const;
    static bool CanDrop(const Text& name);
    void DropPackage(int secondsElapsed);

private:
    struct Source {  // what a drop comes from
        Vec3 position;
        bool autoPickup;
        float scale;
        BossType boss;
        bool IsGrantedByBoss() const { return autoPickup && boss != BossType::None; }
    };
    void GetDropConfig();
    void StartMapBoosters();
    static Ref<FarmItemPackConfig> PackOf(const List<Ref<FarmItemPackConfig>>& packs, int level);
    Ref<SceneObject> DropRising(Vec3 position, const Ref<SceneObject>& prefab, const FarmItemPackConfig& pack,
                                float lifetime);
    bool CanFarm(FarmType kind) const;
    Routine DropForHit(Ref<game::HitRewardType> table, Source from, float damage);
    Routine DropForKill(Ref<game::RandomRewardType> table, Source from);
    Routine GrantKillPay(Ref<EnemyStats> enemy, Source from);
    Routine DropRolled(Ref<game::RewardItem> item, Source from);
    void RandomRewardType(const List<Ref<RandomReward>>& entries, int index, const Source& from);
    Ref<game::RewardItem> RewardItem(const Ref<RandomReward>& entry, int index, Source from, bool scatter);
    KillBossInfo& PageOf(BossType boss);  // made when there is none
    void CountKill(BossType boss);        // only where there is one
    bool IsDue(const PackageDropConfig& package) const;
    Routine PlayAudio();

    Ref<FarmerConfig> farmConfig_;
    Ref<FarmPerGameConfig> gameFarmConfig_;  // for the player's level
    Map<int, Ref<KillBossInfo>> bossItems_;
    List<Vec3> itemDropPositions_;

public:
    // ---- not used by the game
    void DropRandom(int botLevel, Vec3 position, BossType boss);
    void DropCash(int botLevel, Vec3 position, BossType boss);
    void DropBonusCash(int botLevel, Vec3 position);
    // Shares the weights of kinds that the player cannot use among the others, in place.
    static List<float> ValidateProbabilities(List<float> weights, bool haveCash, bool haveGrenade,
                                             bool haveRocket);
    const Map<int, Ref<KillBossInfo>>& GetBossItems() const { return bossItems_; }  // by BossType

private:
    Routine DropOneKind(int botLevel, Source from);  // of DropRandom
};

}
