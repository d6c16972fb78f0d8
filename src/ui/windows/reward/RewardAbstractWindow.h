#pragma once

#include "engine/time/TweenSequence.h"
#include "profile/HiddenRewards.h"
#include "profile/UserAdType.h"
#include "ui/framework/windows/AbstractWindow.h"
#include "ui/windows/reward/RewardLayout.h"

class AbstractAnimationController;
class BasicButton;
class ButtonText;
class ItemCountViewWithTape;
class RewardCards;
class StaticCardCollectionItem;
class Text;

/// The base of several windows that present a reward. A coroutine of each window calls the steps below: for
/// example, the items appear, and fly to the HUD after a tap.
///
/// If the player already owns the reward, the window only hides it from the counters. So nothing is lost or
/// paid twice, however the window ends.
class RewardAbstractWindow : public AbstractWindow {
    COMPONENT(RewardAbstractWindow, AbstractWindow)

public:
    using Rewards = std::vector<ItemCount>;

    static constexpr float SCALE_TIME = 0.3f, ONE_ITEM_SCALE_TIME = 0.5f;
    static constexpr const char* GOT_TEXT = "you_got";
    static constexpr const char* CONGRATS_TEXT = "complete_congrats";

    /// The rewards that are still in the window, without cards that have left their box.
    Rewards ShownRewards() const;

    void OnDestroyed() override;

protected:
    struct Shown {
        ItemCount reward;
        Ref<ItemCountViewWithTape> view;
    };

    bool AnimationOnAppear() const override { return false; }
    bool AnimationOnDisappear() const override { return false; }
    void OnAwake() override;
    void OnClose() override { _held.Release(); }

    // --- Preparing the window ---
    /// Dims the screen if `_needEndAnim` is true. Sets `CanClose` to false.
    void Begin();
    void HoldBack(const Rewards& rewards);
    /// Merges equal items, puts all cards into one box, and returns the rewards as the window shows them.
    Rewards FixRewards(const Rewards& rewards);
    /// Creates a hidden view for each reward, at its position on the arc.
    void SetupRewards(const Rewards& rewards);
    /// Lets the rewards appear. A single reward is shown large, several on the arc.
    void ShowRewards(const Rewards& rewards);
    void SetupOneReward(const ItemCount& reward);
    /// Sets the window's title. An empty text hides the title.
    void SetTitle(const std::string& text);
    static void SetLine(Text* line, const std::string& text);
    static void GoToMainTab();

    // --- Steps of the window's coroutine ---
    void AnimItemsFlight();
    /// Seconds until all rewards have appeared.
    float AppearTime() const;
    Promise<> Pause(float seconds);
    /// Resolved at the next tap on the window or on the button "Collect". Taps before this call are ignored.
    Promise<> Tap();
    void EnableTapText(bool enabled);
    /// Shows the player how to go on: by the buttons if an advert can double the reward, and otherwise by a
    /// text that asks for a tap.
    void Invite();
    /// Runs the remaining steps: shows the cards if there are any, lets everything fly to the HUD, and closes
    /// the window.
    Promise<> Collect();
    Promise<> AnimStepLast();
    /// Called before the cards leave their box (OnCardStep), and before everything flies to the HUD
    /// (OnLastStep). A subclass then hides what it shows beside the rewards.
    virtual void OnCardStep() {}
    virtual void OnLastStep() {}

    // --- Adverts ---
    /// Prepares the button that doubles these rewards for an advert. Does nothing if `adType` is NONE.
    void InitAdReward(const Rewards& rewards, UserAdType adType);
    bool IsAdvertReady() const;
    /// Shows the button that doubles the reward, if an advert has loaded by now.
    void CheckAdButton();
    /// Shows an advert that gives the player these rewards. Cards among them are replaced by newly drawn
    /// ones. True if the player has got the rewards and the window is still open.
    Promise<bool> WatchAdvert(Rewards rewards);
    /// True if an advert can start now. If none is loaded, tells the player so.
    bool MayStartAdvert() const;

    Ref<CanvasGroup> back;
    Ref<Text> textContinue;
    Ref<Text> hintText;
    Ref<Object> itemsControl; ///< control point of the Bézier curves on which rewards fly to their positions
    Ref<Object> itemsCircleAnchor;
    Ref<ItemCountViewWithTape> oneItemView;
    Ref<AbstractAnimationController> oneItemAnim;
    Ref<ButtonText> btnGet;
    Ref<ButtonText> btnDouble;
    Ref<Object> buttonsContainer;
    Ref<RewardCards> cards;
    RewardArc arc;
    float itemsFlyTime = 0.4f;
    float fadeTime = 0.25f;
    float fewItemsScale = 0.35f; ///< added to the scale of the rewards on the arc if there are at most three

    std::vector<Shown> _allRewards;
    TweenSequence _appearing; ///< the animation in which the rewards appear
    int _advertPoint = 0;
    bool _needEndAnim = true; ///< false if the rewards are only shown, and don't fly to the HUD

private:
    void OnPress();
    Promise<> AnimStepCards();
    void FadeItems(float from, float to);
    /// Moves each reward to its position on the arc.
    void PlaceRewards();
    /// Moves the remaining rewards together after the box of cards was removed.
    void CloseGap();
    Promise<> OnAdBtnClick();
    Promise<> AdRewardAnimation(Rewards extra);
    void AddCards(const std::vector<StaticCardCollectionItem*>& added);

    Ref<Object> title;
    Ref<Text> titleText;
    Ref<CanvasGroup> textCanvas;
    Ref<CanvasGroup> heading; ///< the title and the lines below it
    Ref<Object> itemsStartPos;
    Ref<ItemCountViewWithTape> itemViewTemplate;
    Ref<BasicButton> press;

    HiddenRewards _held;
    Promise<> _tap;
    Rewards _adReward; ///< the rewards that an advert would add
    bool _adInProcess = false;
    Tween _textFadeTween;
};
