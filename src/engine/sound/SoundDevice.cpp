#include "engine/sound/SoundDevice.h"

#include "engine/core/Log.h"
#include "engine/core/MainThread.h"
#include "engine/data/Folders.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/Effect.h"
#include "engine/sound/Fader.h"
#include "engine/sound/MusicTrack.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_mixer.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <condition_variable>
#include <deque>
#include <dlfcn.h>
#include <memory>
#include <mutex>
#include <ranges>
#include <system_error>
#include <thread>
#include <unordered_map>
#include <utility>
#include <vector>

namespace {
constexpr int Rate = 44100; // in Hz, as in the packaged sounds
constexpr int BufferSamples = 1024;
constexpr int Channels = 32;
/// The memory that decoded effects may take, in bytes. It is meant for the effects of one level.
constexpr std::size_t PlentyOfBytes = 6 << 20;
constexpr double SecondsBetweenSearches = 3;

std::string FileOf(const AudioClip& clip) {
    return Folders::Asset(clip.Path() + ".ogg");
}

/// Decodes effects on a thread of its own, one after another, and passes each to the main thread.
class Decoder {
public:
    using Done = void (*)(const std::string& file, Effect::Chunk chunk);

    explicit Decoder(Done done)
        : _thread([this, done](std::stop_token stop) { Run(stop, done); }) {}

    void Add(const std::string& file) {
        {
            const std::lock_guard lock(_mutex);
            _files.push_back(file);
        }
        _more.notify_one();
    }
    /// Moves a file to the front of the queue, because its sound should be playing already.
    void Hurry(const std::string& file) {
        const std::lock_guard lock(_mutex);
        const auto found = std::ranges::find(_files, file);
        if (found != _files.end()) std::rotate(_files.begin(), found, found + 1);
    }

private:
    void Run(std::stop_token stop, Done done) {
        for (;;) {
            std::unique_lock lock(_mutex);
            if (!_more.wait(lock, stop, [this] { return !_files.empty(); }) || stop.stop_requested()) return;
            const std::string file = std::move(_files.front());
            _files.pop_front();
            lock.unlock();
            const auto chunk = std::make_shared<Effect::Chunk>(Effect::Decode(file));
            if (!*chunk) LogError("Cannot play " + file);
            RunOnMainThread([file, chunk, done] { done(file, std::move(*chunk)); });
        }
    }

    std::mutex _mutex;
    std::condition_variable_any _more;
    std::deque<std::string> _files;
    std::jthread _thread; // declared last, so that it ends before the other members are destroyed
};

struct Sound {
    Effect::Chunk chunk; ///< null until it is decoded, and for ever if the file is broken
    bool decoded = false;
    SoundDevice::Voice lastVoice = 0;
};

struct Playing {
    SoundDevice::Voice voice;
    AudioClip clip;
    const Sound* sound; ///< null for a tune, and for all loops in `unheard`
    float volume;
    bool loop;
    /// The mixer's channel; -1 while the sound has none.
    int channel = -1;
    float share = 1; ///< factor of the volume, from `ShareOfNext`; always 1 for loops and tunes
};

struct Speaker {
    std::unordered_map<std::string, Sound> sounds; ///< by file name; `Playing::sound` points into this map
    std::vector<Playing> playing;
    std::unique_ptr<Decoder> decoder;
    bool isPaused = false;

