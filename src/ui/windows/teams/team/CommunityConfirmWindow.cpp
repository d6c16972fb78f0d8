/*
 * Asks the player before a team is left or exchanged for another, and gives the answer as a
 * promise. Both windows are set up by the same Init(), which adds the event warning and closes the
 * window if the player leaves the team meanwhile. Of() only asks; AskAndLeave() also writes the
 * text with Consequences() and carries out the exit.
 */
#include "ui/windows/teams/team/CommunityConfirmWindow.h"

#include "core/Game.h"
#include "engine/ui/Image.h"
#include "events/GlobalData.h"
#include "events/teams/UserCommunityEventTeamBattle.h"
#include "events/teams/UserCommunityEventTeamChest.h"
#include "events/teams/UserEvents.h"
#include "social/teams/GlobalCommunities.h"
#include "social/teams/UserCommunity.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/teams/team/CommunityView.h"

COMPONENT_FIELDS(CommunityConfirmWindow, FIELD(_eventWarning));
COMPONENT_FIELDS(CommunityChangeScreen, FIELD(_current), FIELD(_next));

/// True if the player may miss a team event, or its rewards, after leaving the team.
static bool WouldMissAnEvent() {
    // Either event may be null, which counts as nothing to miss.
    const auto* chest = UserEvents::CommunityEventTeamChest();
    const auto* battle = UserEvents::CommunityEventTeamBattle();
    return (chest && (chest->NeedCommunityExitAttention() || chest->HaveChestsToOpen())) ||
           (battle && (battle->IsStartedAndInited() || battle->HaveAnyRewardToTake()));
}

Promise<bool> CommunityConfirmWindow::Of(const std::string& title, const std::string& text,
                                         const std::string& icon, const std::string& textConfirm,
                                         const std::string& textCancel) {
    return AnswerOf(Game::Windows->ScreenChange<CommunityConfirmWindow>(
        OtherWindows::Stay,
        [&](CommunityConfirmWindow* window) { window->Init(title, text, icon, textConfirm, textCancel); }));
}

std::string CommunityConfirmWindow::Consequences(const GlobalCommunity& team, const GlobalCommunity* next) {
    // Null if the player isn't among the participants; the general text is used then.
    const CommunityParticipant* me = team.GetMe();
    // People who still wait to be accepted don't count. A player with two such applicants is
    // therefore alone, although the list has three entries.
    const bool isAlone = me && std::ranges::count_if(team.Participants,
                                                     std::not_fn(&CommunityParticipant::IsAwaitConfirm)) == 1;
    const bool isLeader = me && me->Role == CommunityParticipant::Roles::LEADER;
    // Being alone is checked before being the leader, because the last member can be both and the
    // text about the last one matters more.
    std::string text = Game::Localize(isAlone    ? "cmnt_leave_last"
                                      : isLeader ? "cmnt_leave_leader"
                                                 : "cmnt_leave_desc");
    if (next && next->Type != GlobalCommunity::COMMUNITY_TYPE_EVERYONE)
        text += "\n" + Game::Localize("cmnt_leave_to_ask");
    return text;
}

Promise<bool> CommunityConfirmWindow::AskAndLeave() {
    // Held in a Keep instead of a plain pointer, because the team is used again after the wait for
    // the player's answer.
    const Keep<GlobalCommunity> team = UserCommunity::OwnTeam();
    // Without a team, no question is asked and the result is false, the same as when the player
    // declines.
    if (!team || !co_await Of(Game::Localize("cmnt_leave_title"), Consequences(*team), team->EmblemPath()))
        co_return false;
    // The exit is awaited, so true isn't returned before the request is through.
    co_await Game::Global->Communities->ExitCommunity(*team);
    co_return true;
}

void CommunityConfirmWindow::Init(const std::string& title, const std::string& text, const std::string& icon,
                                  const std::string& textConfirm, const std::string& textCancel) {
    // The base class gets an empty icon, as the emblem is loaded separately below.
    ConfirmScreen::Init(title, text, "", textConfirm, textCancel);
    _eventWarning->SetActive(WouldMissAnEvent());
    // Once the player is out of the team, the question has no point any more.
    Game::User->Community->OnCommunityExit.Add(this, &AbstractWindow::CloseWhenCan);
    // Must stay behind the warning and the subscription, which are needed without an icon too:
    // CommunityChangeScreen passes an empty one.
    if (icon.empty()) return;
    _icon->Owner()->SetActive(true);
    IconPlacer::LoadEmblem(_icon, icon);
}

Promise<bool> CommunityChangeScreen::Of(const std::string& title, const std::string& text,
                                        const GlobalCommunity& currentCommunity,
                                        const GlobalCommunity& nextCommunity, const std::string& textConfirm,
                                        const std::string& textCancel) {
    // Uses the inherited Init(), so this screen has the event warning as well. The two team views
    // take the place of the single emblem.
    const auto setUp = [&](CommunityChangeScreen* window) {
        window->Init(title, text, "", textConfirm, textCancel);
        window->_current->Init(currentCommunity.Summary());
        window->_next->Init(nextCommunity.Summary());
    };
    return AnswerOf(Game::Windows->ScreenChange<CommunityChangeScreen>(OtherWindows::Stay, setUp));
}
