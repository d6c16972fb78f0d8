#pragma once

#include "core/OtherWindows.h"
#include "ui/windows/reward/RewardAbstractWindow.h"

#include <map>

class Item;

/// The ribbon for a place among the first three, with its medal.
class TextRewardTape final : public Component {
    COMPONENT(TextRewardTape, Component)

public:
    /// Without a medal for a place that has none.
    void Init(int place);

private:
    Ref<Text> _titleText;
    std::vector<Ref<Object>> _placeMedals;
};

/// The usual window for a reward: the items under a title. Models open it through RewardScreens.
class TextRewardWindow final : public RewardAbstractWindow {
    COMPONENT(TextRewardWindow, RewardAbstractWindow)

public:
    /// From which part of the screen an item comes, when it is the only reward.
    using Sources = std::map<const Item*, Ref<Object>>;

    static TextRewardWindow* Of(const Rewards& rewards) { return OfYouGot(rewards, OtherWindows::Close); }
    static TextRewardWindow* OfYouGot(const Rewards& rewards, OtherWindows others);
    static TextRewardWindow* OfYouGotWithAds(const Rewards& rewards, UserAdType adType, OtherWindows others);
    static TextRewardWindow* OfYouGotWithNoAds(const Rewards& rewards, OtherWindows others);
    static TextRewardWindow* OfYouGotTempleFinish(const Rewards& rewards, bool isLast);
    static TextRewardWindow* OfPrizePlace(const Rewards& rewards, int place);
    static TextRewardWindow* OfComeBack(const Rewards& rewards);
    static TextRewardWindow* OfGoldenCard(const Rewards& rewards, const Sources& sources);
    /// Only shows them, without a backdrop and without taking taps: the caller sets CanClose and closes it.
    static TextRewardWindow* OfHUDLoading(const Rewards& rewards);

private:
    using SetUp = std::function<void(TextRewardWindow&)>;

    /// `setUp` finds the title "You got", and may change whatever it likes.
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
