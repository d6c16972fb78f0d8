/*
 * Checks when SoundManager plays effects, music and loops, and when it keeps silent.
 * ListenedSounds sits between the manager and the engine: it notes which clips are asked for and
 * when effects are heard, and it can hold clips back to imitate slow loading. Tests move time with
 * Engine::RunSeconds and Engine::Frame, then look at those notes and at the audio sources. Asked
 * for and heard are different things, as a clip can be loaded and still be dropped.
 */
#include "config/SoundManager.h"
#include "EngineTest.h"
#include "core/ChipType.h"
#include "core/Game.h"
#include "engine/core/LogRecorder.h"
#include "engine/data/Digest.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/TemporaryFolder.h"
#include "engine/net/Catalogues.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/Clock.h"

#include <set>

namespace {
// Read afresh on each question, so a test can change a switch while sounds are playing. It is
// shared by the tests, which is why the fixture sets it again.
SoundPlayer::Switches switches;

/// Notes what is asked for; clips that are held back arrive when the test says so.
class ListenedSounds : public SoundManager {
    COMPONENT(ListenedSounds, SoundManager)
public:
    Promise<AudioClip> LoadClip(const std::string& address) override {
        // Keeps what follows the last slash. Without a slash, rfind gives npos, adding 1 makes it
        // 0, and the whole address stays.
        asked.push_back(address.substr(address.rfind('/') + 1));
        if (!holdBack) return SoundManager::LoadClip(address);
        const auto late = Promise<AudioClip>::Pending();
        // The stored promise and the returned one share their result, so resolving the stored one
        // in Deliver reaches the caller.
        waiting.push_back({late, address});
        return late;
    }
    // The number counts the held requests since the test began. Entries are not removed, so later
    // requests get higher numbers even after earlier ones were delivered.
    void Deliver(std::size_t i) { waiting[i].first.Resolve(AudioClip::Load(waiting[i].second)); }

    void PlaySoundClipOneShot(const AudioClip& clip, float volumeScale) override {
        // Noted at the moment of playing, so an effect that the manager drops leaves no entry.
        heard.push_back(Clock::Time());
        SoundManager::PlaySoundClipOneShot(clip, volumeScale);
    }

    std::vector<std::string> asked;
    std::vector<double> heard;
    std::vector<std::pair<Promise<AudioClip>, std::string>> waiting;
    bool holdBack = false;
};
COMPONENT_FIELDS(ListenedSounds);

class SoundManagerTest : public EngineTest {
protected:
    SoundManagerTest() {
        switches = {true, true};
        // The switches must be answerable before the manager is created.
        player.emplace(SoundPlayer::ReadSwitches, [] { return switches; });
        sounds = Object::New("root")->Add<ListenedSounds>();
        // The manager brings two sources of its own, music first and effects second.
        sources = sounds->Owner()->GetAll<AudioSource>();
    }

    AudioSource& Music() { return *sources[0]; }
    std::string MusicPlaying() { return Music().IsPlaying() ? Music().Clip().Path() : ""; }
    AudioSource& Effects() { return *sources[1]; }
    // Each running loop adds a source to the same object, so what goes beyond the first two is the
    // number of loops.
    std::size_t Loops() { return sounds->Owner()->GetAll<AudioSource>().size() - 2; }
    // Empties the notes while returning them, so each call tells only what was asked for since the
    // one before.
    std::vector<std::string> Asked() { return std::exchange(sounds->asked, {}); }

    // Optional so that a test can take the answer away and act as if there were no profile.
    std::optional<decltype(SoundPlayer::ReadSwitches)::StandIn> player;
    Ref<ListenedSounds> sounds;
    std::vector<AudioSource*> sources;
    Keep<LogRecorder> log = Make<LogRecorder>();
};
using Names = std::vector<std::string>;
} // namespace

