/*
 * Reads a play script into one flat list of commands and carries them out in order, a step at a
 * time. Each step calls the method of the command at next_: an empty answer moves on to the next
 * one, other text says what is being waited for, and waiting beyond the patience or a Fault fails
 * the play. Commands that take several steps keep their progress in stage_, begun_, from_ and by_;
 * stage_ and the clocks start afresh with each new command. The outcome goes into a report, with
 * the state of the screen if the play failed.
 */
#include "app/script/Play.h"
#include "app/Program.h"
#include "app/script/Seen.h"
#include "config/settings/ServiceSettings.h"
#include "core/Outline.h"
#include "engine/Log.h"
#include "engine/files/Files.h"
#include "engine/net/Http.h"
#include "engine/ui/Control.h"
#include <charconv>
#include <fstream>

namespace app {

using namespace engine;
using core::Fault;

// Each entry has the name, the least and the most words, the usage told in errors, and the method.
// Reading checks the number of words, so the methods may use as many as the least without asking.
// The short form of play is missing here because reading replaces it with the lines of the other
// file.
const Play::Verb Play::verbs[] = {
    {"play", 3, 3, "play FILE [if NAME]", &Play::playIf},
    {"press", 1, 2, "press NAME [SECONDS]", &Play::press},
    {"hover", 1, 1, "hover NAME", &Play::hover},
    {"drag", 2, 3, "drag NAME RIGHT,UP [SECONDS], or drag NAME to NAME", &Play::drag},
    {"type", 1, 1, "type \"TEXT\"", &Play::type},
    {"key", 1, 2, "key KEY [TIMES]", &Play::key},
    {"wait", 1, 1, "wait SECONDS", &Play::wait},
    {"expect", 1, 3, "expect [no] NAME|\"TEXT\" [on|off]", &Play::expect},
    {"count", 2, 2, "count NAME NUMBER", &Play::expectCount},
    {"lines", 1, 20, "lines NAME [\"TEXT\"...]", &Play::expectLines},
    {"picture", 1, 1, "picture FILE", &Play::picture},
    {"measure", 1, 1, "measure FRAMES", &Play::measure},
    {"rest", 3, 3, "rest SECONDS FRAMES SCREENS", &Play::rest},
    {"size", 2, 2, "size WIDTH HEIGHT", &Play::size},
    {"patience", 1, 1, "patience SECONDS", &Play::patience},
    {"server", 1, 4, "server OPERATION TROUBLE [VALUE] [TIMES], or server well", &Play::server},
    {"disk", 1, 1, "disk full|free", &Play::disk},
    {"damage", 2, 2, "damage FILE missing|empty|cut|flipped", &Play::damage},
    {"restart", 0, 0, "restart", &Play::restart},
    {"wander", 1, 2, "wander PRESSES [SEED]", &Play::wander},
    {"allow", 1, 1, "allow \"PART OF AN ERROR\"", &Play::allow},
    {"tell", 1, 1, "tell WORD", &Play::tell},
    {"await", 1, 1, "await WORD", &Play::await},
    {"hub", 1, 1, "hub joined|lost", &Play::hub},
    {"lobby", 1, 2, "lobby open, or lobby join \"NAME\"", &Play::lobby},
    {"battle", 1, 1, "battle NAME, as the first line", &Play::battle},
    {"hold", 1, 1, "hold KEY|NAME", &Play::hold},
    {"release", 1, 1, "release KEY|NAME", &Play::release},
    {"look", 1, 2, "look RIGHT,UP [SECONDS]", &Play::look},
    {"aim", 1, 1, "aim NAME", &Play::aim},
    {"gunner", 1, 1, "gunner on|idle|off", &Play::gunner},
};

// The whole text must be a number: "1.5" is one, while "2s" and an empty text are refused.
double Play::number(std::string_view text) {
    double value = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size())
        throw Fault("\"" + std::string(text) + "\" is no number");
    return value;
}

