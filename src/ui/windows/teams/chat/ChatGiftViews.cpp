/*
 * Fills two kinds of chat entries in which a member's purchase brings a gift to the team. OnInit
 * sets what stays the same for an entry and subscribes Redraw to the message's OnUpdate. Redraw
 * then shows either the button to take the gift or the mark for a received one, depending on
 * CanGetReward. The offer's entry also renews its countdown in OnSecond.
 */
#include "ui/windows/teams/chat/ChatGiftViews.h"

#include "config/StaticData.h"
#include "config/events/StaticBattlePass.h"
#include "config/items/Item.h"
#include "core/Game.h"
#include "core/TextFormatting.h"
#include "core/Utils.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/Format.h"
#include "foundation/TextUtils.h"
#include "social/chat/UserChat.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/hud/profile/ForeignText.h"

COMPONENT_FIELDS(ChatPassRewardView, FIELD(_txtName), FIELD(_txtDesc), FIELD(_ticket), FIELD(_prize),
                 FIELD(_getPrizeButton), FIELD(_getContainer), FIELD(_gotContainer));
COMPONENT_FIELDS(ChatOfferTeamRewardView, FIELD(txtName), FIELD(txtDesc), FIELD(txtReward),
                 FIELD(txtRewardTime), FIELD(txtTimer), FIELD(rewardIcon), FIELD(btnTake),
                 FIELD(receivedContainer), FIELD(icons));

// The result is null for a type that the static data doesn't have, so callers must test it.
static const StaticBattlePassData* PassOf(const CommunityGift& gift) {
    return Game::Static->BattlePass->GetByType(gift.PassType);
}

void ChatPassRewardView::OnInit() {
    auto& gift = Message<CommunityGift>();
    TextUtils::MakeGoldenShineText(_txtName);
    // The pass's type comes from the server. Only a type that this program knows may become a part of a path
    // or of a text's key.
    if (const StaticBattlePassData* pass = PassOf(gift)) {
        IconPlacer::LoadFromAssets(_ticket.Get(), TICKET_PATH + gift.PassType);
        // The entry has room for one prize and shows the first. The test is needed because front()
        // on an empty list is undefined.
        if (!pass->Community.Rewards.empty()) _prize->SetItemCount(pass->Community.Rewards.front());
    }
    // The position is read at the click and not here, since the entry moves when the chat scrolls.
    SetUpButton(_getPrizeButton, "get_items", this,
                [this] { Message<CommunityGift>().GetReward(_prize->Owner()->Position()); });
    gift.OnUpdate.Add(this, [this] { Redraw(); });
}

void ChatPassRewardView::Redraw() {
    const auto& gift = Message<CommunityGift>();
    const bool canGet = gift.CanGetReward();
    // For an unknown pass the title stays empty, but the description and the two containers are
    // still set.
    const std::string title = PassOf(gift) ? Game::Localize("pass_" + gift.PassType + "_title") : "";
    ForeignText::Show(_txtName, gift.SenderName());
    _txtDesc->Set(Utils::Localize(canGet ? "using_pass" : "got_pass", title));
    _getContainer->SetActive(canGet);
    _gotContainer->SetActive(!canGet);
}

void ChatOfferTeamRewardView::OnInit() {
    auto& treat = Message<UserChat::Treat>();
    // Index counts from 1 and the list from 0, so an Index of 2 shows icons[1] alone. An Index
    // outside the list shows no picture.
    for (int i = 0; i < std::ssize(icons); ++i) icons[i]->SetActive(treat.Index == i + 1);
    // The text's number is kept within the range of the pictures: with three of them, 0 gives 1
    // and 7 gives 3. The list of icons must not be empty, because std::clamp needs an upper bound
    // that isn't below the lower one.
    txtDesc->Set(Game::Localize(
        Format("chat_offer_team_desc_{}", std::clamp(treat.Index, 1, static_cast<int>(icons.size())))));
    if (const Item* item = treat.Item()) {
        IconPlacer::LoadItemImage(rewardIcon, item);
        txtRewardTime->Set(TextFormatting::GetCharNumericTime(item->Value, true, 1));
    }
    SetUpButton(btnTake, "get_items", this, [this] { Message<UserChat::Treat>().GetReward(); });
    treat.OnUpdate.Add(this, [this] { Redraw(); });
}

void ChatOfferTeamRewardView::Redraw() {
    const auto& treat = Message<UserChat::Treat>();
    ShowSender(txtName, Material("white_salad"), Material("white_red"));
    txtReward->Set(Game::Localize(treat.AuthorSelf() ? "to_your_team" : "your_gift"));
    btnTake->Owner()->SetActive(treat.CanGetReward());
    // The author never sees the mark for a received gift, even when there is nothing to take.
    receivedContainer->SetActive(!treat.AuthorSelf() && !treat.CanGetReward());
}

void ChatOfferTeamRewardView::OnSecond() {
    txtTimer->Set(TextFormatting::GetCharNumericTime(Message<UserChat::Treat>().TimeLeft(), true, 2));
}
