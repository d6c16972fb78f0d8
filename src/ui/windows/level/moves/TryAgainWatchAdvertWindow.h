#pragma once

#include "core/GameEvents.h"
#include "ui/framework/windows/AbstractWindow.h"
#include "ui/windows/level/moves/LevelEndAdvertPanel.h"

/// Opened after the first of several adverts for moves. The player watches the next adverts, or takes the
/// moves that were earned so far.
class TryAgainWatchAdvertWindow : public AbstractWindow {
    COMPONENT(TryAgainWatchAdvertWindow, AbstractWindow)
public:
    /// Calls `onAdvertEndSuccess` after the earned moves were added to the level.
    static TryAgainWatchAdvertWindow* Of(Keep<GameStats> stats, Callback<> onAdvertEndSuccess);

protected:
    void OnClose() override;

private:
    void Init();
    /// Adds the moves for the last watched advert to `_currentMoves`.
    void Earn();
    bool IsAllEarned() const { return _currentState >= _sales.size(); }
    bool CanWatchNext() const { return !IsAllEarned() && _sales[_currentState].IsAdvertLoaded(); }
    void OnAdsUpdated(const GameEvents::UserAdsUpdated&) { UpdateButtons(); }
    void UpdateButtons();
    Promise<> OnAdvertClick();
    void OnGetClick();

    Ref<Text> _title, _desc;
    Ref<ButtonText> _btnWatchMore, _btnGetPrize;
    Ref<LevelEndAdvertPanelGloveTemplate> _gloveTemplate;
    bool _lockButtonsUpdate = false;

    Keep<GameStats> _stats;
    Callback<> _onAdvertEndSuccess;
    std::vector<MovesOnSale> _sales;
    PrototypeList<LevelEndAdvertPanelGloveTemplate> _gloves;
    std::size_t _currentState = 0; ///< number of watched adverts
    int _currentMoves = 0;
};
