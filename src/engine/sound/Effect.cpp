/*
 * Turns an Ogg Vorbis file into one block of samples that the mixer can play as it is. Decode sets
 * up an SDL audio stream from the file's form to the mixer's, Read pushes the decoded samples
 * through it, and the result is copied into a chunk. The mixer must be open, as it supplies the
 * target form.
 */
#include "engine/sound/Effect.h"

#include <SDL2/SDL_mixer.h>
#include <vorbis/vorbisfile.h>

namespace {
/// The largest size of a decoded effect, which is about 24 seconds. A file can be much longer than it claims.
constexpr int MostBytes = 4 << 20;

using File = std::unique_ptr<OggVorbis_File, int (*)(OggVorbis_File*)>;
using Samples = std::unique_ptr<SDL_AudioStream, void (*)(SDL_AudioStream*)>;

bool Read(OggVorbis_File& from, SDL_AudioStream& into) {
    constexpr int isBigEndian = SDL_BYTEORDER == SDL_BIG_ENDIAN, sampleBytes = 2, isSigned = 1;
    char some[512];
    for (int part = 0;;) {
        const long count = ov_read(&from, some, sizeof some, isBigEndian, sampleBytes, isSigned, &part);
        // At the end of the file, the flush releases samples that the stream still holds back for
        // resampling; the effect would otherwise lose its last moment.
        if (count == 0) return SDL_AudioStreamFlush(&into) == 0;
        if (count == OV_HOLE) continue;
        // A part above 0 is a further stream chained into the file. Its rate or channels could
        // differ from those the converter was built for.
        if (count < 0 || part > 0 || SDL_AudioStreamPut(&into, some, static_cast<int>(count)) != 0 ||
            SDL_AudioStreamAvailable(&into) > MostBytes)
            return false;
    }
}
} // namespace

void Effect::Free::operator()(Mix_Chunk* chunk) const {
    Mix_FreeChunk(chunk);
}

Effect::Chunk Effect::Decode(const std::string& path) {
    OggVorbis_File ogg;
    if (ov_fopen(path.c_str(), &ogg) != 0) return nullptr;
    const File file(&ogg, &ov_clear);
    int rate = 0, channels = 0;
    Uint16 format = 0;
    Mix_QuerySpec(&rate, &format, &channels);
    const vorbis_info& own = *ov_info(&ogg, -1);
    const Samples samples(SDL_NewAudioStream(AUDIO_S16SYS, static_cast<Uint8>(own.channels),
                                             static_cast<int>(own.rate), format, static_cast<Uint8>(channels),
                                             rate),
                          &SDL_FreeAudioStream);
    if (!samples || !Read(ogg, *samples)) return nullptr;

    const int bytes = SDL_AudioStreamAvailable(samples.get());
    if (bytes == 0) return nullptr;
    // Mix_FreeChunk releases this with SDL_free, so it must come from SDL's allocator.
    auto* const memory = static_cast<Uint8*>(SDL_malloc(static_cast<std::size_t>(bytes)));
    SDL_AudioStreamGet(samples.get(), memory, bytes);
    Chunk chunk(Mix_QuickLoad_RAW(memory, static_cast<Uint32>(bytes)));
    chunk->allocated = 1; // makes Mix_FreeChunk free the memory, too
    return chunk;
}
