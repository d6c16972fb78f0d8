#pragma once

#include "core/GameEvents.h"
#include "ui/windows/level/win/AbstractWinScreen.h"

class AbstractAnimationController;
class BasicButton;
class ButtonText;
class ButtonTextIcon;
class ItemCountView;
class Text;

/// The window after a won level. Shows the star that the player has won or, in a league, a cheering cook. Can
/// offer an advert for more coins.
class WinLevelScreen : public AbstractWinScreen {
    COMPONENT(WinLevelScreen, AbstractWinScreen)
public:
    static constexpr float STAR_TARGET_SCALE = 0.35f;

    static WinLevelScreen* Of(const BaseApiResponse& resp, Keep<GameStats> stats, Callback<> onContinueClick,
                              Callback<Promise<>()> beforeClose);

protected:
    void OpenAnimation() override;
    Promise<> CloseAnimation() override;
    void OnBeforeClose() override;

private:
    void Init();
    void ShowRewards();
    /// Shows the weekly contest if the player takes part in it and the mouse bonus was already full before
    /// this win. True if the contest is shown.
    bool CheckEvents();
    void OnAdsUpdated(const GameEvents::UserAdsUpdated&) { UpdateButtons(); }
    void UpdateButtons();
    void OnContinueClick();
    void OnCloseClick();
    Promise<> OnDoubleAdvertClick();
    Promise<> FlyStar(Ref<Object> star);

    std::vector<std::string> _openSequence{"open", "idle_open"};
    std::vector<Ref<AbstractAnimationController>> _skeletons;
    Ref<AbstractAnimationController> _star;
    Ref<Text> _title;
    Ref<ItemCountView> _rewardTemplate;
    Ref<ButtonText> _btnContinueBig, _btnContinue;
    Ref<ButtonTextIcon> _btnDoubleAdvert;
    Ref<BasicButton> _btnClose;
    Ref<Object> _btnsContainer, _bonusPanel, _contestPanels, _confetti, povar;

    std::optional<ItemCount> _starReward;
    bool _lockButtonsUpdate = false;
};