TEST_F(SoundManagerTest, SameEffectIsHeardAgainOnlyAfterATenthOfASecond) {
    sounds->PlaySound("kx_click_1");
    sounds->PlaySound("kx_click_1");
    sounds->PlaySound("kx_click_2");
    EXPECT_EQ(sounds->heard.size(), 2u);
    Engine::RunSeconds(0.05);
    sounds->PlaySound("kx_click_1");
    EXPECT_EQ(sounds->heard.size(), 2u);
    // Now 0.11 seconds have passed since the click was heard, but only 0.06 since the refused one.
    // Refused calls therefore do not prolong the wait.
    Engine::RunSeconds(0.06);
    sounds->PlaySound("kx_click_1");
    EXPECT_EQ(sounds->heard.size(), 3u);

    sounds->holdBack = true;
    Engine::RunSeconds(1);
    // Neither call is refused at first, because nothing was heard lately. The limit has to be
    // checked again when the clips arrive, or both would sound at once.
    sounds->PlaySound("kx_click_1");
    sounds->PlaySound("kx_click_1");
    sounds->Deliver(0);
    sounds->Deliver(1);
    EXPECT_EQ(sounds->heard.size(), 4u) << "both were asked for before the clip was there";
}

TEST_F(SoundManagerTest, RepeatsFollowTheClipsLengthAndBlockTheName) {
    // Each repeat begins 0.1 seconds before the previous one ends, so three of them start at 0,
    // one step and two steps.
    const double step = AudioClip::Load("sound/sfx/kx_coin_match").Length() - 0.1;
    const double start = Clock::Time();
    sounds->PlaySound("kx_coin_match", 3);
    Engine::RunSeconds(2 * step + 0.05);
    ASSERT_EQ(sounds->heard.size(), 3u);
    for (int i = 0; i < 3; ++i) EXPECT_NEAR(sounds->heard[i] - start, i * step, 0.02);
    // Only 0.05 seconds have passed since the last repeat. After another 0.1 the name is free
    // again.
    EXPECT_FALSE(sounds->IsNotPlayThisSoundNow("kx_coin_match"));
    Engine::RunSeconds(0.1);
    EXPECT_TRUE(sounds->IsNotPlayThisSoundNow("kx_coin_match"));
}

TEST_F(SoundManagerTest, MusicStartsOnceAndObeysItsSwitch) {
    switches.music = false;
    sounds->Init();
    EXPECT_EQ(MusicPlaying(), "");
    switches.music = true;
    sounds->OnActivate();
    EXPECT_EQ(MusicPlaying(), "sound/kx_music_menu");
    EXPECT_EQ(Music().Volume(), 1);
    sounds->PlayMusic();
    // One request in all: Init asked for nothing while music was off, and the second PlayMusic
    // found the piece running.
    EXPECT_EQ(Asked(), Names{"kx_music_menu"}) << "it plays already";
    sounds->PlayMusic("kx_level_music");
    EXPECT_EQ(MusicPlaying(), "sound/kx_level_music");
    sounds->OnDeactivate();
    EXPECT_EQ(MusicPlaying(), "");
    sounds->PlayMusic("kx_level_music");
    EXPECT_EQ(MusicPlaying(), "sound/kx_level_music") << "a stop forgets the name";
}

TEST_F(SoundManagerTest, LateMusicStaysSilentWhenAnotherWasAskedFor) {
    sounds->holdBack = true;
    sounds->PlayMusic("kx_level_music");
    sounds->PlayMusic("kx_music_menu");
    // The newer piece arrives first. The older one comes after it and must not replace it.
    sounds->Deliver(1);
    sounds->Deliver(0);
    EXPECT_EQ(MusicPlaying(), "sound/kx_music_menu");

    sounds->PlayMusic("kx_level_music");
    sounds->ChangeMusic(false);
    // Number 2 is the third held request, which was still loading when music was switched off.
    sounds->Deliver(2);
    EXPECT_EQ(MusicPlaying(), "");
}

