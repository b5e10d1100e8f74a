/*
 * Plays one battle from loading to payout and sums it up in a line of JSON. Each turn of the loop
 * runs one frame of the game and then the current phase, a pointer to a method: load waits for the
 * battle to start, fight lets the gunner play until the result screen or a limit, and awaitPay
 * compares the screen with what was booked. A phase hands over by changing the pointer and stops
 * the loop by returning false, which it does through end. The tally collects the figures during
 * the fight, so the summary makes sense only after the run.
 */
#include "tools/drill/Drill.h"
#include "app/script/Seen.h"
#include "battle/hud/UIManager.h"
#include "battle/modes/ModeDunecrestManager.h"
#include "battle/results/UIEndGame.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/GameClient.h"
#include "battle/session/InfoExtensions.h"
#include "battle/session/PlayerManager.h"
#include "config/model/EnemyStats.h"
#include "engine/ui/Label.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"

namespace drill {

using namespace game;

namespace {

constexpr double Minute = 60;
constexpr int MostErrors = 500;  // beyond these it is the same in every frame

// Null stands for not shown yet as well as for any link missing on the way to the screen.
Ref<UIEndGame> resultScreen() {
    auto hub = ModeDunecrestManager::Instance()
                   ? ModeDunecrestManager::Instance()->object()->get<PlayerManager>()
                   : nullptr;
    auto screen = hub && hub->UIManager ? hub->UIManager->UIEndGame : nullptr;
    return screen && screen->isRunning() ? screen : nullptr;
}

// True also when the screen shows no such figure.
bool shows(const Ref<Label>& label, int amount) {
    // Only the digits are kept, so "+1,250" reads 1250. A text without digits reads 0.
    std::string digits;
    std::ranges::copy_if(label->text().view(), std::back_inserter(digits),
                         [](char c) { return c >= '0' && c <= '9'; });
    return !label->isRunning() || std::atoll(digits.c_str()) == amount;
}

std::string listOf(const std::set<std::string>& names) {
    std::string list;
    for (auto& name : names) list += (list.empty() ? "\"" : ",\"") + name + '"';
    return "[" + list + "]";
}

void tellWhatIsLeft() {
    if (auto mode = ModeDunecrestManager::Instance(); mode && mode->BotKilled)
        for (auto& [type, left] : mode->BotKilled)
            std::fprintf(stderr, "the quota wants %d more of type %d\n", left, type);
    if (auto bots = BotManager::Instance())
        for (auto& unit : bots->Bots) {
            // Only living units are listed: these are the ones that may still hold up the end of
            // the battle.
            if (!unit || !unit->isRunning() || unit->Dead || !unit->Stats()) continue;
            const Vec3 at = unit->object()->position();
            std::fprintf(stderr, "%s (type %d) stands at %.1f,%.1f,%.1f with %d health\n",
                         unit->object()->name().str().c_str(), unit->Stats()->Type, at.x, at.y, at.z,
                         unit->Health);
        }
    std::fputs(app::Seen().describe().c_str(), stderr);
}

}

Drill::Drill(const Options& options, Range& range) :
    options_(options), range_(range),
    log_((options.pictures.empty() ? range.folder() : options.pictures) / "log.txt", false),
    program_(range.startGame(options.battle, options.gear, options.step, options.pictures, options.sound)),
    start_(options.battle), gunner_(options.seed, options.idle) {
    program_.setScreen(options_.size);
    // Without measuring, costs_ stays empty, which is why each use of it is guarded.
    if (options_.measure) costs_.emplace(program_);
}

void Drill::run() {
    do program_.frame();
    while ((this->*phase_)());
}

// step names what the start still waits for, and an empty name means the battle is on. After a
// minute of real time the wait is given up as stuck.
bool Drill::load() {
    if (auto waitsFor = start_.step(); !waitsFor.empty()) {
        if (costs_) costs_->loading();
        if (world().realTime() < Minute) return true;
        Log::error("The drill waits in vain for " + waitsFor);
        return end("stuck");
    }
    if (costs_) program_.drawUnseen();  // the first picture warms up, while a window still shows the loading
    tally_->listen();
    // awaitPay compares the later balance with this one, so it must be read before anything is
    // won.
    balanceBefore_ = range_.booked().balance;
    nextPicture_ = options_.from > 0 ? options_.from : options_.every;
    // The clock starts here, which keeps loading out of the wall time.
    began_ = Clock::now();
    phase_ = &Drill::fight;
    return true;
}

// The tally goes first, so the limits below judge by this frame's figures. The result screen is
// looked for before those limits: a battle that ends in the very frame a limit is reached still
// counts as ended.
bool Drill::fight() {
    if (costs_) costs_->frame();
    tally_->step(gunner_.hasTarget());
    const double elapsed = tally_->elapsed;
    if (resultScreen()) {
        gunner_.letGo();
        resultShown_ = world().realTime();
        phase_ = &Drill::awaitPay;
        return true;
    }
    gunner_.step();
    if (elapsed >= nextPicture_) {
        char name[32];
        // The picture is named after the moment it was due and not the one it was taken: 30 gives
        // 0030.0, and the leading zeros keep the files in order of time.
        std::snprintf(name, sizeof name, "%06.1f",
                      std::exchange(nextPicture_, nextPicture_ + options_.every));
        picture(name);
    }
    if (costs_) costs_->begin();

    auto& player = *Config::PlayerData;
    const bool sitsItOut = options_.idle && (player.IsTutorialMode() || player.IsDunecrestTryWeaponMode());
    if (options_.until > 0 && elapsed >= options_.until) return end("stopped");
    // An idle player in these two modes passes by staying alive for five minutes, and the limits
    // for being stuck do not apply until then. end returns false, so the expression stops the run
    // once the time is up.
    if (sitsItOut && !InfoExtensions::IsDead()) return elapsed < 5 * Minute || end("survived");
    // Two minutes without an event, thirty in all, or a flood of errors.
    if (elapsed - tally_->lastEvent >= 2 * Minute || elapsed >= 30 * Minute || log_.errors() > MostErrors)
        return end("stuck");
    return true;
}

// The figures count up, and the report is on its way.
bool Drill::awaitPay() {
    auto screen = resultScreen();
    // Gives the screen 8 seconds of real time. If it vanishes sooner, the check goes ahead without
    // it and the battle counts as unpaid.
    if (screen && world().realTime() - resultShown_ < 8) return true;
    const bool won = Config::PlayerData->PvEWin;
    const auto booked = range_.booked();
    stars_ = won ? GameClient::Instance()->GetStar().first : 0;
    cash_ = booked.cash;
    exp_ = booked.exp;
    // The balance may have grown by more than the reward but not by less: from 100 with 50 booked,
    // it must be at least 150. The screen is tested first because the last two conditions read its
    // labels.
    paid_ = screen && booked.reported && booked.balance >= balanceBefore_ + booked.cash &&
            shows(screen->rewards[0], booked.cash) && shows(screen->rewards[1], booked.exp);
    return end(won ? "won" : "lost");
}

// Returns false whatever the result, so that a phase can finish with "return end(...)". The wall
// time is taken before the last picture, which therefore needs no correction.
bool Drill::end(const char* result) {
    result_ = result;
    wall_ = std::chrono::duration<double>(Clock::now() - began_).count();
    classes_ = tally_->classes();
    if (result_ == "stuck") tellWhatIsLeft();
    picture(result);
    return false;
}

// Drawing is no part of the battle's time.
void Drill::picture(const std::string& name) {
    if (options_.pictures.empty()) return;
    const auto before = Clock::now();
    program_.savePicture(name + ".png");
    // Moves the start later by the time spent drawing: a picture that takes 0.3 seconds takes 0.3
    // off the wall time.
    began_ += Clock::now() - before;
}

std::string Drill::line() {
    std::ostringstream out;
    out.precision(2);
    out << std::fixed << R"({"result":")" << result_ << R"(","seconds":)" << tally_->seconds;
    out << R"(,"longestWait":)" << tally_->longestWait << R"(,"longestLast":)" << tally_->longestLast
        << R"(,"last":")" << tally_->last << '"';
    out.precision(3);
    out << R"(,"wall":)" << wall_;
    for (auto [name, count] : {std::pair("rounds", tally_->rounds),
                               {"stars", stars_},
                               {"shots", tally_->shots},
                               {"hits", tally_->hits},
                               {"kills", tally_->kills},
                               {"damageTaken", tally_->damageTaken},
                               {"fullHealth", tally_->fullHealth},
                               {"leastHealth", tally_->leastHealth},
                               {"cash", cash_},
                               {"exp", exp_},
                               {"errors", log_.errors()}})
        out << ",\"" << name << "\":" << count;
    out << R"(,"harm":{)";
    for (const char* comma = ""; auto& [model, taken] : tally_->harm)
        out << std::exchange(comma, ",") << '"' << model << "\":" << taken;
    out << R"(},"units":)" << listOf(tally_->models) << R"(,"classes":)" << listOf(classes_);
    out << R"(,"paid":)" << (paid_ ? "true" : "false");
    // The two keys are left out when nothing was measured, so a reader of the line must not count
    // on them.
    if (costs_)
        out << R"(,"floors":)" << costs_->floors().median << R"(,"worstFloors":)" << costs_->floors().worst;
    out << "}";
    return out.str();
}

}
