/*
 * Builds a state machine from its outline in two passes. The first takes the lines from top to
 * bottom and stores parameters, layers and states, while the ways below `State` and `Any` are only
 * noted down. The second resolves those ways to indices, so a way may name a state or a parameter
 * that comes further down. Order still counts for layers: a state joins the layer begun last.
 * Mistakes in the content are gathered as problems and reading goes on.
 */
#include "engine/motion/StateMachine.h"
#include "engine/draw/FieldReader.h"

namespace engine {

// Compares ids, not text. If two parameters share a name, the first one is found.
int StateMachine::findParameter(Name name) const {
    for (size_t i = 0; i < parameters_.size(); ++i)
        if (parameters_[i].id == name.id) return int(i);
    return -1;
}

// Lives for one read only: it holds references to the caller's machine, problems and clip finder,
// and as a friend fills the machine's private lists directly.
class StateMachineReader {
public:
    StateMachineReader(StateMachine& machine, std::string_view file, Problems& problems,
                       const StateMachine::FindClip& findClip) :
        machine_(machine), file_(file), problems_(problems), findClip_(findClip) {}

    void read(const Outline& node) {
        // There is one layer from the start, so states need no `Layer` line above them and
        // `layers_.back()` is valid throughout.
        machine_.layers_.emplace_back();
        for (auto& line : node.nodes) readLine(line);
        for (auto& pending : ways_) readWay(pending);
    }

private:
    using Machine = StateMachine;
    struct Pending {  // a way may lead to a state further down
        const Outline* line;
        // An index rather than a pointer, since `layers_` may move in memory as later layers are
        // added.
        size_t layer;
        int state;  // -1: from any
    };

    void readLine(const Outline& line) {
        FieldReader in(line, file_, problems_);
        static constexpr std::pair<std::string_view, Machine::Kind> kinds[] = {
            {"Number", Machine::Kind::Number},
            {"Whole", Machine::Kind::Whole},
            {"Flag", Machine::Kind::Flag},
            {"Trigger", Machine::Kind::Trigger}};
        for (auto& [word, kind] : kinds)
            if (word == line.name) return readParameter(in, kind);
        if (line.name == "State")
            readState(line, in);
        else if (line.name == "Any")
            collect(line, -1);
        else if (line.name == "Layer")
            readLayer(in);
        else
            return in.problem("a state machine has no line " + line.name);
        in.finish();
    }

    void readParameter(FieldReader& in, Machine::Kind kind) {
        Machine::Parameter p{.kind = kind, .start = 0};
        p.name = name(in);
        p.id = idOf(p.name.view());
        bool on = false;
        if (kind == Machine::Kind::Flag && in.flag("start", on))
            p.start = on;
        else
            in.number("start", p.start);
        machine_.parameters_.push_back(p);
        in.finish();
    }

    void readLayer(FieldReader& in) {
        auto& layers = machine_.layers_;
        // A `Layer` line above the first state names the layer that is already there instead of
        // leaving an empty one before it. The same goes for two `Layer` lines in a row.
        if (!layers.back().states.empty()) layers.emplace_back();
        layers.back().name = name(in);
        in.number("weight", layers.back().weight);
    }

    void readState(const Outline& line, FieldReader& in) {
        Machine::State state;
        state.name = name(in);
        state.id = idOf(state.name.view());
        std::string clip;
        // An unknown clip is reported, but the state stays in the list without one, so ways that
        // lead to it still resolve.
        if (in.text("clip", clip) && !(state.clip = findClip_(clip))) in.problem("there is no clip " + clip);
        in.number("speed", state.speed);
        auto& states = machine_.layers_.back().states;
        states.push_back(std::move(state));
        collect(line, int(states.size()) - 1);
    }

    void collect(const Outline& line, int state) {
        // The outline's nodes are kept by address; they belong to the caller's `node`, which
        // outlasts the reader.
        for (auto& way : line.nodes) ways_.push_back({&way, machine_.layers_.size() - 1, state});
    }

    void readWay(const Pending& pending) {
        FieldReader in(*pending.line, file_, problems_);
        auto& layer = machine_.layers_[pending.layer];
        // -1 in `to` means not found yet, and in `after` that the way is open at any time.
        Machine::Way way{.to = -1, .after = -1, .blend = 0};
        std::string to, when;
        in.text("to", to);
        // Only the way's own layer is searched, so no way crosses into another layer. The loop
        // doesn't stop at a match: of two states with the same name, the last one wins.
        for (size_t i = 0; i < layer.states.size(); ++i)
            if (layer.states[i].name.view() == to) way.to = int(i);
        if (pending.line->name != "Go" || way.to < 0)
            return in.problem("this leads to no state of its layer: " + to);
        // A way without conditions would be open at once, so it waits for the end of the clip,
        // `after` = 1. The field read next can override either default.
        if (in.text("when", when))
            readConditions(in, when, way.when);
        else
            way.after = 1;
        in.number("after", way.after);
        in.number("blend", way.blend);
        in.finish();
        (pending.state < 0 ? layer.fromAny : layer.states[size_t(pending.state)].ways)
            .push_back(std::move(way));
    }

    // "Speed>0.1 Fire !IsDead": all of them must hold.
    void readConditions(FieldReader& in, std::string_view text, std::vector<Machine::Condition>& out) {
        using Test = Machine::Condition::Test;
        while (!text.empty()) {
            auto word = text.substr(0, text.find(' '));
            // The last word has no space behind it; `min` keeps the cut from going past the end of
            // the text.
            text.remove_prefix(std::min(word.size() + 1, text.size()));
            if (word.empty()) continue;
            bool no = word[0] == '!';
            // `no` counts as 0 or 1 here and below, which skips the leading `!`.
            size_t sign = word.find_first_of("<>=", no);
            auto name = word.substr(no, sign == word.npos ? sign : sign - no);
            // Without a sign the value is compared with 0: `Fire` holds when it differs from 0,
            // `!IsDead` when it equals 0.
            Machine::Condition c{machine_.findParameter(name), no ? Test::Equal : Test::Different, 0};
            bool understood = c.parameter >= 0;
            if (sign != word.npos) {
                // For `Speed>0.1` the name is `Speed`, the test `Above` and the value 0.1. With
                // `=`, a leading `!` turns `Equal` into `Different`.
                understood &= readNumbers(word.substr(sign + 1), &c.value, 1);
                c.test = word[sign] == '<'   ? Test::Below
                         : word[sign] == '>' ? Test::Above
                         : no                ? Test::Different
                                             : Test::Equal;
            }
            if (understood)
                out.push_back(c);
            else
                in.problem("the condition " + std::string(word) + " is not understood");
        }
    }

    Text name(FieldReader& in) {
        std::string name;
        if (!in.text("name", name)) in.problem("a name is missing");
        return name;
    }

    StateMachine& machine_;
    std::string_view file_;
    Problems& problems_;
    const StateMachine::FindClip& findClip_;
    std::vector<Pending> ways_;
};

// Returns a machine even if there were problems; whether it is fit for use shows only in
// `problems`.
Ref<StateMachine> StateMachine::read(const Outline& node, std::string_view file, Problems& problems,
                                     const FindClip& findClip) {
    auto machine = make<StateMachine>();
    StateMachineReader(*machine, file, problems, findClip).read(node);
    return machine;
}

}
