#pragma once

#include "config/items/ItemCount.h"
#include "config/progress/Locations.h"
#include "core/UpCall.h"
#include "profile/locations/UserQuest.h"

#include <vector>

struct ServerLocation;

/// A part of the café, such as the terrace, and the quests by which the player rebuilds it. When all quests
/// are finished, the player gets a reward.
class UserLocation : public Counted {
public:
    static constexpr int MAX_FINISHED_QUESTS_TO_SHOW = 4;

    explicit UserLocation(LocationData* data);

    const Keep<LocationData> Data;
    std::vector<Keep<UserQuest>> Quests;
    bool IsFinished = false;
    /// The reward for the location's last quest. Empty unless that quest was finished after the last loading
    /// of the game.
    std::vector<ItemCount> Reward;
    bool ProgressStartShown = false;
    bool ProgressEndShown = false;

    int Id() const { return Data->Id; }
    std::string ResourcePath() const;
    std::string IconPath() const;
    /// The location whose id is higher by one, even if a league keeps it closed. Null if there is none.
    LocationData* NextLocation() const;

    void Update(const ServerLocation* record);
    Event<> Updated;

    // --- The location's quests ---

    /// The quest with this id. If there is none, logs an error and returns null.
    UserQuest* GetQuestById(int id) const;
    std::vector<UserQuest*> GetAvailableQuests() const;
    /// The quests that the page of tasks lists: available ones, and those that the player has just finished.
    /// The list ends with the fourth available quest.
    std::vector<UserQuest*> GetAvailableQuestsSorted() const;
    /// All quests, sorted by their ids, but each after the quests that it requires.
    const std::vector<UserQuest*>& GetLocationQuestsInOrder() const;
    /// Marks the quests as new that became available because `oldQuest` was finished.
    void MaskOpenedQuests(const UserQuest* oldQuest) const;

    // --- Progress; with `fake`, as if one quest less were finished ---

    float GetLocationProgress(bool fake = false) const;
    int GetLocationProgressInt(bool fake = false) const;
    int GetQuestsLeft() const;
    int GetNeedStarsToFinish() const;
    bool CanFinishQuests() const { return CountAllCanFinishQuests() > 0; }
    int CountAllCanFinishQuests() const;
    int CountAllCanFinishQuestsClamped() const;
    /// True if the location isn't finished, and the player has enough stars for all remaining quests.
    bool PlayerCanComplete() const;
    bool CanAdvance() const;

    // --- Operations; a refusal rejects the promise ---

    /// Finishes the quest, which costs stars. If no quest is left then, the player also gets the location's
    /// reward, `Reward`.
    Promise<> FinishQuest(UserQuest* quest);
    /// Moves the player on to the next location. Does nothing unless this is the current location and
    /// `CanAdvance` returns true.
    Promise<> AdvanceLocation(bool needUpdateMainButtons);

    static inline ScreenCall<void()> UpdateMainButtons;

private:
    mutable std::vector<UserQuest*> _orderedQuests;
};
