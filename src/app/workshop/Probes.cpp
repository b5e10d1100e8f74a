/*
 * Holds small components for trying out parts of the game by hand: a battle clock, a table of
 * rewards, patrol and aiming, animations and sounds, and movement by mouse. They do not call each
 * other; the engine's hooks, key presses, buttons or registered operations drive them. Much of
 * what they do shows only in the scene or in the log. The objects they refer to come from their
 * fields, and many are used without a test for null, so these must be set before the first frame.
 */
#include "app/workshop/Probes.h"
#include "battle/hud/UITime.h"
#include "battle/session/GameClient.h"
#include "config/model/Rewards.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/files/Files.h"
#include "engine/input/Input.h"
#include "engine/math/RandomPoint.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/view/Camera.h"
#include "framework/util/CSVReader.h"
#include <charconv>

namespace game {

REGISTER_COMPONENT(TestManager);
REGISTER_COMPONENT(TestSc);
REGISTER_COMPONENT(Test, OPERATION(RotationObj), OPERATION(Lookat), OPERATION(lookatpos),
                   OPERATION(SetInHit));
REGISTER_COMPONENT(TestAnimator);
REGISTER_COMPONENT(testrotationz);
REGISTER_COMPONENT(PlaySound, OPERATION(PlayAudioClip));
REGISTER_COMPONENT(MoveToClickPoint);
REGISTER_COMPONENT(Rotation_art);

// ---- the clock of a battle

void TestManager::onCreated() {
    // It has to outlive the scene it was made in to hear of the next ones loaded.
    object()->setSurvivesSceneChange(true);
    world().loaded.push_back({this, &TestManager::OnSceneLoaded});
}

void TestManager::OnSceneLoaded(Text scene) {
    if (!isRunning() || scene == "scene_Permission" || scene == "scene_Intro" || scene == "scene_Feature")
        return;
    // Each new scene has its own clock, which may again get extra time once.
    receiveUITimeEvent_ = false;
    auto clocks = world().findAll<UITime>(true);
    uITime_ = clocks.isEmpty() ? nullptr : clocks.first();
    if (!uITime_) return Log::error("Không tìm thấy UITime ở hàm Handle_TEST1");  // not found
    uITime_->SocketO_Timer->AddListener({this, &TestManager::OnTimerChanged});
    Log::info("Đã tìm thấy UITime ở hàm Handle_TEST1");  // found
}

void TestManager::OnTimerChanged(int) {
    // Lets only the first tick of a scene through. The flag is set before the call below, so a
    // tick which that call sets off returns here.
    if (std::exchange(receiveUITimeEvent_, true)) return;
    if (!uITime_) return Log::error("Không tìm thấy UITime ở hàm OnTimerChanged");  // not found
    uITime_->SocketO_AddMoreTime->Call(5);
}

Routine TestManager::SendHealthChangedAsync() {
    co_await seconds(2);
    GameClient::Instance()->OnHealthChanged->Publish(
        {.shooterId = 2, .currentHealth = -1, .damageSlot = DamageSlot::Head});
    co_await nextFrame();
}

// ---- a table of rewards

// Thousands may be set off by commas.
static int wholeIn(const CSVReader::Cell& cell) {
    if (auto* whole = std::get_if<int>(&cell)) return *whole;
    auto* text = std::get_if<Text>(&cell);
    // A float is printed with decimals, 2.5 as 2.500000, and so ends in the Fault below.
    std::string digits = text ? text->str() : std::to_string(std::get<float>(cell));
    std::erase(digits, ',');
    int whole = 0;
    auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), whole);
    // from_chars stops at the first foreign character without an error, so the end is checked too:
    // "1,900" gives 1900, "12a" throws, and so does an empty text.
    if (error != std::errc() || end != digits.data() + digits.size())
        throw Fault(digits + " is no whole number");
    return whole;
}

Ref<AchievementRewardConfig> TestSc::ReadTable(const Text& text) {
    auto table = make<AchievementRewardConfig>();
    // The order matters: column 1 of a row goes to the first grade, column 5 to the last.
    const std::array grades{&table->Goodjob, &table->Welldone, &table->Great, &table->Excellent,
                            &table->Perfect};
    for (auto* grade : grades) *grade = grade->empty();
    const auto rows = CSVReader::Read(text);
    Log::info(std::to_string(rows.size()));
    for (int number = 0; auto& row : rows) {
        // Counts rows that are skipped as well, so a key in the table is the row's position from
        // one.
        ++number;
        if (row.size() < 5) continue;
        std::string line;
        for (size_t column = 1; column < row.size(); ++column) {
            auto reward = make<RewardItem>();
            reward->RewardType = RewardType::Currency;
            reward->ItemId = 2;
            // Columns past the fifth are only logged, yet they must still hold whole numbers, or
            // the whole table fails here.
            reward->QuantityMin = reward->QuantityMax = wholeIn(row[column].second);
            line += std::to_string(reward->QuantityMin) + "--";
            if (column <= grades.size()) grades[column - 1]->set(number, {reward});
        }
        Log::info(line);
    }
    return table;
}

