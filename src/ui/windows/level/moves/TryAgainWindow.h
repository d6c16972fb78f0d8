#pragma once

#include "gameplay/level/GameStats.h"
#include "ui/framework/windows/AbstractWindow.h"
#include "ui/windows/level/moves/MovesOnSale.h"
#include "ui/windows/level/moves/TryAgainAdvertRules.h"

class BasicButton;
class ButtonText;
class Image;
class ItemCountView;
class LevelEndAdvertPanel;
class LevelEndAdvertPanel2Steps;
class LevelEndWarnings;
class Money1Panel;
class Text;
class TryAgainCafePassPanel;
class TryAgainFirstAidOfferPanel;
class TryAgainMovesAdvertOnOfferPanel;
class TryAgainMovesWithBoostsPanel;
class TryAgainOfferPanel;

/// The moves have run out: it sells more, for coins or an advert, and until any were bought also in an offer
/// for money. Closing it first shows what the loss would cost, one warning for each press.
///
/// Its ClosePromise is resolved when the player gives up; every way of going on rejects it.
class TryAgainWindow : public AbstractWindow {
    COMPONENT(TryAgainWindow, AbstractWindow)
public:
    using OnContinue = Callback<void(const Item* bought, int moves)>;

    /// `onContinue` adds the moves that were bought for coins; `onAdvertBuy` only lets the level go on.
    static TryAgainWindow* Of(Keep<GameStats> stats, OnContinue onContinue, Callback<> onAdvertBuy);

    /// Goes into the level's report when the window closes.
    ::TryAgainParams TryAgainParams;
    /// What is bought here gives at least so many: more for those who keep losing.
    int AddMovesMinCount() const { return _addMovesMinCount; }

    int MovesOf(const MovesOnSale& sale) const { return std::max(_addMovesMinCount, sale.Moves); }
    const MovesOnSale& ForCoins() const { return _forCoins; }

    Promise<> BuyMoves();
    /// The level has the advert's moves.
    void OnAdSuccess();
    /// The level goes on.
    void ClosePositive(bool byBuy);
    void Back() override { TryToClose(); }
    /// It stays below whatever clears the screen for itself: only the player gives a level up.
    void Close() override {}
    /// The level is neither given up nor does it go on.
    void ForceClose() override;

protected:
    TweenSequence GetAppearAnimation() override;
    TweenSequence GetCloseAnimation() override;

private:
    using WayOut = TryAgainAdvertRules::WayOut;

    void TryToClose();
    void Init();
    void OfferForCoins();
    void OfferForAdvert();
    void UpdateOfferByPriority();
    bool UpdateFirstAid();
    bool UpdatePassCafe();
    /// False when no warning is left.
    bool UpdateCondition();

    TweenSequence ResizePanel(bool isTall) const;
    void ShowContent();
    void ShowPlainContent();
    /// A player who is about to give up can watch them all in a row.
    void OfferAdvertsInARow();
    /// The warnings stand in the plain content.
    Promise<> PutOfferAway();
    void PutAwayWhatHasEnded();
    static void FadeIn(Object* group);

    Ref<Text> _outOfMoves, _title, _offerDesc;
    Ref<BasicButton> _closeBtn;
    Ref<ButtonText> _btnTryAgain;
    Ref<ItemCountView> _price;
    Ref<Image> _backBlock;
    Ref<Object> _panelRect, _panelBigTargetRect;
    Ref<Object> _heading, _plainContent; ///< come when the caption has gone
    Ref<LevelEndAdvertPanel2Steps> _advertPanel;
    Ref<LevelEndAdvertPanel> _advertsInARow;
    Ref<TryAgainMovesWithBoostsPanel> _boostsPanel;
    Ref<TryAgainFirstAidOfferPanel> _firstAidPanel;
    Ref<TryAgainCafePassPanel> _cafePassPanel;
    Ref<TryAgainMovesAdvertOnOfferPanel> _onOfferMovesAdvertPanel;
    Ref<Money1Panel> _moneyPanel;
    Ref<LevelEndWarnings> _warnings;
    float _outMovesPanelHeight = 400;
    float _outMovesPanelPosition = 0;

    Keep<GameStats> _stats;
    OnContinue _onContinue;
    Callback<> _onAdvertBuy;
    MovesOnSale _forCoins;
    Ref<TryAgainOfferPanel> _offer; ///< while one is held out
    Ref<Object> _advertContent;     ///< that one of the two which stands in the plain content
    Layout2D _shortPanel;
    int _currentMovesIndex = 0;
    int _addMovesMinCount = 0;
    bool _needAdvert = false;
    WayOut _wayOut = WayOut::GaveUp;
};
