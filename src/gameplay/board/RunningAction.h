#pragma once

#include "engine/core/Counted.h"

#include <string>

class PlayfieldView;

/// The name of a RunningAction, which appears in log messages. {0} in the text is replaced by the number.
struct ActionName {
    const char* text = "";
    int number = 0;

    constexpr ActionName(const char* text, int number = 0)
        : text(text)
        , number(number) {}
    bool operator==(const ActionName& other) const;
    std::string ToString() const;
};

/// Keeps the player's turn from ending until this object is released or destroyed.
class RunningAction {
public:
    RunningAction() = default;
    RunningAction(PlayfieldView* level, ActionName name);
    RunningAction(RunningAction&& other) noexcept;
    RunningAction& operator=(RunningAction&& other) noexcept;
    ~RunningAction() { Release(); }

    void Release() noexcept;
    bool Holds() const { return _level; }

private:
    Ref<PlayfieldView> _level;
    ActionName _name{""};
};
