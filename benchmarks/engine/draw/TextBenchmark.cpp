/*
 * Times laying out text in several scripts, and drawing letters from nothing. The layout
 * benchmarks differ just in the sentence they give to LayOut, which fits it into the same box each
 * time. They set no budget.
 */
#include "engine/draw/Font.h"
#include "engine/draw/TextLayout.h"

#include <benchmark/benchmark.h>

#include <string>

namespace {
/// A text that has to shrink into its box is broken into lines some twenty times.
void LayOut(benchmark::State& state, std::string_view text) {
    const TextStyle style{.size = 40, .minSize = 12};
    int number = 0;
    for (auto _ : state) {
        TextLayout layout;
        // The number at the end makes a text differ from the one before, so a round can't simply
        // repeat the last. The numbers start over after 1,000 rounds.
        layout.Build(std::string(text) + std::to_string(++number % 1000), style, {0, 0, 420, 90});
        benchmark::DoNotOptimize(layout.Size());
    }
}
void LayingOutLatin(benchmark::State& state) {
    LayOut(state, "Buy helpers, extra moves and lives with them, and win the race of the week: ");
}
BENCHMARK(LayingOutLatin)->Unit(benchmark::kMicrosecond);

void LayingOutCyrillic(benchmark::State& state) {
    LayOut(state, "Ими оплачивают помощников, ходы и жизни, а кто быстрее всех, получает кубок: ");
}
BENCHMARK(LayingOutCyrillic)->Unit(benchmark::kMicrosecond);

void LayingOutJapanese(benchmark::State& state) {
    LayOut(state, "お手伝いや追加の手数、ライフと交換できます。今週のレースで一番になりましょう！");
}
BENCHMARK(LayingOutJapanese)->Unit(benchmark::kMicrosecond);

void LayingOutHindi(benchmark::State& state) {
    LayOut(state, "इनसे मददगार, अतिरिक्त चालें और जीवन खरीदें, और इस हफ़्ते की दौड़ जीतें: ");
}
BENCHMARK(LayingOutHindi)->Unit(benchmark::kMicrosecond);

// Mixes writing from left to right and from right to left with emoji made of several code points,
// such as a hand with a skin tone and a joined family.
void LayingOutChatInManyScripts(benchmark::State& state) {
    LayOut(state, "Dana: דנה שלום 😀👍🏽 مرحبا بكم في المقهى, see you there "
                  "👨‍👩‍👧 ");
}
BENCHMARK(LayingOutChatInManyScripts)->Unit(benchmark::kMicrosecond);

/// What a first frame does with each letter of its texts.
void DrawingLettersAnew(benchmark::State& state) {
    for (auto _ : state) {
        // Forgets the letters drawn in the round before, which would otherwise cost less.
        Font::DropAll();
        // 58 code points, as six signs lie between 'Z' and 'a'. The Cyrillic range adds 64, so a
        // round draws 122.
        for (char32_t letter = 'A'; letter <= 'z'; ++letter) Font::Main().Draw(letter, 36, 3);
        for (char32_t letter = U'А'; letter <= U'я'; ++letter) Font::Main().Draw(letter, 36, 3);
    }
}
BENCHMARK(DrawingLettersAnew)->Unit(benchmark::kMillisecond);
} // namespace
