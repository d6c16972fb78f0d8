/*
 * Lets the player search for teams and join one from the list. Each load goes through
 * UpdateList(), which passes the result to Show(); the recycling list then asks SetCell() for rows
 * out of _found. _lastLevelUpdate decides whether a return to the tab loads the list again. A row
 * that joins a team reports back to the list, which reloads if its content has become outdated.
 */
#include "ui/windows/teams/team/CommunityListView.h"

#include "core/Game.h"
#include "core/Utils.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "events/GlobalData.h"
#include "foundation/Format.h"
#include "profile/GameChecks.h"
#include "profile/TellRefusal.h"
#include "profile/UserData.h"
#include "service/WhenConnected.h"
#include "social/teams/GlobalCommunities.h"
#include "social/teams/UserCommunity.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/Loader.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/windows/teams/team/CommunityInfoWindow.h"
#include "ui/windows/teams/team/CommunityView.h"
#include "ui/windows/teams/team/JoinFlow.h"
#include "ui/windows/teams/team/TeamsScreen.h"

COMPONENT_FIELDS(CommunityListItemView, FIELD(_summary), FIELD(_btnSelf), FIELD(_btnJoin));
COMPONENT_FIELDS(CommunityListView, FIELD(_searchInput), FIELD(_btnReset), FIELD(_btnSearch),
                 FIELD(_btnAutoFind), FIELD(_notFound), FIELD(_list), FIELD(_loader));
COMPONENT_FIELDS(CommunitySearchWindow);

void CommunityListItemView::Init(const ServerCommunityBySearch& community, CommunityListView* list) {
    // Copied, because the click handlers outlive `community`: it refers to an element of _found,
    // which the next Show() clears.
    const int id = community.Id;
    Owner()->SetName(Format("Team{}", id));
    _summary->Init(community);
    _btnSelf->SetOnClick(this, [id] { CommunityInfoWindow::Of(id); });
    SetUpButton(_btnJoin, "community_enter", this, [this, id, list = Ref(list)] { Join(id, list); });
}

// Uses only its parameters after the wait and none of the row's fields, because the list may have
// given the row to another team by then.
Promise<> CommunityListItemView::Join(int id, Ref<CommunityListView> list) {
    const auto loading = Game::Global->Communities->GetCommunityInfo(id, true);
    co_await loading.EitherWay();
    // If the team is full or gone, the list may be out of date.
    if (list && (loading.IsResolved() ? !loading.Get()->HaveSlotsToEnter() : IsRefusal(loading.Error())))
        list->SearchAgain();
    if (!loading.IsResolved()) co_return;
    // The player's own team doesn't belong in the list, so a join loads it again, without a search
    // text.
    if (co_await JoinFlow::JoinAndShow(loading.Get()) == JoinFlow::Outcome::Joined && list)
        list->ResetSearch();
}

void CommunityListView::OnStart() {
    _list->SetSource(this);
    _searchInput->SetPlaceholder(Game::Localize("search_placeholder"));
    _searchInput->Submitted.Add(this, [this](const std::string& text) { UpdateList(text); });
    // Calls the handler at once with the present text, so that the reset button starts out hidden
    // if the field is empty.
    _searchInput->Changed.AddAndCall(
        this, [this](const std::string& text) { _btnReset->Owner()->SetActive(!text.empty()); },
        _searchInput->Get());
    _btnReset->SetOnClick(this, [this] { ResetSearch(); });
    SetUpButton(_btnSearch, "search", this, [this] {
        if (Game::Checks->HasConnect(true)) UpdateList(_searchInput->Get());
    });
    SetUpButton(_btnAutoFind, "auto_find_team", [] { Game::Global->Communities->GetCommunityForOffer(); });
    // The list lacks the player's own team. When the player has left that team, the list must be loaded
    // again.
    Game::User->Community->OnCommunityExit.Add(this, [this] { _lastLevelUpdate = 0; });
}

void CommunityListView::OnEnabled() {
    Utils::NextFrame().Then(this, [this] {
        if (!Exists() || !ActiveAndEnabled()) return;
        // Reload() reports whether the rows could be filled. If not, the flag stays false and the
        // next OnEnabled() tries again.
        if (!_isInited) _isInited = _list->Reload();
        // The menu also enables tabs that only slide past. So the teams are loaded when their tab is
        // selected.
        MenuSlider* menu = Owner()->NearestAbove<MenuSlider>();
        (menu ? menu->WaitOnScreenSelect<TeamsScreen>() : Promise<>::Resolved()).Then(this, [this] {
            // The levels differ after a level-up, and also after a failed load or an exit from the
            // team, which both leave 0 here. If the list was loaded at level 37 and the player is
            // still at 37, the list and the search text stay as they are.
            if (_lastLevelUpdate != Game::User->Level()) ResetSearch();
        });
    });
}

Promise<> CommunityListView::UpdateList(std::string search) {
    co_await WhenConnected(this);
    // If the list was never loaded, OnEnabled() loads it when the player comes back.
    if (!ActiveAndEnabled()) co_return;
    _loader->Show();
    const auto loading = Game::Global->Communities->GetCommunitiesList(std::move(search));
    co_await loading.EitherWay();
    if (!Exists()) co_return;
    _loader->Hide(!Owner()->Active());
    // After a failure, 0 makes OnEnabled() load the list again.
    _lastLevelUpdate = loading.IsResolved() ? Game::User->Level() : 0;
    // A failure is shown as an empty list, which makes _notFound visible. Its text then gives the
    // reason for the failure instead of "search_not_found".
    Show(loading.IsResolved() ? loading.Get() : GlobalCommunities::Found());
    _notFound->Get<Text>()->Set(
        Game::Localize(loading.IsResolved() ? "search_not_found" : WhyNothingCame(loading.Error())));
}

void CommunityListView::Show(const GlobalCommunities::Found& data) {
    _found.clear();
    for (const auto& [id, team] : data)
        if (team.Id != Game::User->Community->Id()) _found.push_back(team);
    // Puts the teams in ascending order of Index, whatever their order in `data`: a team with
    // Index 2 comes before one with 5.
    std::ranges::stable_sort(_found, {}, &ServerCommunityBySearch::Index);
    _notFound->SetActive(_found.empty());
    // Must come after _found is complete, because the list takes the number of rows and their
    // content from it.
    _isInited = _list->Reload();
}

// Repeats the load with the text that is in the field now, even if the player hasn't submitted it
// yet.
void CommunityListView::SearchAgain() {
    UpdateList(_searchInput->Get());
}

// Clears the field at once but loads a frame later, when the view may be gone, hence the check.
void CommunityListView::ResetSearch() {
    _searchInput->Set("");
    Utils::NextFrame().Then(this, [this] {
        if (Exists()) UpdateList("");
    });
}

// `index` must be below GetItemCount(). Init() sets the handlers again along with the content,
// because a cell serves different teams as the list scrolls.
void CommunityListView::SetCell(Object* cell, int index) {
    cell->Get<CommunityListItemView>()->Init(_found[static_cast<std::size_t>(index)], this);
}

CommunitySearchWindow* CommunitySearchWindow::Of() {
    return Game::Windows->ScreenChange<CommunitySearchWindow>(OtherWindows::Stay);
}
