/*
 * Runs waiting entries one at a time while the player is in the menu, so that offers, events and
 * messages don't open over each other. `Init` fills the list, `Check` waits until windows and
 * flying items are out of the way, and `InternalCheck` takes out one entry, runs it and calls
 * `Check` again at its end. For an entry that opens a window, that end is `_shownEnd`, which
 * `OnWindowClosed` resolves, or `WaitForWindow` if no window came. Callers hold QueueDeferred,
 * which resolves when the list has run empty or is cleared.
 */
#include "ui/framework/windows/WindowsQueueController.h"

#include "core/Game.h"
#include "core/Locker.h"
#include "engine/core/Log.h"
#include "engine/time/Clock.h"
#include "engine/time/Streams.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "ui/framework/windows/Loader.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/TutorController.h"

#include <algorithm>

static bool IsTutorActive() {
    return Game::TutorController && Game::TutorController->IsAnyTutorActive();
}

static bool IsDue(const PopupData* data) {
    // The icon is needed in both cases. On top of that, either the normal window is due, or the
    // topic is over and its closing window is.
    return data && data->NeedShowIcon() &&
           (data->NeedWindowShow() || (data->IsOver() && data->NeedWindowShowOnEnd()));
}

/// The event or offer that the window is about. Null if it is about neither.
static const PopupData* TopicOf(const AbstractWindow* window) {
    if (auto* eventWindow = dynamic_cast<const IEventWindow*>(window)) return eventWindow->Event();
    auto* offerWindow = dynamic_cast<const IOfferWindow*>(window);
    return offerWindow ? offerWindow->Offer() : nullptr;
}

static bool IsAbout(const AbstractWindow* window, const PopupData* data) {
    // Without the test for null, a window about nothing would match while nothing is shown, as
    // both sides would be null.
    return data && TopicOf(window) == data;
}

void WindowsQueueController::Init() {
    // Until `InternalCheck` runs, `OnOfferIconAdd` ignores new icons.
    _started = false;
    const PopupData* chest = Sources ? Sources->TeamChest() : nullptr;
    const bool chestFirst = chest && chest->IsOver();

    // Adds an entry that looks for its offer or event only when its turn comes.
    const auto add = [this](const char* name, auto find) {
        Add({Entry(nullptr, [this, find] { return Sources ? Show(find(*Sources)) : Promise<>::Resolved(); }),
             name, true});
    };
    const auto addChest = [&] { add("chest", [](PopupSources& sources) { return sources.TeamChest(); }); };
    // A team chest that is over goes ahead of the battle, any other one after it. Entries added
    // here keep their order, so the order of these calls is the order of the windows.
    if (chestFirst) addChest();
    add("battle", [](PopupSources& sources) { return sources.TeamBattle(); });
    if (!chestFirst) addChest();
    add("king", [](PopupSources& sources) { return sources.Cup(); });
    for (const char* offer : {"sp", "to", "ladder", "collect", "pb2"})
        add(offer, [this, offer](PopupSources&) { return FirstDueOffer(offer); });
    for (const char* race : {"tip", "delivery", "midnight", "picnic", "mouse"})
        add(race, [this, race](PopupSources&) { return DueRace(race); });
    add("frnd3", [](PopupSources& sources) { return sources.InviteFriends(); });
    add("soft_update", [](PopupSources& sources) { return sources.SoftUpdate(); });

    // Ending the old subscriptions first keeps a repeated `Init` from leaving two handlers.
    // Entries that still wait aren't doubled either, since `Add` goes by their names.
    _iconAdded.End();
    if (Sources) _iconAdded = Sources->IconAdded.Add(this, &WindowsQueueController::OnOfferIconAdd);
    _opened.End();
    if (Game::Windows)
        _opened = Game::Windows->WindowOpenEvent.Add(this, &WindowsQueueController::OnWindowOpened);
}