// "10,-5" is 10 to the right and 5 down. A second comma ends up in the second number, which is
// then refused.
Vec2 Play::way(std::string_view text) {
    const size_t comma = text.find(',');
    if (comma == text.npos) throw Fault("a way is RIGHT,UP");
    return {number(text.substr(0, comma)), number(text.substr(comma + 1))};
}

// Capital and small letters count as the same. No match is no error here, since hold and release
// then take the word for something on the screen.
std::optional<Key> Play::keyNamed(std::string_view name) {
    auto small = [](char letter) { return std::tolower(letter); };
    for (auto [known, value] : KeyNames.members())
        if (std::ranges::equal(known, name, {}, small, small)) return Key(value);
    return std::nullopt;
}

// ---- reading

std::string Play::Command::text() const {
    std::string line = verb->name;
    for (auto& word : words) line += word.quoted ? " \"" + word.text + "\"" : " " + word.text;
    return line;
}

std::string Play::Command::place() const { return file + ":" + std::to_string(line) + ": " + text(); }

Play::Play(const std::filesystem::path& script, size_t firstCommand, Program& program) :
    program_(program), script_(script), log_(program.pictures() / "log.txt", firstCommand > 0),
    next_(firstCommand) {
    // After a restart the whole script is read again, too, because firstCommand counts from its
    // beginning.
    read(script);
    if (firstCommand == 0 && !commands_.empty() && commands_[0].verb->run == &Play::battle)
        prepareBattle(commands_[0].words[0].text);
    // What was allowed before a restart still is, and the patience stays.
    for (size_t i = 0; i < std::min(firstCommand, commands_.size()); ++i)
        if (auto run = commands_[i].verb->run; run == &Play::allow || run == &Play::patience)
            (this->*run)(commands_[i]);
}

// Says how many lines there were.
size_t Play::readOther(const std::filesystem::path& script, const Command& c, int depth) {
    // A script that plays itself would be read without end, so the nesting is limited.
    if (depth == 8) throw Fault(c.file + " plays itself");
    size_t before = commands_.size();
    // The name is relative to the folder of the script that holds the line.
    read(script.parent_path() / std::string(c.words[0].text), depth + 1);
    // This includes the commands of files that the other one plays in turn.
    return commands_.size() - before;
}

// Problems are gathered over the whole file, but the Fault tells only the first. A file that is
// played from here throws its own at once.
void Play::read(const std::filesystem::path& script, int depth) {
    auto bytes = readFile(script);
    if (!bytes) throw Fault("the play script " + script.string() + " cannot be read");
    core::Problems problems;
    std::string name = script.filename().string();
    auto lines = core::parseOutline({reinterpret_cast<char*>(bytes->data()), bytes->size()}, name, problems);
    for (auto& line : lines) {
        Command c{name, line.line, nullptr, {}};
        // The outline splits words at an equals sign, so they are put together again: key a with
        // value b becomes the word a=b, and a key whose value is "true" becomes the key alone.
        for (auto& f : line.fields)
            c.words.push_back({f.key.empty() || f.quoted ? f.value
                               : f.value == "true"       ? f.key
                                                         : f.key + "=" + f.value,
                               f.quoted});
        // Without a condition the other file's commands simply take the place of this line, which
        // leaves no command of its own.
        if (line.name == "play" && c.words.size() == 1) {
            readOther(script, c, depth);
            continue;
        }
        // It counts only while there are no commands yet, since the scene has to be known before
        // the first of them is played.
        if (line.name == "scene" && c.words.size() == 1 && commands_.empty()) {
            scene_ = c.words[0].text;
            continue;
        }
        for (auto& verb : verbs)
            if (line.name == verb.name) c.verb = &verb;
        if (!c.verb)
            problems.add(name, line.line,
                         line.name == "scene" ? "scene NAME stands first"
                                              : "there is no command " + line.name);
        else if (c.words.size() < c.verb->least || c.words.size() > c.verb->most)
            problems.add(name, line.line, std::string("needs ") + c.verb->usage);
        else {
            // An index is kept because reading the other file makes the vector grow, which can
            // move its elements. The right side of the assignment below is worked out first, so
            // the left side finds the command where it lies by then.
            size_t at = commands_.size();
            commands_.push_back(std::move(c));
            if (line.name == "play") commands_[at].lines = readOther(script, commands_[at], depth);
        }
    }
    if (!problems.empty()) throw Fault(problems.lines()[0]);
}