void TestSc::onFirstFrame() {
    auto bytes = readFile(Folders::writable() / file.str());
    if (!bytes) return Log::info("There is no " + file.str() + " in " + Folders::writable().string());
    // The table is dropped; this run is for the log lines and for the Fault that a bad cell
    // throws.
    ReadTable(std::string(bytes->begin(), bytes->end()));
}

// ---- patrol, effects and turning

void Test::onFrame() {
    if (bot != 1 && Moving && diem) Patrol();
    ReadKeys();
    if (!Ontest || V2 >= 1) return;
    // V2 goes from 0 to 1 in t seconds, whatever the frame rate: with t = 2 and frames of 0.02 s
    // it gains 0.01 a frame. timedelta counts the plain seconds meanwhile.
    V2 += world().frameTime() / t;
    timedelta += world().frameTime();
}

void Test::Patrol() {
    Nav->setDestination(diem[current]->position());
    // The increment stands behind the &&, so current moves on only within 3 units of the marker.
    if (distance(object()->position(), diem[current]->position()) < 3 && ++current >= diem.size() - 1)
        current = 0;
}

void Test::ReadKeys() {
    auto held = [](Key key) { return Input::get().isHeld(key); };
    if (held(Key::D) || held(Key::F)) {
        // F wins if both keys are held, as H does over G below.
        Moving = !held(Key::F);
        Nav->setStopped(!Moving);
    }
    if (held(Key::G) || held(Key::H)) {
        for (auto& effect : {TestEff, TestEff2}) effect->setActive(!held(Key::H));
        bodyXe->setActive(held(Key::H));
    }
    // false becomes 0 for the two numbers. With N and B both held, the clock is reset each frame
    // and stays switched on.
    if (held(Key::N)) V2 = timedelta = Ontest = false;
    if (held(Key::B)) Ontest = true;
}

void Test::SetInHit(int kinds) {
    const std::string hit = "IsHit" + std::to_string(random().range(1, kinds));
    Log::info("checkerrrrrrrrrrrr" + hit);
    Log::info("<color=red>Check InHit: </color>" + hit);
}

// Meant to be called again and again: each call turns a little further, by a step that grows by
// 0.1 up to 10 degrees. Once the target is less than 10 degrees off, it snaps to it and cancels
// its own repetition. The step is smaller than the 20 degrees in which that happens, so a level
// target is not skipped.
void Test::RotationObj() {
    const float off = angleBetween(object()->forward(), target->position() - object()->position());
    Log::info("Rotation" + std::to_string(off));
    R = std::min(R + 0.1f, 10.f);
    object()->rotate({0, R, 0});
    if (off >= 10) return;
    Lookat();
    cancelCall({this, &Test::RotationObj});
}

// Without the height difference, what turns along this way stays upright.
static Vec3 levelWay(Vec3 from, Vec3 to) { return (to - from) * Vec3(1, 0, 1); }

void Test::Lookat() {
    object()->setRotation(lookRotation(levelWay(object()->position(), target->position())));
}

// Covers a share of the angle that is left, so it slows down towards the end: at speed 5 and
// frames of 0.02 s it is a tenth each frame.
void Test::RotaToTargetY(SceneObject& part, Vec3 point, float speed) {
    part.setRotation(
        slerp(part.rotation(), lookRotation(levelWay(part.position(), point)), world().frameTime() * speed));
}

// Each part takes over one angle of the view from the pitch part to the point and keeps its other
// two: yaw turns about y, pitch about x.
void Test::RotaToTargetXZ(SceneObject& yaw, SceneObject& pitch, Vec3 point, float speed) {
    const Vec3 look = eulerAngles(lookRotation(point - pitch.position()));
    auto follow = [&](SceneObject& part, int axis) {
        Vec3 angles = part.eulerAngles();
        angles[axis] = look[axis];
        part.setRotation(slerp(part.rotation(), euler(angles), world().frameTime() * speed));
    };
    follow(yaw, 1);
    follow(pitch, 0);
}

void Test::lookatpos() {
    if (!target) return;
    // Grows with each call and is not reset here, so the turn gets faster the longer it is
    // followed.
    speedCurrent += world().frameTime();
    const float share = world().frameTime() * 3 * speedCurrent;
    // Placing the markers in the world and reading their local positions turns the target into
    // local coordinates. This fits only if each marker has the same parent as the part it is
    // compared with.
    for (auto& marker : {YawPos, PitchPos}) marker->setPosition(target->position());
    const Quat heading = lookRotation(levelWay(Yaw->localPosition(), YawPos->localPosition()));
    Yaw->setLocalRotation(slerp(Yaw->localRotation(), heading, share));
    Vec3 angles = Pitch->localEulerAngles();
    angles.x = eulerAngles(lookRotation(PitchPos->localPosition() - Pitch->localPosition())).x;
    Pitch->setLocalRotation(lerp(Pitch->localRotation(), euler(angles), share));
}

void TestAnimator::SetGait(bool walk, bool run, int direction) {
    Animator->setFlag("Walk", walk);
    Animator->setFlag("Run", run);
    Animator->setFlag("Falling", false);
    Animator->setWhole("Direction", direction);
}