TEST_F(SoundManagerTest, MusicVolumeFadesByItsDistanceAndStays) {
    sounds->PlayMusic();
    // The second argument is the time for a full step of 1, so going from 1 to 0.5 takes half a
    // second. Were it the time of the whole fade, the volume would still be above 0.5 after 0.55
    // seconds.
    sounds->SetMusicVolume(0.5f, 1);
    Engine::RunSeconds(0.25);
    EXPECT_GT(Music().Volume(), 0.5f);
    EXPECT_LT(Music().Volume(), 1);
    Engine::RunSeconds(0.3);
    EXPECT_FLOAT_EQ(Music().Volume(), 0.5f);
    sounds->PlayMusic("kx_level_music");
    EXPECT_FLOAT_EQ(Music().Volume(), 0.5f);
}

TEST_F(SoundManagerTest, LoopsStartOnceAndEndWhileTheyLoadToo) {
    sounds->holdBack = true;
    sounds->PlaySoundTimerLoopStart();
    sounds->PlaySoundTimerLoopStart();
    // The second start finds the first still loading and does not ask again.
    EXPECT_EQ(Asked().size(), 1u);
    sounds->Deliver(0);
    Engine::Frame();
    EXPECT_EQ(Loops(), 1u);
    sounds->PlaySoundTimerLoopStop();
    // A stopped loop gives up its source by the next frame.
    Engine::Frame();
    EXPECT_EQ(Loops(), 0u);

    sounds->PlaySoundChestIdleStart();
    // No loop is running yet, hence the warning, but the stop also cancels the pending start: the
    // clip that arrives later creates no source.
    sounds->PlaySoundChestIdleStop();
    EXPECT_TRUE(log->Has("Has not looped sound to stop: kx_waiting_for_chest_opening_loop"));
    sounds->Deliver(1);
    EXPECT_EQ(Loops(), 0u);
}

TEST_F(SoundManagerTest, MissingClipsAreWarnedOfAndWithoutAProfileAllIsSilent) {
    sounds->PlaySound("kx_silence");
    Engine::Frame();
    EXPECT_TRUE(log->Has("Can't load sound/sfx/kx_silence"));
    sounds->PlayLoopSound("kx_silence");
    sounds->PlayLoopSound("kx_silence");
    // One request comes from the effect and one from the first loop call.
    EXPECT_EQ(Asked().size(), 2u) << "a missing loop is asked for again only after its stop";

    player.reset();
    sounds->PlaySound("kx_click_1");
    sounds->PlayLoopSound("kx_candy_cr_loop");
    sounds->PlayMusic();
    EXPECT_EQ(Asked(), Names());
}

TEST_F(SoundManagerTest, SoundsOfACatalogueArePlayedByTheirNames) {
    const TemporaryFolder folder;
    const AudioClip packaged = AudioClip::Load("sound/sfx/kx_coin_match");
    // The bad file has a correct size and checksum in the list, so it fails as a sound and not as
    // a download.
    std::map<std::string, std::string> files{
        {"good", Files::ReadBytes(Folders::Assets() + "/" + packaged.Path() + ".ogg")}, {"bad", "no sound"}};
    Json::Map list;
    for (const auto& [name, bytes] : files)
        list["sound/sfx/" + name] = Json::List{Json::Map{
            {"file", "sound/sfx/" + name + ".ogg"}, {"size", bytes.size()}, {"md5", Md5Text(bytes)}}};
    // Added after the loop, so the list does not name itself.
    files["list"] = Json(list).Print();
    Catalogues::Ask = [&](const HttpRequest& request) {
        const std::size_t start = request.address.rfind('/') + 1;
        const std::string name = request.address.substr(start, request.address.find('.', start) - start);
        return Promise<HttpAnswer>::Resolved(HttpAnswer{HttpOutcome::Success, 200, files.at(name)});
    };
    Catalogues::Register("https://host/list.json");

    sounds->PlaySound("good");
    Engine::Frame();
    EXPECT_EQ(sounds->heard.size(), 1u);
    // The equal length shows that the good file was really read from the catalogue's bytes.
    EXPECT_NEAR(AudioClip::Load("sound/sfx/good").Length(), packaged.Length(), 0.001);
    sounds->PlayLoopSound("good");
    EXPECT_EQ(Loops(), 1u);
    sounds->PlaySound("bad");
    Engine::Frame();
    EXPECT_TRUE(log->Has("Can't load sound/sfx/bad"));
}

