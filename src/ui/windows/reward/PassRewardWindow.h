#pragma once

#include "ui/windows/reward/RewardAbstractWindow.h"

class IOfferData;
class Image;

/// Congratulates the player on a pass that was bought, and explains the items that came with it. The items
/// appear in the middle one after another.
class PassRewardWindow final : public RewardAbstractWindow {
    COMPONENT(PassRewardWindow, RewardAbstractWindow)

public:
    /// Opens the window. With `useIntervalFromModel`, Game::Settings gives the time from one item to the
    /// next; otherwise `_showItemTime` does.
    static PassRewardWindow* Of(const IOfferData* pass, const Rewards& rewards, bool useIntervalFromModel);

private:
    void SetupText(const std::string& passType);
    Promise<> Present(Rewards rewards, float interval);
    /// Sorts the rewards by the distance of their final positions from the middle, the furthest first.
    void SortRewards();
    Promise<> ShowInTheMiddle(Shown shown);
    Promise<> MoveAside(Ref<Object> view, Vector3 place);
    void ChangeText(Text* line, const std::string& text);
    void OnLastStep() override;

    Ref<Image> _passTicket;
    Ref<Object> _ticketContainer;
    Ref<Text> _youActivatedText;
    Ref<Text> _passNameText;
    Ref<Text> _itemDescriptionText;
    float _itemsScaleTime = 0.3f;
    float _showItemTime = 2;
};
