/*
 * Keeps a scrolling list of views in step with the chat's data. Changes in the chat only mark the
 * list as outdated, and OnLateUpdate() then calls ShowHistory() once, however many changes came
 * before it. ShowHistory() reloads _history and matches it with _shown, which holds the views of
 * the newest entries without a gap. LoadNextPage() extends _shown towards older entries. Both
 * place the views through RebuildChatLayout(), which leaves only those in sight active.
 */
#include "ui/windows/teams/chat/ChatView.h"

#include "core/Game.h"
#include "engine/time/Clock.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScrollRect.h"
#include "events/GlobalData.h"
#include "net/IServiceProvider.h"
#include "profile/UserData.h"
#include "social/chat/UserChat.h"
#include "social/teams/GlobalCommunities.h"
#include "social/teams/UserCommunity.h"
#include "ui/windows/teams/chat/UserChatEntryView.h"

COMPONENT_FIELDS(ChatView, FIELD(chatScroll), FIELD(messageOther), FIELD(messageSelf), FIELD(messageSystem),
                 FIELD(itemRequestOther), FIELD(itemRequestSelf), FIELD(playerRequest), FIELD(offerTeam),
                 FIELD(passRewardView), FIELD(spacing));

namespace {
constexpr float NearTheTop = 0.95f;
// Without this pause, a scroll position that stays near the top would load a page in each frame.
constexpr double SecondsBetweenPages = 1;
/// If more entries than this are new, the chat only shows its newest page.
constexpr int MostNewViews = 100;
} // namespace

void ChatView::OnEnabled() {
    _isNew = true;
    ScrollToBottom();
    Listen(*Game::User->Community->Chat.Get());
    Game::ServiceProvider->OnConnect().Then(this, [this] { BuildChatStart(); });
}

void ChatView::OnDisabled() {
    for (Subscription& each : std::exchange(_listening, {})) each.End();
}

void ChatView::Listen(UserChat& chat) {
    const auto build = [this](const auto&...) { BuildChatStart(); };
    _listening = {
        chat.OnNewMessageReceived.Add(this, build),
        chat.OnNewCommunityRequest.Add(this, build),
        chat.OnNewNotificationReceived.Add(this, build),
        chat.OnNewGiftReceived.Add(this, build),
        chat.OnNewCommunityItemRequest.Add(this, build),
        chat.OnCommunityRequestRemove.Add(this, build),
        chat.Updated.Add(this, build),
        // The player's role decides whether applicants are shown.
        Game::Global->Communities->Updated.Add(this, build),
        chatScroll->Changed.Add(this, [this](Vector2) { ShowThoseInSight(); }),
    };
}

void ChatView::OnLateUpdate() {
    // The update moves and replaces views, so it waits until the player lets go, unless the list
    // was just enabled or is empty.
    if (_isOutdated && (_isNew || !Pointer::Held())) ShowHistory();
    if (!_isOutdated && FirstShown() > 0 && Clock::Time() >= _nextLoad &&
        chatScroll->Position().y >= NearTheTop)
        LoadNextPage();
}

// --- Entries ---

void ChatView::ShowHistory() {
    _isOutdated = false;
    _history.Load(*Game::User->Community->Chat.Get());
    std::deque<Ref<UserChatEntryView>> before = std::exchange(_shown, {});
    const auto viewOf = [&](const UserChatMessage* message) {
        return std::ranges::find_if(before, [&](const auto& view) { return view && view->Shows(message); });
    };

    const int count = _history.Count(), newestPage = std::max(count - PAGE_SIZE, 0);
    // Starts at the oldest entry that still has a view, so that pages loaded earlier stay, or else
    // at the newest page. With 51 entries, of which the last is new and the 20 before it have
    // views, newestPage is 31, but the loop stops at 30 and 21 views are shown.
    int first = 0;
    while (first < newestPage && viewOf(_history.At(first)) == before.end()) ++first;
    // With 20 views before and 130 new entries below them, 150 exceeds 120, so only the last 20
    // entries get views.
    if (count - first > std::ssize(before) + MostNewViews) first = newestPage;

    // While the bottom entry is in sight, the chat scrolls on to new ones. Else the entries that the player
    // reads stay in place.
    const bool keepsPlace = !before.empty() && !before.back()->Owner()->ActiveSelf();
    const Object* read = nullptr;
    for (int i = first; i < count; ++i) {
        const auto known = viewOf(_history.At(i));
        if (known == before.end()) {
            _shown.push_back(SpawnTemplate(_history.At(i)));
            continue;
        }
        // Taking the view leaves null in `before`, so the loop below destroys only the views that
        // no entry has reused.
        _shown.push_back(std::exchange(*known, nullptr));
        if (keepsPlace && !read && _shown.back()->Owner()->ActiveSelf()) read = _shown.back()->Owner();
    }
    for (const Ref<UserChatEntryView>& view : before)
        if (view) view->Owner()->DestroyNow();
    _isNew = _shown.empty();
    RebuildChatLayout(read);
    if (keepsPlace && !read) ScrollToBottom(); // no entry that the player was reading is shown any more
}