    void ForgetEnded() {
        std::erase_if(playing, [](const Playing& one) {
            return one.channel < 0 ? !one.sound || one.sound->decoded : !Mix_Playing(one.channel);
        });
    }
    /// If the effects take more than PlentyOfBytes, frees the least recently used ones. A freed effect is
    /// decoded again when it is played.
    void DropOldSounds() {
        for (;;) {
            std::size_t bytes = 0;
            auto oldest = sounds.end();
            for (auto entry = sounds.begin(); entry != sounds.end(); ++entry) {
                const Sound& sound = entry->second;
                if (!sound.chunk) continue;
                bytes += sound.chunk->alen;
                if (std::ranges::count(playing, &sound, &Playing::sound) > 0) continue;
                if (oldest == sounds.end() || sound.lastVoice < oldest->second.lastVoice) oldest = entry;
            }
            if (bytes <= PlentyOfBytes || oldest == sounds.end()) return;
            sounds.erase(oldest);
        }
    }
    /// The factor for the next effect's volume: the more effects are playing, the smaller it is. Otherwise,
    /// their sum would be too loud, and distorted.
    float ShareOfNext() const {
        const auto busy = std::ranges::count_if(
            playing, [](const Playing& one) { return one.sound && !one.loop && one.channel >= 0; });
        return 1 / std::sqrt(1 + static_cast<float>(busy) / 4);
    }
    void Start(Playing& one) {
        int channel = MusicTrack::Channels;
        while (channel < Channels && Mix_Playing(channel)) ++channel;
        if (channel == Channels) return; // all channels are busy: the sound is left out
        if (!one.loop) one.share = ShareOfNext();
        // A loop fades in: its beginning continues the sound of its end, and would start with a click.
        Fader::Begin(channel, one.loop ? 0 : one.volume * one.share, one.volume * one.share);
        if (Mix_PlayChannel(channel, one.sound->chunk.get(), one.loop ? -1 : 0) < 0)
            Mix_UnregisterAllEffects(channel);
        else
            Occupy(one, channel);
    }
    void Occupy(Playing& one, int channel) {
        if (channel < 0) return;
        for (Playing& other : playing) // a sound that has just ended gives up its channel
            if (other.channel == channel) other.channel = -1;
        one.channel = channel;
    }
};
std::unique_ptr<Speaker> speaker;
SoundDevice::Voice lastVoice = 0;
bool isWanted = false;        ///< true from Open() until Close(), whether or not a sound device was found
std::vector<Playing> unheard; ///< loops that begin as soon as a sound device is found
double nextSearch = 0;

std::vector<Playing>& Voices() {
    return speaker ? speaker->playing : unheard;
}
Playing* Find(SoundDevice::Voice voice) {
    const auto found = std::ranges::find(Voices(), voice, &Playing::voice);
    return found == Voices().end() ? nullptr : &*found;
}

void OnDecoded(const std::string& file, Effect::Chunk chunk) {
    if (!speaker) return;
    speaker->ForgetEnded();
    Sound& sound = speaker->sounds[file];
    if (sound.decoded) return; // decoded twice, because the device was closed and opened again meanwhile
    sound.chunk = std::move(chunk);
    sound.decoded = true;
    if (!sound.chunk) return;
    // If the effect was requested several times while it was being decoded, only the last request is played:
    // the others are too late. This doesn't apply to loops.
    bool hasStarted = false;
    for (Playing& one : std::views::reverse(speaker->playing))
        if (one.sound == &sound && one.channel < 0 && (one.loop || !std::exchange(hasStarted, true)))
            speaker->Start(one);
    speaker->DropOldSounds();
}

std::atomic<bool> isUnplugged = false;

/// Notes that the sound device was unplugged. SDL can call this on any thread.
int OnEvent(void*, SDL_Event* event) {
    if (event->type == SDL_AUDIODEVICEREMOVED && event->adevice.which != 0 && !event->adevice.iscapture)
        isUnplugged = true;
    return 0;
}

void CloseMixer() {
    SDL_DelEventWatch(&OnEvent, nullptr);
    speaker->decoder.reset();
    Fader::SilenceAll();
    Mix_HaltChannel(-1);
    speaker.reset();
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

/// Reopens the sound device after it was unplugged. OnEvent can't do so itself, because SDL can call it on
/// any thread.
const bool KNOWN = RegisterStep(Engine::Phase::Input, [] {
    if (!isUnplugged.exchange(false) || !speaker) return;
    for (const Playing& one : speaker->playing)
        if (one.loop) unheard.push_back({one.voice, one.clip, nullptr, one.volume, true});
    CloseMixer();
    SoundDevice::Open();
});

void Ignore(const char*, int, const char*, int, const char*, ...) {}

/// Keeps ALSA, a sound library, from printing many lines of errors on a machine without a sound card.
void SilenceLibrary() {
    using SetHandler = int (*)(decltype(&Ignore));
    if (const auto set = reinterpret_cast<SetHandler>(dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler")))
        set(&Ignore);
}
} // namespace

bool SoundDevice::Open() {
    if (speaker) return true;
    const bool isFirstTry = !std::exchange(isWanted, true);
    nextSearch = Clock::RealTime() + SecondsBetweenSearches;
    const auto complain = [&] {
        if (isFirstTry) LogWarning(std::string("There is no sound: ") + SDL_GetError());
    };
    SilenceLibrary();
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) {
        complain();
        return false;
    }
    // The 0 forbids the mixer to choose another sample format, because `MusicTrack` writes samples in exactly
    // this one.
    if (Mix_OpenAudioDevice(Rate, AUDIO_S16SYS, 2, BufferSamples, nullptr, 0) != 0) {
        complain();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        return false;
    }
    Mix_AllocateChannels(Channels);
    Fader::RaiseAll();
    speaker = std::make_unique<Speaker>();
    try {
        speaker->decoder = std::make_unique<Decoder>(&OnDecoded);
    } catch (const std::system_error& refusal) { // the system allows no more threads
        SDL_SetError("%s", refusal.what());
        complain();
        CloseMixer();
        return false;
    }
    SDL_AddEventWatch(&OnEvent, nullptr);
    // Each waiting sound keeps its `voice`, the number by which other code stops the sound.
    for (const Playing& one : std::exchange(unheard, {}))
        if (Playing* const again = Find(Play(one.clip, one.volume, true))) again->voice = one.voice;
    return true;
}

void SoundDevice::Close() {
    isWanted = false;
    unheard.clear();
    if (speaker) CloseMixer();
}

void SoundDevice::Prepare(const AudioClip& clip) {
    if (!speaker || !clip || clip.Length() > Effect::Longest) return;
    const auto [found, isNew] = speaker->sounds.try_emplace(FileOf(clip));
    if (isNew) speaker->decoder->Add(found->first);
    found->second.lastVoice = lastVoice; // counts as played now, so that older effects are freed first
}

SoundDevice::Voice SoundDevice::Play(const AudioClip& clip, float volume, bool loop) {
    if (!isWanted || !clip) return 0;
    if (!speaker && Clock::RealTime() >= nextSearch) Open();
    if (!speaker)
        return loop ? unheard.emplace_back(Playing{++lastVoice, clip, nullptr, volume, loop}).voice : 0;
    speaker->ForgetEnded();
    if (clip.Length() > Effect::Longest) {
        Playing& tune = speaker->playing.emplace_back(Playing{++lastVoice, clip, nullptr, volume, loop});
        speaker->Occupy(tune, MusicTrack::Play(FileOf(clip), volume, loop));
        return tune.voice;
    }
    const auto [found, isNew] = speaker->sounds.try_emplace(FileOf(clip));
    Sound& sound = found->second;
    if (isNew) speaker->decoder->Add(found->first);
    if (!sound.decoded) speaker->decoder->Hurry(found->first);
    if (sound.decoded && !sound.chunk) return 0;
    sound.lastVoice = ++lastVoice;
    Playing& one = speaker->playing.emplace_back(Playing{lastVoice, clip, &sound, volume, loop});
    if (sound.decoded) speaker->Start(one);
    return one.voice;
}

void SoundDevice::SetVolume(Voice voice, float volume) {
    Playing* one = Find(voice);
    if (!one) return;
    one->volume = volume;
    if (one->channel >= 0) Fader::MoveTo(one->channel, volume * one->share);
}

void SoundDevice::Stop(Voice voice) {
    const Playing* one = Find(voice);
    if (!one) return;
    if (one->channel >= 0) Fader::End(one->channel);
    auto& list = Voices();
    list.erase(list.begin() + (one - list.data()));
}

void SoundDevice::Pause(bool paused) {
    if (!speaker || std::exchange(speaker->isPaused, paused) == paused) return;
    if (paused) {
        Fader::SilenceAll();
        Mix_Pause(-1);
    } else {
        Mix_Resume(-1);
        Fader::RaiseAll();
    }
}