TEST_F(SoundManagerTest, SwitchingEffectsOffCutsThem) {
    sounds->PlaySound("kx_coin_match", 2);
    sounds->PlaySoundCandySlicerStart();
    EXPECT_TRUE(Effects().IsPlaying());
    // The switch is changed before the call, because the repeat that is still due goes by the
    // switch and not by the argument.
    switches.sound = false;
    sounds->ChangeSound(false);
    Engine::Frame();
    EXPECT_FALSE(Effects().IsPlaying());
    EXPECT_EQ(Loops(), 0u);
    Engine::RunSeconds(2);
    EXPECT_FALSE(Effects().IsPlaying()) << "the repeat is left out";
}

TEST_F(SoundManagerTest, ChipsSoundByTheirKindAndState) {
    const struct {
        ChipType type;
        int state;
        Names clips;
    } cases[] = {
        {ChipType::PINK, 0, {"kx_orange_chip_match"}},
        {ChipType::RICE, 1, {"kx_jelly_match"}},
        {ChipType::RICE, 2, {"kx_jelly_match2"}},
        {ChipType::OVEN, 4, {"kx_oven_condition1_pie_appear"}},
        {ChipType::OVEN, 3, {"kx_oven_condition2_flame_up"}},
        {ChipType::OVEN, 0, {}},
        {ChipType::SODA, 0, {"kx_soda_explousion"}},
        {ChipType::SODA, 1, {"kx_soda_fill"}},
        {ChipType::MIXER, 2, {"kx_combine_filling_3"}},
        {ChipType::CAKE_COLORED, 9, {"kx_cake_box_state0"}},
        {ChipType::LIGHTBALL, 0, {}},
        {ChipType::PLATE, 0, {}},
    };
    for (const auto& [type, state, clips] : cases) {
        // Waits longer than the tenth of a second for which a name is blocked, so a clip shared by
        // two cases would still be asked for.
        Engine::RunSeconds(0.2);
        sounds->PlayChipCollectSound(type, state);
        EXPECT_EQ(Asked(), clips) << static_cast<int>(type) << " " << state;
    }
    // Three clips take turns, and the fourth call begins again with the first.
    for (int i = 0; i < 4; ++i) sounds->PlayBoostAppearSound(), Engine::RunSeconds(0.2);
    EXPECT_EQ(Asked(),
              (Names{"kx_boost_appear_1", "kx_boost_appear_2", "kx_boost_appear_3", "kx_boost_appear_1"}));
}

TEST_F(SoundManagerTest, EveryClipThatTheGameNamesIsPackaged) {
    for (const EnumName& kind : EnumNames<ChipType>::List())
        for (int state = 0; state <= 12; ++state)
            for (int draw = 0; draw < 8; ++draw) {
                sounds->PlayChipCollectSound(static_cast<ChipType>(kind.value), state);
                sounds->PlayChipAppearSound(static_cast<ChipType>(kind.value), state);
                Engine::RunSeconds(0.1);
            }
    // The others stand as plain names in the sources.
    for (const char* file : {"SoundManager.h", "SoundManager.cpp"}) {
        const std::string text = Files::ReadText(Folders::Packaged() + "/../src/config/" + file);
        for (std::size_t at = text.find("\"kx_"); at != std::string::npos; at = text.find("\"kx_", at + 1))
            if (const std::string name = text.substr(at + 1, text.find('"', at + 1) - at - 1);
                name.find_first_of("#\\") == std::string::npos && name.back() != '_')
                sounds->asked.push_back(name);
    }
    const Names asked = Asked();
    const std::set<std::string> names(asked.begin(), asked.end());
    // Guards against a search that finds next to nothing, with which the loop below would succeed
    // without checking much.
    EXPECT_GT(names.size(), 120u);
    for (const std::string& name : names) EXPECT_TRUE(AudioClip::Load("sound/sfx/" + name)) << name;
}
