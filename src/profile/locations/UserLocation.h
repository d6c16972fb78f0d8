#pragma once

#include "config/items/ItemCount.h"
#include "config/progress/Locations.h"
#include "core/UpCall.h"
#include "profile/locations/UserQuest.h"

#include <vector>

struct ServerLocation;

/// One place with its quests. It is finished when all of them are; then it gives its reward, and the player
/// may move on.
class UserLocation : public Counted {
public:
    static constexpr int MAX_FINISHED_QUESTS_TO_SHOW = 4;

    explicit UserLocation(LocationData* data);

    const Keep<LocationData> Data;
    std::vector<Keep<UserQuest>> Quests;
    bool IsFinished = false;
    /// What its last quest brought.
    std::vector<ItemCount> Reward;
    // For the views.
    bool ProgressStartShown = false;
    bool ProgressEndShown = false;

    int Id() const { return Data->Id; }
    std::string ResourcePath() const;
    std::string IconPath() const;
    /// Whatever the league says; null after the last one.
    LocationData* NextLocation() const;

    void Update(const ServerLocation* record);
    Event<> Updated;

    // --- Its quests ---

    /// Null, with an error in the log, if there is none.
    UserQuest* GetQuestById(int id) const;
    std::vector<UserQuest*> GetAvailableQuests() const;
    /// For the page of tasks: the first four that are available, among those just finished.
    std::vector<UserQuest*> GetAvailableQuestsSorted() const;
    /// By number, but each after those it needs.
    const std::vector<UserQuest*>& GetLocationQuestsInOrder() const;
    /// Marks as new what this quest has opened.
    void MaskOpenedQuests(const UserQuest* oldQuest) const;

    // --- Progress; `fake` is as it was one quest earlier ---

    float GetLocationProgress(bool fake = false) const;
    int GetLocationProgressInt(bool fake = false) const;
    int GetQuestsLeft() const;
    int GetNeedStarsToFinish() const;
    bool CanFinishQuests() const { return CountAllCanFinishQuests() > 0; }
    int CountAllCanFinishQuests() const;
    int CountAllCanFinishQuestsClamped() const;
    /// The stars are enough for all that is left.
    bool PlayerCanComplete() const;
    bool CanAdvance() const;

    // --- Rejected when they are refused ---

    /// Afterwards the stars are spent, and the player owns the Reward.
    Promise<> FinishQuest(UserQuest* quest);
    /// On to the next place; nothing while the player can't.
    Promise<> AdvanceLocation(bool needUpdateMainButtons);

    static inline ScreenCall<void()> UpdateMainButtons;

private:
    mutable std::vector<UserQuest*> _orderedQuests;
};
