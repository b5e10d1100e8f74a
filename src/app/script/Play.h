#pragma once
#include "app/script/BattleStart.h"
#include "app/script/Gunner.h"
#include "app/script/PlayLog.h"
#include "app/script/Seen.h"
#include "core/Random.h"
#include "engine/math/Vector.h"
#include <chrono>
#include <filesystem>
#include <string>
#include <vector>

namespace app {

class Program;

// Plays the game by a script, as a player would: through the pointer and the keyboard, and by what shows on
// the screen. docs/play-scripts.md tells what a script can say. It ends the program; its report lies beside
// the pictures.
class Play {
public:
    // Throws core::Fault when the script cannot be read.
    Play(const std::filesystem::path& script, size_t firstCommand, Program& program);

    const std::string& scene() const { return scene_; }  // to begin with; empty: the game's first

    void step();               // after each frame
    void end(bool isRestart);  // once the game has closed
    bool isOver() const { return next_ == commands_.size() || failed_; }
    bool hasFailed() const { return failed_; }

private:
    struct Word {
        std::string text;
        bool quoted;
    };
    struct Verb;
    struct Command {
        std::string file;
        int line;
        const Verb* verb;
        std::vector<Word> words;
        size_t lines = 0;  // behind it that belong to another script, for playIf
        std::string text() const;
        std::string place() const;  // FILE:LINE: TEXT
    };
    struct Verb {
        const char* name;
        size_t least, most;  // words behind it
        const char* usage;
        std::string (Play::*run)(const Command&);
    };
    static const Verb verbs[];

    void read(const std::filesystem::path& script, int depth = 0);
    size_t readOther(const std::filesystem::path& script, const Command& c, int depth);
    void fail(const std::string& why);
    void tellFailure(const std::string& text);
    void report(const std::string& result);

    // Each is tried once a frame until it has nothing left to wait for; then it gives the empty text.
    std::string playIf(const Command& c);
    std::string press(const Command& c);
    std::string hover(const Command& c);
    std::string drag(const Command& c);
    std::string type(const Command& c);
    std::string key(const Command& c);
    std::string wait(const Command& c);
    std::string expect(const Command& c);
    std::string expectCount(const Command& c);
    std::string expectLines(const Command& c);
    std::string picture(const Command& c);
    std::string measure(const Command& c);
    std::string rest(const Command& c);
    std::string size(const Command& c);
    std::string patience(const Command& c);
    std::string server(const Command& c);
    std::string disk(const Command& c);
    std::string damage(const Command& c);
    std::string restart(const Command& c);
    std::string allow(const Command& c);
    std::string wander(const Command& c);
    const Seen::Thing& choose(const std::vector<Seen::Thing>& controls);
    // In Play.Together.cpp.
    std::string tell(const Command& c);
    std::string await(const Command& c);
    std::string hub(const Command& c);
    std::string lobby(const Command& c);
    // In Play.Battle.cpp.
    std::string battle(const Command& c);
    std::string hold(const Command& c);
    std::string release(const Command& c);
    std::string look(const Command& c);
    std::string aim(const Command& c);
    std::string gunner(const Command& c);
    void prepareBattle(const std::string& name);
    static void tellServer(const std::string& order);

    static double number(std::string_view text);
    static engine::Vec2 way(std::string_view text);  // RIGHT,UP
    static std::optional<engine::Key> keyNamed(std::string_view name);

    struct Target {
        engine::Vec2 at{0};
        std::string missing;  // why it cannot be pressed
    };
    Target target(const Word& word) const;
    Target stillTarget(const Word& word);  // that is not just sliding in
    double elapsed() const;                // game-independent seconds since the command began

    Program& program_;
    std::filesystem::path script_;
    PlayLog log_;
    std::string scene_;
    std::vector<Command> commands_;
    size_t next_ = 0;
    bool failed_ = false;

    // of the present command
    int stage_ = 0;
    double begun_ = 0;
    std::chrono::steady_clock::time_point begunAt_ = std::chrono::steady_clock::now();
    engine::Vec2 from_{0}, by_{0}, last_{-1};

    struct Wandering {
        core::Random chance{1};
        int presses = 0;
        int stepsHome = -1;  // taken on the way back to the main menu; -1: not on that way
        int stepsInBattle = 0;
        bool isPressing = false;
        std::string trail;
    } wander_;
    std::map<std::string, int> timesPressed_;  // while wandering; SCREEN/NAME
    std::set<std::string> screens_;            // where it has been

    std::optional<BattleStart> battle_;
    std::optional<Gunner> gunner_;
    std::map<std::string, std::pair<int, engine::Vec2>> fingers_;  // that hold widgets: id and place
    double patience_ = 10;                                         // seconds
    std::vector<std::string> pictures_;
    struct {
        double mark, frames;  // processor time: at the end of the last frame, and of all that were measured
    } costs_{};
    struct {
        double stepBefore, since, screens;
    } rest_{};
    std::chrono::steady_clock::time_point start_ = std::chrono::steady_clock::now();
};

}
