#include "engine/ui/Keyboard.h"

#include <utility>

namespace {
struct Input {
    unsigned keys = 0;
    std::string text;
};
Input coming, present;

constexpr unsigned Bit(Key key) {
    return 1u << static_cast<unsigned>(key);
}
} // namespace

void Keyboard::Press(Key key) {
    coming.keys |= Bit(key);
}
void Keyboard::Type(std::string_view text) {
    coming.text += text;
}
bool Keyboard::Pressed(Key key) {
    return present.keys & Bit(key);
}
const std::string& Keyboard::Typed() {
    return present.text;
}
void Keyboard::BeginFrame() {
    present = std::exchange(coming, {});
}
void Keyboard::Reset() {
    coming = present = {};
}
