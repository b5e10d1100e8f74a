#include "app/Program.h"
#include "app/script/BattleStart.h"
#include "app/script/Play.h"
#include "config/settings/ServiceSettings.h"
#include "engine/Log.h"
#include "engine/draw/Display.h"
#include "engine/draw/Quality.h"
#include "engine/files/Files.h"
#include "engine/math/Chance.h"
#include "engine/net/Http.h"
#include "engine/thread/Future.h"
#include "engine/thread/GameLock.h"
#include "engine/thread/Workers.h"
#include "engine/view/Scenery.h"
#include "net/api/ServerCall.h"
#include "state/Config.h"
#include "text/Phrase.h"
#include <SDL.h>

namespace app {

using namespace engine;

// In a hurry the date follows the frames, or every battle would take seconds. Workers read it, too.
static std::atomic<int64_t> frameClock;

Program::Program(const Options& options) :
    options_(options), preferences_(Folders::writable() / "preferences.txt"),
    assets_(Folders::shipped() / "built-in.package"), looks_(Folders::shipped(), problems_),
    ui_(looks_.fonts, looks_.styles), standIns_(Folders::writable()),
    localisation_(Folders::shipped() / "texts", standIns_.phone.language, problems_) {
    Log::setErrorFile(Folders::writable() / "errors.txt");
    setSeed(options_.seed);
    world_.unloaded.push_back([this](Text scene) {
        restartChance();
        // The hub's answers come when they like, so the menus take a frame more or less.
        if (options_.inStep && scene == BattleStart::FirstScene) world_.skipToNext(20);
    });
    if (options_.fast) {
        // Never backwards for a second game in this process: the server knows a battle by its start time.
        frameClock = std::max(frameClock.load(), DateTime::utcNow().ticks());
        DateTime::setClock([] { return DateTime::of(frameClock, DateTime::Utc); });
    }
    Scenery::get().models = &looks_.models;
    Scenery::get().effects = &looks_.effects;
    if (auto settings = Folders::shipped() / "service.txt"; std::filesystem::exists(settings))
        game::ServiceSettings::read(settings);
    game::Config::UseMirrorsOf(game::ServiceSettings::get().address);
    game::setTranslator([this](const core::Text& term) { return localisation_.translate(term); });
    standIns_.phone.programName = "Stonepike";
    standIns_.phone.version = game::Config::Version;
    standIns_.store.sheet = resources().load<SceneObject>("StoreSheet");
    standIns_.adverts.panel = resources().load<SceneObject>("AdvertPanel");

    if (!options_.sound.empty()) speaker_ = std::make_unique<Speaker>(options_.sound);
    if (!options_.headless) {
        openScreen(true);
        try {
            if (!speaker_) speaker_ = std::make_unique<Speaker>();
        } catch (const Fault& fault) {
            Log::warning(fault.what());
        }
    }
    if (!options_.script.empty())
        play_ = std::make_unique<Play>(options_.script, options_.firstCommand, *this);
    for (auto& line : problems_.lines()) Log::error(line);
}

Program::~Program() {
    GameLock::Hold hold;
    close();
    game::setTranslator(nullptr);
    if (options_.fast) DateTime::setClock(nullptr);
    Log::setErrorFile("");
}

void Program::openScreen(bool window) {
    screen_ = std::make_unique<Screen>(Device::Settings{.title = "Stonepike",
                                                        .width = window ? 1600 : int(ui_.screen().x),
                                                        .height = window ? 900 : int(ui_.screen().y),
                                                        .window = window},
                                       looks_.fonts);
    standIns_.phone.graphicsName = screen_->graphicsName();
    standIns_.phone.hasTouchScreen = SDL_GetNumTouchDevices() > 0;
    if (window) beginWithQuality();
}

// What the player has chosen holds from the first picture on. Before that the memory decides once the
// configuration is there; but without graphics hardware it says nothing, and only the lowest runs smoothly.
void Program::beginWithQuality() {
    int chosen = preferences_.whole("graphic", -1);
    if (chosen >= 0)
        display().qualityLevel = chosen;
    else if (Quality::isDrawnByProcessor(screen_->graphicsName()))
        game::Config::SetQualityLevel(0);
}

void Program::fitTo(glm::ivec2 size) {
    ui_.setScreen(size);
    Scenery::get().screen = size;
    standIns_.phone.setScreen(size.x, size.y);
}

void Program::setScreen(glm::ivec2 size) {
    if (!options_.headless) return;
    fitTo(size);
    if (screen_) screen_->setSize(size);
}

void Program::savePicture(const std::string& file) {
    if (!screen_) openScreen(false);
    screen_->savePicture(options_.pictures / file);
}

void Program::drawUnseen() {
    if (!screen_) openScreen(false);
    screen_->draw();
    screen_->show();
}

// ---- the main loop

std::string Program::firstScene() const {
    if (!options_.scene.empty()) return options_.scene;
    return play_ && !play_->scene().empty() ? play_->scene() : "scene_Start";
}

void Program::begin() {
    // Everything that the whole run shares.
    if (auto shared = resources().load<SceneObject>("Services"))
        instantiate(shared)->setSurvivesSceneChange(true);
    assets_.loadScene(firstScene());
    lastFrame_ = Clock::now();
}

int Program::run() {
    GameLock::Hold hold;
    game::api::mainThread = std::this_thread::get_id();
    begin();
    while (!standIns_.phone.quits && !restartsAt_ && !(play_ && play_->isOver())) {
        wait();  // first, so that the frame gets all that has come before it
        if (screen_ && !options_.headless) {
            if (!screen_->readEvents()) break;
            fitTo(screen_->size());
        }
        if (screen_ && screen_->isHidden() && !standIns_.phone.runsInBackground) {
            Workers::sleep(0.1);
            auto now = Clock::now();
            world_.addRealTime(std::chrono::duration<double>(now - std::exchange(lastFrame_, now)).count());
            continue;
        }
        runFrame();
    }
    game::api::mainThread = {};
    close();
    if (!play_) return 0;
    play_->end(restartsAt_.has_value());
    if (play_->hasFailed()) restartsAt_.reset();
    return play_->hasFailed();
}

// Objects go first: their last hooks may still use everything else.
void Program::close() {
    if (std::exchange(isClosed_, true)) return;
    world_.tellApplication([](Component& c) { c.onQuit(); });
    Workers::finish();
    while (!world_.roots().empty()) world_.destroyNow(world_.roots().back());
}

void Program::frame() {
    wait();
    runFrame();
}

void Program::runFrame() {
    auto now = Clock::now();
    double passed = std::chrono::duration<double>(now - std::exchange(lastFrame_, now)).count();
    if (options_.step > 0) passed = options_.step;
    frameClock += std::llround(passed * TimeSpan::Second);
    world_.runFrame(passed);
    if (speaker_) speaker_->pass(passed);
    if (play_) play_->step();
    if (screen_ && !options_.headless && !screen_->isHidden()) {
        screen_->draw();
        screen_->show();
        bool sleeps = SDL_IsScreenSaverEnabled();
        if (sleeps == standIns_.phone.keepsAwake) sleeps ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
    }
    GameLock::letOthersIn();
}

// Waits until the next frame is due. Workers run meanwhile. Even in a hurry, no more time passes in the game
// than outside while a server is at work: its answers would always come too late.
void Program::wait() {
    if (options_.inStep) {
        Workers::waitUntilIdle(10);
        return;
    }
    if (options_.fast && !Http::isBusy() && !FutureBase::isBusy()) return;
    double length =
        options_.step > 0 ? options_.step : 1 / std::clamp(display().framesASecond(), 10.f, 500.f);
    auto due =
        lastFrame_ + std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(length));
    if (Clock::now() >= due) return;
    GameLock::Release turn;
    std::this_thread::sleep_until(due);
}

}