void TestAnimator::onFrame() {
    auto& input = Input::get();
    // Q is W at a run: the same direction, with the Run flag set as well.
    for (auto [key, direction] : {std::pair(Key::W, 1), {Key::Q, 1}, {Key::S, 2}, {Key::A, 3}, {Key::D, 4}}) {
        if (input.wentDown(key)) SetGait(true, key == Key::Q, direction);
        if (input.wentUp(key)) SetGait(false, false, 1);
    }
    // Relies on the digit keys having consecutive codes: Digit0 + 2 must be the key 2.
    for (int gun = 1; gun <= 3; ++gun)
        if (input.wentDown(Key(int(Key::Digit0) + gun))) Animator->setWhole("GunType", gun);
    if (input.wentDown(Key::Space)) Animator->setTrigger("Fire");
}

void testrotationz::onFrame() {
    gunZ->setRotation(lookRotation(target->position() - gunZ->position(), wordUp));
}

Quat testrotationz::SetGunZ() const {
    // Four zeros are no rotation, so a caller has to check for them before using the result.
    if (!gunZ || !target) return {0, 0, 0, 0};
    const Vec3 way = target->position() - gunZ->position();
    // Uses x and y only: a target one to the right and one up gives 45 degrees about z.
    return euler(0, 0, glm::degrees(std::atan2(way.y, way.x)));
}

Quat testrotationz::SetPitchSegment() const {
    if (!gunZ || !target) return {0, 0, 0, 0};
    // In the gun's own space the angle is relative to where it points now, so it is added to its
    // present rotation. A target at (0,1,1) there gives -45 degrees about x.
    const Vec3 way = gunZ->toLocal(target->position());
    return gunZ->rotation() * euler(-glm::degrees(std::atan2(way.y, way.z)), 0, 0);
}

// ---- clips and their sounds

void PlaySound::onFirstFrame() {
    auto player = object()->get<ClipPlayer>();
    if (!player) return;
    // The name is copied into the action, which runs long after this loop has ended.
    for (auto& clip : player->clips) AddButton(clip->name(), [this, name = clip->name()] { Play(name); });
    AddButton("AutoShoot", [this] {
        isAutoShoot_ = !isAutoShoot_;
        // Ends a loop that still waits between shots, so that quick clicks never leave two
        // running. When switched off, the new routine finishes at once.
        stopRoutines();
        startRoutine(AutoShoot());
    });
}

void PlaySound::AddButton(const Text& caption, Action<void()> click) {
    Ref<SceneObject> made = instantiate(button);
    made->setParent(buttons.get(), SceneObject::Keep::Local);
    Rectangle::of(*made)->setSize({buttonWidth, buttonHeight});
    made->getBelow<Label>()->setText(caption);
    made->get<Button>()->onClick.add(std::move(click));
}

void PlaySound::Play(const Text& clip) {
    // Remembers the last shot played, which AutoShoot repeats. Until there is one, AutoShoot ends
    // without playing anything.
    if (clip.view().ends_with("Fire")) shootAni_ = clip;
    object()->get<ClipPlayer>()->play(clip);
}

Routine PlaySound::AutoShoot() {
    while (isAutoShoot_ && !shootAni_.isEmpty()) {
        Play(shootAni_);
        co_await seconds(shootRate);
    }
}

void PlaySound::PlayAudioClip(Text name) {
    Log::info(name.view());
    object()->get<SoundSource>()->playOnce(resources().load<SoundClip>(name.view()));
}

// ---- the mouse

void MoveToClickPoint::onFrame() {
    for (auto& event : Input::get().events()) {
        if (event.kind != Input::Event::Down || event.button != PointerButton::Left) continue;
        if (auto hit = physics::ray(Camera::main()->rayThrough(event.at), 100)) MoveToward(hit.point);
    }
}

// Does not head for the point itself but takes the first random reachable place that is no farther
// from it than now. Standing 10 away, a place 8 from the point will do and one 12 from it will
// not.
void MoveToClickPoint::MoveToward(Vec3 point) {
    constexpr int Attempts = 30;  // then it stays where it is
    const Vec3 place = object()->position();
    for (int attempt = 0; attempt < Attempts; ++attempt) {
        const float radius = random().range(moveRadiusMin, moveRadiusMax);
        Vec3 found;
        if (navigation::nearest(place + randomInBall() * radius, radius, found) &&
            distance(found, point) <= distance(place, point))
            return void(object()->get<NavAgent>()->setDestination(found));
    }
}

void Rotation_art::onFrame() {
    constexpr float UnitsAPixel = 0.1f;
    const float pointer = Input::get().pointer().x;
    // In the first frame there is no earlier pointer, so value_or makes the difference zero and
    // the body does not jump. Later, 10 pixels add 1, which is doubled below to 2 degrees.
    yRotation_ += (pointer - std::exchange(lastPointer_, pointer).value_or(pointer)) * UnitsAPixel;
    playerBody->setLocalRotation(euler(0, 2 * yRotation_, 0));
}

}
