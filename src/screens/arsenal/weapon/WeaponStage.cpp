/*
 * Draws one model on a stage of its own, through a camera whose picture goes to this object's
 * image. Show loads the model; once it is there, FitModel scales and centres it and then runs
 * onReady. PathMove and SetViewMode only set state, from which onFrame eases zoom, turn and camera
 * frame by frame. The stage is a separate object, so it is switched on and off and destroyed along
 * with this component.
 */
#include "screens/arsenal/weapon/WeaponStage.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Ui.h"
#include "state/Config.h"
#include "widgets/items/ItemModel.h"

namespace game {

REGISTER_COMPONENT(C_TPSAccessoryPath);
REGISTER_COMPONENT(WeaponStage);

Ref<SceneObject> C_TPSAccessoryPath::PointOf(AccessoryType slot) const {
    using Path = C_TPSAccessoryPath;
    // The index is the slot's number, so the order must match AccessoryType; 0, 12 and numbers
    // from 14 on give null.
    static constexpr Ref<SceneObject> Path::* points[] = {
        // by the slot's type
        nullptr,   &Path::DN, &Path::D,      &Path::TS,     &Path::BS,   &Path::ON, &Path::BD,
        &Path::TN, &Path::GT, &Path::Rocket, &Path::Poison, &Path::Fire, nullptr,   &Path::Full};
    auto point = size_t(slot) < std::size(points) ? points[size_t(slot)] : nullptr;
    return point ? this->*point : nullptr;
}

void C_TPSAccessoryPath::ShowAmmoAnim(AccessoryType chosen) {
    bool open = chosen == AccessoryType::Rocket;
    // The exchange stores the new state and returns the old one, so the trigger is set only when
    // the magazine opens or closes, not on each choice.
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

void WeaponStage::Show(CollectItemType kind, int id) {
    kind_ = kind;
    object()->get<ItemModel>()->Load(kind, id, stand_);
}

Ref<SceneObject> WeaponStage::Model() const { return object()->get<ItemModel>()->Model(); }

Ref<C_TPSAccessoryPath> WeaponStage::Path() const {
    return Model() ? Model()->get<C_TPSAccessoryPath>() : nullptr;
}

// The model is fitted with all the parts that it may get, so that it stays where it is when they change.
void WeaponStage::FitModel() {
    auto& model = *Model();
    // The box starts inside out, so that the first corner sets both ends. Without corners it stays
    // so, and the model keeps its own size and place.
    Vec3 low(1e9f), high = -low;
    for (Vec3 corner : CornersOf(model, true)) {
        Vec3 point = model.toLocal(corner);
        low = glm::min(low, point), high = glm::max(high, point);
    }
    if (high.x > low.x) {
        // The tighter side decides: in a room of 1.9 by 0.85, a model of 3.8 by 1 gets min(0.5,
        // 0.85) = 0.5. The offset below then brings the middle of the box to the parent's origin.
        float scale = std::min(room.x / (high.x - low.x), room.y / (high.y - low.y));
        model.setLocalRotation(NoRotation);
        model.setLocalScale(Vec3(scale));
        model.setLocalPosition(-(low + high) * 0.5f * scale);
    }
    onReady.run();
}

Vec3 WeaponStage::PointOf(AccessoryType slot) const {
    return HasPoint(slot) ? Path()->PointOf(slot)->position() : stand_->position();
}

Vec3 WeaponStage::SeenAt(Vec3 point) const {
    // The view runs from 0 to 1, so 0.5 is taken off to count from the middle: 0.75 on a square of
    // 2000 gives 500.
    return object()->toWorld({(Vec2(eye_->toView(point)) - 0.5f) * Rectangle::of(*object())->size(), 0});
}

void WeaponStage::PathMove(AccessoryType slot) {
    slot_ = slot == AccessoryType::Full ? AccessoryType::Undefined : slot;
    staysTurned_ = false;
    if (auto path = Path()) path->ShowAmmoAnim(slot);
}

void WeaponStage::SetViewMode(bool on) {
    isView_ = on;
    pinch_ = 1;
}

// ---- each frame

void WeaponStage::FitPicture() {
    Vec2 screen = Rectangle::of(*object()->parent())->size();
    Rectangle::of(*object())->setSize(Vec2(std::max(screen.x, screen.y)));
    int side = int(float(Config::GetRenderTextureSizeInAccessory()) * sharpness);
    if (eye_->picture() && eye_->size() == Vec2(float(side))) return;
    eye_->drawInto(Camera::Target{.width = side, .height = side, .samples = Config::GetAntiAliasing()});
    object()->get<Image>()->setPicture(eye_->picture());
}

void WeaponStage::Pinch() {
    auto& touches = Input::get().touches();
    pinch_ += Input::get().wheelNotches() * 0.1f;
    if (touches.size() == 2) {
        Vec2 now = touches[0].position - touches[1].position;
        // Taking off each finger's change restores the gap of the last frame. A gap that grows
        // from 200 to 240 adds 40 * 0.005 = 0.2.
        pinch_ += (glm::length(now) - glm::length(now - touches[0].change + touches[1].change)) * 0.005f;
    }
    pinch_ = std::clamp(pinch_, 0.8f, 1.2f);
}

void WeaponStage::onFrame() {
    constexpr float Width = 3.3f;        // metres across a screen of 16:9, at the weapon
    constexpr float PanelShare = 0.12f;  // of that, by which the weapon gives way to the panel
    const Vec2 AtRest{16, tilt};
    FitPicture();
    if (isView_) Pinch();
    // The exponential keeps the easing independent of the frame rate: at a speed of 6, a frame of
    // 1/60 s covers about 9.5% of the way that is left.
    float step = 1 - std::exp(-ZoomSpeed * world().realFrameTime());
    bool isClose = slot_ != AccessoryType::Undefined;
    zoom_ = lerp(zoom_,
                 isView_                        ? 1.2f * pinch_
                 : !isClose                     ? 1
                 : slot_ == AccessoryType::Body ? 1.3f
                                                : 1.6f,
                 step);
    if (!isDragged_ && !isView_) turn_ = glm::mix(turn_, {staysTurned_ ? turn_.x : 0, 0}, step * 0.3f);
    stand_->setLocalRotation(euler({turn_.y - AtRest.y, 0, 0}) * euler({0, turn_.x + AtRest.x, 0}));

    // The metres that the square shows at the stand's distance; a zoom of 1.6 divides them by 1.6.
    // The field of view follows from this, so zooming leaves the camera's z alone.
    float height = Width * Rectangle::of(*object())->size().y / Canvas::Reference.x / zoom_;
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
    staysTurned_ = kind_ == CollectItemType::Weapon;
    auto path = Path();
    Vec2 way = event.change / Ui::current()->scale() * degreesPerUnit;
    // The remainder keeps the turn within 180 degrees either way, 200 becoming -160, so that
    // easing back to 0 takes the shorter way.
    turn_.x = std::remainder(turn_.x - way.x, 360.f);
    if (!path || !path->lockRotationY) turn_.y = std::clamp(turn_.y + way.y, -50.f, 50.f);
}

void WeaponStage::onPointerClick(const PointerEvent&) {
    // The flag outlasts the end of the drag until the next press, so letting go after a turn is no
    // tap.
    if (!wasDragged_) onTap.run();
}

}