PopupData* WindowsQueueController::FirstDueOffer(std::string_view type) const {
    // Uses `Sources` without a test, because the entries made in `Init` make sure of it before
    // they call this.
    for (PopupData* offer : Sources->Offers(type))
        if (offer->NeedShowIcon() && offer->NeedWindowShow()) return offer;
    return nullptr;
}

PopupData* WindowsQueueController::DueRace(std::string_view type) const {
    const PopupSources::Race race = Sources->CurrentRace();
    if (!race.event || race.event->Type() != type) return nullptr;
    // A race is due if the player can still join it, has completed it, or took part in one that
    // has ended and isn't cooling down. One that is available, joined and not completed gives
    // null, so a race in progress opens nothing.
    const bool canJoin = race.isAvailable && !race.isInited;
    const bool isOver = !race.isAvailable && race.isInited && !race.isCoolingDown;
    return canJoin || race.isCompleted || isOver ? race.event : nullptr;
}

// --- Running ---

Promise<> WindowsQueueController::Check() {
    if (Game::Windows && Game::Windows->OpenedWindowsCount() > 0)
        return WindowsController::WhenAtRest().Then(this, [this] { return Check(); });
    if (UserItems* items = Game::User ? Game::User->Items.Get() : nullptr;
        items && items->IsAnyDropInFlight())
        return items->WhenAllLanded().Then(this, [this] { return Check(); });
    return InternalCheck();
}

Promise<> WindowsQueueController::InternalCheck() {
    // The list is kept in this case, so a later `Check` can go on with it.
    if (IsTutorActive() || !Game::IsInMenu() || !Game::IsLoaded) return Promise<>::Rejected();
    _started = true;
    // A call in the middle of a run shares the promise of that run.
    if (!QueueDeferred.IsPending()) QueueDeferred = Promise<>::Pending();
    const Promise<> deferred = QueueDeferred;
    if (_queue.empty()) {
        if (Clock::TimeScale() != 0) LogMessage(std::string(TAG) + "Queue end");
        deferred.Resolve();
        return deferred;
    }
    const Promise<> onMainTab = Game::HUD ? Game::HUD->WhenMainScreenOpened() : Promise<>::Resolved();
    // Takes the first entry that may run now. Away from the main tab, entries bound to it are
    // passed over, so a message behind them can still run.
    const auto next = std::ranges::find_if(
        _queue, [&](const Waiting& entry) { return !entry.isForMainTab || onMainTab.IsResolved(); });
    if (next == _queue.end()) {
        onMainTab.Then(this, [this] { Check(); });
        return deferred;
    }
    const auto [func, name, _] = std::move(*next);
    // Removed before it runs, so that neither a further `Check` nor a cleared list touches the
    // running entry.
    _queue.erase(next);
    LogMessage(TAG + ("CheckQueue " + name));
    // If an entry fails, the queue goes on with the next one.
    Promise<>::Resolved().Then(this, func).Finally(this, [this] { Check(); });
    return deferred;
}

Promise<> WindowsQueueController::EndOf(const AbstractWindow* window) {
    return AbstractWindow::WhenClosed(window);
}

Promise<> WindowsQueueController::Show(Ref<PopupData> data) {
    // Tested when the turn comes, since the topic may have changed while the entry waited.
    if (!IsDue(data) || !Game::Windows || !Game::IsInMenu()) return Promise<>::Resolved();
    data->OnWindowShow();
    StopWatching();
    _shown = data;
    _shownEnd = Promise<>::Pending();
    _closed = Game::Windows->WindowClosedEvent.Add(this, &WindowsQueueController::OnWindowClosed);
    _acted = Game::Windows->WindowSomeAction.Add(this, &WindowsQueueController::OnWindowAction);
    // The handlers are in place and the promise is copied before the click, as the click may
    // already open a window and run other code that changes the members.
    const Promise<> end = _shownEnd;
    data->OnIconClick({});
    if (end.IsPending()) WaitForWindow(data);
    return end;
}