// ---- playing

double Play::elapsed() const { return World::get().realTime() - begun_; }

void Play::step() {
    if (isOver()) return;
    // This comes before the command, so a logged error fails the play even if the line would have
    // succeeded.
    if (log_.errors()) return fail("the game logged an error: " + log_.firstError());
    auto& command = commands_[next_];
    std::string waitsFor;
    try {
        // The gunner acts alongside whatever command is current, and a Fault from it fails the
        // play just as one from the command does.
        if (gunner_) gunner_->step();
        waitsFor = (this->*command.verb->run)(command);
    } catch (const Fault& fault) {
        return fail(fault.what());
    }
    // Frames without a clock outrun the server: its answers get their time as well.
    std::chrono::duration<double> passed = std::chrono::steady_clock::now() - begunAt_;
    if (!waitsFor.empty()) {
        if (command.verb->run == &Play::wait) return;  // never in vain
        // No `patience` can stand before the start of a battle, which loads a whole map.
        const double patience = battle_ && next_ == 0 ? 120 : patience_;
        // Both clocks must have run out. With a patience of 10, frames that cover 30 seconds of
        // the game in 2 real seconds do not fail yet.
        if (elapsed() > patience && passed.count() > patience) fail(waitsFor);
        return;
    }
    // This happens only after success, so that fail still finds the command to blame at next_.
    ++next_;
    stage_ = 0;
    // No target is expected here, so the first sighting counts as movement and stillTarget has to
    // see the place twice. Even the corner 0,0 is 1.4 away, which is more than the 1 allowed.
    last_ = Vec2(-1);
    begun_ = World::get().realTime();
    begunAt_ = std::chrono::steady_clock::now();
    if (isOver()) report("played to its end");
}

// A script that was cut short has not passed, and neither has a game that closes with an error.
void Play::end(bool isRestart) {
    // The failure has been reported already, and a second report would overwrite it.
    if (failed_) return;
    if (log_.errors())
        tellFailure("the game logged an error while it closed: " + log_.firstError() + "\n");
    else if (!isOver() && !isRestart)
        tellFailure(commands_[next_].place() + "\nthe game ended before the script\n");
}

void Play::fail(const std::string& why) {
    auto& c = commands_[next_];
    std::string there = Seen().describe();
    if (c.verb->run == &Play::wander) there += "pressed:" + wander_.trail + "\n";
    guarded("picture", [&] { program_.savePicture("failed.png"); });
    tellFailure(c.place() + "\n" + why + "\n" + there);
}

void Play::tellFailure(const std::string& text) {
    // From here on end keeps quiet, so the first cause stays in the report.
    failed_ = true;
    std::fprintf(stderr, "%s", text.c_str());
    report("failed\n" + text);
}

void Play::report(const std::string& result) {
    // The real time and the game's time are told side by side because they can differ widely when
    // frames are drawn without a clock.
    std::chrono::duration<double> took = std::chrono::steady_clock::now() - start_;
    char figures[100];
    std::snprintf(figures, sizeof figures, "%llu frames in %.1f s, %.1f s of the game",
                  static_cast<unsigned long long>(World::get().frameCount()), took.count(),
                  World::get().time());
    std::string text = script_.filename().string() + ": " + result + "\n" + figures + "\n";
    for (auto& picture : pictures_) text += picture + "\n";
    for (auto& screen : screens_) text += "was at " + screen + "\n";
    guarded("report", [&] { writeFile(program_.pictures() / "report.txt", text); });
}

