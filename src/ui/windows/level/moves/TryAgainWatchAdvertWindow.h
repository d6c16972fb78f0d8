#pragma once

#include "core/GameEvents.h"
#include "ui/framework/windows/AbstractWindow.h"
#include "ui/windows/level/moves/LevelEndAdvertPanel.h"

/// After the first advert for moves: the player watches the further ones, or takes what is earned so far. It
/// can't be closed without taking them.
class TryAgainWatchAdvertWindow : public AbstractWindow {
    COMPONENT(TryAgainWatchAdvertWindow, AbstractWindow)
public:
    /// `onAdvertEndSuccess` is called when the level has the moves.
    static TryAgainWatchAdvertWindow* Of(Keep<GameStats> stats, Callback<> onAdvertEndSuccess);

protected:
    void OnClose() override;

private:
    void Init();
    /// The advert that was next has been watched.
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
    std::size_t _currentState = 0; ///< adverts earned
    int _currentMoves = 0;
};
