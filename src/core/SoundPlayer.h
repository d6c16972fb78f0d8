#pragma once

#include "core/UpCall.h"
#include "engine/core/Promise.h"
#include "engine/scene/Component.h"
#include "engine/sound/AudioClip.h"

#include <map>
#include <set>
#include <string>
#include <string_view>

class AudioSource;

/// Plays one piece of music at a time, and sound effects by the names of their clips. `SoundManager` has
/// functions for most of the effects.
class SoundPlayer : public Component {
    COMPONENT(SoundPlayer, Component)
public:
    static constexpr const char* DefaultMusic = "kx_music_menu";
    static constexpr const char* IngameMusic = "kx_level_music";
    static constexpr float MinVolume = 0;
    static constexpr float MaxVolume = 1;
    static constexpr float FadeDuration = 0;
    /// The number of seconds before a clip's end at which `PlaySound` starts the next repetition.
    static constexpr double LoopSoundLengthOffset = 0.1;
    static constexpr double MinDelayBetweenSameSounds = 0.1;

    struct Switches {
        bool music = false;
        bool sound = false;
        bool isAdvertOn = false; ///< true while an advert covers the game: music and effects are silent
    };
    /// The player's sound settings. If there are none, music and effects are off.
    static inline ModelCall<Switches()> ReadSwitches;
    bool IsMusicOff() const { return !ReadSwitches().music || ReadSwitches().isAdvertOn; }
    bool IsSoundOff() const { return !ReadSwitches().sound || ReadSwitches().isAdvertOn; }

    /// Starts the music of the menu or the level, and changes it whenever a level begins or ends.
    void Init();

    /// Plays the music of this name. Without a name, plays the music that was chosen last.
    void PlayMusic(std::string_view soundClass = {});
    void StopMusic(bool doItInstantly);
    /// Sets the volume of the present music and of all later music. `duration` is the number of seconds that
    /// a change from silence to full volume takes; a smaller change takes less.
    void SetMusicVolume(float volume, float duration);

    void PlaySound(const std::string& soundClass, int repeats = 1, float volumeScale = 1);
    void PlayLoopSound(const std::string& soundClass);
    void StopLoopSound(const std::string& soundClass);
    void StopAllLoopedSounds();
    void StopAllPlayingSounds();
    /// True if `PlaySound` would start this effect now.
    bool IsNotPlayThisSoundNow(std::string_view soundClass) const;

    void ChangeSound(bool isSound);
    void ChangeMusic(bool isMusic);
    void OnActivate();
    /// Stops music and effects while an advert covers the game. `OnActivate` starts the music and the looped
    /// effects again.
    void OnDeactivate();

    static std::string GetMusicUrl(std::string_view soundClass);
    static std::string GetSoundUrl(std::string_view soundClass);
    virtual Promise<AudioClip> LoadClip(const std::string& address);

    void OnCreated() override;
    void OnDestroyed() override;

protected:
    virtual void PlaySoundClipOneShot(const AudioClip& clip, float volumeScale);

private:
    Promise<> SwapToSound(std::string address, float volume);
    Promise<> FadeVolumeTo(float volume, float duration);
    void PlaySoundClip(const std::string& soundClass, const AudioClip& clip, int repeats, float volumeScale);
    void StartLoopPlay(const std::string& soundClass, const AudioClip& clip);
    bool EndLoop(const std::string& soundClass);
    AudioSource* CreateSource(float volume, bool loop);

    Ref<AudioSource> _musicSource;
    Ref<AudioSource> _soundSource;
    float _limitedMusicVolume = MaxVolume;
    Promise<> _musicIPromise;
    /// Counts the changes and stops of the music. A clip that was requested before the last of them isn't
    /// played.
    int _musicTurn = 0;
    std::string _musicOfPlace = DefaultMusic;
    std::string _currentMusicSoundClass; ///< the music that was started last; empty after a stop
    std::map<std::string, double, std::less<>> _playingSoundsEndTime;
    std::set<std::string, std::less<>> _loopedSoundLoading;
    std::map<std::string, Ref<AudioSource>, std::less<>> _loopedSoundAudioSources;
    std::set<std::string, std::less<>> _loopedSoundsToResume;
};
