#include "screens/arsenal/weapon/WeaponStage.h"
#include "config/rules/Find.h"
#include "engine/draw/Model.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/Ui.h"
#include "engine/view/ModelRenderer.h"
#include "state/Config.h"

namespace game {

REGISTER_COMPONENT(C_TPSAccessoryPath);
REGISTER_COMPONENT(WeaponStage);

Ref<SceneObject> C_TPSAccessoryPath::PointOf(AccessoryType slot) const {
    for (int i = 0; i < count(points); ++i)
        if (points[i]->name() == Text(namesOf(slot)->nameOf(int(slot)))) return points[i];
    return nullptr;
}

void C_TPSAccessoryPath::ShowAmmoAnim(AccessoryType chosen) {
    bool open = chosen == AccessoryType::Rocket;
    if (!m_Animator || std::exchange(isOpen_, open) == open) return;
    m_Animator->setTrigger("Play");
    m_Animator->setFlag("Open", open);
}

// ---- the stage

void WeaponStage::onCreated() {
    stage_ = instantiate(scene);
    stand_ = stage_->find("Stand");
    eye_ = stage_->getBelow<Camera>();
    eyeAtRest_ = eye_->object()->position();
}

void WeaponStage::onDestroyed() {
    if (stage_) destroy(stage_);
}

void WeaponStage::Show(const Ref<SceneObject>& model) {
    constexpr Vec2 Room{1.9f, 0.85f};  // metres that it may take
    if (model_) destroy(model_);
    model_ = model ? instantiate(model, stand_.get()) : nullptr;
    auto body = model_ ? model_->getBelow<ModelRenderer>(true) : nullptr;
    if (!body || !body->shape()) return;
    for (auto& part : model_->getAllBelow<Renderer>(true)) part->object()->setLayer(stand_->layer());
    low_ = body->shape()->low();
    high_ = body->shape()->high();
    float scale = std::min(Room.x / (high_.x - low_.x), Room.y / (high_.y - low_.y));
    model_->setLocalRotation(NoRotation);
    model_->setLocalScale(Vec3(scale));
    model_->setLocalPosition(-(low_ + high_) * 0.5f * scale);
    model_->setActive(true);
}

// From the butt to the muzzle, and from the foot to the top.
static Vec2 usualPlaceOf(AccessoryType slot) {
    using enum AccessoryType;
    static constexpr std::pair<AccessoryType, Vec2> places[] = {
        {Muzzle, {0.95f, 0.66f}},   {Silencer, {0.8f, 0.66f}}, {Scope, {0.36f, 0.82f}},
        {Thermal, {0.45f, 0.85f}},  {Grip, {0.25f, 0.42f}},    {Body, {0.27f, 0.68f}},
        {Magazine, {0.38f, 0.36f}}, {Ammo, {0.45f, 0.45f}},    {Rocket, {0.85f, 0.6f}},
        {Poison, {0.6f, 0.5f}},     {Fire, {0.7f, 0.5f}}};
    for (auto [which, place] : places)
        if (which == slot) return place;
    return {0.5f, 0.5f};
}

Vec3 WeaponStage::PointOf(AccessoryType slot) const {
    if (!model_) return stand_->position();
    auto path = model_->get<C_TPSAccessoryPath>();
    if (auto point = path ? path->PointOf(slot) : nullptr) return point->position();
    return model_->toWorld(low_ + (high_ - low_) * Vec3(usualPlaceOf(slot), 0.5f));
}

Vec2 WeaponStage::SeenAt(AccessoryType slot) const {
    return (Vec2(eye_->toView(PointOf(slot))) - 0.5f) * Rectangle::of(*object())->size();
}

void WeaponStage::PathMove(AccessoryType slot) {
    slot_ = slot == AccessoryType::Full ? AccessoryType::Undefined : slot;
    if (auto path = model_ ? model_->get<C_TPSAccessoryPath>() : nullptr) path->ShowAmmoAnim(slot);
}

void WeaponStage::SetViewMode(bool on) {
    isView_ = on;
    pinch_ = 1;
}

// ---- each frame

// As many pixels as the screen has, whatever the quality: the weapon is what the player has come to see.
void WeaponStage::FitPicture() {
    Vec2 pixels = glm::max(Ui::current()->screen(), Vec2(1));
    if (eye_->picture() && eye_->size() == pixels) return;
    eye_->drawInto(Camera::Target{
        .width = int(pixels.x), .height = int(pixels.y), .samples = Config::GetAntiAliasing()});
    object()->get<Image>()->setPicture(eye_->picture());
}

void WeaponStage::Pinch() {
    auto& touches = Input::get().touches();
    pinch_ += Input::get().wheelNotches() * 0.1f;
    if (touches.size() == 2) {
        Vec2 now = touches[0].position - touches[1].position;
        pinch_ += (glm::length(now) - glm::length(now - touches[0].change + touches[1].change)) * 0.005f;
    }
    pinch_ = std::clamp(pinch_, 0.8f, 1.6f);
}

void WeaponStage::onFrame() {
    constexpr float Width = 3.3f;        // metres across a screen of 16:9, at the weapon
    constexpr float PanelShare = 0.12f;  // of that, by which the weapon gives way to the panel
    const Vec2 AtRest{16, tilt};
    FitPicture();
    if (isView_) Pinch();
    float step = 1 - std::exp(-ZoomSpeed * world().realFrameTime());
    bool isClose = slot_ != AccessoryType::Undefined;
    zoom_ = lerp(zoom_,
                 isView_                        ? 1.2f * pinch_
                 : !isClose                     ? 1
                 : slot_ == AccessoryType::Body ? 1.3f
                                                : 1.6f,
                 step);
    if (!isDragged_ && !isView_) turn_ = glm::mix(turn_, Vec2(0), step * 0.3f);
    stand_->setLocalRotation(euler({turn_.y - AtRest.y, 0, 0}) * euler({0, turn_.x + AtRest.x, 0}));

    Vec2 size = eye_->size();
    float height = Width / std::min(size.x / size.y, 16 / 9.f) / zoom_;
    float distance = stand_->position().z - eyeAtRest_.z;
    eye_->fieldOfView = 2 * glm::degrees(std::atan(height / 2 / distance));
    Vec3 goal = isClose ? glm::mix(stand_->position(), PointOf(slot_), 0.7f) : stand_->position();
    if (!isView_) goal.x += Width * PanelShare / zoom_;
    eye_->object()->setPosition(
        glm::mix(eye_->object()->position(), Vec3(goal.x, goal.y, eyeAtRest_.z), step));
}

void WeaponStage::onPointerDrag(const PointerEvent& event) {
    if (Input::get().touches().size() == 2) return;
    isDragged_ = wasDragged_ = true;
    auto path = model_ ? model_->get<C_TPSAccessoryPath>() : nullptr;
    Vec2 way = event.change / Ui::current()->scale() * degreesPerUnit;
    turn_.x = std::remainder(turn_.x - way.x, 360.f);
    if (!path || !path->lockRotationY) turn_.y = std::clamp(turn_.y + way.y, -50.f, 50.f);
}

void WeaponStage::onPointerClick(const PointerEvent&) {
    if (!wasDragged_) onTap.run();
}

}
