#pragma once

#include "engine/time/TweenSequence.h"
#include "profile/HeldItems.h"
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

/// The base of the windows that present a reward: items fly onto an arc, an advert may double them, cards
/// come out of their box, and after a tap everything flies to the HUD. Each window tells its own story as one
/// coroutine made of the steps below. Templates begin with `from="Windows/RewardBase"`.
///
/// The player owns the reward before the window opens. The window only holds it back from the counters, so
/// nothing is lost or paid twice, whatever becomes of it.
class RewardAbstractWindow : public AbstractWindow {
    COMPONENT(RewardAbstractWindow, AbstractWindow)

public:
    using Rewards = std::vector<ItemCount>;

    static constexpr float SCALE_TIME = 0.3f, ONE_ITEM_SCALE_TIME = 0.5f;
    static constexpr const char* GOT_TEXT = "you_got";
    static constexpr const char* CONGRATS_TEXT = "complete_congrats";

    /// What is still in the window, in the order of the layout.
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

    // --- Setting up ---
    /// Dims the screen; from here on only the last step closes the window.
    void Begin();
    void HoldBack(const Rewards& rewards);
    /// Merges them, and puts their cards into a box.
    Rewards FixRewards(const Rewards& rewards);
    /// One hidden view for each, at its place on the arc.
    void SetupRewards(const Rewards& rewards);
    /// Lays them out and lets them appear: a single one large in the middle, several on the arc.
    void ShowRewards(const Rewards& rewards);
    void SetupOneReward(const ItemCount& reward);
    /// An empty text hides it.
    void SetTitle(const std::string& text);
    static void SetLine(Text* line, const std::string& text);
    static void GoToMainTab();

    // --- Steps ---
    void AnimItemsFlight();
    /// Until the shown rewards have come to rest.
    float AppearTime() const;
    Promise<> Pause(float seconds);
    /// The next tap on the window or on "Collect". Taps that nobody waits for are dropped.
    Promise<> Tap();
    void EnableTapText(bool enabled);
    /// Says how to go on: by the buttons while an advert can double the reward, else by the tap text.
    void Invite();
    /// The rest of the way, after a tap: cards and another tap, if there are any; the flight; the end.
    Promise<> Collect();
    Promise<> AnimStepLast();
    /// What a window shows beside its rewards makes room for the cards, or leaves for good.
    virtual void OnCardStep() {}
    virtual void OnLastStep() {}

    // --- Adverts ---
    /// Nothing for NONE.
    void InitAdReward(const Rewards& rewards, UserAdType adType);
    bool IsAdvertReady() const;
    /// Offers an advert that has loaded since the last Invite.
    void CheckAdButton();
    /// Shows one at the window's point. True when the player has got `rewards` for it: they are held back.
    /// Cards among them stand for as many new ones, which join the box.
    Promise<bool> WatchAdvert(Rewards rewards);
    /// False, and a word to the player, while the button has no advert behind it.
    bool MayStartAdvert() const;

    Ref<CanvasGroup> back;
    Ref<Text> textContinue;
    Ref<Text> hintText;
    Ref<Object> itemsControl; ///< what the flights bend towards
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
    float fewItemsScale = 0.35f; ///< added where a row has room to spare

    std::vector<Shown> _allRewards;
    TweenSequence _appearing; ///< a tap that comes early completes it
    int _advertPoint = 0;
    bool _needEndAnim = true; ///< false for a reward that is only shown

private:
    void OnPress();
    Promise<> AnimStepCards();
    void FadeItems(float from, float to);
    /// Lays the rewards out anew, hidden, once the card box has left them.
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

    HeldItems _held;
    Promise<> _tap;
    Rewards _adReward; ///< empty once doubling is no longer offered
    bool _adInProcess = false;
    Tween _textFadeTween;
};
