#pragma once

#include "engine/core/Counted.h"

#include <cstdint>
#include <string>

/// The keyboard that a phone shows over the game. While it is open, it holds the text, which the game reads
/// in every frame. This base class stands for a device with a real keyboard.
class ScreenKeyboard : public Counted {
public:
    enum class State : std::uint8_t { Closed, Open, Done, Cancelled };

    virtual bool Exists() const { return false; }
    virtual void Open(const std::string& text, const std::string& hint, int limit) {}
    virtual void Close() {} ///< also called after `Done`, when the game has taken the text
    virtual State GetState() const { return State::Closed; }
    virtual std::string Text() const { return ""; }
};
