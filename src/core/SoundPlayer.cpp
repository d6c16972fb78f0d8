/*
 * Plays music on one source, short effects on a second, and each looped effect on a source made
 * for it. Music changes by fading out, loading the clip and fading in, and `_musicTurn` tells an
 * outdated change to give up. Clips load asynchronously, so effects check again, once loaded,
 * whether they are still wanted. `OnDeactivate` silences everything but notes the loops, and
 * `OnActivate` starts them and the music again.
 */
#include "core/SoundPlayer.h"

#include "core/Game.h"
#include "engine/core/Log.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/Clock.h"
#include "engine/time/DelayedCall.h"
#include "foundation/AssetsManager.h"

#include <algorithm>
#include <cmath>

COMPONENT_FIELDS(SoundPlayer);

void SoundPlayer::OnCreated() {
    _musicSource = CreateSource(MinVolume, true);
    _soundSource = CreateSource(MaxVolume, false);
}

void SoundPlayer::OnDestroyed() {
    StopAllLoopedSounds();
}

void SoundPlayer::Init() {
    Game::CurrentLevelReactive.Subscribe(this, [this](const auto&) {
        _musicOfPlace = Game::CurrentLevelReactive ? IngameMusic : DefaultMusic;
        PlayMusic();
    });
}

AudioSource* SoundPlayer::CreateSource(float volume, bool loop) {
    auto* source = Owner()->Add<AudioSource>();
    source->SetVolume(volume);
    source->SetLoop(loop);
    return source;
}

// --- Music ---

void SoundPlayer::PlayMusic(std::string_view soundClass) {
    // Noted even while music is off, so that `ChangeMusic` can later start the right music without
    // a name.
    if (!soundClass.empty()) _musicOfPlace = soundClass;
    if (IsMusicOff() || _musicOfPlace == _currentMusicSoundClass) return;
    _currentMusicSoundClass = _musicOfPlace;
    const std::string address = GetMusicUrl(_musicOfPlace);
    LogMessage("Play music " + address);
    _musicIPromise = SwapToSound(address, _limitedMusicVolume);
}

Promise<> SoundPlayer::SwapToSound(std::string address, float volume) {
    // Each change takes a new number. If a second change makes it 2 while the first one loads, the
    // first finds that its 1 is outdated and leaves the source alone.
    const int turn = ++_musicTurn;
    try {
        Tween::KillAll(_musicSource);
        co_await FadeVolumeTo(MinVolume, FadeDuration);
        const AudioClip clip = co_await LoadClip(address);
        if (turn != _musicTurn || !_musicSource) co_return;
        _musicSource->SetClip(clip);
        _musicSource->Play();
        co_await FadeVolumeTo(volume, FadeDuration);
    } catch (const std::exception& error) {
        LogWarning(error.what());
    }
}

Promise<> SoundPlayer::FadeVolumeTo(float volume, float duration) {
    // `duration` is the time for a volume change of 1. From 0.25 to 0.75 with a duration of 2, the
    // fade takes 1 second.
    const float seconds = std::abs(_musicSource->Volume() - volume) * duration;
    Tween::KillAll(_musicSource);
    if (seconds <= 0) {
        _musicSource->SetVolume(volume);
        return Promise<>::Resolved();
    }
    const auto done = Promise<>::Pending();
    AudioSource* source = _musicSource;
    Tween::To(
        source, [source] { return source->Volume(); }, [source](float now) { source->SetVolume(now); },
        volume, seconds)
        .OnComplete(this, [done] { done.Resolve(); });
    return done;
}

void SoundPlayer::StopMusic(bool doItInstantly) {
    if (!_musicSource) return;
    if (!doItInstantly) {
        // The gentle stop only fades, then calls this method again for the real stop.
        FadeVolumeTo(MinVolume, FadeDuration).Then(this, [this] { StopMusic(true); });
        return;
    }
    // Makes a `SwapToSound` that is still loading give up, or its music would start after the
    // stop.
    ++_musicTurn;
    Tween::KillAll(_musicSource);
    _musicSource->SetVolume(MinVolume);
    _musicSource->Stop();
    // With the old name still here, `PlayMusic` would take that music for playing and return.
    _currentMusicSoundClass.clear();
}

