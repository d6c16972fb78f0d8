#pragma once

#include "config/items/ItemCount.h"
#include "core/ColorableDictionary.h"
#include "engine/core/Observable.h"
#include "engine/core/Promise.h"
#include "events/IconData.h"

struct ServerCommunityEventData;

enum class EventState {
    NotStarted, ///< the player hasn't joined
    Started,
    NotEnded, ///< the time is up, but the end isn't confirmed
    Ended,
};

/// One live event. Its State follows from its end flag, from whether the player has joined, and from the
/// clock; it is worked out anew each second until the event is freed, icon or no icon. Texts and animations
/// are found by its Type.
class UserEvent : public IconData {
public:
    UserEvent();

    int EventId = -1; ///< the server's number of this run of it
    Observable<EventState> State;
    Ref<UserEvent> PreviousEvent;

    virtual bool EndFlag() const { return _endFlag; }
    virtual void SetEndFlag(bool isEnded) { _endFlag = isEnded; }
    /// The player has joined.
    virtual bool IsInited() const { return false; }
    /// Who closes its invitation has no part in it.
    virtual bool AwaitsPlay() const { return !IsInited(); }
    virtual int LevelNeed() const { return _levelNeed; }
    virtual bool HaveLevel() const;

    virtual bool IsInitedAndNoStarted() const { return State == EventState::NotStarted; }
    virtual bool IsStartedAndInited() const { return State == EventState::Started; }
    virtual bool IsNotEnded() const { return State == EventState::NotEnded; }
    virtual bool IsEnded() const { return State == EventState::Ended; }
    bool IsOver() const override { return IsEnded() || IsNotEnded(); }
    virtual EventState CalculateState() const;
    virtual void CheckState() { State = CalculateState(); }

    /// The record of a team's event. What it leaves out stays.
    void Update(const ServerCommunityEventData* record);
    virtual void UpdateByEvent(const UserEvent* other);
    /// Joins a team's event.
    virtual Promise<> StartEvent();
    /// What it shows after a level; the others wait for it.
    virtual Promise<> OnLevelEnd() { return Promise<>::Resolved(); }
    /// The event's registry calls this when it drops the event.
    virtual void Free() { _timer.End(); }

    // --- Its icon and its window ---

    bool NeedShowIcon() const override { return IsAvailable() && HaveLevel(); }
    bool IsIconExpired() const override { return !NeedShowIcon(); }
    void OnIconClick(const LogParams& addLogParams) override { ShowMainWindow(addLogParams); }
    virtual void ShowMainWindow(const LogParams& addLogParams) = 0;
    bool NeedWindowShow() const override;
    void OnWindowShow() override;
    virtual bool NeedShowOnEnd() const { return true; }

    virtual std::string Title() const;
    virtual std::string Desc() const;
    virtual std::string StartDesc() const;
    virtual std::string LoseDesc() const;
    virtual std::string SkeletonGraphicTemplateName() const;
    virtual std::string SkeletonLoseGraphicTemplateName() const;
    virtual FrameColor EnterWindowColor() const { return FrameColor::Blue; }

    // --- More for the windows that all events share ---

    virtual bool HasGenericRewardData() const { return false; }
    virtual std::vector<ItemCount> GenericRewardToShow() const { return {}; }
    virtual std::vector<std::string> GenericTextsToShow() const { return {}; }
    virtual std::string GenericTextLayerPath() const { return "EventsGeneric/img_" + Type(); }

protected:
    /// Where a kind reads its own members of the record.
    virtual void internal_Update(const ServerCommunityEventData& record) {}
    /// Under which its window is noted as shown.
    int WindowId() const { return EventId != -1 ? EventId : static_cast<int>(EndTime); }

private:
    bool _endFlag = false;
    int _levelNeed = 0;
    Subscription _timer;
};
