/*
 * Resizes another shooter's hit boxes by scoreboard place, and drives that shooter's animation,
 * visibility, tag and muzzle flash. Messages do most of the steering: handlers registered on
 * activation set animator flags, swap clips or show and hide the shooter, while UpdateAnimation
 * works out movement and hit timing frame by frame. ShowRemote and Death meet in OnShow, which
 * switches renderers and colliders together. The times and positions stored in onCreated are the
 * baseline for the first frame.
 */
#include "battle/player/RemotePlayer.h"
#include "battle/gauges/UIRemotePlayerInfo.h"
#include "battle/session/CameraManager.h"
#include "config/model/Damage.h"
#include "config/model/Loadout.h"
#include "engine/Log.h"
#include "engine/motion/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/scene/World.h"
#include "engine/sound/SoundClip.h"
#include "engine/view/Renderer.h"
#include "framework/messaging/Join.h"
#include "state/queries/Battle.h"
#include "state/queries/Weapons.h"

namespace game {

REGISTER_COMPONENT(RemoteWeapon);
REGISTER_COMPONENT(RemotePlayerCollider);
REGISTER_COMPONENT(RemotePlayerAnimator);
REGISTER_COMPONENT(RemoteMuzzleFlash);
REGISTER_COMPONENT(RendererEvent);

Ref<WeaponData> RemoteWeapon::GetWeaponData() const { return weaponData; }

// ---- hit boxes

namespace {

// The heart lies below the body, and the eye below the head: they have grown with it already.
float scaleOfZone(const HitBoxConfig& config, const Text& tag) {
    if (tag == "Head") return config.Head;
    // Dividing takes out the growth inherited from the parent box. With Body 1.5 and Heart 3 the
    // local scale is 2, and 1.5 times 2 gives the 3 that was configured. Body, and Head for the
    // eye, must not be zero.
    if (tag == "Heart") return config.Heart / config.Body;
    if (tag == "Eye") return config.Eye / config.Head;
    if (tag == "Body") return config.Body;
    if (tag == "AutoPodium") return config.Autopodium;
    // Boxes with any other tag keep a scale of 1.
    return tag == "Bird" ? config.Bird : 1;
}

}

void RemotePlayerCollider::onActivated() {
    SocketO_TopChanged->Register({this, &RemotePlayerCollider::OnTopChanged});
}

void RemotePlayerCollider::onDeactivated() { SocketO_TopChanged->UnRegister(); }

Ref<HitBoxConfig> RemotePlayerCollider::GetHitBoxConfig() { return ConfigDataHelper::GetPVPHitBoxConfig(); }

void RemotePlayerCollider::OnTopChanged(int top) {
    auto config = GetHitBoxConfig();
    // Acts only when the place crosses the limit. With Top 3, place 2 passes and place 3 does not;
    // moving from 2 to 1 changes nothing.
    if (!config || (config->Top > float(top)) == isPass) return;
    isPass = !isPass;
    if (!allColliders) return;
    for (auto& collider : allColliders) {
        SceneObject* box = collider->object();
        // Dropping out sets the scale to 1 rather than to a remembered value, so the boxes are
        // expected to start at 1.
        box->setLocalScale(Vec3(isPass ? scaleOfZone(*config, box->tag()) : 1));
    }
}

// ---- not used by the game

void RemoteWeapon::SetWeaponData(const Ref<WeaponData>& data) { weaponData = data; }

void RemotePlayerAnimator::onCreated() {
    lastPosition_ = object()->position();
    // Starts the clock as if the shooter had just been hurt, so the showing by itself in
    // UpdateAnimation comes about five seconds after creation.
    timeTakeDamage_ = world().time();
    // Keeps the starting clips, since ChangeController overwrites them and needs them to go back
    // to a primary weapon.
    primaryController_ = animator->clips;
}

void RemotePlayerAnimator::onActivated() {
    SocketO_TakeDamage->Register({this, &Self::TakeDamage});
    SocketO_Dead->Register({this, &Self::OnPlayerDead});
    SocketO_DBNO->Register({this, &Self::OnPlayerDBNO});
    SocketO_CrouchToggle->Register({this, &Self::CrouchToggle});
    SocketO_ChangeController->Register({this, &Self::ChangeController});
    SocketO_InitWeaponSuccess->Register({this, &Self::OnInitWeaponSuccess});
    SocketO_RemoteFire->Register({this, &Self::ShowRemote});
}

void RemotePlayerAnimator::onDeactivated() {
    UnRegisterAll(SocketO_TakeDamage, SocketO_Dead, SocketO_DBNO, SocketO_CrouchToggle,
                  SocketO_ChangeController, SocketO_InitWeaponSuccess, SocketO_RemoteFire);
}

void RemotePlayerAnimator::UpdateAnimation() {
    const Vec3 move = object()->position() - lastPosition_, forward = object()->forward();
    lastPosition_ = object()->position();
    const float aim = SocketI_AimVertical->Get();
    // Turns a wrapped angle into a signed one: 350 becomes -10, while 30 stays 30.
    animator->setNumber("VerAimAngle", aim > 70 ? aim - 360 : aim);
    // The limit is on the squared step, so a move of more than 0.01 within one frame counts as
    // moving.
    animator->setFlag("IsMoving", lengthSquared(move) > 0.0001f);
    // The angle between two vectors has no sign, so the cross product supplies it: a step along +x
    // while facing +z comes out negative.
    animator->setNumber("WalkAngle", angleBetween(move, forward) * (cross(move, forward).y < 0 ? -1.f : 1.f));

    const float unhurt = world().time() - timeTakeDamage_;
    // A new hit restarts this second, so the flags stay up while hits keep coming.
    if (unhurt > 1) {
        animator->setFlag("IsHit1", false);
        animator->setFlag("IsHit2", false);
    }
    // Happens once per component, and damage puts it off by restarting the five seconds.
    if (!shownByItself_ && unhurt > 5) {
        shownByItself_ = true;
        ShowRemote();
    }
}

void RemotePlayerAnimator::TakeDamage() {
    // Reads the time of the previous hit before it is overwritten below. A hit 0.3 seconds after
    // the last one sets IsHit2, one after 0.8 seconds sets IsHit1.
    animator->setFlag(world().time() - timeTakeDamage_ > 0.5f ? "IsHit1" : "IsHit2", true);
    timeTakeDamage_ = world().time();
}

void RemotePlayerAnimator::OnPlayerDead(bool isDead) {
    isDead_ = isDead;
    // A Death routine still waiting out its five seconds would otherwise hide a shooter who has
    // since come back.
    if (death_ && advanceRoutine(death_)) stopRoutine(death_);
    death_ = startRoutine(Death(isDead));
}

Routine RemotePlayerAnimator::Death(bool isDead) {
    // Holds the fall back while the bullet camera is showing, until its bullet has reached the
    // target. Without the camera it goes straight on.
    co_await until([] { return !CameraManager::IsShowing() || CameraManager::Instance()->HitTarget; });
    animator->setFlag("IsDead", isDead);
    // Leaves the body in sight for five seconds before it is hidden; a return to life is shown
    // without this wait.
    if (isDead) co_await seconds(5);
    OnShow(!isDead);
}

void RemotePlayerAnimator::OnPlayerDBNO(bool isDBNO) {
    // Going down is ignored once the shooter is dead, but getting up is let through. OnPlayerDead
    // sets isDead_ at once, so this holds even while Death is still waiting.
    if (!isDBNO || !isDead_) animator->setFlag("IsDBNO", isDBNO);
}

void RemotePlayerAnimator::CrouchToggle(bool on) {
    animator->setFlag("IsCrouching", on);
    ShowRemote();
}

// The first class that holds the new weapon decides. From a primary to a secondary gives type 2
// and true; two secondaries give type 2 and false. An unknown new weapon gives type 1 and false.
bool RemotePlayerAnimator::IsChangeController(int currentId, int newId, int& controllerType) {
    const List<int> classes[] = {ConfigDataHelper::GetPrimaries(), ConfigDataHelper::GetSecondaries(),
                                 ConfigDataHelper::GetTertiaries()};
    controllerType = 1;
    for (int i = 0; i < 3; ++i)
        if (classes[i] && classes[i].contains(newId)) {
            controllerType = i + 1;
            return !classes[i].contains(currentId);
        }
    return false;
}

void RemotePlayerAnimator::ChangeController(int currentId, int newId) {
    int type;
    // Types 2 and 3 share one set of clips. Within the same class the present clips stay.
    if (IsChangeController(currentId, newId, type))
        animator->clips = type == 1 ? primaryController_ : tertiaryController;
}

void RemotePlayerAnimator::OnInitWeaponSuccess() { uiRemotePlayerInfo->setActive(false); }

void RemotePlayerAnimator::ShowRemote() {
    // Set outside OnShow, which returns early for a shooter already in sight, so a tag hidden by
    // OnInitWeaponSuccess still comes back.
    uiRemotePlayerInfo->setActive(true);
    OnShow(true);
}

void RemotePlayerAnimator::OnShow(bool isShow) {
    // IsShow starts false, so hiding a shooter who was never shown leaves the parts as they are.
    if (isShow == IsShow) return;
    IsShow = isShow;
    auto enable = [&]<class T>(List<Ref<T>>& known) {
        // Searches below the object until something is found and then keeps that list; parts added
        // later are not switched.
        if (!known || known.isEmpty()) known = object()->getAllBelow<T>();
        for (auto& part : known)
            if (part) part->setEnabled(isShow);
    };
    enable(allRenderers_);
    enable(allColliders_);
}

void RemoteMuzzleFlash::ShootInternal() {
    object()->setActive(true);
    // A random roll keeps flashes in a row from looking alike.
    object()->rotate({0, 0, float(random().range(0, 360))});
    startRoutine(ShowAndHideMuzzle());
}

Routine RemoteMuzzleFlash::ShowAndHideMuzzle() {
    co_await seconds(0.1f);
    object()->setActive(false);
}

void RendererEvent::onCreated() {
    // Without a renderer on this same object nothing is hooked up, and OnBecameVisible is not
    // called from here.
    if (auto renderer = object()->get<Renderer>())
        renderer->cameIntoView.push_back({this, &Self::OnBecameVisible});
}

void RendererEvent::OnBecameVisible() {
    if (IsDebug) Log::info((object()->name() + " Renderer LODLevel: ").view());
    if (UIRemotePlayerInfo) UIRemotePlayerInfo->SetEnable(true);
}

void RendererEvent::GetUIRemotePlayerInfo() {
    // Looks from the root down, since the tag may sit in another branch than this renderer. The
    // game:: prefix is needed because the field of the same name hides the class.
    UIRemotePlayerInfo = object()->root()->getBelow<game::UIRemotePlayerInfo>(true);
}

}
