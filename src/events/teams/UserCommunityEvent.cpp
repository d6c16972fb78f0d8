/*
 * Ranks a team's members in an event, and leads the player from the invitation to the event's
 * window. Each record from the server goes through internal_Update, which resets the points for a
 * new run and then rebuilds Participants from the team's list and UsersScore. A player without a
 * team is sent to the list of teams, and _teamWait holds the subscription that brings the player
 * back to the event after entering one.
 */
#include "events/teams/UserCommunityEvent.h"

#include "config/Settings.h"
#include "core/Screens.h"
#include "engine/time/Streams.h"
#include "events/GlobalData.h"
#include "events/GlobalSchedule.h"
#include "net/operations/EventOperations.h"
#include "profile/RewardScreens.h"
#include "profile/SendAndApply.h"
#include "social/teams/UserCommunity.h"

void UserCommunityEvent::internal_Update(const ServerCommunityEventData& record) {
    // Stores the new run's number and compares the old one in a single step. As _runId begins with
    // -1, the first record normally counts as a new run too.
    if (std::exchange(_runId, EventId) != EventId) {
        SetEndFlag(record.IsEnded.value_or(false));
        UsersScore.Clear();
        BeginRun();
    }
    // The order matters: old points are cleared above, Read takes in the new values, and only then
    // is the list built from them.
    Read(record);
    UpdateParticipantList();
    OnUpdate.Raise();
}

void UserCommunityEvent::UpdateByEvent(const UserEvent* other) {
    const auto* same = dynamic_cast<const UserCommunityEvent*>(other);
    if (same && same->Type() == Type()) {
        // Copied along with the points. Otherwise the next record of the same run would look like
        // a new run, and clear them.
        _runId = same->_runId;
        EndTime = same->EndTime;
        UsersScore = same->UsersScore;
        PositionRewards = same->PositionRewards;
        Participants = same->Participants;
        _participantsCount = same->_participantsCount;
        CopyFrom(*same);
    }
    UserEvent::UpdateByEvent(other);
}

std::optional<int> UserCommunityEvent::ScheduledLevel() const {
    const ServerScheduleItem* run =
        Game::Global ? Game::Global->Schedule->TryGetScheduleForTypeSid(Type(), EventId) : nullptr;
    return run ? run->LevelNeed : std::nullopt;
}

// --- The members ---

void UserCommunityEvent::UpdateParticipantList() {
    using enum EventParticipantStatus;
    Participants.clear();
    const GlobalCommunity* team = UserCommunity::OwnTeam();
    // Counts applicants as well, unlike Participants, because UpdateParticipants compares it with
    // the size of the team's whole list.
    _participantsCount = team ? team->Participants.size() : 0;
    if (!team) return;

    for (const CommunityParticipant& member : team->Participants) {
        if (member.IsAwaitConfirm() || !member.User) continue;
        // A missing entry differs from 0 points. Without an entry the status is OutOfEvent, with 0
        // it is StartEvent, and with 5 it is Play. A locked member is OutOfEvent whatever the
        // points.
        const int* score = UsersScore.Find(member.User->Uid());
        const bool isLocked = CheckEventLock(*member.User);
        Participants.push_back({.IsEventStarted = HasJoined(*member.User),
                                .IsEventLocked = isLocked,
                                .Score = score ? *score : 0,
                                .Data = member.User,
                                .Status = isLocked || !score ? OutOfEvent
                                          : *score < 1       ? StartEvent
                                                             : Play});
    }
    // The scores are swapped between the two sides, so that more points come first within a
    // status: 30 before 20. The Uid settles ties, which keeps equal members in the same order
    // after each rebuild.
    std::ranges::sort(Participants, [](const EventParticipantData& a, const EventParticipantData& b) {
        return std::tie(a.Status, b.Score, a.Data->Uid()) < std::tie(b.Status, a.Score, b.Data->Uid());
    });
    // Places are numbered through the whole list, so members with equal points get different
    // places.
    int place = 0;
    for (EventParticipantData& participant : Participants) participant.Place = ++place;
}

void UserCommunityEvent::UpdateParticipants() {
    const GlobalCommunity* team = UserCommunity::OwnTeam();
    if (!team || team->Participants.size() == _participantsCount) return;
    UpdateParticipantList();
    OnUpdate.Raise();
}

int UserCommunityEvent::GetPlaceForParticipant(const std::string& uid) const {
    for (const EventParticipantData& participant : Participants)
        if (participant.Data->Uid() == uid && participant.Status == EventParticipantStatus::Play)
            return participant.Place;
    return 0;
}

std::optional<ItemCount> UserCommunityEvent::GetRewardForParticipant(const std::string& uid) const {
    return RewardAt(PositionRewards, GetPlaceForParticipant(uid));
}

std::optional<ItemCount> UserCommunityEvent::RewardAt(const std::vector<ItemCount>& rewards, int place) {
    // Place 0, which GetPlaceForParticipant returns for a member without a place, ends here. With
    // three rewards, place 3 reads index 2, and place 4 wins nothing.
    if (place < 1 || place > std::ssize(rewards) || rewards[place - 1].Count < 1) return {};
    return rewards[place - 1];
}

Promise<> UserCommunityEvent::ShowDrop(int points) {
    return NeedShowIcon() && IsInited() ? RewardScreens::ShowIconDrop(this, points, {})
                                        : Promise<>::Resolved();
}

// --- Joining and ending the event ---

void UserCommunityEvent::ShowRunning() {
    IsInited() && UserCommunity::OwnTeam() ? ShowMainWindow({}) : ShowEnterWindow(this);
}

Promise<> UserCommunityEvent::OnPlayBtnClick() {
    if (!UserCommunity::OwnTeam()) {
        SelectTeamsTab();
        // Below the needed level the player is still shown the tab, but no subscription is made.
        if (Game::User->Level() >= Game::Settings->LEVEL_NEED_COMMUNITY) SubscribeCheckCommunity();
        co_return;
    }
    // The player is opening the event by hand, so a wait left from an earlier click must not open
    // it again.
    _teamWait.End();
    CheckState(); // the player may have changed teams since the last check
    if (!IsStartedAndInited()) co_await StartEvent();
    ShowMainWindow({});
}

void UserCommunityEvent::SubscribeCheckCommunity() {
    // Ends an earlier wait first, so that repeated clicks leave one subscription.
    _teamWait.End();
    _teamWait = Game::User->Community->OnCommunityEnter.Add(this, [this] { ShowEventEnterWindow(); });
}

Promise<> UserCommunityEvent::ShowEventEnterWindow() {
    _teamWait.End();
    // The server's data about the new team isn't fully applied yet.
    do {
        // Waits at least one frame, even if the menu is already free, and goes on until no window
        // is open.
        co_await Streams::NextFrame();
    } while (!Game::IsInMenu() || Screens::OpenedWindowsCount() > 0);
    // Checked again because much can change during the wait: the event may have ended, or the
    // player may have left the team.
    if (!Game::IsLoaded || !IsAvailable() || !UserCommunity::OwnTeam()) co_return;
    SelectMainTab();
    OnIconClick({});
}

Promise<> UserCommunityEvent::EndEvent() {
    return SendAndApply(LocalEventEndOperation(Type())).WithoutValue();
}

void UserCommunityEvent::Free() {
    _teamWait.End();
    Participants.clear();
    EndTime = 0; // keeps a waiting ShowEventEnterWindow from opening this event
    UserEvent::Free();
}
