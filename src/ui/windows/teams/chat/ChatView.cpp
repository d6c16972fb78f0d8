#include "ui/windows/teams/chat/ChatView.h"

#include "core/Game.h"
#include "engine/time/Clock.h"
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
constexpr double SecondsBetweenPages = 1;
} // namespace

void ChatView::OnEnabled() {
    Listen(*Game::User->Community->Chat.Get());
    Game::ServiceProvider->OnConnect().Then(this, [this] {
        if (Exists()) BuildChatStart();
    });
}

void ChatView::OnDisabled() {
    for (Subscription& each : std::exchange(_listening, {})) each.End();
}

void ChatView::Listen(UserChat& chat) {
    const auto insert = [this](UserChatMessage* message) { InsertChatMessage(message); };
    _listening = {
        chat.OnNewMessageReceived.Add(this, insert),
        chat.OnNewCommunityRequest.Add(this, insert),
        chat.OnNewNotificationReceived.Add(this, insert),
        chat.OnNewGiftReceived.Add(this, insert),
        chat.OnNewCommunityItemRequest.Add(this,
                                           [this](const UserChat::ItemRequestList& requests) {
                                               for (CommunityItemRequestBase* request : requests) {
                                                   DestroyChatMsg(request); // one that was renewed moves down
                                                   InsertChatMessage(request);
                                               }
                                           }),
        chat.OnCommunityRequestRemove.Add(
            this, [this](const CommunityRequest* request) { DestroyChatMsg(request); }),
        chat.Updated.Add(this, [this] { BuildChatStart(); }),
        Game::Global->Communities->Updated.Add(this,
                                               [this] {
                                                   if (_showsApplicants != ChatHistory::ShowsApplicants())
                                                       BuildChatStart();
                                               }),
        chatScroll->Changed.Add(this, [this](Vector2) { ShowThoseInSight(); }),
    };
}

void ChatView::OnUpdate() {
    _arrived = 0;
    if (_isFlooded) ShowNewest();
    if (FirstShown() > 0 && Clock::Time() >= _nextLoad && chatScroll->Position().y >= NearTheTop)
        LoadNextPage();
}

// --- Entries ---

void ChatView::BuildChatStart() {
    _showsApplicants = ChatHistory::ShowsApplicants();
    _history.Load(*Game::User->Community->Chat.Get());
    ShowNewest();
}

void ChatView::ShowNewest() {
    _isFlooded = false;
    for (const Ref<UserChatEntryView>& view : std::exchange(_shown, {})) view->Owner()->DestroyNow();
    LoadNextPage();
    ScrollToBottom();
}

void ChatView::LoadNextPage() {
    _nextLoad = Clock::Time() + SecondsBetweenPages;
    for (int left = std::min(FirstShown(), PAGE_SIZE); left > 0; --left)
        _shown.push_front(SpawnTemplate(_history.At(FirstShown() - 1)));
    RebuildChatLayout();
}

void ChatView::InsertChatMessage(UserChatMessage* message) {
    const int firstShown = FirstShown();
    const std::optional<int> place = _history.Insert(message);
    if (_isFlooded || !place || *place < firstShown) return; // it comes with its page
    _isFlooded = ++_arrived > PAGE_SIZE;
    if (_isFlooded) return;
    const Object* view =
        (*_shown.insert(_shown.begin() + (*place - firstShown), SpawnTemplate(message)))->Owner();
    RebuildChatLayout();

    // A player who is reading further up keeps their place.
    Object* content = chatScroll->Content();
    const float height = view->Size().y + spacing;
    if (-content->AnchoredPosition().y > view->AnchoredPosition().y + height)
        content->SetAnchoredPosition(content->AnchoredPosition() - Vector2(0, height));
    ShowThoseInSight();
}

void ChatView::DestroyChatMsg(const UserChatMessage* message) {
    const int firstShown = FirstShown();
    const std::optional<int> place = _history.Remove(message);
    if (_isFlooded || !place || *place < firstShown) return;
    const auto view = _shown.begin() + (*place - firstShown);
    (*view)->Owner()->DestroyNow();
    _shown.erase(view);
    RebuildChatLayout();
}

void ChatView::DebugAddFakeHistory() {
    if (_history.Count() == 0) return;
    for (int i = 0; i < 2 * PAGE_SIZE; ++i)
        InsertChatMessage(UserChatMessage::OfLine(
            ServerChatMessage::CreateUserMessage("test", _history.At(0)->Time() - 1)));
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
    view->Init(message);
    view->Gone.Add(this, [this, message] { DestroyChatMsg(message); });
    view->Resized.Add(this, [this] { RebuildChatLayout(); });
    return view;
}

// --- Places ---

void ChatView::RebuildChatLayout() {
    float y = spacing;
    for (auto view = _shown.rbegin(); view != _shown.rend(); ++view) {
        Object* entry = (*view)->Owner();
        entry->SetAnchoredPosition({entry->AnchoredPosition().x, y});
        y += entry->Size().y + spacing;
    }
    chatScroll->Content()->SetHeight(y);
    ShowThoseInSight();
}

void ChatView::ShowThoseInSight() {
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
