/*
 * Drives the effects and decorations of a scene through components that work independently of each
 * other. The engine's calls set the pace: creation and the first frame look up what is needed,
 * activation resets what an earlier showing left behind, and the frame calls move things.
 * Animation clips, touch messages and triggers call the rest. Pooled effects are borrowed through
 * ShowEffect, and AirdropDeathEffect returns itself. HouseLightning has the longest path: its
 * triggers' events lead to a check whether anybody is inside, and that decides which level is
 * shown.
 */
#include "battle/effects/SceneEffects.h"
#include "battle/effects/BattleProps.h"
#include "battle/effects/PooledObjects.h"
#include "battle/session/CameraManager.h"
#include "battle/session/PlayerManager.h"
#include "config/model/Battle.h"
#include "config/model/Modes.h"
#include "core/RecordTables.h"
#include "engine/device/Phone.h"
#include "engine/input/Axes.h"
#include "engine/math/Chance.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/physics/Collider.h"
#include "engine/scene/World.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/view/ParticleSystem.h"
#include "framework/widgets/SmallWidgets.h"
#include "services/SoundManager.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Battle.h"

namespace game {

RECORDS(surfaceRecords, SurfaceEffect);
REGISTER_COMPONENT(ColliderTrigger);
REGISTER_COMPONENT(MolotovRota);
REGISTER_COMPONENT(RotaCloudMap6);
REGISTER_COMPONENT(MoveWave);
REGISTER_COMPONENT(ParticleSpeed, OPERATION(ParticleSpeedEvent), OPERATION(AudioClipEvent),
                   OPERATION(HitTarget));
REGISTER_COMPONENT(AerialExplosion);
REGISTER_COMPONENT(AirdropDeathEffect);
REGISTER_COMPONENT(SurfaceDefinition);
REGISTER_COMPONENT(SurfaceHelper);
REGISTER_COMPONENT(HouseLightning);
REGISTER_COMPONENT(RotateCamera);
REGISTER_COMPONENT(RowEffectStart);
REGISTER_COMPONENT(ScaleObj);
REGISTER_COMPONENT(SetShadow);
REGISTER_COMPONENT(ScriptAnimation);
REGISTER_COMPONENT(Script_Weapon_D);

// ---- impacts and explosions

void AerialExplosion::onActivated() {
    // Clears particles left over from the last showing before the new ones start. The sound is not
    // stopped here.
    Stop();
    Explosion();
}

void AerialExplosion::Stop() {
    for (auto& particles : {ExplodeVideoParticles, SparkParticles, SparkTrailsParticles})
        if (particles) particles->clear();
}

void AerialExplosion::Explosion() {
    for (auto& particles : {ExplodeVideoParticles, SparkParticles, SparkTrailsParticles})
        if (particles) particles->play();
    if (ExplodeAudio) ExplodeAudio->play();
}

// ---- the bullet camera

void ParticleSpeed::onFirstFrame() {
    // If the manager, the source or the bullet group is absent, the source keeps the group it has.
    if (auto sounds = SoundManager::Instance(); sounds && audioSource && sounds->soundBulletLineMaster)
        audioSource->group = sounds->soundBulletLineMaster;
}

void ParticleSpeed::ParticleSpeedEvent(float pace) {
    speed = pace;
    if (!ps) return;
    for (auto& particles : ps)
        if (particles) particles->setPace(pace);
}

void ParticleSpeed::AudioClipEvent(int index) {
    // The index comes from an animation clip, so one outside the list, or an empty entry, plays
    // nothing.
    if (audioSource && audioClip && index >= 0 && index < audioClip.size() && audioClip[index])
        audioSource->playOnce(audioClip[index]);
}

void ParticleSpeed::HitTarget() {
    if (auto camera = CameraManager::Instance()) camera->HitTarget = true;
}

// ---- turning, drifting, pulsing

void MolotovRota::onActivated() {
    // The drawn turn goes into step_ and rotaDir stays zero, so the next activation draws again.
    step_ = rotaDir;
    if (rotaDir != Vec3(0)) return;
    for (int axis = 0; axis < 3; ++axis) step_[axis] = lookRandom().range(-5.f, 5.f);
}

void ScaleObj::onFrame() {
    if (scale_ < minScale || scale_ > maxScale) {
        // Goes back to the limit before turning round; otherwise a shorter frame could leave the
        // scale still outside, and the direction would flip again. With a step of 0.02 and a
        // maximum of 1 it shows 1, 1.02, 0.98, so it passes a limit by at most one step.
        scale_ = scale_ < minScale ? minScale : maxScale;
        direction_ = -direction_;
    }
    scale_ += world().frameTime() * direction_ * scaleSpeed;
    object()->setLocalScale(Vec3(scale_));
}

void RowEffectStart::onCreated() {
    if (!CanvasGroup) CanvasGroup = object()->getBelow<OpacityGroup>();
}

void RowEffectStart::onFirstFrame() {
    Vec2 shape = GetAspectRatio(phone().screen.width, phone().screen.height);
    // The shapes are compared exactly; a screen that is neither 4:3 nor 16:9 takes indexDontRun.
    int limit = shape == Vec2(4, 3) ? indexDontRun43 : shape == Vec2(16, 9) ? indexDontRun169 : indexDontRun;
    // The row is the object's place among its siblings. With a limit of 4, rows 0 to 3 grow in and
    // row 4 is left as it stands.
    if (int row = object()->siblingIndex(); CanvasGroup && row < limit) GrowIn(row);
}

// It goes on while the list is hidden: a row that stopped half-way would never show.
void RowEffectStart::GrowIn(int row) {
    CanvasGroup->setOpacity(0);
    CanvasGroup->object()->setLocalScale(Vec3(0.5f));
    // Row 3 waits 3 times 0.05, so 0.15 seconds, then turns visible at half size and grows for
    // another 0.15.
    Tween::wait(*object(), timeWait * float(row)).whenDone([this] {
        CanvasGroup->setOpacity(1);
        Tween::localScale(*CanvasGroup->object(), Vec3(1), timeScale);
    });
}

// ---- SetShadow

// This is done once, and not at each activation: a unit that was put away without its shadow would never get
// it back.
void SetShadow::onCreated() {
    if (!rendererList) return;
    // A missing renderer still gets an entry, so that a colour and its renderer share the same
    // index.
    for (auto& renderer : rendererList)
        shadowColors_.push_back(renderer ? renderer->color("_ShadowColor") : Color());
}

void SetShadow::ShowShadow(bool on) {
    // Counts the stored colours, not the renderers: without a list there are none, and
    // rendererList is not touched.
    for (int i = 0; i < int(shadowColors_.size()); ++i)
        if (rendererList[i])
            rendererList[i]->setColor("_ShadowColor", on ? shadowColors_[i] : Color{0, 0, 0, 0});
    if (ShadowObj) ShadowObj->setActive(on);
}

// ---- not used by the game

void ColliderTrigger::DrawDecal(Vec3 position) {
    auto impact = ShowEffect(impactDunecrest, position);
    if (auto& player = PlayerManager::myPlayer; impact && player) impact->lookAt(player->position());
}

void SurfaceDefinition::ShowEffect(ImpactType impact, Vec3 position, Quat rotation,
                                   Collider& hitCollider) const {
    auto listed = EffectsDefinition ? EffectsDefinition.span() : std::span<SurfaceEffect>();
    // The first entry for the impact counts. The default serves only an impact that is not listed;
    // a listed one with no effects shows nothing.
    auto found = std::ranges::find(listed, impact, &SurfaceEffect::Impact);
    auto& effects = found != listed.end() ? found->Effects : DefaultEffect.Effects;
    if (!effects || effects.isEmpty()) return;
    // The prefix is needed, because the method's own name hides the free function that takes the
    // effect from the pool.
    auto shown = game::ShowEffect(pickForLooks(effects), position, rotation);
    if (!shown) return;
    shown->setLocalScale(Vec3(1));
    // As a child of what was struck, the effect moves along with it.
    shown->setParent(hitCollider.object());
}

void AirdropDeathEffect::Init() { startRoutine(ReturnWhenPlayed()); }

Routine AirdropDeathEffect::ReturnWhenPlayed() {
    auto animator = object()->getBelow<Animator>();
    animator->restart();
    // Looks every tenth of a second, so the object goes back slightly after the state's part has
    // passed 1.
    do co_await seconds(0.1f);
    while (animator->state().part <= 1);
    if (auto pool = ObjectPool::Instance()) pool->PushToPool(Ref(object()));
}

void MoveWave::onActivated() { wave->setOffset("_MainTexScale", tiling); }
// The offset follows from the world's time and is not summed up, so a surface shown again does not
// start from the beginning.
void MoveWave::onFrame() { wave->setOffset("_MainTex", {0, world().time() * waveSpeed}); }

void RotateCamera::OnRotaionMax() {
    // At a speed of 100, an input of 0.5 over a frame of 0.02 seconds turns it by 1 degree.
    OriginTransform->rotate({0, axes().axis("Touch X") * world().frameTime() * RotationSpeed, 0});
}

static bool MapHasLightning() {
    // A battle that is not among players counts as having no configuration, and a gap anywhere
    // along the chain means no lightning.
    auto battle = player().IsPVEMode() ? nullptr : ConfigDataHelper::GetBattleConfig();
    auto mode = battle && battle->SoloConfig ? battle->SoloConfig->ModeConfig : nullptr;
    return mode && mode->MapDeathLightningConfigs &&
           mode->MapDeathLightningConfigs.has(player().GetMapName());
}

void HouseLightning::onFirstFrame() {
    // Removes only this component, not its object, and before any listener is added.
    if (!MapHasLightning()) return destroy(Ref<Component>(this));
    for (auto& trigger : lightningTrigger) {
        if (!trigger) continue;
        trigger->Enteright->AddListener({this, &HouseLightning::EnableLevel});
        trigger->ExitLight->AddListener({this, &HouseLightning::DisableLevel});
    }
}

bool HouseLightning::IsOccupied() const {
    // One occupied trigger is enough, and empty entries are passed over.
    return std::ranges::any_of(lightningTrigger.span(),
                               [](auto& trigger) { return trigger && trigger->IsTrigger; });
}

void HouseLightning::ShowLevel(int level) {
    // Level 1 of three switches on lightning 0 and 1, but only effect 1. Level -1 switches
    // everything off, since no index is that low.
    for (int i = 0; i < lightning.size(); ++i) lightning[i]->setActive(i <= level);
    for (int i = 0; i < lightningEffect.size(); ++i) lightningEffect[i]->setActive(i == level);
}

void HouseLightning::EnableLevel() {
    // -1 means that no level has been set. SetLevel only stores the number, so a new level shows
    // when a trigger is next entered.
    if (currentLevel != -1) ShowLevel(IsOccupied() ? currentLevel : -1);
}

void HouseLightning::DisableLevel() {
    // Somebody may leave one trigger while another is still occupied; the lightning then stays.
    if (!IsOccupied()) ShowLevel(-1);
}

}