/// Lets the queue go on if `Show` has opened no window. An offer may first send a request, with input locked
/// or the spinner shown, so this function waits for the answer.
Promise<> WindowsQueueController::WaitForWindow(Ref<PopupData> data) {
    const Promise<> end = _shownEnd;
    do {
        if (Game::Windows->FindOpenWindow([&](AbstractWindow* window) { return IsAbout(window, data); }))
            co_return;
        co_await Streams::NextFrame();
    } while ((Game::Locker && Game::Locker->IsLocked) || (Game::Loader && Game::Loader->IsShowing()));
    // Stops if the entry has ended, or if another `Show` has put a new promise in place; the watch
    // then belongs to that one.
    if (!end.IsPending() || end != _shownEnd) co_return;
    if (Game::Windows->FindOpenWindow([&](AbstractWindow* window) { return IsAbout(window, data); }))
        co_return;
    StopWatching();
    end.ResolveOnce();
}

/// Drops the entry for a window that has opened in another way, such as by a tap on its icon.
void WindowsQueueController::OnWindowOpened(AbstractWindow* window) {
    // Relies on entries being named after the type of their topic, as `OnOfferIconAdd` does.
    if (const PopupData* topic = TopicOf(window)) RemoveFromQueue(topic->Type());
}

void WindowsQueueController::OnWindowClosed(AbstractWindow* window) {
    if (!IsAbout(window, _shown)) return;
    const Promise<> end = _shownEnd;
    StopWatching();
    // The next entry waits for the other windows too, such as one that was opened from this
    // window. The copy is needed because `_shownEnd` may belong to another entry by then.
    Game::Windows->WhenAllClosed().Then(this, [end] { end.ResolveOnce(); });
}

void WindowsQueueController::OnWindowAction(AbstractWindow* window) {
    if (!IsAbout(window, _shown)) return;
    // From here on, the closing of this window no longer drives the queue. `ClearQueue` drops what
    // waits and resolves QueueDeferred for those who wait for the end.
    StopWatching();
    ClearQueue("window action");
}

void WindowsQueueController::StopWatching() {
    _closed.End();
    _acted.End();
    _shown = nullptr;
}

// --- The list ---

/// Adds an entry, unless one of the same name is waiting. An entry must not have the queue as its owner, or
/// the queue would keep itself in memory.
void WindowsQueueController::Add(Waiting entry) {
    if (std::ranges::count(_queue, entry.name, &Waiting::name) > 0) return;
    LogMessage(TAG + ("Add " + entry.name));
    // A message, such as a team's answer, comes before offers and events: a tap on "Buy" drops all that still
    // waits.
    const auto place =
        entry.isForMainTab ? _queue.end() : std::ranges::find(_queue, true, &Waiting::isForMainTab);
    // With a message "m1" followed by "chest" and "battle", a new message lands between "m1" and
    // "chest", and a new offer at the end. Messages thus stay in front and in order of arrival.
    _queue.insert(place, std::move(entry));
}

void WindowsQueueController::RemoveFromQueue(const std::string& name) {
    if (std::erase_if(_queue, [&](const Waiting& entry) { return entry.name == name; }))
        LogMessage(TAG + ("Remove " + name));
}

void WindowsQueueController::ClearQueue(const std::string& key) {
    LogMessage(TAG + ("Clear queue " + key));
    // An entry that is already running isn't in the list any more, so it isn't stopped by this.
    _queue.clear();
    QueueDeferred.ResolveOnce();
}

void WindowsQueueController::Free() {
    StopWatching();
    ClearQueue("free");
    _iconAdded.End();
    _opened.End();
}

void WindowsQueueController::OnOfferIconAdd(PopupData* iconData) {
    // The topic must ask for a window on being added; whether it is due is tested later, in
    // `Show`.
    if (!_started || IsTutorActive() || !iconData || !iconData->NeedShowWindowOnAdd()) return;
    Add({Entry(nullptr, [this, data = Ref(iconData)] { return Show(data); }), iconData->Type(), true});
}

std::vector<std::string> WindowsQueueController::Names() const {
    std::vector<std::string> names;
    for (const Waiting& entry : _queue) names.push_back(entry.name);
    return names;
}
