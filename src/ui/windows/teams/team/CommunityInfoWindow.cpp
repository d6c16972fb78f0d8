/*
 * Loads a team by its id, shows it, and keeps the window in step with later changes. The first
 * load, a silent reload, an update of the player's own team and a tap on "join" all store the team
 * in _community and then redraw through UpdateVisual(). Each load is awaited, so the code checks
 * that the window still exists before it goes on. IsCurrent(), which tells whether this is the
 * player's own team, decides which buttons appear and which source brings the updates.
 */
#include "ui/windows/teams/team/CommunityInfoWindow.h"

#include "core/Game.h"
#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "events/GlobalData.h"
#include "foundation/Format.h"
#include "net/QueryErrors.h"
#include "net/records/ServerUser.h"
#include "profile/UserData.h"
#include "social/chat/UserChat.h"
#include "social/teams/GlobalCommunities.h"
#include "social/teams/UserCommunity.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/Loader.h"
#include "ui/framework/windows/OpenWindowUpdates.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/profile/ForeignText.h"
#include "ui/windows/teams/team/CommunityConfirmWindow.h"
#include "ui/windows/teams/team/CommunityEditWindow.h"
#include "ui/windows/teams/team/CommunityParticipantViews.h"
#include "ui/windows/teams/team/CommunityView.h"
#include "ui/windows/teams/team/JoinFlow.h"

COMPONENT_FIELDS(CommunityInfoWindow, FIELD(_loader), FIELD(_loaded), FIELD(_summary), FIELD(_description),
                 FIELD(_language), FIELD(_type), FIELD(_minLevel), FIELD(_score), FIELD(_activity),
                 FIELD(_btnEdit), FIELD(_btnEnter), FIELD(_btnExit), FIELD(_btnPending), FIELD(_rowTemplate),
                 FIELD(_hint));

// Runs during static initialization and registers the answer to GlobalCommunities::ShowInfo, so
// that callers can open this window without knowing its class.
static const bool KNOWN = GlobalCommunities::ShowInfo.Answer([](int id) { CommunityInfoWindow::Of(id); });

CommunityInfoWindow* CommunityInfoWindow::Of(int id) {
    if (id < 1) return nullptr;
    return Game::Windows->ScreenChange<CommunityInfoWindow>(
        OtherWindows::Stay, [id](CommunityInfoWindow* window) { window->Init(id); });
}

void CommunityInfoWindow::Init(int id) {
    _id = id;
    SetUpButton(_btnEdit, "edit", this, [this] { CommunityEditWindow::Of(*_community); });
    SetUpButton(_btnExit, "leave_team", [] { CommunityConfirmWindow::AskAndLeave(); });
    SetUpButton(_btnEnter, "join", this, [this] { Join(); });
    _btnPending->SetText(Game::Localize("request_sended"));
    _btnPending->SetTouchable(false);
    // This handler and the two below can run before LoadTeamInfo() has finished, so each of them
    // checks _community first.
    Game::Global->Communities->Updated.Add(this, [this] { OnTeamsUpdated(); });
    Game::User->Community->OnCommunityExit.Add(this, [this] {
        if (_community && !_community->IsInfo) CloseWhenCan(); // the player has left the team, or was removed
    });
    // A new notice in the chat may be the answer to a request to join, so it triggers a reload.
    // The player's own team is left out, because OnTeamsUpdated() takes care of it.
    OpenWindowUpdates::Follow(
        this, [] { return Game::User->Community->Chat->AllNotice.size(); },
        [this](std::size_t) {
            if (_community && !IsCurrent()) LookAgain();
        });
    LoadInfoPromise = LoadTeamInfo();
}

Promise<> CommunityInfoWindow::LoadTeamInfo() {
    _loaded->SetActive(false);
    const auto loading = Game::Global->Communities->GetCommunity(_id);
    // If the team is at hand already, the promise isn't pending and the loader doesn't flash up.
    if (loading.IsPending()) _loader->Show();
    // EitherWay() ends the wait on success and on failure, so the outcome must be checked before
    // Get(). A failure closes the window, because there is nothing to show.
    co_await loading.EitherWay();
    if (!Exists()) co_return;
    _loader->Hide();
    if (!loading.IsResolved()) co_return CloseWhenCan();
    _community = loading.Get();
    _loaded->SetActive(true);
    Utils::DOFade(_loaded, 1, 0.25f, 0);
    UpdateVisual();
}

// Runs without the loader and keeps the old content if the load fails, because the player didn't
// ask for this reload.
Promise<> CommunityInfoWindow::LookAgain() {
    const auto loading = GlobalCommunities::LookAgain(_id);
    co_await loading.EitherWay();
    // If the player has joined this team during the wait, the reply is dropped. Otherwise it could
    // replace the newer data that OnTeamsUpdated() has taken from the player's own team.
    if (!Exists() || !loading.IsResolved() || IsCurrent()) co_return;
    _community = loading.Get();
    UpdateVisual();
}

