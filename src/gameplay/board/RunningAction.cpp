/*
 * Adds a named action to the level on construction and removes it on release. A move hands this
 * duty over and empties the source, so each action is removed once.
 */
#include "gameplay/board/RunningAction.h"

#include "engine/core/Log.h"
#include "gameplay/level/PlayfieldView.h"

#include <cstring>

bool ActionName::operator==(const ActionName& other) const {
    // Compares the characters, because equal texts may lie at different addresses.
    return number == other.number && std::strcmp(text, other.text) == 0;
}

std::string ActionName::ToString() const {
    std::string name = text;
    const std::size_t place = name.find("{0}");
    return place == std::string::npos ? name : name.replace(place, 3, std::to_string(number));
}

RunningAction::RunningAction(PlayfieldView* level, ActionName name)
    : _level(level)
    , _name(name) {
    level->AddCurrentAction(name);
}

RunningAction::RunningAction(RunningAction&& other) noexcept
    : _level(std::exchange(other._level, nullptr))
    , _name(other._name) {}

RunningAction& RunningAction::operator=(RunningAction&& other) noexcept {
    if (this == &other) return *this;
    // Ends the action held so far, which would otherwise stay in the level for good.
    Release();
    _level = std::exchange(other._level, nullptr);
    _name = other._name;
    return *this;
}

void RunningAction::Release() noexcept {
    // Emptied before the call, so a repeated `Release` does nothing.
    PlayfieldView* level = std::exchange(_level, nullptr);
    if (!level) return;
    // An exception that left this `noexcept` function would end the program.
    try {
        level->RemoveCurrentAction(_name);
    } catch (...) {
        LogException("The end of " + _name.ToString(), Failure::Current());
    }
}
