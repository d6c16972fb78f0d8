#pragma once

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class CanvasGroup;
class Item;
class UIChipView;

/// Shows the icons of several boosters in turn, at the same position.
class GameBoostScroll : public Component {
    COMPONENT(GameBoostScroll, Component)

public:
    /// Shows these boosters in turn, beginning with a random one.
    void Init(std::vector<Item*> boosts);
    /// Shows the boosters that the player can take into a level, and the surprise box.
    void InitWithLevelBoosts();
    /// Lets the present icon fade out. No icon appears again before a call of `Resume` or `Init`.
    void Stop() { _isStopped = true; }
    void Resume();

private:
    void UpdateVisual(bool firstTime);

    Ref<UIChipView> _chipView;
    Ref<CanvasGroup> _chipCanvasGroup;
    float CANVAS_FADE_TIME = 0.25f;
    float CANVAS_FADE_DELAY = 1.5f;

    std::vector<Item*> _boosts;
    std::size_t _lastBoostIndex = 0;
    bool _isStopped = false;
    Tween _turn;
};
