/*
 * Prepares the battle around the player's turret and connects the mode to the rest of the game.
 * onActivated links the handlers; OnJoinedBattle then finds the turret's place, arms one napalm
 * rig and loads the first round, and OnLocalSpawn builds the turret, seats the player on it and
 * starts the clock. That order matters, because building the turret dereferences turretSpawnPoint,
 * which only the joining step makes sure of. Until a turret exists, its place stands in for it
 * when a random point is asked for.
 */
#include "battle/modes/ModeDunecrestManager.h"
#include "battle/enemies/hub/EnemyParts.h"
#include "battle/score/PlayerStats.h"
#include "battle/session/BotManager.h"
#include "battle/session/GameClient.h"
#include "battle/session/InfoExtensions.h"
#include "battle/support/NapalmStrike.h"
#include "battle/weapon/BaseTurret.h"
#include "config/model/Adverts.h"
#include "config/model/Features.h"
#include "config/model/Missions.h"
#include "config/model/Turrets.h"
#include "config/model/api/Battle.h"
#include "engine/assets/Assets.h"
#include "engine/scene/World.h"
#include "engine/thread/Future.h"
#include "framework/messaging/Join.h"
#include "framework/packages/AssetBundleName.h"
#include "framework/packages/TMK_AssetBundleManager.h"
#include "net/api/C_ApiManager.h"
#include "services/AdmobManager.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Adverts.h"
#include "state/queries/Armory.h"
#include "state/queries/Features.h"
#include "state/queries/Maps.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(ModeDunecrestManager);

static Ref<ModeDunecrestManager> instance;

Ref<ModeDunecrestManager> ModeDunecrestManager::Instance() { return instance; }

void ModeDunecrestManager::onCreated() {
    instance = Ref<ModeDunecrestManager>(this);
    turretDatas_ = game::player().TurretDatas;
    // Made here because OnLocalSpawn and GetRun fill it in without checking for null.
    reqData_ = make<UpdateLeaderBoardDunecrestRequestData>();
}

void ModeDunecrestManager::onActivated() {
    using Mode = ModeDunecrestManager;
    // Drops what an earlier activation linked; otherwise a handler would be linked twice and a
    // single kill would count double.
    links_.Undo();
    ConnectPanels();
    links_.Add(SocketO_LocalSpawn, {this, &Mode::OnLocalSpawn});
    links_.Add(SocketO_GetRandomPoint, {this, &Mode::GetRandomPoint});
    links_.Add(SocketO_GetTotalBotKilled, {this, &Mode::GetTotalBotKilled});
    links_.Add(SocketO_GetTime, {this, &Mode::GetTime});
    links_.Add(SocketO_GetRound, {this, &Mode::GetRound});
    links_.Add(SocketO_OnJoinedBattle, {this, &Mode::OnJoinedBattle});
    links_.Add(SocketO_Dead, {this, &Mode::OnPlayerDead});
    // The managers are looked up only now, so one that does not exist yet gets no links from this
    // activation.
    if (auto bots = BotManager::Instance()) {
        links_.Add(bots->SocketO_BotDie, {this, &Mode::OnBotDie});
        links_.Add(bots->SocketO_GetWarning, {this, &Mode::OnGetWarning});
        links_.Add(bots->SocketO_GetSpawnPoint, {this, &Mode::OnGetSpawnPoint});
        links_.Add(bots->SocketO_BotAnimatorSpawn, {this, &Mode::OnBotAnimatorSpawn});
        // Links one socket to another: the round number that the clock publishes goes straight on
        // to the bots.
        links_.Add(SocketO_NewRound, bots->SocketO_NewRound);
    }
    if (auto client = GameClient::Instance())
        links_.Add(client->SocketI_GetMissionBotKilled, {this, &Mode::PassMissionBotKilled});
}

void ModeDunecrestManager::onDestroyed() { links_.Undo(); }

// ---- the place

template <class Marker> static List<Ref<SceneObject>> marked() {
    auto objects = List<Ref<SceneObject>>::empty();
    for (auto& marker : world().findAll<Marker>(true)) objects.add(Ref(marker->object()));
    return objects;
}

