#pragma once

#include "engine/scene/Object.h"
#include "ui/windows/level/moves/MovesOnSale.h"

class ButtonText;
class GameStats;
class Text;
class TryAgainWindow;

/// Offers moves for one advert. Each advert that was watched in an attempt leads to the next entry of the
/// list, in the next window, until the list is used up.
class LevelEndAdvertPanel2Steps : public Component {
    COMPONENT(LevelEndAdvertPanel2Steps, Component)
public:
    /// `onAdvertEndSuccess` is called when the level has the moves.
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
