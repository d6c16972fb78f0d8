/*
 * Fills a recycling list with the ranking of the selected mode, world or country, and asks the
 * server for more rows as the player scrolls. Show() puts up the rows that are already known and
 * then calls LoadPage(), which asks the server if a request is due. ProcessData() takes over the
 * new rows and sets nextPage, from which OnScrolled() decides about the following request. Request
 * state is kept per mode, so that a mode can be switched while a request of the other one is still
 * running. The subclasses supply the rows through TakeItems() and SetCell().
 */
#include "ui/windows/ratings/LeaderboardListView.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "engine/time/Clock.h"
#include "engine/time/Streams.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"
#include "events/GlobalData.h"
#include "foundation/Format.h"
#include "foundation/GameTime.h"
#include "net/ServerLogs.h"
#include "profile/TellRefusal.h"
#include "service/WhenConnected.h"
#include "ui/framework/windows/Loader.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/windows/ratings/LeaderboardModeSelector.h"
#include "ui/windows/ratings/RatingRows.h"
#include "ui/windows/ratings/RatingsScreen.h"

COMPONENT_FIELDS(LeaderboardListView, FIELD(_list), FIELD(_modeSelector), FIELD(_notFound), FIELD(_loader));
COMPONENT_FIELDS(LeaderboardPlayers, FIELD(_pinnedRow));
COMPONENT_FIELDS(LeaderboardTeams);

/// Seconds before an empty list repeats a request that the server has answered with an error.
static constexpr double PauseAfterFailure = 10;

void LeaderboardListView::OnCreated() {
    _list->SetSource(this);
    _list->Get<ScrollRect>()->Changed.Add(this, [this](Vector2) { OnScrolled(); });
}

void LeaderboardListView::OnEnabled() {
    ServerLogs::SendRatingsTab(IsOfTeams() ? "teams" : "players");
    // Waits for the next frame, because the list can't be filled before its own OnEnabled.
    Streams::NextFrame().Then(this, [this] {
        // The view may have been destroyed or disabled during the frame of waiting.
        if (!Exists() || !ActiveAndEnabled()) return;
        // OnEnabled() runs at every enabling. Without the removal, handlers would pile up and one
        // change of mode would call Show() several times.
        _modeSelector->OnModeChanged.RemoveAll();
        _modeSelector->OnModeChanged.Add(this, [this](LeaderboardModeSelector::ModeType) { Show(); });
        Owner()->NearestAbove<MenuSlider>()->WaitOnScreenSelect<RatingsScreen>().Then(this,
                                                                                      [this] { Show(); });
    });
}

bool LeaderboardListView::IsWorld() const {
    return _modeSelector->IsWorld();
}

void LeaderboardListView::Show() {
    // Without the rating data there is nothing to show, and TakeItems() would dereference null.
    if (!Game::Global || !Game::Global->Rating) return;
    // Ends a retry that is still waiting, because this call makes the request itself.
    _nextTry.End();
    _notFound->SetActive(false);
    TakeItems();
    _list->Reload();
    OnRowsChanged();
    LoadPage(0, false);
}

Promise<> LeaderboardListView::LoadPage(int page, bool force) {
    const bool isWorld = IsWorld();
    // The index is the bool: 0 is the country and 1 the world. ModeType counts the other way
    // round, so it can't be used as an index here.
    ModeState& mode = _modes[isWorld];
    const std::int64_t waited = GameTime::Now() - mode.lastRequestTime,
                       pause = Game::Settings->LeaderboardPauseTime;
    const bool isDue = force || waited >= pause;
    if (force || waited > pause) _loader->Show();
    // Lets one request per mode run at a time. A second call ends here, and the first one hides
    // the loader when it is done.
    if (std::exchange(mode.isInProcess, true)) co_return;

    // The server counts ranks from 1: page 0 asks for 1 to 50, page 1 for 51 to 100.
    const int first = page * PAGE_ITEM_COUNT;
    // True if this page isn't fully known yet. With 50 rows and page 1, 50 < 100, so an answer
    // without new rows means that the ranking has ended. With 100 rows, such an answer proves
    // nothing.
    const bool needCheckNew = page > 0 && GetItemCount() < first + PAGE_ITEM_COUNT;
    Failure failure;
    try {
        // While offline the time stays as it was, so the attempt doesn't start a new pause.
        if (isDue && CanAskServer()) mode.lastRequestTime = GameTime::Now();
        if (isDue)
            co_await Game::Global->Rating->GetData(IsOfTeams(), isWorld, first + 1, first + PAGE_ITEM_COUNT);
    } catch (...) {
        // The failure is kept for later, because the flag and the loader must be reset after an
        // error too.
        failure = Failure::Current();
    }
    mode.isInProcess = false;
    // Makes the next call due at once, instead of after the pause.
    if (failure) mode.lastRequestTime = 0;
    if (!Exists()) co_return;
    // Both modes share the loader. It stays if the mode that is selected now has its own request
    // running.
    if (!_modes[IsWorld()].isInProcess) _loader->Hide();
    if (!ActiveAndEnabled() || IsWorld() != isWorld) co_return;

    failure ? ExplainEmptiness(failure) : ProcessData(page, needCheckNew);
}

