#pragma once

#include "ui/windows/reward/RewardAbstractWindow.h"

class IOfferData;
class Image;

/// Congratulates on a pass, and explains what came with it: one item at a time in the middle, from where it
/// moves aside for the next.
class PassRewardWindow final : public RewardAbstractWindow {
    COMPONENT(PassRewardWindow, RewardAbstractWindow)

public:
    /// With `useIntervalFromModel` the settings say how long each item stays.
    static PassRewardWindow* Of(const IOfferData* pass, const Rewards& rewards, bool useIntervalFromModel);

private:
    void SetupText(const std::string& passType);
    Promise<> Present(Rewards rewards, float interval);
    /// Puts those first whose own places are furthest from the middle: no later one flies over them.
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
