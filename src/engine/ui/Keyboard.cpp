/*
 * Collects strokes in `coming` as they are reported, and moves some of them to `present` when a
 * frame begins. Readers see only `present`, so strokes reported during a frame don't change the
 * list they go through. Held keys are kept apart as bits, and the request to end a composition
 * stays set until it is taken.
 */
#include "engine/ui/Keyboard.h"

#include <algorithm>
#include <deque>
#include <utility>

namespace {
std::deque<KeyStroke> coming;
std::vector<KeyStroke> present;
unsigned held = 0;
bool endsComposition = false;

constexpr unsigned Bit(Key key) {
    return 1u << static_cast<unsigned>(key);
}
constexpr bool IsForWriting(Key key) {
    // Relies on the order of the enum: keys that edit a text must stand before `Back`.
    return key < Key::Back;
}
bool MayEndWriting(const KeyStroke& stroke) {
    const Key* key = std::get_if<Key>(&stroke);
    return key && !IsForWriting(*key);
}
} // namespace

void Keyboard::Press(Key key) {
    coming.emplace_back(key);
}
void Keyboard::Hold(Key key, bool isDown) {
    if (isDown && (IsForWriting(key) || !IsHeld(key))) Press(key);
    held = isDown ? held | Bit(key) : held & ~Bit(key);
}
void Keyboard::Type(std::string_view text) {
    if (!text.empty()) coming.emplace_back(std::string(text));
}
void Keyboard::Compose(std::string_view text, int caret) {
    coming.emplace_back(Composition{std::string(text), caret});
}

const std::vector<KeyStroke>& Keyboard::Strokes() {
    return present;
}
bool Keyboard::Pressed(Key key) {
    return std::ranges::any_of(present, [=](const KeyStroke& stroke) {
        const Key* pressed = std::get_if<Key>(&stroke);
        return pressed && *pressed == key;
    });
}
bool Keyboard::IsHeld(Key key) {
    return held & Bit(key);
}

void Keyboard::EndComposition() {
    endsComposition = true;
}
bool Keyboard::TakeEndOfComposition() {
    return std::exchange(endsComposition, false);
}

// Typing "ab", Enter and "c" takes three frames, one for each, since the loop stops both after a
// key that may end the writing and before one.
void Keyboard::BeginFrame() {
    present.clear();
    do {
        if (coming.empty()) return;
        present.push_back(std::move(coming.front()));
        coming.pop_front();
    } while (!MayEndWriting(present.back()) && !coming.empty() && !MayEndWriting(coming.front()));
}

void Keyboard::Reset() {
    coming.clear();
    present.clear();
    held = 0;
    endsComposition = false;
    CaretPlace = {};
}