void LeaderboardListView::ProcessData(int page, bool needCheckNewPages) {
    const bool hasGrown = TakeItems();
    // Empty stops the paging in OnScrolled(). Page 0 can't stop it, because needCheckNewPages is
    // false there.
    _modes[IsWorld()].nextPage = hasGrown || !needCheckNewPages ? std::optional(page + 1) : std::nullopt;
    LogMessage(Format("Set nextPage for mode [{}] = {}", IsWorld() ? "World" : "Country",
                      _modes[IsWorld()].nextPage.has_value()));
    page == 0 ? void(_list->Reload()) : _list->Refresh();
    OnRowsChanged();
    // An answer that came while offline counts as a missing connection, so that an empty list is
    // requested again later.
    ExplainEmptiness(CanAskServer() ? Failure() : NoInternetException());
}

/// Tells the player why the list is empty. After a failure, the empty list is requested again.
void LeaderboardListView::ExplainEmptiness(const Failure& why) {
    _notFound->SetActive(GetItemCount() == 0);
    _notFound->Get<Text>()->Set(Game::Localize(why ? WhyNothingCame(why) : "not_found"));
    if (GetItemCount() > 0 || !why) return;
    // After a lost connection, the retry may start as soon as the server can be asked. Other
    // failures wait 10 seconds as well, so that a failing server isn't asked in every frame.
    const double due = Clock::UnscaledTime() + (why.Is<NoInternetException>() ? 0 : PauseAfterFailure);
    _nextTry = Streams::OnceWhenTrue(
        this, [this, due] { return ActiveAndEnabled() && CanAskServer() && Clock::UnscaledTime() >= due; },
        [this] { Show(); });
}

/// Requests the next page when the player has come to the last page that is loaded.
void LeaderboardListView::OnScrolled() {
    // Comes before the early return, because the pinned row must follow all scrolling, even when
    // no page is to be loaded.
    OnRowsChanged();
    const ModeState& mode = _modes[IsWorld()];
    const auto* scroll = _list->Get<ScrollRect>();
    const bool hasMoved =
        scroll->ContentBounds().Top() > scroll->View().Top() + 1; // filling the list also calls OnScrolled
    if (!hasMoved || mode.isInProcess || !mode.nextPage) return;
    // If nextPage is 2, pages 0 and 1 are loaded, and (2 - 1) * 50 = 50 rows must be laid out,
    // which is where the last loaded page begins. If it is 1, a single row is enough. The request
    // is forced, because the pause between requests would hold up scrolling.
    if (_list->LaidOutCount() >= std::max(1, (*mode.nextPage - 1) * PAGE_ITEM_COUNT))
        LoadPage(*mode.nextPage, true);
}

// --- Players ---

bool LeaderboardPlayers::TakeItems() {
    _items = Game::Global->Rating->UserByRating(IsWorld());
    const auto own = std::ranges::find_if(
        _items, [](const auto& user) { return user->Info && user->Info->Uid == CurrentUid(); });
    // Empty if the player isn't among the loaded rows; OnRowsChanged() then hides the pinned row.
    _ownIndex = own == _items.end() ? std::nullopt : std::optional<int>(own - _items.begin());
    if (_ownIndex) _pinnedRow->Init(IsWorld(), **own);
    return !Game::Global->Rating->NewUserByRating(IsWorld()).empty();
}

void LeaderboardPlayers::SetCell(Object* cell, int index) {
    cell->Get<LeaderboardPlayerItemView>()->Init(IsWorld(), *_items[index]);
}

// Shows the pinned row while the lower edge of the player's own row is below the visible part.
// With rows 90 high, a spacing of 10 and index 4, that edge is at 100 * 5 - 10 = 490. If 400 is
// seen, 490 > 401 and the pinned row shows; from 489 on it is hidden. The pinned row's height
// stands for that of the list's rows, so the two must match.
void LeaderboardPlayers::OnRowsChanged() {
    const auto* scroll = _list->Get<ScrollRect>();
    const float step = _pinnedRow->Owner()->Size().y + _list->spacing;
    const float seen = scroll->ContentBounds().Top() - scroll->View().y - _list->top;
    _pinnedRow->Owner()->SetActive(_ownIndex &&
                                   step * static_cast<float>(*_ownIndex + 1) - _list->spacing > seen + 1);
}

// --- Teams ---

bool LeaderboardTeams::TakeItems() {
    _items = Game::Global->Rating->CommunityByRating(IsWorld());
    return !Game::Global->Rating->NewCommunityByRating(IsWorld()).empty();
}

void LeaderboardTeams::SetCell(Object* cell, int index) {
    cell->Get<LeaderboardTeamItemView>()->Init(*_items[index]);
}
