/*
 * Checks the sound manager, the widgets that play through it and the sounds that the content
 * brings. The fixture gives a manager its sources and mixers by hand; tests then play sounds
 * through the static functions or by using widgets, and look at which source plays which clip.
 * Button sounds and music have sources of their own, so each can be checked without the other. The
 * last test packs the real content and uses the manager made from it.
 */
#include "services/SoundManager.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ContentPacker.h"
#include "engine/content/TextTemplates.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/thread/GameLock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "framework/packages/TMK_AssetBundleManager.h"
#include "services/SoundUI.h"
#include "tests/engine/ui/UiTest.h"

using namespace game;

namespace {

// One channel with 1000 samples a second, so clipOf(5) holds 5000 of them. They are not zero, so
// the clip is not mere silence.
Ref<SoundClip> clipOf(float seconds) {
    return make<SoundClip>(Samples{1000, 1, std::vector<int16_t>(size_t(seconds * 1000), 1000)});
}

class SoundManagerTest : public UiTest {
protected:
    GameLock::Hold hold;
    std::filesystem::path file = std::filesystem::temp_directory_path() / "sounds.txt";
    Preferences store{file};
    Ref<SoundManager> manager = w.create("Sounds")->add<SoundManager>();

    SoundManagerTest() {
        // The file stays in the temporary folder between runs; what an earlier test saved must not
        // set the volumes here.
        store.removeAll();
        // Takes the type from the member and puts the new part on the manager's own object. All
        // are in place before the first frame runs.
        auto add = [&]<class T>(Ref<T>& member) { member = manager->object()->add<T>(); };
        add(manager->soundBtnSource);
        add(manager->soundSource);
        add(manager->musicSource);
        add(manager->mixerMaster);
        add(manager->bulletLineMaster);
    }

