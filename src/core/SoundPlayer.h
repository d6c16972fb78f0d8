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

/// Plays one piece of music at a time, and effects by the names of their clips. The rules that keep it
/// pleasant stand here: an effect that was just heard is not started again at once, and nothing sounds that
/// the player has switched off. SoundManager adds which clip belongs to which event.
class SoundPlayer : public Component {
    COMPONENT(SoundPlayer, Component)
public:
    static constexpr const char* DefaultMusic = "kx_music_menu";
    static constexpr const char* IngameMusic = "kx_level_music";
    static constexpr float MinVolume = 0;
    static constexpr float MaxVolume = 1;
    static constexpr float FadeDuration = 0;
    static constexpr double LoopSoundLengthOffset = 0.1; ///< repeats begin this much before the clip's end
    static constexpr double MinDelayBetweenSameSounds = 0.1;

    struct Switches {
        bool music = false;
        bool sound = false;
        bool isAdvertOn = false; ///< all is silent until it has ended
    };
    /// The player's. Without a player everything is off.
    static inline ModelCall<Switches()> ReadSwitches;
    bool IsMusicOff() const { return !ReadSwitches().music || ReadSwitches().isAdvertOn; }
    bool IsSoundOff() const { return !ReadSwitches().sound || ReadSwitches().isAdvertOn; }

    /// From now on the music follows the current level.
    void Init();

    /// It stays, also past an advert, until a level begins or ends. Without a name: what fits the place, the
    /// menu or a level.
    void PlayMusic(std::string_view soundClass = {});
    void StopMusic(bool doItInstantly);
    /// Also for the music to come. The duration is that of a fade over the whole range.
    void SetMusicVolume(float volume, float duration);

    void PlaySound(const std::string& soundClass, int repeats = 1, float volumeScale = 1);
    void PlayLoopSound(const std::string& soundClass);
    void StopLoopSound(const std::string& soundClass);
    void StopAllLoopedSounds();
    void StopAllPlayingSounds();
    /// False while the effect may not start again.
    bool IsNotPlayThisSoundNow(std::string_view soundClass) const;

    void ChangeSound(bool isSound);
    void ChangeMusic(bool isMusic);
    void OnActivate();
    /// Looped effects are heard again when it is activated, unless they were stopped meanwhile.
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
    int _musicTurn = 0; ///< counts switches and stops, so that a late clip of an earlier one stays silent
    std::string _musicOfPlace = DefaultMusic;
    std::string _currentMusicSoundClass; ///< empty while none is heard
    std::map<std::string, double, std::less<>> _playingSoundsEndTime;
    std::set<std::string, std::less<>> _loopedSoundLoading;
    std::map<std::string, Ref<AudioSource>, std::less<>> _loopedSoundAudioSources;
    std::set<std::string, std::less<>> _loopedSoundsToResume;
};