// ---- commands

std::string Play::playIf(const Command& c) {
    if (c.words[1].text != "if") throw Fault(std::string("needs ") + c.verb->usage);
    auto& name = c.words[2];
    // It looks just once and does not wait, so a thing that has yet to appear counts as absent.
    bool isThere = name.quoted ? Seen().findText(name.text) : Seen().find(name.text);
    // Skips the other file's commands, which follow this one. With this command at 4 and three
    // lines in the file, next_ becomes 7, and step moves it on to 8.
    if (!isThere) next_ += c.lines;
    return "";
}

// Finds the point at which a thing can be touched. If missing is empty, the point is good;
// otherwise it tells the reason and the point means nothing.
Play::Target Play::target(const Word& word) const {
    Seen seen;
    auto* thing = word.quoted ? seen.findText(word.text) : seen.find(word.text);
    if (!thing)
        return {{}, (word.quoted ? "the text \"" + word.text + "\"" : word.text) + " is not on the screen"};
    // A text or picture within a button stands for the whole button, which must be usable.
    auto control = thing->object->getAbove<Control>();
    if (control && !control->canBeUsed()) return {{}, word.text + " cannot be used"};
    Vec2 at = thing->area.middle();
    auto under = Ui::current()->under(at);
    auto* top = control ? control->object() : thing->object;
    // A touch there must land within the control, or on something that the thing itself belongs
    // to. Anything else lies in front and would take the touch.
    if (!under || !(under->isBelow(top) || thing->object->isBelow(under.get())))
        return {{},
                word.text + " is covered by " +
                    (under ? under->name().str() : "nothing that can be touched")};
    return {at, ""};
}

// Compares the place with the one from the call before. A button that slides from 100 to 104
// between two calls is still moving, while a shift of up to 1 is let pass.
Play::Target Play::stillTarget(const Word& word) {
    auto found = target(word);
    if (found.missing.empty() && glm::distance(std::exchange(last_, found.at), found.at) > 1)
        found.missing = word.text + " is moving";
    return found;
}

static Ref<Control> controlUnder(Vec2 at) {
    auto under = Ui::current()->under(at);
    return under ? under->getAbove<Control>() : nullptr;
}

// Waits for a still target, puts the pointer down, keeps it there for some steps and lifts it at
// the same place. If the control has moved away meanwhile, it starts over.
std::string Play::press(const Command& c) {
    auto& input = Input::get();
    if (stage_ == 0) {
        auto [at, missing] = stillTarget(c.words[0]);
        if (!missing.empty()) return missing;
        // Waiting here keeps two lines that press the same place from being taken for one repeated
        // press.
        if (Ui::current()->pointers().isRepeat(at, World::get().realTime()))
            return "a moment after the last press";
        from_ = at;
        input.pointerMove(at);
        input.pointerDown(at);
        // The length counts from the touch, without the time spent waiting for the target.
        begun_ = World::get().realTime();
    }
    double length = c.words.size() > 1 ? number(c.words[1].text) : 0;
    // The pointer goes down in the first call and up in the third at the earliest, so the game
    // sees it held even if no length is given.
    if (++stage_ < 3 || elapsed() < length) return "the press to last long enough";
    // A menu that lays itself out anew takes the button away from under the pointer.
    auto [at, missing] = target(c.words[0]);
    // A target that is gone altogether is no reason to press again: the press may well have closed
    // its menu. Only one that is still there, but under another control than the one pressed, has
    // slipped away.
    const bool hasLeft = missing.empty() && controlUnder(at) != controlUnder(from_);
    // The pointer is lifted in either case, or the next attempt would begin with it still down.
    input.pointerUp(from_);
    if (!hasLeft) return "";
    stage_ = 0;
    return c.words[0].text + " is moving";
}

