#include "engine/ui/Keyboard.h"

#include <utility>

namespace {
struct Input {
    unsigned keys = 0;
    std::string text;
};
Input coming, present;
unsigned held = 0;

constexpr unsigned Bit(Key key) {
    return 1u << static_cast<unsigned>(key);
}
} // namespace

void Keyboard::Press(Key key) {
    coming.keys |= Bit(key);
}
void Keyboard::Hold(Key key, bool isDown) {
    held = isDown ? held | Bit(key) : held & ~Bit(key);
}
void Keyboard::Type(std::string_view text) {
    coming.text += text;
}
bool Keyboard::Pressed(Key key) {
    return present.keys & Bit(key);
}
bool Keyboard::IsHeld(Key key) {
    return held & Bit(key);
}
const std::string& Keyboard::Typed() {
    return present.text;
}
void Keyboard::BeginFrame() {
    present = std::exchange(coming, {});
}
void Keyboard::Reset() {
    coming = present = {};
    held = 0;
}
