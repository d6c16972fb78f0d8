#pragma once

#include "engine/core/Counted.h"

#include <string>

class PlayfieldView;

/// The name of something that keeps the board from coming to rest. It is told in logs, and several things may
/// have the same one. A number may stand for {0} in the text.
struct ActionName {
    const char* text = "";
    int number = 0;

    constexpr ActionName(const char* text, int number = 0)
        : text(text)
        , number(number) {}
    bool operator==(const ActionName& other) const;
    std::string ToString() const;
};

/// Keeps the level from settling the turn as long as it lives, whatever way its scope or chain ends. When the
/// last one is gone, the level looks at its goals and at the moves that are left.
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