void ModeDunecrestManager::Setup() {
    auto first = [](const List<Ref<SceneObject>>& objects) {
        return objects.isEmpty() ? nullptr : objects[0];
    };
    turretSpawnPoints = marked<TurretSpawnPointObject>();
    bombNapalmStrikes = marked<NapalmStrike>();
    // All rigs go dark here; InitNapalmStrike lights the one for this place again.
    for (auto& rig : bombNapalmStrikes) rig->setActive(false);
    turretSpawnPoint = first(turretSpawnPoints);
    turretMesh = first(marked<TurretMeshObject>());
    turretBroken = first(marked<TurretBrokenObject>());
    if (turretBroken) turretBroken->setActive(false);
}

// Searches by name instead of by marker, and overwrites the field even when nothing is found.
bool ModeDunecrestManager::GetTurretSpawnPoint() {
    turretSpawnPoint = world().findObject("turretSpawnPoint");
    return bool(turretSpawnPoint);
}

void ModeDunecrestManager::OnJoinedBattle(bool) {
    if (!turretSpawnPoints) Setup();
    InitTurretSpawnPoint();
    InitNapalmStrike();
    auto client = GameClient::Instance();
    // OnBotDie counts these targets down, so they are copied to leave the client's own numbers
    // alone.
    if (auto targets = client ? client->GetBotKilled() : nullptr) MissionBotKilled = targets.copy();
    GetRoundConfig();
}

// Null when the list is missing or the turret's index lies outside it, which leaves the fallback
// to the caller. With 3 places, indices 0 to 2 give one.
static Ref<SceneObject> ofThisPlace(const List<Ref<SceneObject>>& objects) {
    int index = ConfigDataHelper::GetTurretIndex();
    return objects && index >= 0 && index < objects.size() ? objects[index] : nullptr;
}

void ModeDunecrestManager::InitTurretSpawnPoint() {
    // Without a place for this index, the one already set stays, which after Setup is the first
    // marker found.
    if (auto place = ofThisPlace(turretSpawnPoints)) turretSpawnPoint = place;
    if (!turretSpawnPoint) throw Fault("the map has no place for a turret");
    // Whoever attacks takes the player's root for the turret's place.
    turretSpawnPoint->setParent(nullptr);
    turretRotationOffset_ = turretSpawnPoint->get<TurretRotationOffset>();
}

void ModeDunecrestManager::InitNapalmStrike() {
    if (!bombNapalmStrikes || bombNapalmStrikes.isEmpty()) return;
    auto rig = ofThisPlace(bombNapalmStrikes);
    // A map with fewer rigs than places still gets a strike: the first rig serves.
    if (!rig) rig = bombNapalmStrikes[0];
    if (!rig) return;
    rig->setActive(true);
    SocketO_NapalmStrike->Publish(rig->get<NapalmStrike>());
}

// Units that fly a clip round the turret look where its place does, unless that names another heading.
void ModeDunecrestManager::OnBotAnimatorSpawn(Ref<EnemyRotationOffset> offset) {
    if (!offset) return;
    offset->Rotate(turretRotationOffset_ ? turretRotationOffset_->GetTurretOffset()
                                         : turretSpawnPoint->eulerAngles().y);
}

// A turret may also lack the point asked for; then the turret's place is used. That place must be
// known by now, since it is dereferenced unchecked.
Vec3 ModeDunecrestManager::GetRandomPoint(bool isHelicopter) {
    auto point = !turret        ? nullptr
                 : isHelicopter ? turret->GetRandomPointForHelicopter()
                                : turret->RandomPointForBooster;
    return (point ? point : turretSpawnPoint)->position();
}

// ---- the player and the turret

void ModeDunecrestManager::OnLocalSpawn(Ref<SceneObject> node) {
    auto& account = game::player();
    reqData_->Region = account.Region;
    reqData_->Name = account.AccountName;
    reqData_->DunecrestId = GameClient::Instance()->GetDunecrestId();
    // The lambda copies the id, so it needs neither this component nor reqData_ when it runs.
    if (account.IsDunecrestBossMode())
        startFuture([mission = reqData_->DunecrestId] { C_ApiManager::StartBattleAnalytics(mission); });
    player = node;
    if (player) InitTurret();
    // The clock starts even when there is no player node or InitTurret gives up early.
    startRoutine(StartShowWarning());
    startRoutine(LoadAdEndRound());
    if (auto& report = Config::PlayerStats) {
        links_.Add(report->SocketI_GetTimePlayed, {this, &ModeDunecrestManager::GetTime});
        links_.Add(report->SocketI_GetRun, {this, &ModeDunecrestManager::GetRun});
    }
}

