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
    NotEnded, ///< the time is up, but the event isn't marked as ended yet
    Ended,
};

/// A live event. Its State is calculated anew each second until Free() is called. Texts and animations are
/// found by the event's type.
class UserEvent : public IconData {
public:
    UserEvent();

    int EventId = -1; ///< the server's number for this run of the event; -1 if unset
    Observable<EventState> State;
    Ref<UserEvent> PreviousEvent;

    virtual bool EndFlag() const { return _endFlag; }
    virtual void SetEndFlag(bool isEnded) { _endFlag = isEnded; }
    /// True if the player has joined the event.
    virtual bool IsInited() const { return false; }
    /// True if the player only takes part after tapping "play" in the invitation.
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

    /// Takes the values that a record of a team's event has.
    void Update(const ServerCommunityEventData* record);
    virtual void UpdateByEvent(const UserEvent* other);
    /// Joins the event. This implementation is for the events of teams.
    virtual Promise<> StartEvent();
    /// Shows what the event has to show in the menu after a level. Called for the Café Pass and the current
    /// race.
    virtual Promise<> OnLevelEnd() { return Promise<>::Resolved(); }
    /// Ends the event's timer. Called when the list that holds the event drops it.
    virtual void Free() { _timer.End(); }

    // --- The event's icon and window ---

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

    // --- More values for the windows that different events share ---

    virtual bool HasGenericRewardData() const { return false; }
    virtual std::vector<ItemCount> GenericRewardToShow() const { return {}; }
    virtual std::vector<std::string> GenericTextsToShow() const { return {}; }
    virtual std::string GenericTextLayerPath() const { return "EventsGeneric/img_" + Type(); }

protected:
    /// Reads the values of the record that Update leaves out.
    virtual void internal_Update(const ServerCommunityEventData& record) {}
    /// The number under which the saved game notes that the event's window was shown.
    int WindowId() const { return EventId != -1 ? EventId : static_cast<int>(EndTime); }

private:
    bool _endFlag = false;
    int _levelNeed = 0;
    Subscription _timer;
};
