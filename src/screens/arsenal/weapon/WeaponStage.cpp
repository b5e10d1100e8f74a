#include "screens/arsenal/weapon/WeaponStage.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/Ui.h"
#include "state/Config.h"
#include "widgets/items/ItemModel.h"

namespace game {

REGISTER_COMPONENT(C_TPSAccessoryPath);
REGISTER_COMPONENT(WeaponStage);

Ref<SceneObject> C_TPSAccessoryPath::PointOf(AccessoryType slot) const {
    using Path = C_TPSAccessoryPath;
    static constexpr Ref<SceneObject> Path::* points[] = {
        // by the slot's type
        nullptr,   &Path::DN, &Path::D,      &Path::TS,     &Path::BS,   &Path::ON, &Path::BD,
        &Path::TN, &Path::GT, &Path::Rocket, &Path::Poison, &Path::Fire, nullptr,   &Path::Full};
    auto point = size_t(slot) < std::size(points) ? points[size_t(slot)] : nullptr;
    return point ? this->*point : nullptr;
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
    object()->get<ItemModel>()->onReady.add({this, &WeaponStage::FitModel});
}

// The hangars of all screens stand in one place.
void WeaponStage::onDeactivated() {
    if (stage_) stage_->setActive(false);
}

void WeaponStage::onDestroyed() {
    if (stage_) destroy(stage_);
}

void WeaponStage::Show(CollectItemType kind, int id) { object()->get<ItemModel>()->Load(kind, id, stand_); }

Ref<SceneObject> WeaponStage::Model() const { return object()->get<ItemModel>()->Model(); }

Ref<C_TPSAccessoryPath> WeaponStage::Path() const {
    return Model() ? Model()->get<C_TPSAccessoryPath>() : nullptr;
}

// With all the parts that it may get, so that it stays where it is when they change.
void WeaponStage::FitModel() {
    auto& model = *Model();
    low_ = Vec3(1e9f), high_ = -low_;
    for (Vec3 corner : CornersOf(model, true)) {
        Vec3 point = model.toLocal(corner);
        low_ = glm::min(low_, point), high_ = glm::max(high_, point);
    }
    if (high_.x > low_.x) {
        float scale = std::min(room.x / (high_.x - low_.x), room.y / (high_.y - low_.y));
        model.setLocalRotation(NoRotation);
        model.setLocalScale(Vec3(scale));
        model.setLocalPosition(-(low_ + high_) * 0.5f * scale);
    }
    onReady.run();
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
    if (!Model()) return stand_->position();
    auto path = Path();
    if (auto point = path ? path->PointOf(slot) : nullptr) return point->position();
    return Model()->toWorld(low_ + (high_ - low_) * Vec3(usualPlaceOf(slot), 0.5f));
}

Vec3 WeaponStage::SeenAt(Vec3 point) const {
    return object()->toWorld({(Vec2(eye_->toView(point)) - 0.5f) * Rectangle::of(*object())->size(), 0});
}

void WeaponStage::PathMove(AccessoryType slot) {
    slot_ = slot == AccessoryType::Full ? AccessoryType::Undefined : slot;
    if (auto path = Path()) path->ShowAmmoAnim(slot);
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
    auto path = Path();
    Vec2 way = event.change / Ui::current()->scale() * degreesPerUnit;
    turn_.x = std::remainder(turn_.x - way.x, 360.f);
    if (!path || !path->lockRotationY) turn_.y = std::clamp(turn_.y + way.y, -50.f, 50.f);
}

void WeaponStage::onPointerClick(const PointerEvent&) {
    if (!wasDragged_) onTap.run();
}

}