// Turrets 4 and 5 come from a package, the others from the built-in resources: id 3 loads
// "Turrets/FP/Turret3", while id 4 loads the package named by FPTurret with "4" added. Null when
// the package is missing or holds no object, and then InitTurret builds nothing.
static Ref<SceneObject> templateOfTurret(int id) {
    constexpr int Downloaded[] = {4, 5};
    if (std::ranges::count(Downloaded, id) == 0)
        return resources().load<SceneObject>(Format("Turrets/FP/Turret{0}", id).view());
    Text name = AssetBundleName::FPTurret + ToText(id);
    auto packages = TMK_AssetBundleManager::Instance();
    packages->LoadAssetBundle(name);
    auto package = packages->GetAssetBundle(name);
    auto templates = package ? package->loadAll<SceneObject>() : nullptr;
    return templates && !templates.isEmpty() ? templates[0] : nullptr;
}

// Puts the object exactly on its new parent, with the parent's heading. Its scale is not touched
// here.
static void seat(SceneObject& object, SceneObject& on) {
    object.setParent(&on, SceneObject::Keep::Local);
    object.setLocalPosition(Vec3(0));
    object.setLocalRotation(NoRotation);
}

// Only the first owned turret is used. The chain of parents is the turret's place, then the
// turret, then the player on its GunSpawnPoint, so the player follows when the gun moves.
void ModeDunecrestManager::InitTurret() {
    auto owned = turretDatas_ && !turretDatas_.isEmpty() ? turretDatas_[0] : nullptr;
    auto original = owned ? templateOfTurret(owned->TurretId) : nullptr;
    if (!original) return;
    if (turretMesh) seat(*turretMesh, *turretSpawnPoint);
    auto made = instantiate(original, turretSpawnPoint.get());
    seat(*made, *turretSpawnPoint);
    turret = made->get<BaseTurret>();
    if (!turret) return;
    seat(*player, *turret->GunSpawnPoint);
    turret->SetTurretOffset();
    SocketO_RotationX->Publish(turret->RotationX);
    SocketO_RotationY->Publish(turret->RotationY);
    if (auto config = ConfigDataHelper::GetTurretById(owned->TurretId))
        InitHealth(config->UpgradeInfos[owned->TurretLevel]->TurretParam->Health);
}

// The cast cuts the fraction off: 250 at a scale of 1.25 is 312.5 and becomes 312. The socket and
// InfoExtensions must get the same scaled number, or the shown health and the real one would
// differ.
void ModeDunecrestManager::InitHealth(int health) {
    health = int(game::player().GetHealScale() * float(health));
    SocketO_DefaultHealth->Publish(health);
    InfoExtensions::SetDefaultStats(health, 1);
}

// Works both ways, so a revived player gets the whole turret back. Once the battle is won, the
// wreck is left as it is.
void ModeDunecrestManager::OnPlayerDead(bool isDead) {
    if (turret && turret->HideOject) turret->HideOject->setActive(!isDead);
    if (turretBroken && !game::player().PvEWin) turretBroken->setActive(isDead);
}

// ---- the advert behind the battle

static bool PassAdEndRound() {
    auto adverts = ConfigDataHelper::GetAdMobConfig();
    auto features = ConfigDataHelper::GetFeatureConfig();
    auto& account = game::player();
    return !account.IsTutorialMode() && adverts && features && adverts->UseAdEndRound &&
           !account.HavePurchase && account.TimePlayed >= features->TimeShowAdEndRound &&
           account.FreeEndRoundAdRemain < 1;
}

// Only loads the advert and does not show it. It asks again each second until one is there, at
// most ten times: if the third request succeeds, the loop ends at its next check, about three
// seconds in.
Routine ModeDunecrestManager::LoadAdEndRound() {
    constexpr int Attempts = 10;
    if (!PassAdEndRound()) co_return;
    co_await nextFrame();
    auto adverts = AdmobManager::Instance();
    for (int i = 0; i < Attempts && adverts && !adverts->InterstitialIsLoaded(); ++i) {
        adverts->RequestInterstitial();
        co_await seconds(1);
    }
}

void ModeDunecrestManager::DisableAdWillPlay() {
    if (Ui_Ad_Will_PlayObj) Ui_Ad_Will_PlayObj->setActive(false);
}

}
