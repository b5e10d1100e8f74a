/*
 * Plays a state machine on an object and its joints. While active, the animator is listed with
 * MotionStep. In each advance(), every layer with states moves its clip on, notes the clip's
 * events and may change state; the layers are laid into one pose, which is applied before hands
 * and head reach for their goals. The events are called last. Parameters and layers are built on
 * demand by prepare(), which the public queries go through, so they work before the first frame.
 */
#include "engine/motion/Animator.h"
#include "engine/Log.h"
#include "engine/motion/MotionStep.h"
#include "engine/motion/Reach.h"

namespace engine {

REGISTER_COMPONENT(Animator);

void Animator::onActivated() { MotionStep::get().animators.add(*this); }

void Animator::onDeactivated() {
    MotionStep::get().animators.remove(*this);
    // Switched off on an object that stays active, it keeps its state and parameters.
    if (!object()->isActive()) restart();  // shown again, it begins anew
}

// Builds parameters and layers anew when the machine was exchanged or restart() dropped the pose,
// and otherwise just answers whether there is a machine. Values set before an exchange are lost.
bool Animator::prepare() {
    if (prepared_ == machine && pose_) return bool(machine);
    if (pose_) pose_->reset();
    pose_.emplace(*object());
    prepared_ = machine;
    values_.clear();
    layers_.clear();
    if (!machine) return false;
    for (auto& parameter : machine->parameters()) values_.push_back(parameter.start);
    for (auto& plan : machine->layers()) {
        layers_.push_back({.weight = plan.weight});
        for (auto& state : plan.states)
            if (auto& clip = clipOf(state)) pose_->know(clip);
    }
    return true;
}

void Animator::restart() {
    // Before the pose is reset, so that the turns saved by reach() do not overwrite it later.
    letGo();
    if (pose_) pose_->reset();
    pose_.reset();
}

// ---- parameters

bool Animator::has(Name parameter) { return machine && machine->findParameter(parameter) >= 0; }

void Animator::set(Name parameter, StateMachine::Kind kind, float value) {
    int i = prepare() ? machine->findParameter(parameter) : -1;
    // An unknown name or a parameter of another kind is passed over silently.
    if (i >= 0 && machine->parameters()[size_t(i)].kind == kind) values_[size_t(i)] = value;
}

float Animator::number(Name parameter) {
    int i = prepare() ? machine->findParameter(parameter) : -1;
    return i < 0 ? 0 : values_[size_t(i)];
}

bool Animator::isDriven(Name parameter) {
    if (!prepare()) return false;
    for (size_t i = 0; i < layers_.size(); ++i)
        if (auto clip = moment(machine->layers()[i], layers_[i].now).clip)
            for (auto& track : clip->tracks())
                if (track.drives == Drives::Parameter && idOf(track.part) == parameter.id) return true;
    return false;
}

// Runs after the layer's own step(), so its ways see the new value in the next frame, while layers
// further on see it in this one.
void Animator::setDriven(const Pose::Moment& moment) {
    if (!moment.clip) return;
    for (auto& track : moment.clip->tracks())
        if (track.drives == Drives::Parameter)
            if (int i = machine->findParameter(idOf(track.part)); i >= 0)
                values_[size_t(i)] = track.at(moment.time).x;
}

// ---- layers and states

int Animator::layerCount() { return prepare() ? int(layers_.size()) : 0; }
void Animator::setLayerWeight(int layer, float weight) {
    if (layer >= 0 && layer < layerCount()) layers_[size_t(layer)].weight = weight;
}

// A set of clips, where there is one, replaces the machine's own, so one machine can serve several
// figures. Look clips up through here and not in the state.
const Ref<MotionClip>& Animator::clipOf(const StateMachine::State& state) const {
    return clips ? clips->of(state.clip) : state.clip;
}

Pose::Moment Animator::moment(const StateMachine::Layer& plan, const Played& played) const {
    if (plan.states.empty()) return {};
    auto& clip = clipOf(plan.states[size_t(played.state)]);
    return {clip, clip ? clip->timeAt(played.part) : 0};
}

Animator::Playing Animator::state(int layer) {
    if (layer < 0 || layer >= layerCount() || machine->layers()[size_t(layer)].states.empty()) return {};
    auto& played = layers_[size_t(layer)].now;
    auto& state = machine->layers()[size_t(layer)].states[size_t(played.state)];
    auto& clip = clipOf(state);
    // In seconds at the state's speed: a clip of 2 seconds at speed -2 lasts 1. The animator's own
    // speed is left out.
    float length = clip && state.speed != 0 ? clip->length() / std::abs(state.speed) : 0;
    return {state.name, state.id, length, state.speed, played.part};
}

// Starts the first state found with that name, without a blend, and then stops looking, so one
// layer at most changes. A negative layer number searches them all.
void Animator::play(Name wanted, int only, float from) {
    for (int l = 0; l < layerCount(); ++l) {
        auto& states = machine->layers()[size_t(l)].states;
        for (size_t s = 0; s < states.size() && (only < 0 || l == only); ++s)
            if (states[s].id == wanted.id) return begin(layers_[size_t(l)], int(s), from, 0);
    }
}

// The state that was playing moves to before and plays on while it fades out. A blend of 0 makes
// advance() skip the fade, as 0 is not below 0.
void Animator::begin(Layer& layer, int state, float part, float blend) {
    layer.before = layer.now;
    layer.now = {state, part};
    layer.fade = 0;
    layer.fadeLength = blend;
    layer.fresh = true;
}

// ---- the frame

void Animator::advance(float seconds) {
    letGo();
    if (!prepare()) return;
    pose_->begin();
    pose_->rootMotion = rootMotion;
    for (size_t i = 0; i < layers_.size(); ++i) {
        auto& layer = layers_[i];
        auto& plan = machine->layers()[i];
        if (plan.states.empty()) continue;
        // The moments are taken afterwards, since step() may have changed the state.
        step(layer, plan, seconds * speed);
        auto now = moment(plan, layer.now), before = moment(plan, layer.before);
        bool fades = layer.fade < layer.fadeLength;
        // After 0.1 of a fade of 0.4 seconds the share handed over is 0.25; without a fade it is
        // 1.
        pose_->lay(now, layer.weight, fades ? &before : nullptr, fades ? layer.fade / layer.fadeLength : 1);
        setDriven(now);
    }
    pose_->apply();
    if (!goalPasses.empty()) reach();
    makeCalls();
}

// Bends the arms and turns the head on top of the applied pose. Goals are cleared first, then the
// passes set them for each layer, so a goal that no pass sets has no hold on the figure.
void Animator::reach() {
    for (auto& goal : goals_) goal = {};
    // The list is copied, so that a pass may add or remove passes while it runs.
    for (size_t i = 0; i < layers_.size(); ++i)
        for (auto passes = goalPasses; auto& pass : passes) pass(int(i));
    for (auto [hand, limb, elbow] : {std::tuple(leftHand, Limb::LeftHand, Limb::LeftElbow),
                                     std::tuple(rightHand, Limb::RightHand, Limb::RightElbow)}) {
        auto &to = goal(limb), &hint = goal(elbow);
        if (!hand) continue;
        auto* joint = hand.get();
        // Hand, forearm and upper arm, as far as there are parents, are saved before the bend so
        // that letGo() can put them back.
        for (int i = 0; i < 3 && joint; ++i, joint = joint->parent())
            reaching_.push_back({Ref(joint), joint->localRotation()});
        // Bending the arm turns the hand along with it. It goes back to its turn from before, or
        // towards the goal's by turnWeight.
        Quat turn = hand->rotation();
        Reach{to.at, to.weight, hint.at, hint.weight}.bend(*hand);
        hand->setRotation(slerp(turn, to.turn, to.turnWeight));
    }
    constexpr float NeckTurns = 80;  // degrees
    if (auto& look = goal(Limb::Look); head && look.weight > 0) {
        reaching_.push_back({head, head->localRotation()});
        // Limited against the head as the clip left it: a goal 120 degrees aside gives a turn of
        // 80, and a weight of 0.5 makes that 40.
        Quat turn = turnToward(head->rotation(), lookRotation(look.at - head->position()), NeckTurns);
        head->setRotation(slerp(head->rotation(), turn, look.weight));
    }
}

void Animator::step(Layer& layer, const StateMachine::Layer& plan, float seconds) {
    float from = layer.now.part;
    // A state just begun shows its starting moment for one frame; time moves it from the next one
    // on.
    if (!std::exchange(layer.fresh, false)) {
        move(layer.now, plan, seconds);
        move(layer.before, plan, seconds);
        // Speed may be negative and play backwards, but a fade still has to come to its end.
        layer.fade += std::abs(seconds);
        tell(layer, plan, from);
        auto& clip = clipOf(plan.states[size_t(layer.now.state)]);
        // Must stay ahead of leave(), which may put another state into now; from would then belong
        // to a different clip.
        if (rootMotion && clip) pose_->moveRoot(*clip, from, layer.now.part);
    } else
        tell(layer, plan, from - 1e-6f);  // with what stands at its very start
    // Ways from any state go first, and a single change is made per frame. The new state's own
    // ways wait for the next step.
    if (!leave(layer, plan.fromAny, true)) leave(layer, plan.states[size_t(layer.now.state)].ways, false);
}

void Animator::move(Played& played, const StateMachine::Layer& plan, float seconds) const {
    auto& state = plan.states[size_t(played.state)];
    auto& clip = clipOf(state);
    if (clip && clip->length() > 0)
        played.part += seconds * state.speed / clip->length();
    else
        played.part = 1;
}

// Clips need not move the arms: each frame starts from how they hang without a goal.
void Animator::letGo() {
    // A joint may have been destroyed since the last frame.
    for (auto& [joint, turn] : reaching_)
        if (joint) joint->setLocalRotation(turn);
    reaching_.clear();
}

// Notes the calls that lie on the way from one part of the clip to the present one.
void Animator::tell(const Layer& layer, const StateMachine::Layer& plan, float from) {
    auto& clip = clipOf(plan.states[size_t(layer.now.state)]);
    // A layer without weight stays silent: its events are skipped and not saved up.
    if (clip && layer.weight > 0) clip->eventsBetween(from, layer.now.part, due_);
}

bool Animator::leave(Layer& layer, const std::vector<StateMachine::Way>& ways, bool fromAny) {
    using Test = StateMachine::Condition::Test;
    auto isTrigger = [&](const StateMachine::Condition& c) {
        return machine->parameters()[size_t(c.parameter)].kind == StateMachine::Kind::Trigger;
    };
    auto holds = [&](const StateMachine::Condition& c) {
        float value = values_[size_t(c.parameter)];
        // The last case serves equal and unequal alike: value 2 against 3 is false, which matches
        // a test other than Equal and so holds.
        return c.test == Test::Above   ? value > c.value
               : c.test == Test::Below ? value < c.value
                                       : (value == c.value) == (c.test == Test::Equal);
    };
    for (auto& way : ways) {
        // The first way that fits wins. One without conditions opens by time alone, once part
        // reaches after.
        if (layer.now.part < way.after || !std::all_of(way.when.begin(), way.when.end(), holds)) continue;
        // A lasting condition must not begin its own state again in every frame.
        if (fromAny && way.to == layer.now.state && std::none_of(way.when.begin(), way.when.end(), isTrigger))
            continue;
        // A trigger is used up by the way that is taken; until then it stays set, also over
        // several frames.
        for (auto& c : way.when)
            if (isTrigger(c)) values_[size_t(c.parameter)] = 0;
        begin(layer, way.to, 0, way.blend);
        return true;
    }
    return false;
}

// An operation may end the animator or send it elsewhere: nothing here is looked at behind the calls.
void Animator::makeCalls() {
    if (due_.empty()) return;
    Ref<Animator> self(this);
    // Taken out of the member first, since a call may destroy this object or note new events. self
    // is asked before each call for the same reason.
    auto due = std::exchange(due_, {});
    for (auto& event : due)
        if (self) event.call(*object());
}

}
