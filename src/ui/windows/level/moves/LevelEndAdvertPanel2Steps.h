#pragma once

#include "engine/scene/Object.h"
#include "ui/windows/level/moves/MovesOnSale.h"

class ButtonText;
class GameStats;
class Text;
class TryAgainWindow;

/// Offers the player more moves for watching an advert.
class LevelEndAdvertPanel2Steps : public Component {
    COMPONENT(LevelEndAdvertPanel2Steps, Component)
public:
    /// Calls `onAdvertEndSuccess` after the moves for the advert were added to the level.
    void Init(TryAgainWindow* tryAgainWindow, Keep<GameStats> stats, Callback<> onAdvertEndSuccess);
    bool IsAvailable() const { return _isAvailable; }
    const MovesOnSale& Sale() const { return _sale; }

private:
    Promise<> WatchFirstAdvert();

    Ref<Text> _movesText;
    Ref<ButtonText> _advertButton;

    Ref<TryAgainWindow> _tryAgainWindow;
    Keep<GameStats> _stats;
    Callback<> _onAdvertEndSuccess;
    MovesOnSale _sale;
    bool _isAvailable = false;
};
