#pragma once

#include "ui/windows/teams/chat/UserChatEntryView.h"

class ButtonText;
class Image;
class ItemCountView;

/// An entry of the chat about a member who has bought the café pass, with the gift that this brings to the
/// others.
class ChatPassRewardView : public UserChatEntryView {
    COMPONENT(ChatPassRewardView, UserChatEntryView)
public:
    static constexpr const char* TICKET_PATH = "img/passes/ticket_gold_";

private:
    void OnInit() override;
    void Redraw() override;

    Ref<Text> _txtName, _txtDesc;
    Ref<Image> _ticket;
    Ref<ItemCountView> _prize;
    Ref<ButtonText> _getPrizeButton;
    Ref<Object> _getContainer, _gotContainer;
};

/// An entry of the chat about a member who has bought the team offer, with the gift that this brings to the
/// others.
class ChatOfferTeamRewardView : public UserChatEntryView {
    COMPONENT(ChatOfferTeamRewardView, UserChatEntryView)
private:
    void OnInit() override;
    void Redraw() override;
    void OnSecond() override;

    Ref<Text> txtName, txtDesc, txtReward, txtRewardTime, txtTimer;
    Ref<Image> rewardIcon;
    Ref<ButtonText> btnTake;
    Ref<Object> receivedContainer;
    std::vector<Ref<Object>> icons; ///< one picture for each pack of the offer
};