void SoundPlayer::SetMusicVolume(float volume, float duration) {
    if (!_musicSource) return;
    // Later music changes fade in to this volume, too.
    _limitedMusicVolume = volume;
    // A running `SwapToSound` ends with a fade to the volume it was given. The new fade waits for
    // that, so it isn't overridden.
    if (_musicIPromise)
        _musicIPromise.Then(this, [this, volume, duration] { return FadeVolumeTo(volume, duration); });
    else
        _musicIPromise = FadeVolumeTo(volume, duration);
}

// --- Effects ---

bool SoundPlayer::IsNotPlayThisSoundNow(std::string_view soundClass) const {
    // The result is true if the effect may start now: it has a name, effects are on, and the end
    // time noted at its last start has passed.
    if (soundClass.empty() || IsSoundOff()) return false;
    const auto end = _playingSoundsEndTime.find(soundClass);
    return end == _playingSoundsEndTime.end() || end->second <= Clock::Time();
}

void SoundPlayer::PlaySound(const std::string& soundClass, int repeats, float volumeScale) {
    if (repeats < 1 || !IsNotPlayThisSoundNow(soundClass)) return;
    LoadClip(GetSoundUrl(soundClass))
        .Then(
            this,
            [this, soundClass, repeats, volumeScale](const AudioClip& clip) {
                // If the effect was requested twice, the other request may have started it while this clip
                // was loading.
                if (IsNotPlayThisSoundNow(soundClass)) PlaySoundClip(soundClass, clip, repeats, volumeScale);
            },
            [](const Failure& error) { LogWarning(error.Text()); });
}

void SoundPlayer::PlaySoundClip(const std::string& soundClass, const AudioClip& clip, int repeats,
                                float volumeScale) {
    const double interval = std::max(0.0, clip.Length() - LoopSoundLengthOffset);
    // With 3 repeats and an interval of 0.5 seconds, the copies start at 0, 0.5 and 1, and the
    // effect is barred until `MinDelayBetweenSameSounds` after the last start.
    _playingSoundsEndTime[soundClass] = Clock::Time() + MinDelayBetweenSameSounds + interval * (repeats - 1);
    // `volumeScale` counts only for a single play; repeated effects use `MaxVolume` throughout.
    PlaySoundClipOneShot(clip, repeats == 1 ? volumeScale : MaxVolume);
    for (int i = 1; i < repeats; ++i)
        DelayedCall::Tied(this, static_cast<float>(interval * i),
                          [this, clip] { PlaySoundClipOneShot(clip, MaxVolume); });
}

void SoundPlayer::PlaySoundClipOneShot(const AudioClip& clip, float volumeScale) {
    // Checked for each copy, because effects may have been switched off since a delayed repeat was
    // planned.
    if (!IsSoundOff()) _soundSource->PlayOneShot(clip, volumeScale);
}

void SoundPlayer::StopAllPlayingSounds() {
    if (_soundSource) _soundSource->Stop();
}

// --- Looped effects, each with a source of its own ---

void SoundPlayer::PlayLoopSound(const std::string& soundClass) {
    // Comes before the checks below, so that `OnActivate` can start the loop even if this call
    // returns early.
    if (ReadSwitches().isAdvertOn && !soundClass.empty()) _loopedSoundsToResume.insert(soundClass);
    if (IsSoundOff() || soundClass.empty() || _loopedSoundLoading.count(soundClass)) return;
    const std::string address = GetSoundUrl(soundClass);
    LogMessage("Play loop sound " + address);
    // Marks the loop as wanted while its clip loads, and keeps a second request from loading it
    // again. `StopLoopSound` cancels the start by erasing the name.
    _loopedSoundLoading.insert(soundClass);
    LoadClip(address).Then(
        this, [this, soundClass](const AudioClip& clip) { StartLoopPlay(soundClass, clip); },
        [](const Failure& error) { LogWarning(error.Text()); });
}

