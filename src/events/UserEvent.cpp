/*
 * Derives an event's state from its end flag, from whether the player has joined, and from the
 * time left. The timer repeats CheckState each second, and both update functions call it as their
 * last step, so State follows new values without waiting for a tick. Texts and animation names are
 * put together from Type(), so a new type needs entries under those names.
 */
#include "events/UserEvent.h"

#include "foundation/GameTime.h"
#include "net/operations/EventOperations.h"
#include "profile/SendAndApply.h"
#include "profile/TellRefusal.h"
#include "profile/UserData.h"
#include "profile/UserWindows.h"

UserEvent::UserEvent()
    : _timer(GameTime::EverySecond(this, [this] { CheckState(); })) {}

bool UserEvent::HaveLevel() const {
    return Game::User && Game::User->Level() >= LevelNeed();
}

// The order decides: the end flag outweighs the rest, and time counts only for a player who has
// joined. With one second left the event is still Started; at 0 it is NotEnded until the flag is
// set.
EventState UserEvent::CalculateState() const {
    if (EndFlag()) return EventState::Ended;
    if (!IsInited()) return EventState::NotStarted;
    return TimeLeft() < 1 ? EventState::NotEnded : EventState::Started;
}

void UserEvent::Update(const ServerCommunityEventData* record) {
    if (!record) return;
    // A value that the record lacks keeps its present setting.
    EventId = record->EventId.value_or(EventId);
    EndTime = record->EndTime.value_or(EndTime);
    if (record->IsEnded) SetEndFlag(*record->IsEnded);
    _levelNeed = record->NeedLevel.value_or(_levelNeed);
    // Runs before CheckState, so that values read by a derived class already count in the new
    // state.
    internal_Update(*record);
    CheckState();
}

void UserEvent::UpdateByEvent(const UserEvent* other) {
    if (!other) return;
    EventId = other->EventId;
    SetEndFlag(other->EndFlag());
    _levelNeed = other->_levelNeed;
    CheckState();
}

Promise<> UserEvent::StartEvent() {
    return TellRefusal(SendAndApply(CommunityEventStartOperation(Type())), "time_end", EndTime)
        .WithoutValue();
}

bool UserEvent::NeedWindowShow() const {
    // The window is due once for each WindowId. While EventId is -1, the end time serves as the
    // number, so a changed end time makes the window due again.
    return Game::User && !Game::User->Windows->WasWindowOppened(Type(), WindowId());
}

void UserEvent::OnWindowShow() {
    if (NeedWindowShow()) Game::User->Windows->OnWindowShow(Type(), WindowId());
}

std::string UserEvent::Title() const {
    return Game::Localize("event_title_" + Type());
}
std::string UserEvent::Desc() const {
    return Game::Localize("event_desc_" + Type());
}
std::string UserEvent::StartDesc() const {
    return Game::Localize("event_start_desc_" + Type());
}
std::string UserEvent::LoseDesc() const {
    return Game::Localize("event_lose_desc_" + Type());
}
std::string UserEvent::SkeletonGraphicTemplateName() const {
    return "Events/event_" + Type() + "_start_window_anim";
}
std::string UserEvent::SkeletonLoseGraphicTemplateName() const {
    return "Events/event_" + Type() + "_lose_window_anim";
}
