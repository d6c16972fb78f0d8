#pragma once

#include "core/OtherWindows.h"
#include "ui/windows/reward/RewardAbstractWindow.h"

#include <map>

class Item;

/// The ribbon that congratulates the player at the end of an event, with a medal for one of the first three
/// ranks.
class TextRewardTape final : public Component {
    COMPONENT(TextRewardTape, Component)

public:
    /// Shows the ribbon, with the medal for this rank if there is one.
    void Init(int place);

private:
    Ref<Text> _titleText;
    std::vector<Ref<Object>> _placeMedals;
};

/// The usual window for a reward: the items under a title. Models open it through RewardScreens.
class TextRewardWindow final : public RewardAbstractWindow {
    COMPONENT(TextRewardWindow, RewardAbstractWindow)

public:
    /// For each item, the object from which it flies in if it is the only reward.
    using Sources = std::map<const Item*, Ref<Object>>;

    static TextRewardWindow* Of(const Rewards& rewards) { return OfYouGot(rewards, OtherWindows::Close); }
    static TextRewardWindow* OfYouGot(const Rewards& rewards, OtherWindows others);
    static TextRewardWindow* OfYouGotWithAds(const Rewards& rewards, UserAdType adType, OtherWindows others);
    static TextRewardWindow* OfYouGotWithNoAds(const Rewards& rewards, OtherWindows others);
    static TextRewardWindow* OfYouGotTempleFinish(const Rewards& rewards, bool isLast);
    static TextRewardWindow* OfPrizePlace(const Rewards& rewards, int place);
    static TextRewardWindow* OfComeBack(const Rewards& rewards);
    static TextRewardWindow* OfGoldenCard(const Rewards& rewards, const Sources& sources);
    /// Shows the rewards for the loading screen, without a backdrop and without waiting for a tap. The caller
    /// sets CanClose and closes the window.
    static TextRewardWindow* OfHUDLoading(const Rewards& rewards);

private:
    using SetUp = std::function<void(TextRewardWindow&)>;

    /// Opens the window with the title "You got". `setUp` can change the window before the rewards appear.
    static TextRewardWindow* Open(const Rewards& rewards, OtherWindows others, const SetUp& setUp = {});
    void SetupTextPrizePlace(int place);
    Promise<> Present(Rewards rewards);
    void FlyInFrom(const Object* source);
    void OnCardStep() override;

    Ref<TextRewardTape> tape;
    Ref<Text> subtitleText;
    Ref<Text> _noAdsText;

    std::optional<Sources> _sources;
    UserAdType _adType = UserAdType::NONE;
};
