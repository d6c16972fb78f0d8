#pragma once

#include "engine/core/OrderedMap.h"
#include "events/UserEventScheduled.h"
#include "events/passes/PassThreshold.h"

class StaticBattlePassData;

/// A season in which the moves left after won levels climb a track of steps, each with a free reward and one
/// for those who have bought the premium pass. The pass changes only by its record. When the configuration
/// changes, a running pass keeps the steps with which it was started.
class UserPassBase : public UserEventScheduled {
public:
    int Id = 0; ///< of the season that the player has joined; the timetable may be at the next one already
    int TotalProgress = 0;
    bool IsPremiumActive = false;
    /// Sells the premium pass in a level, with moves.
    Service<UserBankItem> SheduleBankPositionLevel;

    /// After each record of a running pass.
    ::Event<> Updated;
    /// It has paid out, and makes way for the next season.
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
    /// To stand out in a sentence.
    std::string MarkedTitle() const { return Marked(Title()); }
    static std::string Marked(const std::string& words);
    std::string Desc() const override;
    std::string StartDesc() const override;

    // --- The track; steps are null where there is none ---

    const std::vector<PassThreshold>& GetAllThresholds() const { return _thresholds; }
    /// Of all steps.
    std::vector<ItemCount> PremiumRewards() const;
    const PassThreshold* GetThresholdAt(int index) const;
    /// The one that so many points are on their way to.
    const PassThreshold* GetThresholdByProgress(int points) const;
    const PassThreshold* CurrentThreshold() const { return GetThresholdByProgress(TotalProgress); }
    int TotalNeed() const { return _thresholds.empty() ? 0 : _thresholds.back().TotalNeed; }
    bool IsAllThresoldsCompleted() const { return TotalProgress >= TotalNeed(); }
    /// More points would bring nothing.
    virtual bool IsTotalCompleted() const { return IsAllThresoldsCompleted(); }
    bool IsTaked(int index, bool premium) const {
        return (premium ? _takenPremium : _takenRegular).Get(index);
    }
    bool CanTakeReward() const;

    // --- What a bar shows for so many points ---

    virtual int GetThresholdNeed(int points) const;
    virtual int GetThresholdProgress(int points) const;
    /// Empty beyond the last step.
    std::string GetStage(int points) const;

    // --- Operations ---

    Promise<> StartEvent() override;
    /// Gives what was dropped.
    Promise<std::vector<ItemCount>> TakeReward(PassRewardItem item);
    /// Pays all that is due; over when that has been shown.
    Promise<> EndEvent();
    /// Over when the purchase is: see UserBank::Buy.
    Promise<> BuyPremium() { return Buy(ScheduleBankPosition, 0); }
    Promise<> BuyPremiumOnLevel(int movesCount) { return Buy(SheduleBankPositionLevel, movesCount); }
    /// The purchase is confirmed.
    virtual Promise<> GetPremium() { return Promise<>::Resolved(); }

    void UpdateSchedule(const ServerScheduleItem& schedule) override;
    void Update(const ServerEventData& record) override;

    /// It can be started anew.
    void Clear();
    void Dispose();

protected:
    struct Ending {
        std::vector<ItemCount> Reward, Cash;
        bool IsPremium, IsEndTime;
    };

    /// Takes the configuration's steps; a kind's constructor calls it.
    void CheckStaticData();
    const StaticBattlePassData* StaticTrack() const;
    virtual void AfterThresholdsUpdated(const StaticBattlePassData& track) {}
    virtual Promise<> OnEventEnded(Ending ending) { return Promise<>::Resolved(); }

private:
    void UpdateThresholdsData(const StaticBattlePassData& track);
    Promise<> Buy(const UserBankItem* position, int moves);

    std::vector<PassThreshold> _thresholds;
    bool _isTrackSaved = false; ///< the steps are the record's
    OrderedMap<int, bool> _takenRegular, _takenPremium;
    bool _isInited = false;
    std::optional<std::int64_t> _initEndTime;
};
