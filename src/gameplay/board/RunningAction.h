#pragma once

#include "engine/core/Counted.h"

#include <string>

class PlayfieldView;

/// The name of a RunningAction, which appears in log messages. Several actions may have the same name. The
/// text can contain {0} as a placeholder for the number.
struct ActionName {
    const char* text = "";
    int number = 0;

    constexpr ActionName(const char* text, int number = 0)
        : text(text)
        , number(number) {}
    bool operator==(const ActionName& other) const;
    std::string ToString() const;
};

/// Keeps the player's turn from ending as long as this object exists, as during an animation or a flight. The
/// release of the last RunningAction normally makes the level check its goals and the moves that are left.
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
