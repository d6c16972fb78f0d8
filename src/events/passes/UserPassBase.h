#pragma once

#include "engine/core/OrderedMap.h"
#include "events/UserEventScheduled.h"
#include "events/passes/PassThreshold.h"

class StaticBattlePassData;

/// A season with a track of steps. Moves that are left after a win bring points. Each step has a free reward,
/// and a golden one for players who have bought the golden rewards (premium). A running pass keeps the steps
/// with which it was started, even if the game's tables change.
class UserPassBase : public UserEventScheduled {
public:
    /// The number of the season that the player has joined. The timetable may already have the next season.
    int Id = 0;
    int TotalProgress = 0;
    bool IsPremiumActive = false;
    /// The bank position that sells the golden rewards in a level, together with moves.
    Service<UserBankItem> SheduleBankPositionLevel;

    /// Raised by `Update`, unless the player has ended the pass.
    ::Event<> Updated;
    /// Raised when the player has ended the pass, so that the next season can begin.
    ::Event<> Closed;

    std::int64_t TimeLeft() const override;
    bool IsAvailable() const override;
    bool IsInited() const override { return _isInited; }
    bool AwaitsPlay() const override { return false; }
    bool IsActive() const { return IsAvailable() && IsInited(); }

    bool NeedShowIcon() const override { return UserEventScheduled::NeedShowIcon() || IsInited(); }
    bool NeedShowAlarm() const override { return CanTakeReward(); }
    bool NeedWindowShow() const override { return false; }
    OffersPanelType MainPanelType() const override { return OffersPanelType::Right; }

    std::string Title() const override;
    /// The pass's title with the markup for a colour that stands out in a sentence.
    std::string MarkedTitle() const { return Marked(Title()); }
    static std::string Marked(const std::string& words);
    std::string Desc() const override;
    std::string StartDesc() const override;

    // --- The pass's steps. The functions return null if there is no such step ---

    const std::vector<PassThreshold>& GetAllThresholds() const { return _thresholds; }
    /// The golden rewards of all steps.
    std::vector<ItemCount> PremiumRewards() const;
    const PassThreshold* GetThresholdAt(int index) const;
    /// The step that a player with this number of points must finish next.
    const PassThreshold* GetThresholdByProgress(int points) const;
    const PassThreshold* CurrentThreshold() const { return GetThresholdByProgress(TotalProgress); }
    int TotalNeed() const { return _thresholds.empty() ? 0 : _thresholds.back().TotalNeed; }
    bool IsAllThresoldsCompleted() const { return TotalProgress >= TotalNeed(); }
    /// True if there is no step left that more points could finish.
    virtual bool IsTotalCompleted() const { return IsAllThresoldsCompleted(); }
    bool IsTaked(int index, bool premium) const {
        return (premium ? _takenPremium : _takenRegular).Get(index);
    }
    bool CanTakeReward() const;

    // --- What a progress bar shows for a number of points ---

    virtual int GetThresholdNeed(int points) const;
    virtual int GetThresholdProgress(int points) const;
    /// The index of the step that a player with this number of points must finish next, as a text. Empty
    /// after the last step.
    std::string GetStage(int points) const;

    // --- Operations ---

    Promise<> StartEvent() override;
    /// Takes a reward of a step, and returns its items.
    Promise<std::vector<ItemCount>> TakeReward(PassRewardItem item);
    /// Ends the pass, and gives all rewards that the player could still take. Resolved when the player has
    /// seen them. Needs a connection if the time is up before IsTotalCompleted is true.
    Promise<> EndEvent();
    /// Functions that sell the golden rewards: see UserBank::Buy.
    Promise<> BuyPremium() { return Buy(ScheduleBankPosition, 0); }
    Promise<> BuyPremiumOnLevel(int movesCount) { return Buy(SheduleBankPositionLevel, movesCount); }
    /// Opens the golden rewards, after the player has paid for them.
    virtual Promise<> GetPremium() { return Promise<>::Resolved(); }

    void UpdateSchedule(const ServerScheduleItem& schedule) override;
    void Update(const ServerEventData& record) override;

    /// Resets the player's progress in the pass.
    void Clear();
    void Dispose();

protected:
    struct Ending {
        std::vector<ItemCount> Reward, Cash;
        bool IsPremium, IsEndTime;
    };

    /// Reads the pass's steps from the game's tables. Constructors of derived classes must call it.
    void CheckStaticData();
    const StaticBattlePassData* StaticTrack() const;
    virtual void AfterThresholdsUpdated(const StaticBattlePassData& track) {}
    virtual Promise<> OnEventEnded(Ending ending) { return Promise<>::Resolved(); }

private:
    void UpdateThresholdsData(const StaticBattlePassData& track);
    Promise<> Buy(const UserBankItem* position, int moves);

    std::vector<PassThreshold> _thresholds;
    bool _isTrackSaved = false; ///< true if the steps come from the saved pass, and not from the tables
    OrderedMap<int, bool> _takenRegular, _takenPremium;
    bool _isInited = false;
    std::optional<std::int64_t> _initEndTime;
};