void ChatView::LoadNextPage() {
    _nextLoad = Clock::Time() + SecondsBetweenPages;
    // The number is fixed before the loop because FirstShown() falls with each added view. With 45
    // entries and 20 views, the first call adds 20 and the next one the remaining 5.
    for (int left = std::min(FirstShown(), PAGE_SIZE); left > 0; --left)
        _shown.push_front(SpawnTemplate(_history.At(FirstShown() - 1)));
    RebuildChatLayout();
}

void ChatView::DebugAddFakeHistory() {
    if (_history.Count() == 0) return;
    auto& lines = Game::User->Community->Chat->AllMessages;
    for (int i = 1; i <= 2 * PAGE_SIZE; ++i)
        lines.push_back(UserChatMessage::OfLine(
            ServerChatMessage::CreateUserMessage("test", _history.At(0)->Time() - i)));
    BuildChatStart();
}

const Template& ChatView::TemplateOf(const UserChatMessage* message) const {
    if (dynamic_cast<const CommunityItemRequestBase*>(message))
        return message->AuthorSelf() ? itemRequestSelf : itemRequestOther;
    if (dynamic_cast<const CommunityRequest*>(message)) return playerRequest;
    if (dynamic_cast<const UserChat::Treat*>(message)) return offerTeam;
    if (dynamic_cast<const CommunityGift*>(message)) return passRewardView;
    if (dynamic_cast<const SystemChatMessage*>(message)) return messageSystem;
    return message->AuthorSelf() ? messageSelf : messageOther;
}

UserChatEntryView* ChatView::SpawnTemplate(UserChatMessage* message) {
    auto* view = TemplateOf(message).Make(chatScroll->Content())->Get<UserChatEntryView>();
    // Init() draws the view before the list listens to Resized, so this can't start a layout while
    // the view is still missing from _shown. The callers do the layout afterwards.
    view->Init(message);
    view->FadedOut.Add(this, [this] { BuildChatStart(); });
    view->Resized.Add(this, [this] { RebuildChatLayout(); });
    return view;
}

// --- Positions of the entries ---

void ChatView::RebuildChatLayout(const Object* still) {
    const float before = still ? still->AnchoredPosition().y : 0;
    // Positions count from the bottom of the content. With a spacing of 10, a newest entry 50 high
    // stands at 10, the next one, 80 high, at 70, and the content becomes 160 high.
    float y = spacing;
    for (auto view = _shown.rbegin(); view != _shown.rend(); ++view) {
        Object* entry = (*view)->Owner();
        entry->SetAnchoredPosition({entry->AnchoredPosition().x, y});
        y += entry->Size().y + spacing;
    }
    Object* content = chatScroll->Content();
    content->SetHeight(y);
    // If new entries raise `still` by 60, the content moves down by 60.
    if (still)
        content->SetAnchoredPosition(content->AnchoredPosition() -
                                     Vector2(0, still->AnchoredPosition().y - before));
    ShowThoseInSight();
}

void ChatView::ShowThoseInSight() {
    // With the content at -300 and a view 500 high, 300 to 800 is in sight: an entry from 250 to
    // 310 is active, one that starts at 800 is not.
    const float bottom = -chatScroll->Content()->AnchoredPosition().y,
                top = bottom + chatScroll->View().height;
    for (const Ref<UserChatEntryView>& view : _shown) {
        Object* entry = view->Owner();
        const float y = entry->AnchoredPosition().y;
        entry->SetActive(y < top && y + entry->SizeOffset().y > bottom);
    }
}

void ChatView::ScrollToBottom() {
    chatScroll->Stop();
    chatScroll->Content()->SetAnchoredPosition({});
    ShowThoseInSight();
}
