/*
 * Tests sound on three levels: clip lengths without any device, sources whose playing follows the
 * engine's clock, and the sound device itself. The device tests pick a driver through the
 * environment, skip themselves when it can't be opened, and close it at the end. To judge what is
 * really heard, HeardSoundTest lets the library write its output into a file and compares those
 * bytes with the decoded tune. Others count the mixer's busy channels, with real pauses between
 * frames, because decoding and fading take real time.
 */
#include "EngineTest.h"
#include "engine/core/LogRecorder.h"
#include "engine/data/Files.h"
#include "engine/data/OtherAssets.h"
#include "engine/data/TemporaryFolder.h"
#include "engine/scene/Object.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Effect.h"
#include "engine/time/Clock.h"

#include <SDL2/SDL_events.h>
#include <SDL2/SDL_mixer.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <thread>

namespace {
/// What the file itself says: samples counted on its last page, by the rate of its first.
double LengthOfOgg(const std::string& bytes) {
    std::uint32_t rate = 0;
    std::int64_t count = 0;
    // In the first header the mark takes 7 bytes, the version 4 and the channel count 1, so the
    // rate begins at 12. In a page, the count of samples follows 6 bytes after the start of
    // "OggS". Searching from the back finds the last page. A count of 22050 at a rate of 44100
    // means half a second.
    std::memcpy(&rate, bytes.data() + bytes.find("\1vorbis") + 12, sizeof rate);
    std::memcpy(&count, bytes.data() + bytes.rfind("OggS") + 6, sizeof count);
    return static_cast<double>(count) / rate;
}

class AudioSourceTest : public EngineTest {
protected:
    const AudioClip click = AudioClip::Load("sound/sfx/kx_click_1");
    const AudioClip music = AudioClip::Load("sound/kx_music_menu");
    AudioSource* source = Object::New("sounds")->Add<AudioSource>();

    static bool OpenDevice(const char* driver) {
        const char* const usual = std::getenv("SDL_AUDIODRIVER");
        // Copied before the variable is changed, since setenv may make the pointer from getenv
        // invalid.
        const std::string former = usual ? usual : "";
        setenv("SDL_AUDIODRIVER", driver, 1);
        const bool isOpen = SoundDevice::Open();
        // The driver is chosen only for this one opening; later ones get the usual driver again.
        // An empty former value is treated like none.
        former.empty() ? unsetenv("SDL_AUDIODRIVER") : setenv("SDL_AUDIODRIVER", former.c_str(), 1);
        return isOpen;
    }
    // Stops when the given seconds of a click started just now are left, so the click must be
    // longer than that.
    void PassAllBut(double seconds) { Engine::RunSeconds(click.Length() - seconds); }
};
} // namespace

TEST(AudioClipTest, PackagedLengthsAreThoseOfTheFiles) {
    int clips = 0;
    for (const std::string path : {"sound/", "sound/sfx/"})
        for (const std::string& file : Files::List(Folders::Assets() + "/" + path, "*.ogg")) {
            const std::string name = path + file.substr(0, file.size() - 4);
            const double length = LengthOfOgg(Files::ReadBytes(Folders::Assets() + "/" + path + file));
            // The stored length is compared with the one in the file, within a millisecond. A
            // sound changed without its entry in the list shows up here.
            EXPECT_NEAR(AudioClip::Load(name).Length(), length, 0.001)
                << name << ": run tools/make_sounds.py";
            ++clips;
        }
    // Without this, an empty or misplaced folder would pass, for the loops would have nothing to
    // check.
    EXPECT_GT(clips, 100);
}

TEST(AudioClipTest, MissingClipsAreNothingAndABrokenListIsReported) {
    const auto log = Make<LogRecorder>();
    EXPECT_FALSE(AudioClip::Load("sound/sfx/kx_silence"));
    EXPECT_FALSE(AudioClip::Load(""));
    // A missing clip is an ordinary answer and must not fill the log, unlike the broken entry
    // below.
    EXPECT_TRUE(log->lines.empty());

    const TemporaryFolder other;
    Files::MakeFolder(other / "sound");
    // The second entry is text where a number belongs. The good one beside it must still be read.
    Files::WriteText(other / "sound/lengths.json", R"({"good": 1.5, "endless": "?"})");
    const OtherAssets assets(other.path);
    EXPECT_EQ(AudioClip::Load("sound/good").Length(), 1.5);
    EXPECT_FALSE(AudioClip::Load("sound/endless"));
    EXPECT_TRUE(log->Has("endless has no length"));
}