bool CommunityInfoWindow::IsCurrent() const {
    return Game::User->Community->Id() == _id;
}

void CommunityInfoWindow::OnTeamsUpdated() {
    if (!IsCurrent() || IsClosing() || !_community) return;
    // If the player has joined while the window was open, this replaces the copy that was loaded
    // by id with the player's own team, and the redraw then brings up the exit button.
    _community = UserCommunity::OwnTeam();
    UpdateVisual();
}

// Reads _community without a check, so it must be set before the call.
void CommunityInfoWindow::UpdateVisual() {
    _summary->Init(_community->Summary());
    ForeignText::Show(_description, _community->Description);
    ShowFacts();
    ShowButtons();
    ShowMembers();
}

void CommunityInfoWindow::ShowFacts() {
    // Writes the label and the value into one text with two materials. With a MinLevel of 30, for
    // example, the line has the localized "cmnt_level" in "brown", followed by 30 in
    // "white_black". The line for the language swaps the two looks.
    const auto show = [](Text* line, const char* label, const std::string& value,
                         const char* labelLook = "brown", const char* valueLook = "white_black") {
        line->Set(Format("<material={}>{} </material><material={}>{}</material>", labelLook,
                         Utils::Localize("with_colon", Game::Localize(label)), valueLook,
                         ForeignText::Line(value)));
    };
    show(_language, "cmnt_lang", _community->LanguageName(), "white_black", "brown");
    const bool isClosed = _community->Type == GlobalCommunity::COMMUNITY_TYPE_INVITE;
    show(_type, "cmnt_type", isClosed ? Game::Localize("cmnt_type_invite") : _community->TypeName());
    show(_minLevel, "cmnt_level", std::to_string(_community->MinLevel));
    show(_score, "cmnt_score", std::to_string(_community->Score()));
    show(_activity, "cmnt_activity", _community->ActivityName());
}

void CommunityInfoWindow::ShowButtons() {
    // Above 0, the player's request to join is still waiting. Exactly one of three buttons is
    // therefore active: exit for the own team, and for another team either pending or join.
    const bool hasAsked = _community->GetTtlForUid(CurrentUid()) > 0;
    const CommunityParticipant* me = _community->GetMe();
    _btnEnter->Owner()->SetActive(!IsCurrent() && !hasAsked);
    _btnPending->Owner()->SetActive(!IsCurrent() && hasAsked);
    _btnExit->Owner()->SetActive(IsCurrent());
    _btnEdit->Owner()->SetActive(IsCurrent() && me && me->CanEditCommunity());
}

void CommunityInfoWindow::ShowMembers() {
    // A copy, because the filter and the sort below must not change the team itself.
    std::vector<CommunityParticipant> members = _community->Participants;
    std::erase_if(members, [](const CommunityParticipant& each) { return each.IsAwaitConfirm(); });
    // Sorts by score and then by HelpedCount, highest first: (50, 3) comes before (50, 1), and
    // that before (40, 9). The sort is stable, so members with equal values keep the team's order.
    std::ranges::stable_sort(members, std::greater(), [](const CommunityParticipant& each) {
        return std::pair(each.Score(), each.HelpedCount);
    });
    // Reuses the rows if it can, because a row must not disappear while the player taps it.
    if (_rows.size() != members.size()) _rows.Fill(_rowTemplate, members, [](auto*, const auto&) {});
    std::vector<std::string> uids;
    for (const CommunityParticipant& member : members) {
        // The number of uids collected so far is the index of the row, and one more is the place:
        // the first member gets row 0 and place 1.
        _rows[uids.size()]->Init(static_cast<int>(uids.size()) + 1, member, _hint);
        uids.push_back(member.User->Uid());
    }
    if (uids != _memberUids) _hint->Hide(); // the bubble may point at another member now
    _memberUids = std::move(uids);
}

Promise<> CommunityInfoWindow::Join() {
    // Loads the team again, because it may have filled up or been dissolved after the window was opened.
    const auto loading = Game::Global->Communities->GetCommunityInfo(_id, true);
    co_await loading.EitherWay();
    if (!Exists()) co_return;
    // A refusal means that the team can't be joined any more, so the window closes. After any
    // other error it stays open, and the player can try again.
    if (loading.IsRejected() && IsRefusal(loading.Error())) CloseWhenCan();
    if (!loading.IsResolved()) co_return;
    _community = loading.Get();
    UpdateVisual();
    const JoinFlow::Outcome outcome = co_await JoinFlow::TryJoinToCommunity(_community);
    // A request that has been sent must swap the join button for the pending one. After a real
    // join, OnTeamsUpdated() does the redraw.
    if (Exists() && outcome == JoinFlow::Outcome::Asked) UpdateVisual();
}