    // A null clip is allowed and stands for a screen without music.
    static SoundDefine music(const Ref<SoundClip>& clip) {
        SoundDefine s;
        s.soundType = SoundType::BackgroundMusic;
        s.Clip = clip;
        s.Loop = true;
        return s;
    }
    // Whether a button sound was played since the last call.
    bool sounded() {
        bool playing = manager->soundBtnSource->isPlaying();
        manager->soundBtnSource->stop();
        return playing;
    }
    // The type and the clip are set only after the element has appeared on a visible screen, so
    // sounds meant for that moment do not play yet.
    template <class T> Ref<T> soundingWidget(SoundType type) {
        auto sound = widget<T>("Widget", {0, 0}, {200, 80})->object()->template add<SoundUIElement>();
        sound->Sound.soundType = type;
        sound->Sound.Clip = clipOf(5);
        return sound->object()->template get<T>();
    }
};

TEST_F(SoundManagerTest, VolumesBecomeDecibelsAndTheLowestAreSilent) {
    // Volumes outside 0 to 1 are held at the ends, and 0.02 is already silent. Half the volume
    // gives -15 decibels.
    for (auto [volume, decibels] :
         {std::pair(-1.f, -80.f), {0.f, -80.f}, {0.02f, -80.f}, {0.5f, -15.f}, {1.f, 0.f}, {2.f, 0.f}})
        EXPECT_FLOAT_EQ(SoundManager::GetMixerVolume(volume), decibels) << volume;
}

TEST_F(SoundManagerTest, WhatWasMutedStaysSoInTheNextRun) {
    constexpr const char* Levels[] = {"MusicVolume", "SoundVolume", "EnviromentVolume", "BattleMusicVolume"};
    // In spite of the names, 1 means muted. The keys are written before the first frame, in which
    // the manager takes them over.
    for (auto* key : {"musicEnable", "soundEnable", "enviromentEnable", "battlemusicEnable"})
        preferences().setWhole(key, 1);
    frame();
    for (auto* level : Levels) EXPECT_EQ(manager->mixerMaster->level(level), -80) << level;
}

TEST_F(SoundManagerTest, SilentEffectsLeaveButtonsTheirVolume) {
    manager->SetVolumeSound(0);
    EXPECT_EQ(manager->mixerMaster->level("SoundVolume"), -80);
    EXPECT_EQ(manager->bulletLineMaster->level("SoundVolume"), -80);
    // Buttons have a volume of their own on their source, apart from the level for effects.
    EXPECT_FLOAT_EQ(manager->soundBtnSource->volume, 0.8f);
}

TEST_F(SoundManagerTest, TheMusicBelowBeginsAnewWhenTheOneAboveStops) {
    auto menu = clipOf(9), shop = clipOf(9);
    SoundManager::PlaySound(music(menu));
    // Lets the menu's tune get some way in, so that the time of 0 below shows a new start and not
    // a continuation.
    for (int i = 0; i < 50; ++i) frame();
    SoundManager::PlaySound(music(shop));
    EXPECT_EQ(manager->musicSource->clip, shop);
    // The silent screen lies on top of the other two like any music, and stopping it brings back
    // the shop's tune.
    SoundManager::PlaySound(music(nullptr));
    EXPECT_FALSE(manager->musicSource->isPlaying()) << "a silent screen";
    SoundManager::StopSound(music(nullptr));
    EXPECT_EQ(manager->musicSource->clip, shop);
    SoundManager::StopSound(music(shop));
    EXPECT_EQ(manager->musicSource->clip, menu);
    EXPECT_TRUE(manager->musicSource->isPlaying());
    EXPECT_EQ(manager->musicSource->time(), 0);
    manager->StopMusic();
    // Stopping twice does no harm.
    manager->StopMusic();
    EXPECT_FALSE(manager->musicSource->isPlaying());
}

TEST_F(SoundManagerTest, AManagerWithoutPartsIsSilentAndANewOneTakesOver) {
    // The newer manager takes the calls from here on. It has neither sources nor mixers, and each
    // call has to do without them.
    auto bare = w.create("Bare")->add<SoundManager>();
    SoundManager::PlaySound(clipOf(1), 1);
    SoundManager::PlaySound(music(clipOf(1)));
    SoundManager::StopSound(music(nullptr));
    SoundManager::MuteAudio(true);
    bare->SetVolumeSound(1);
    EXPECT_FALSE(SoundManager::SoundIsPlaying());
    w.destroyNow(Ref<Component>(bare));
    SoundManager::PlaySound(clipOf(1), 1);
    // The older manager does not step in again once the newer one is destroyed.
    EXPECT_FALSE(manager->soundSource->isPlaying()) << "a destroyed manager counts as none";
}

TEST_F(SoundManagerTest, PressedWidgetsSoundAlsoWhenTheyCloseTheirScreenOrCannotBeUsed) {
    auto button = soundingWidget<Button>(SoundType::Button);
    // Keeps the object at hand for the clicks and for the element on it.
    auto object = Ref(button->object());
    auto sound = object->get<SoundUIElement>();
    click(object);
    EXPECT_TRUE(sounded());
    // Only the main button of the pointer makes a sound.
    input.pointerDown(middleOf(object), 0, PointerButton::Right);
    frame();
    input.pointerUp(middleOf(object), 0, PointerButton::Right);
    frame();
    EXPECT_FALSE(sounded());

    // A click on a disabled button still sounds, while a submit does so only when the button can
    // be used.
    button->setInteractable(false);
    click(object);
    EXPECT_TRUE(sounded());
    sound->OnSubmit();
    EXPECT_FALSE(sounded());
    button->setInteractable(true);
    sound->OnSubmit();
    EXPECT_TRUE(sounded());

    // The click hides the very screen that holds the button, and the sound must be heard all the
    // same.
    button->onClick.add(Action<void()>([&] { screen->setActive(false); }));
    click(object);
    EXPECT_FALSE(screen->isActive());
    EXPECT_TRUE(sounded());
}

TEST_F(SoundManagerTest, ScreensBringTheirSoundsAndTakeTheirMusicAlong) {
    soundingWidget<Button>(SoundType::Effect);  // not yet: its type was set after it appeared
    EXPECT_FALSE(sounded());
    // Showing the screen again is what plays the effect, now that its type is known.
    screen->setActive(false);
    screen->setActive(true);
    EXPECT_TRUE(sounded());
    soundingWidget<Button>(SoundType::Hide);
    auto element = soundingWidget<Button>(SoundType::BackgroundMusic)->object()->get<SoundUIElement>();
    // Switching the element off and on makes it appear anew, this time with its type set. Its clip
    // goes to the music source, so the button source stays silent.
    element->setEnabled(false);
    element->setEnabled(true);
    EXPECT_EQ(manager->musicSource->clip, element->Sound.Clip);
    EXPECT_FALSE(sounded());
    screen->setActive(false);
    // The element of type Hide speaks up as the screen goes, and the music ends with its element.
    EXPECT_TRUE(sounded());
    EXPECT_FALSE(manager->musicSource->isPlaying());
}

TEST_F(SoundManagerTest, ASliderTicksOnceItHasMovedFarEnough) {
    auto slider = widget<Slider>("Slider", {0, 0}, {200, 80});
    auto tick = slider->object()->add<SoundUISlider>();
    tick->Sound.Clip = clipOf(5);
    // The distance counts from the last tick, not from the last value. From 0 to 0.5 is too
    // little, 0.7 ticks; back at 0.2 it is 0.5 away from there and silent, and at 0 it is 0.7 away
    // and ticks. The single steps from 0.5 to 0.7 and from 0.2 to 0 would be too short.
    for (auto [value, ticks] : {std::pair(0.5f, false), {0.7f, true}, {0.2f, false}, {0.f, true}}) {
        slider->setValue(value);
        EXPECT_EQ(sounded(), ticks) << value;
    }
}

TEST_F(SoundManagerTest, ContentNamesASoundInOneLine) {
    TextTemplates templates(problems);
    // A field named without a value, as Loop here, becomes true.
    templates.add("- Close\n  SoundUIElement\n    Sound soundType=Hide Loop\n", "test");
    auto made = templates.make("Close");
    for (auto& line : problems.lines()) ADD_FAILURE() << line;
    auto element = made->get<SoundUIElement>();
    EXPECT_EQ(element->Sound.soundType, SoundType::Hide);
    EXPECT_TRUE(element->Sound.Loop);
}

TEST_F(SoundManagerTest, ContentHoldsTheSharedOutputsAndTheTunesOfBattles) {
    auto folder = std::filesystem::temp_directory_path() / "tunes";
    // Reads the folder "content" from where the test runs, so it needs the right working
    // directory.
    ContentPacker("content", problems).pack(folder / "shipped", folder);
    Folders::set(folder / "shipped", folder);
    {
        // The inner block closes the package before its folder is deleted below.
        Assets assets(folder / "shipped/built-in.package");
        auto services = w.instantiate(resources().load<SceneObject>("Services"));
        services->setSurvivesSceneChange(true);
        // The manager from the content has taken the place of the one in the fixture.
        auto shared = SoundManager::Instance();
        EXPECT_EQ(shared->object(), services.get());
        for (auto& group : {shared->soundMixerMaster, shared->musicMixerMaster, shared->musicBattleMaster,
                            shared->soundBulletLineMaster, shared->enviromentMaster})
            EXPECT_TRUE(group->mixer);
        EXPECT_TRUE(shared->soundBtnSource && shared->musicSource);
        EXPECT_EQ(shared->soundSource->group->level, "SoundVolume");
        // A number below zero or past the end gives no tune instead of failing.
        EXPECT_TRUE(shared->GetBattleMusicByIndex(4));
        EXPECT_FALSE(shared->GetBattleMusicByIndex(-1));
        EXPECT_FALSE(shared->GetBattleMusicByIndex(shared->audioClips.size()));

        auto screen = w.createTemplate("Screen");
        auto slider = w.createTemplate("Slider", screen.get())->add<Slider>();
        auto bar = w.createTemplate("Bar", screen.get())->add<Slider>();
        // A slider that nobody can move only shows progress, which is how giveSounds tells it from
        // the others.
        bar->setInteractable(false);
        screen->add<Button>();
        giveSounds(*screen);
        size_t given = screen->components().size();
        // A second pass finds the sounds in place and adds nothing.
        giveSounds(*screen);
        EXPECT_EQ(screen->components().size(), given);
        EXPECT_TRUE(screen->get<SoundUIElement>()->Sound.Clip);
        EXPECT_TRUE(slider->object()->get<SoundUISlider>()->Sound.Clip);
        EXPECT_FALSE(bar->object()->get<SoundUISlider>()) << "progress is silent";
        // The services go while the assets they came from are still open.
        w.destroyNow(services);
    }
    std::filesystem::remove_all(folder);
    for (auto& line : problems.lines()) ADD_FAILURE() << line;
}

}