TEST_F(AudioSourceTest, ClipEndsAfterItsLengthInScaledTime) {
    source->SetClip(click);
    EXPECT_FALSE(source->IsPlaying());
    source->Play();
    Clock::SetTimeScale(0);
    Engine::RunSeconds(5);
    EXPECT_TRUE(source->IsPlaying()) << "time stands still";
    Clock::SetTimeScale(1);
    // Up to 0.05 seconds before the end it sounds; the 0.1 seconds after that lead 0.05 past the
    // end.
    PassAllBut(0.05);
    EXPECT_TRUE(source->IsPlaying());
    Engine::RunSeconds(0.1);
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(AudioSourceTest, LoopsGoOnUntilStoppedOrGivenAnotherClip) {
    source->SetClip(click);
    source->SetLoop(true);
    source->Play();
    Engine::RunSeconds(10 * click.Length());
    EXPECT_TRUE(source->IsPlaying());
    // Another clip stops the old one and doesn't start by itself, so Play is needed again.
    source->SetClip(music);
    EXPECT_FALSE(source->IsPlaying());
    source->Play();
    source->Owner()->SetActive(false);
    source->Owner()->SetActive(true);
    EXPECT_FALSE(source->IsPlaying()) << "an inactive source is silent and stays so";
}

TEST_F(AudioSourceTest, StopCutsEveryOneShot) {
    source->PlayOneShot(click);
    // The second click begins when the first has 0.1 seconds left. After 0.15 more the first is
    // over by 0.05, and only the second can keep the source playing.
    PassAllBut(0.1);
    source->PlayOneShot(click, 0.5f);
    Engine::RunSeconds(0.15);
    EXPECT_TRUE(source->IsPlaying()) << "the second one still sounds";
    // Playing an empty clip must do no harm, and Stop must still end the click that is sounding.
    source->PlayOneShot(AudioClip());
    source->Stop();
    EXPECT_FALSE(source->IsPlaying());
}

/// What is left of a file whose download or disk broke off.
TEST_F(AudioSourceTest, ACutFileIsAShorterSoundOrNone) {
    if (!OpenDevice("dummy")) GTEST_SKIP() << "no sound on this machine";
    const TemporaryFolder folder;
    const std::string file = Folders::Assets() + "/sound/sfx/kx_new_chip_landing_3.ogg";
    const std::string whole = Files::ReadBytes(file);
    // Writes the first bytes of the file as a file of their own and tells how many bytes of sound
    // come out, 0 if decoding gives nothing.
    const auto decoded = [&](std::size_t length) {
        Files::WriteBytes(folder / "cut.ogg", whole.substr(0, length));
        const Effect::Chunk chunk = Effect::Decode(folder / "cut.ogg");
        return chunk ? chunk->alen : 0;
    };
    // The library's own loader is the measure: both results must agree byte for byte. It converts
    // to the format of the open device, which is why a device is needed here.
    const Effect::Chunk chunk = Effect::Decode(file), expected(Mix_LoadWAV(file.c_str()));
    const auto samples = [](const Effect::Chunk& of) { return std::span(of->abuf, of->alen); };
    EXPECT_TRUE(std::ranges::equal(samples(chunk), samples(expected)));
    const std::uint32_t all = decoded(whole.size());
    EXPECT_EQ(all, chunk->alen);
    // Tries every cut from the empty file to one byte short of the whole. Less sound or none is
    // fine, but never more than the whole file gives.
    for (std::size_t length = 0; length < whole.size(); ++length) EXPECT_LE(decoded(length), all);
    SoundDevice::Close();
}

/// The length that a file tells proves nothing: it may say a second, and fill the memory.
TEST_F(AudioSourceTest, NoEffectGoesOnForMinutes) {
    if (!OpenDevice("dummy")) GTEST_SKIP() << "no sound on this machine";
    // The menu music is a sound file like any other, but too long for an effect, so decoding has
    // to refuse it.
    EXPECT_FALSE(Effect::Decode(Folders::Assets() + "/" + music.Path() + ".ogg"));
    SoundDevice::Close();
}

/// With the silent driver of the sound library, or none at all on this machine.
TEST_F(AudioSourceTest, DeviceComesAndGoesWhileSoundsPlay) {
    const auto log = Make<LogRecorder>();
    source->SetClip(music);
    source->Play();
    // The source was started before there was a device. Two rounds show that a closed device can
    // be opened again, and the one-shot after Close that playing without one raises no error.
    for (int round = 0; round < 2; ++round) {
        SoundDevice::Open();
        source->PlayOneShot(click);
        source->SetVolume(0.5f);
        source->Play();
        Engine::RunFrames(3);
        source->Stop();
        source->PlayOneShot(click);
        SoundDevice::Close();
        source->PlayOneShot(click);
    }
    Engine::RunFrames(3);
    EXPECT_EQ(log->Count(LogKind::Error), 0);
}

namespace {
/// What the loudspeaker is given goes into a file, as fast as it can be made.
class HeardSoundTest : public AudioSourceTest {
protected:
    bool Open() {
        // Both variables belong to SDL's disk driver: the first names the file it writes, the
        // second is its pause between two buffers. Zero makes sound come faster than real time, so
        // the tests measure in bytes and not in seconds.
        setenv("SDL_DISKAUDIOFILE", (_folder / "heard").c_str(), 1);
        setenv("SDL_DISKAUDIODELAY", "0", 1);
        return OpenDevice("disk");
    }
    std::string Decoded() const {
        // Loading converts the tune to the open device's format, so call this between Open and
        // End. Only then can the result be compared byte for byte with the file.
        Mix_Chunk* const whole = Mix_LoadWAV((Folders::Assets() + "/" + music.Path() + ".ogg").c_str());
        const std::string tune(reinterpret_cast<const char*>(whole->abuf), whole->alen);
        Mix_FreeChunk(whole);
        return tune;
    }
    /// Until so much more has been heard, however busy the machine is.
    void Listen(std::uintmax_t bytes) const {
        const std::uintmax_t enough = Heard() + bytes;
        // Gives up after 3000 rests of 10 milliseconds, about half a minute, so that a device that
        // writes nothing can't hang the test.
        for (int i = 0; i < 3000 && Heard() < enough; ++i) Rest();
    }
    std::uintmax_t Heard() const { return std::filesystem::file_size(_folder / "heard"); }
    static void Rest() { std::this_thread::sleep_for(std::chrono::milliseconds(10)); }
    std::string End() const {
        // Closed first, so that nothing more is written while the file is read.
        SoundDevice::Close();
        return Files::ReadBytes(_folder / "heard");
    }

private:
    const TemporaryFolder _folder;
};
} // namespace

TEST_F(HeardSoundTest, TunesSoundLikeTheirFilesAndGoRoundWithoutAGap) {
    if (!Open()) GTEST_SKIP() << "the sound library can't write into files";
    const std::string tune = Decoded();
    const SoundDevice::Voice voice = SoundDevice::Play(music, 1, true);
    // Playing may begin in the middle of the tune. Then half a tune passes before its beginning
    // comes, and two whole rounds are compared after that: 2.5 tunes, for which 8/3 is enough.
    Listen(tune.size() * 8 / 3);
    SoundDevice::Stop(voice);
    const std::string all = End();
    // It fades in, and may begin with its second round.
    constexpr std::size_t skipped = 1 << 16;
    // Looks for the second 64 KiB of the tune, past the stretch that the fade has changed.
    const std::size_t begin = all.find(tune.substr(skipped, skipped));
    ASSERT_NE(begin, all.npos);
    // First the rest of this round up to its end, then directly after it a whole round from the
    // first byte. One byte too many or too few at the seam would shift the second comparison.
    EXPECT_TRUE(all.compare(begin, tune.size() - skipped, tune, skipped) == 0);
    EXPECT_TRUE(all.compare(begin + tune.size() - skipped, tune.size(), tune) == 0)
        << "it begins anew, without a gap";
}

TEST_F(HeardSoundTest, ATuneBeginsWithItsOtherRoundEachTime) {
    if (!Open()) GTEST_SKIP() << "the sound library can't write into files";
    const std::string tune = Decoded();
    std::vector<std::uintmax_t> begins;
    for (int i = 0; i < 3; ++i) {
        // The size of the output so far marks where each of the three playings starts in it.
        begins.push_back(Heard());
        const SoundDevice::Voice voice = SoundDevice::Play(music, 1, true);
        Listen(1 << 21);
        SoundDevice::Stop(voice);
        // Leaves room for the fade after Stop, so that the next playing doesn't mix with it.
        Listen(1 << 18);
    }
    // On a busy machine much more is heard than was waited for, and the other round follows.
    const std::string all = End();
    const auto begin = [&](std::size_t round, std::uintmax_t from) {
        // The tune holds two rounds, the second from its half on. Dividing by 8 before multiplying
        // by 4 keeps that half on a multiple of 4 bytes: 1000004 gives 500000. A piece of 1 KiB is
        // sought 256 KiB into the round, clear of the fade.
        return all.find(tune.substr(tune.size() / 8 * 4 * round + (1 << 18), 1 << 10), from);
    };
    std::vector<bool> isSecond;
    for (const std::uintmax_t from : begins) {
        // The two places can only be equal when neither piece was found.
        ASSERT_NE(begin(0, from), begin(1, from)) << "neither was heard";
        // Whichever piece comes first tells the round it began with. A piece that wasn't found
        // gives the largest possible place and so counts as later.
        isSecond.push_back(begin(1, from) < begin(0, from));
    }
    // Only the change from one to the next is checked, for the first may begin with either round.
    EXPECT_NE(isSecond[0], isSecond[1]);
    EXPECT_NE(isSecond[1], isSecond[2]);
}

/// A sound that breaks off is a click. The last value before the silence tells.
TEST_F(HeardSoundTest, NothingBreaksOff) {
    if (!Open()) GTEST_SKIP() << "the sound library can't write into files";
    source->SetClip(music);
    source->SetLoop(true);
    for (int i = 0; i < 12; ++i) {
        source->SetVolume(1);
        source->Play();
        // Takes 128, 256 and 512 KiB in turn, so the stops hit different places of the tune.
        Listen(1 << (17 + i % 3));
        source->SetVolume(0); // as the music is changed
        source->Stop();
        Listen(1 << 18);
    }
    const std::string all = End();
    std::vector<std::int16_t> heard(all.size() / 2);
    std::memcpy(heard.data(), all.data(), heard.size() * 2);
    int ends = 0;
    for (std::size_t i = 1; i + 400 < heard.size(); ++i) {
        // An end is a value other than zero followed by 400 zeros. A single zero is common within
        // a tune and doesn't count. The loop's bound keeps those 400 inside the data.
        if (!heard[i - 1] || heard[i] ||
            !std::all_of(&heard[i], &heard[i + 400], [](int v) { return v == 0; }))
            continue;
        ++ends;
        // Below 100 of a possible 32767, the step down to silence is too small to be heard as a
        // click.
        EXPECT_LT(std::abs(heard[i - 1]), 100);
    }
    // Twelve playings should leave more than five clear ends; with none found, the check above
    // would prove nothing.
    EXPECT_GT(ends, 5);
}

TEST_F(AudioSourceTest, TunesSoundAlsoThroughASingleLoudspeaker) {
    const TemporaryFolder folder;
    // Describes a default ALSA device that swallows its sound and connects only channel 0, so no
    // real loudspeaker is needed.
    Files::WriteBytes(folder / "devices", "pcm.default {type multi slaves.a {pcm.type null channels 1} "
                                          "bindings.0 {slave a channel 0}}\n");
    setenv("ALSA_CONFIG_PATH", (folder / "devices").c_str(), 1);
    const bool isOpen = OpenDevice("alsa");
    unsetenv("ALSA_CONFIG_PATH");
    if (!isOpen) GTEST_SKIP() << "the sound library can't pretend to have such a device";
    SoundDevice::Play(music, 1, true);
    // Counts the busy channels of the mixer: the tune must have started in spite of the odd
    // device.
    EXPECT_EQ(Mix_Playing(-1), 1);
    SoundDevice::Close();
}

TEST_F(AudioSourceTest, MusicSoundsHoweverManyEffectsDo) {
    if (!SoundDevice::Open()) GTEST_SKIP() << "no sound on this machine";
    // Far more looping effects than are expected to sound at once, so that they take up whatever
    // channels effects may have.
    for (int i = 0; i < 50; ++i) SoundDevice::Play(click, 1, true);
    for (int i = 0; i < 500 && Mix_Playing(-1) == 0; ++i) { // until the effect is decoded
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        Engine::Frame();
    }
    const int effects = Mix_Playing(-1);
    EXPECT_GT(effects, 0);
    SoundDevice::Play(music, 1, true);
    // One more than before: the music neither failed for lack of a channel nor pushed an effect
    // out.
    EXPECT_EQ(Mix_Playing(-1), effects + 1);
    SoundDevice::Close();
}

TEST_F(AudioSourceTest, WhatWaitedForItsClipIsHeardOnce) {
    if (!SoundDevice::Open()) GTEST_SKIP() << "no sound on this machine";
    // All five are asked for before a frame has passed, while the clip is still being decoded.
    for (int i = 0; i < 5; ++i) SoundDevice::Play(click, 1, false);
    int most = 0;
    // Goes on until something has sounded and then fallen silent, or about five seconds are over.
    // The highest count must be 1: five copies at the same moment would only be one louder sound.
    for (int i = 0; i < 500 && (most == 0 || Mix_Playing(-1) > 0); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        Engine::Frame();
        most = std::max(most, Mix_Playing(-1));
    }
    EXPECT_EQ(most, 1);
    SoundDevice::Close();
}

/// Each change of music first falls silent, and there are only so many channels.
TEST_F(AudioSourceTest, WhatIsStoppedInSilenceFreesItsChannel) {
    if (!SoundDevice::Open()) GTEST_SKIP() << "no sound on this machine";
    // Waits up to about five seconds for exactly so many busy channels, running frames meanwhile,
    // since both starting and fading out take a while.
    const auto waitFor = [](int playing) {
        for (int i = 0; i < 500 && Mix_Playing(-1) != playing; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
            Engine::Frame();
        }
        return Mix_Playing(-1) == playing;
    };
    source->SetClip(music);
    source->SetLoop(true);
    source->Play();
    EXPECT_TRUE(waitFor(1));
    source->SetVolume(0);
    // At volume 0 there is nothing left to fade, yet the channel has to come free; otherwise each
    // change of music would use one up.
    source->Stop();
    EXPECT_TRUE(waitFor(0));
    SoundDevice::Close();
}

/// Headphones are pulled out, or the desktop's sound server starts anew.
TEST_F(AudioSourceTest, MusicGoesOnInTheNextLoudspeaker) {
    Clock::Simulate(0); // real time would not pass with the frames
    if (!OpenDevice("dummy")) GTEST_SKIP() << "no sound on this machine";
    // Pretends that the device is gone by sending SDL's own event, which the next frame takes up.
    const auto unplug = [] {
        SDL_Event event{.adevice = {.type = SDL_AUDIODEVICEREMOVED, .which = 2}};
        SDL_PushEvent(&event);
        Engine::Frame();
    };
    source->SetClip(music);
    source->SetLoop(true);
    source->Play();
    unplug();
    // The frame that noticed the loss must already have opened another device and carried the tune
    // over.
    EXPECT_EQ(Mix_Playing(-1), 1);

    const char* const usual = std::getenv("SDL_AUDIODRIVER");
    const std::string former = usual ? usual : "dummy";
    // No driver has this name, so this time opening another device fails and the game stays
    // without one.
    setenv("SDL_AUDIODRIVER", "none", 1);
    unplug();
    setenv("SDL_AUDIODRIVER", former.c_str(), 1);
    // The mixer answers 0 while no device is open.
    EXPECT_EQ(Mix_QuerySpec(nullptr, nullptr, nullptr), 0) << "there is none";
    Engine::RunSeconds(5);
    source->PlayOneShot(click); // looks for another one
    // The new effect brings a device back, and with it the looping music that had no place to
    // sound for five seconds.
    EXPECT_EQ(Mix_Playing(-1), 1);
    source->Stop();
    // Stop lets the sound fade, so the channel comes free only a little later.
    for (int i = 0; i < 500 && Mix_Playing(-1) > 0; ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_EQ(Mix_Playing(-1), 0);
    SoundDevice::Close();
}
