#include "engine/sound/MusicTrack.h"

#include "engine/core/Log.h"
#include "engine/sound/Fader.h"

#include <SDL2/SDL_mixer.h>
#include <vorbis/vorbisfile.h>

#include <map>
#include <memory>

namespace {
/// The size of the silent sound that the mixer plays in the tune's channel, over and over. The decoded music
/// is written over the silence.
constexpr int SilentBytes = 4096;

struct OpenFile {
    OggVorbis_File ogg{};
    bool loops = false;

    ~OpenFile() { ov_clear(&ogg); }

    bool HasFormOfMixer() {
        int rate = 0, channels = 0;
        Uint16 format = 0;
        Mix_QuerySpec(&rate, &format, &channels);
        const vorbis_info* info = ov_info(&ogg, -1);
        return info->rate == rate && info->channels == channels && format == AUDIO_S16SYS;
    }

    /// Decodes the next part of the music into `target`. A looping tune begins again after its end; after the
    /// end of any other tune, the rest of `target` stays silent.
    void Write(char* target, int bytes) {
        constexpr int isBigEndian = SDL_BYTEORDER == SDL_BIG_ENDIAN, sampleBytes = 2, isSigned = 1;
        bool isAtBegin = false;
        while (bytes > 0) {
            int part = 0;
            const long written = ov_read(&ogg, target, bytes, isBigEndian, sampleBytes, isSigned, &part);
            if (written > 0) {
                target += written;
                bytes -= static_cast<int>(written);
            } else if (written != OV_HOLE) {
                if (written < 0 || !loops || isAtBegin || ov_pcm_seek(&ogg, 0) != 0) return;
            }
            isAtBegin = written == 0;
        }
    }
};
} // namespace

int MusicTrack::Play(const std::string& file, float volume, bool loops) {
    auto tune = std::make_unique<OpenFile>();
    tune->loops = loops;
    if (ov_fopen(file.c_str(), &tune->ogg) != 0 || !tune->HasFormOfMixer()) {
        LogError("Cannot play " + file);
        return -1;
    }
    static Uint8 silence[SilentBytes] = {};
    static Mix_Chunk chunk{0, silence, SilentBytes, MIX_MAX_VOLUME};
    const ogg_int64_t length = ov_pcm_total(&tune->ogg, -1);
    int channel = 0;
    while (Mix_Playing(channel))
        if (++channel == Channels) return -1;

    static std::map<std::string, int> starts;
    if (loops && starts[file]++ % 2 == 1) ov_pcm_seek(&tune->ogg, length / 2);
    Mix_RegisterEffect(
        channel,
        [](int, void* target, int bytes, void* data) {
            static_cast<OpenFile*>(data)->Write(static_cast<char*>(target), bytes);
        },
        [](int, void* data) { delete static_cast<OpenFile*>(data); }, tune.release());
    Fader::Begin(channel, loops ? 0 : volume, volume);
    if (Mix_PlayChannel(channel, &chunk, loops ? -1 : static_cast<int>(length * 4 / SilentBytes)) >= 0)
        return channel;
    Mix_UnregisterAllEffects(channel);
    return -1;
}
