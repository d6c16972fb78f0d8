#pragma once

#include "config/StaticCollection.h"

#include <optional>
#include <string>
#include <vector>

struct BaseApiResponse;

/// A way from one state of players to another. What isn't given doesn't matter; the ends belong to each
/// range.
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

/// A state that players can be in, such as "unknown". How hard levels are hangs on it.
class StaticUserStatesState : public Counted {
public:
    std::string Id;
    std::string ModelId;
    std::vector<StaticUserStatesData> StateChangeData;

    /// The first way that fits; false, and this state, when the player stays.
    bool TryGetNextState(BaseApiResponse& profile, std::string& nextState) const;

    RECORD(StaticUserStatesState);
};

class StaticUserStates : public StaticCollectionType<StaticUserStatesState> {
    using StaticCollectionType::StaticCollectionType;
};
