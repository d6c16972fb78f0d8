#pragma once

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class CanvasGroup;
class Item;
class UIChipView;

/// One place that shows several boosters in turn, each fading into the next.
class GameBoostScroll : public Component {
    COMPONENT(GameBoostScroll, Component)

public:
    /// Begins with one of them at random.
    void Init(std::vector<Item*> boosts);
    /// Those that can be taken into a level, and the surprise box.
    void InitWithLevelBoosts();
    /// The one that is shown fades out, and no other comes.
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