std::string Play::hover(const Command& c) {
    auto [at, missing] = target(c.words[0]);
    if (missing.empty()) Input::get().pointerMove(at);
    return missing;
}

std::string Play::drag(const Command& c) {
    auto& input = Input::get();
    // The third word is a length only in the form with a way; after "to" it is the name of the
    // goal.
    double length = c.words.size() > 2 && c.words[1].text != "to" ? number(c.words[2].text) : 0.3;
    if (stage_ == 0) {
        auto [at, missing] = stillTarget(c.words[0]);
        if (!missing.empty()) return missing;
        from_ = at;
        if (c.words[1].text == "to") {
            auto [to, notThere] = target(c.words.at(2));
            if (!notThere.empty()) return notThere;
            by_ = to - at;
        } else
            by_ = way(c.words[1].text) * Ui::current()->scale();
        input.pointerMove(at);
        input.pointerDown(at);
        begun_ = World::get().realTime();
        stage_ = 1;
        return "the drag";
    }
    // The share of the way covered so far, at most 1. In the usual 0.3 seconds, a drag of 90
    // stands at 30 after 0.1 seconds.
    float part = float(std::min(elapsed() / length, 1.));
    input.pointerMove(from_ + by_ * part);
    if (part < 1) return "the drag";
    // The move above has already brought the pointer to the very end, so it is let go where the
    // drag leads.
    input.pointerUp(from_ + by_);
    return "";
}

std::string Play::type(const Command& c) {
    Input::get().type(c.words[0].text);
    return "";
}

std::string Play::key(const Command& c) {
    auto found = keyNamed(c.words[0].text);
    // Waiting would not help against a wrong name, so this fails at once.
    if (!found) throw Fault("there is no key " + c.words[0].text);
    double times = c.words.size() > 1 ? number(c.words[1].text) : 1;
    for (int i = 0; i < times; ++i) Input::get().press(*found);
    return "";
}

std::string Play::wait(const Command& c) {
    return elapsed() < number(c.words[0].text) ? "the time to pass" : "";
}

std::string Play::expect(const Command& c) {
    // Only an unquoted "no" with something after it negates. Alone, it is the name of a thing, and
    // in quotes it is a text.
    bool absent = c.words.size() > 1 && !c.words[0].quoted && c.words[0].text == "no";
    // As an index, absent is 0 or 1 and so steps over the "no".
    auto& what = c.words[absent];
    Seen seen;
    auto* thing = what.quoted ? seen.findText(what.text) : seen.find(what.text);
    std::string name = what.quoted ? "the text \"" + what.text + "\"" : what.text;
    // The two differ when the thing is there but should not be, or is not there but should be.
    if (!thing != absent) return name + (absent ? " is still on the screen" : " is not on the screen");
    if (absent || c.words.size() < 2) return "";
    bool on = c.words[1].text == "on";
    if (!on && c.words[1].text != "off") throw Fault(std::string("needs ") + c.verb->usage);
    auto control = thing->object->getAbove<Control>();
    if (!control) throw Fault(name + " is nothing to be used");
    return control->canBeUsed() == on ? "" : name + (on ? " cannot be used" : " can be used");
}

std::string Play::expectCount(const Command& c) {
    int found = 0;
    std::function<void(SceneObject&)> look = [&](SceneObject& object) {
        // What lies within an inactive object is not counted either.
        if (!object.isActive()) return;
        found += object.name() == Text(c.words[0].text);
        for (auto& child : object.children())
            if (child) look(*child);
    };
    for (auto& root : World::get().roots())
        if (root) look(*root);
    return found == number(c.words[1].text) ? ""
                                            : "there are " + std::to_string(found) + " of " + c.words[0].text;
}

