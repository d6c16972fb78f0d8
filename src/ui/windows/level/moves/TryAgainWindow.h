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

/// The window "out of moves". Sells more moves for coins or an advert, and may show an offer for real money.
/// The close button first shows the warnings about what the player would lose, one at each press.
///
/// `ClosePromise` is resolved when the player gives the level up, and rejected when the window closes in any
/// other way.
class TryAgainWindow : public AbstractWindow {
    COMPONENT(TryAgainWindow, AbstractWindow)
public:
    using OnContinue = Callback<void(const Item* bought, int moves)>;

    /// Calls `onContinue` after a purchase for coins, so that the caller adds the moves to the level. Calls
    /// `onAdvertBuy` after an advert, whose moves the level already has.
    static TryAgainWindow* Of(Keep<GameStats> stats, OnContinue onContinue, Callback<> onAdvertBuy);

    /// What this window has offered and sold, for the level's report.
    ::TryAgainParams TryAgainParams;
    /// The least number of moves that a purchase in this window gives.
    int AddMovesMinCount() const { return _addMovesMinCount; }

    int MovesOf(const MovesOnSale& sale) const { return std::max(_addMovesMinCount, sale.Moves); }
    const MovesOnSale& ForCoins() const { return _forCoins; }

    Promise<> BuyMoves();
    /// Closes the window after the moves for an advert were added to the level.
    void OnAdSuccess();
    /// Closes the window because the player has got more moves: by a purchase, or for an advert.
    void ClosePositive(bool byBuy);
    void Back() override { TryToClose(); }
    /// Does nothing. Otherwise, another window that closes all open ones would give up the player's level.
    void Close() override {}
    /// Closes the window without giving up the level or letting it go on.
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
    /// Shows the next warning about what the player would lose. False if no warning is left.
    bool UpdateCondition();

    TweenSequence ResizePanel(bool isTall) const;
    void ShowContent();
    void ShowPlainContent();
    void OfferAdvertsInARow();
    /// Replaces the offer for real money by the content that the window has without an offer.
    Promise<> PutOfferAway();
    void PutAwayWhatHasEnded();
    static void FadeIn(Object* group);

    Ref<Text> _outOfMoves, _title, _offerDesc;
    Ref<BasicButton> _closeBtn;
    Ref<ButtonText> _btnTryAgain;
    Ref<ItemCountView> _price;
    Ref<Image> _backBlock;
    Ref<Object> _panelRect, _panelBigTargetRect;
    Ref<Object> _heading, _plainContent; ///< hidden while the text "out of moves" is shown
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
    Ref<TryAgainOfferPanel> _offer; ///< the offer for real money; null if none is shown
    Ref<Object> _advertContent;     ///< the panel that offers adverts: `_advertPanel` or `_advertsInARow`
    Layout2D _shortPanel;
    int _currentMovesIndex = 0;
    int _addMovesMinCount = 0;
    bool _needAdvert = false;
    WayOut _wayOut = WayOut::GaveUp;
};