void SoundPlayer::StartLoopPlay(const std::string& soundClass, const AudioClip& clip) {
    // While the clip was loading, the player may have switched effects off, or `StopLoopSound` may have
    // removed the name from `_loopedSoundLoading`.
    if (IsSoundOff() || !clip || !_loopedSoundLoading.count(soundClass)) return;
    _loopedSoundLoading.erase(soundClass);
    // A loop already playing under this name ends first. Its source would otherwise play on with
    // no entry in the map to stop it by.
    EndLoop(soundClass);
    AudioSource* source = CreateSource(MaxVolume, true);
    source->SetClip(clip);
    source->Play();
    _loopedSoundAudioSources[soundClass] = source;
}

bool SoundPlayer::EndLoop(const std::string& soundClass) {
    const auto found = _loopedSoundAudioSources.find(soundClass);
    if (found == _loopedSoundAudioSources.end()) return false;
    if (AudioSource* source = found->second) {
        source->Stop();
        source->Remove();
    }
    _loopedSoundAudioSources.erase(found);
    return true;
}

void SoundPlayer::StopLoopSound(const std::string& soundClass) {
    _loopedSoundLoading.erase(soundClass);
    _loopedSoundsToResume.erase(soundClass);
    LogMessage((EndLoop(soundClass) ? "Stop loop sound: " : "Has not looped sound to stop: ") + soundClass);
}

// Takes the first entry until none is left, because `EndLoop` erases from the map. Also empties
// `_loopedSoundsToResume`, so callers that still need those names must take them out first.
void SoundPlayer::StopAllLoopedSounds() {
    while (!_loopedSoundAudioSources.empty()) EndLoop(std::string(_loopedSoundAudioSources.begin()->first));
    _loopedSoundsToResume.clear();
    LogMessage("All looped sounds stopped.");
}

// --- The player's switches ---

void SoundPlayer::ChangeSound(bool isSound) {
    if (isSound) return;
    StopAllLoopedSounds();
    StopAllPlayingSounds();
}

void SoundPlayer::ChangeMusic(bool isMusic) {
    isMusic ? PlayMusic() : StopMusic(true);
}

void SoundPlayer::OnActivate() {
    ChangeMusic(!IsMusicOff());
    // Taken out before `ChangeSound`, which may clear the set. `PlayLoopSound` can also insert
    // into it while the loop below runs over the copy.
    const auto loops = std::exchange(_loopedSoundsToResume, {});
    ChangeSound(!IsSoundOff());
    for (const std::string& loop : loops) PlayLoopSound(loop);
}

void SoundPlayer::OnDeactivate() {
    auto loops = std::exchange(_loopedSoundsToResume, {});
    // Moves over the names that `loops` lacks. A clip that arrives later then finds its name gone,
    // and `StartLoopPlay` doesn't start it.
    loops.merge(_loopedSoundLoading);
    for (const auto& [name, source] : _loopedSoundAudioSources) loops.insert(name);
    ChangeMusic(false);
    ChangeSound(false);
    // Must come last, because `ChangeSound(false)` clears this set through `StopAllLoopedSounds`.
    _loopedSoundsToResume = std::move(loops);
}

// --- Clips ---

std::string SoundPlayer::GetMusicUrl(std::string_view soundClass) {
    return "sound/" + std::string(soundClass);
}
std::string SoundPlayer::GetSoundUrl(std::string_view soundClass) {
    return "sound/sfx/" + std::string(soundClass);
}

/// Resolved at once for a clip that belongs to the installed program. Clips of the downloadable catalogues
/// may have to be fetched first. Rejected if there is no such clip.
Promise<AudioClip> SoundPlayer::LoadClip(const std::string& address) {
    const auto clip = AssetsManager::HasCatalogKey(address)
                          ? AssetsManager::Create()->Loader->LoadAndCache<AudioClip>(address)
                          : Promise<AudioClip>::Resolved(AudioClip::Load(address));
    // Turns an empty clip into a rejection, so that a missing sound reaches the callers' error
    // handlers and is logged there.
    return clip.Then(this, [address](const AudioClip& found) {
        if (found) return found;
        throw std::runtime_error(
            "Can't load " + address +
            "\nCheck that the file exists and is registered with the downloadable catalogues");
    });
}