// Both lists are written out in the same way and compared whole, so number, order and wording must
// all agree. With no texts given, there must be none.
std::string Play::expectLines(const Command& c) {
    std::string wanted, there;
    for (size_t i = 1; i < c.words.size(); ++i) wanted += " \"" + c.words[i].text + "\"";
    for (auto& text : Seen().textsOf(c.words[0].text)) there += " \"" + text + "\"";
    return there == wanted ? "" : "the lines are:" + there;
}

std::string Play::picture(const Command& c) {
    program_.savePicture(c.words[0].text);
    pictures_.push_back(c.words[0].text);
    return "";
}

std::string Play::size(const Command& c) {
    if (stage_++ == 0) program_.setScreen({int(number(c.words[0].text)), int(number(c.words[1].text))});
    // The size is set in the first call and the line ends in the third, which leaves the game two
    // steps to lay itself out anew.
    return stage_ > 2 ? "" : "the new size to show";
}

// The constructor also calls this and allow for lines before a restart, so neither may depend on
// stage_ or next_.
std::string Play::patience(const Command& c) {
    patience_ = number(c.words[0].text);
    return "";
}

// ---- what goes wrong around the game

// Makes the server misbehave, or prepares an account.
void Play::tellServer(const std::string& order) {
    auto answer = Http::send(
        {.address = game::ServiceSettings::get().address + "control?" + order, .method = WebRequest::Post});
    if (answer.isGood()) return;
    constexpr int Unknown = 404;
    throw Fault(answer.status == Unknown
                    ? "this line needs a server that was started with --control: docs/play-scripts.md"
                    : "the server refuses: " + (answer.isAnswered() ? answer.body : answer.error));
}

std::string Play::server(const Command& c) {
    std::string order;
    static constexpr const char* names[] = {"operation", "trouble", "value", "times"};
    // "well" sends an empty order. Otherwise the words become operation=A&trouble=B& and so on;
    // the table of verbs admits at most four, as many as there are names.
    for (size_t i = 0; c.words[0].text != "well" && i < c.words.size(); ++i)
        order += std::string(names[i]) + "=" + escapedForAddress(c.words[i].text) + "&";
    tellServer(order);
    return "";
}

std::string Play::disk(const Command& c) {
    pretendDiskIsFull(c.words[0].text == "full");
    return "";
}

std::string Play::damage(const Command& c) {
    auto file = Folders::writable() / c.words[0].text;
    auto& how = c.words[1].text;
    if (!std::filesystem::exists(file)) throw Fault("there is no " + file.string());
    // Battles link the build's own packages into his folder: these stay whole.
    if (std::filesystem::is_symlink(file)) {
        // The link's goal must be found before the link is removed. The copy then takes its place,
        // and the changes below reach only the copy.
        auto whole = std::filesystem::canonical(file);
        std::filesystem::remove(file);
        std::filesystem::copy_file(whole, file);
    }
    auto size = std::filesystem::file_size(file);
    if (how == "missing")
        std::filesystem::remove(file);
    else if (how == "empty" || how == "cut")
        std::filesystem::resize_file(file, how == "cut" ? size / 2 : 0);
    else if (how == "flipped") {
        // Opening for both reading and writing keeps the contents, which writing alone would wipe.
        std::fstream bytes(file, std::ios::in | std::ios::out | std::ios::binary);
        const auto at = std::streamoff(size / 4);  // of a small one, the checksum takes the second half
        bytes.seekg(at);
        // Changes the lowest bit, so the byte is sure to differ while the size stays the same. In
        // a file of 400 bytes it is the one at 100.
        char byte = char(bytes.get() ^ 1);
        // Reading has moved on by one byte, so the place is set again to overwrite the same one.
        bytes.seekp(at);
        bytes.put(byte);
    } else
        throw Fault("a file can be missing, empty, cut or flipped");
    return "";
}

std::string Play::allow(const Command& c) {
    log_.allow(c.words[0].text);
    return "";
}

std::string Play::restart(const Command&) {
    // Goes on with the line after this one, as repeating this line would restart without end.
    program_.restart(next_ + 1);
    return "";
}

}
