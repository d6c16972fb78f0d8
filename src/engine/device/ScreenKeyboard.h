#pragma once

#include "engine/core/Counted.h"

#include <cstdint>
#include <string>

/// The keyboard that a phone shows over the game. It holds the text while it is open; the game reads it every
/// frame. This class itself is the device with real keys.
class ScreenKeyboard : public Counted {
public:
    enum class State : std::uint8_t { Closed, Open, Done, Cancelled };

    virtual bool Exists() const { return false; }
    virtual void Open(const std::string& text, const std::string& hint, int limit) {}
    virtual void Close() {} ///< also one that is done: its text was taken
    virtual State GetState() const { return State::Closed; }
    virtual std::string Text() const { return ""; }
};
