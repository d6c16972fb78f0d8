#pragma once

#include "config/StaticCollection.h"

#include <optional>
#include <string>
#include <vector>

struct BaseApiResponse;

/// A rule that moves players from one state to another (`GoToState`). Conditions that the file leaves out are
/// met by every player. The ranges include both ends.
struct StaticUserStatesData {
    std::optional<int> StartLevel, EndLevel;
    std::optional<int> TryAgainBoughtTimes;
    std::optional<bool> TryAgainBoughtStopChecking;
    std::optional<int> StartPayCount, EndPayCount;
    std::optional<int> StartPaySum, EndPaySum;
    std::optional<int> StartWasAdverts, EndWasAdverts;
    std::optional<std::int64_t> StartLevelsFromPayment, EndLevelsFromPayment;
    std::string MinVersion, MaxVersion;
    std::string GoToState;

    bool Fits(BaseApiResponse& profile) const;

    RECORD(StaticUserStatesData);
};

/// A state is a kind of player, such as "unknown" or "fan". How hard levels are, and how often adverts come,
/// depends on it.
class StaticUserStatesState : public Counted {
public:
    std::string Id;
    std::string ModelId;
    std::vector<StaticUserStatesData> StateChangeData;

    /// Sets `nextState` to the state that the first fitting rule names. If no rule fits, returns false and
    /// sets `nextState` to the id of this state.
    bool TryGetNextState(BaseApiResponse& profile, std::string& nextState) const;

    RECORD(StaticUserStatesState);
};

class StaticUserStates : public StaticCollectionType<StaticUserStatesState> {
    using StaticCollectionType::StaticCollectionType;
};
