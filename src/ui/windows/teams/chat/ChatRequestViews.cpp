/*
 * Handles two kinds of requests in the chat: for items, to which members add, and from players who
 * want to join the team. Both entries fill themselves from their message and send the player's
 * answer to the server in a coroutine. Helping with an item drops the reward for it once the
 * server agrees. Answering an applicant ends with RemoveRequest, which takes the request out of
 * the chat.
 */
#include "ui/windows/teams/chat/ChatRequestViews.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "core/Screens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "events/GlobalData.h"
#include "profile/UserData.h"
#include "social/chat/UserChat.h"
#include "social/teams/GlobalCommunities.h"
#include "social/teams/UserCommunity.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/hud/drops/DropController.h"
#include "ui/hud/profile/UserProfileView.h"

COMPONENT_FIELDS(ChatItemRequestView, FIELD(header), FIELD(subTitle).Optional(), FIELD(sliderText),
                 FIELD(btnHelp).Optional(), FIELD(sliderIcon), FIELD(slider));
COMPONENT_FIELDS(ChatPlayerRequestView, FIELD(_header), FIELD(_btnYes), FIELD(_btnNo), FIELD(_profileView));

static constexpr int RewardPiles = 5;

void ChatItemRequestView::OnInit() {
    auto& request = Message<CommunityItemRequestBase>();
    if (request.NeedItemCount) IconPlacer::LoadItemImage(sliderIcon, request.NeedItemCount->Item());
    if (subTitle) subTitle->Set(request.Subtitle());
    if (btnHelp) SetUpButton(btnHelp, "to_help", this, [this] { OnBtnHelpClick(); });
    request.OnUpdate.Add(this, [this] { Redraw(); });
    // The help button's lock is also renewed when the chat's requests in process change, not just
    // when this request does.
    Game::User->Community->Chat->OnRequestsInProcessUpdate.Add(this, [this] { Redraw(); });
}

void ChatItemRequestView::Redraw() {
    const auto& request = Message<CommunityItemRequestBase>();
    // A request that has been taken keeps the header it showed last, while the slider and its text
    // still follow the progress.
    if (!request.IsTaken()) ShowHeader(header, request.Text());
    slider->SetValue(request.Progress());
    sliderText->Set(request.ProgressText());
    if (btnHelp) btnHelp->SetLock(!request.CanAddToRequest());
}

Promise<> ChatItemRequestView::OnBtnHelpClick() {
    // The request is used again after the server's answer, so it is held here in case the chat
    // lets go of it during the wait.
    const Keep<CommunityItemRequestBase> request = &Message<CommunityItemRequestBase>();
    // If the gift isn't accepted, no reward is dropped.
    if (!co_await Game::User->Community->Chat->GiveRequestItem(request)) co_return;
    if (DropController* drops = DropController::Current()) // null while the game reloads
        drops->DropItems(request->HelpReward(), btnHelp ? btnHelp->Owner()->Position() : Vector3(), true,
                         RewardPiles);
}

void ChatPlayerRequestView::OnInit() {
    SetUpButton(_btnYes, "yes", this, [this] { SendRequest(true); });
    SetUpButton(_btnNo, "no", this, [this] { SendRequest(false); });
    // The sender's data can be null, and then the profile stays as it was.
    if (UserData* applicant = Message().UserDataSender()) _profileView->SetUser(applicant);
}

void ChatPlayerRequestView::Redraw() {
    ShowHeader(_header, Message().Text());
}

Promise<> ChatPlayerRequestView::SendRequest(bool isAccepted) {
    constexpr auto refuse = [](const char* key) {
        Screens::ShowInfo(Game::Localize("not_available"), Game::Localize(key), Game::Localize("ok"));
    };
    // Counts the members alone. HaveSlotsToEnter() counts the applicants, too, so the last free slot would
    // seem taken.
    const auto members = std::ranges::count(UserCommunity::OwnTeam()->Participants, false,
                                            &CommunityParticipant::IsAwaitConfirm);
    // With a limit of 50, a team of 49 members and three applicants can still accept one; at 50
    // members it can't. Declining needs no free slot and skips the test.
    if (isAccepted && members >= Game::Settings->COMMUNITY_MAX_USERS) co_return refuse("cmnt_err_full");

    // The id is copied before the wait, because the entry may show another message or be gone
    // afterwards, and RemoveRequest needs the same applicant.
    const std::string uid = Message().SenderId();
    if (!co_await Game::Global->Communities->RequestAnswer(
            isAccepted ? GlobalCommunities::ACCEPT : GlobalCommunities::DECLINE, uid))
        refuse("community_party_add_error");
    Game::User->Community->Chat->RemoveRequest(uid);
    Pointer::IgnoreSecondTap(); // a second tap could answer the next applicant, who moves to this position
}
