#pragma once

#include "engine/scene/Object.h"
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/windows/level/moves/MovesOnSale.h"

class ButtonText;
class CanvasGroup;
class GameStats;
class Text;

/// An oven mitt with the moves of one advert, lit once that is watched.
class LevelEndAdvertPanelGloveTemplate : public Component {
    COMPONENT(LevelEndAdvertPanelGloveTemplate, Component)
public:
    void Init(int count);
    void SetOn() { Light(true); }
    void SetOff() { Light(false); }

private:
    void Light(bool isOn);

    Ref<Text> _count;
    Ref<CanvasGroup> _canvasGroup;
    Ref<Object> _checkMark; ///< may be missing
    float _unlitAlpha = 0.6f;
};

/// The other way to offer adverts for moves: all in a row. It plays the first, and hands over to
/// TryAgainWatchAdvertWindow for the rest. TryAgainWindow keeps it for those who are about to give up.
class LevelEndAdvertPanel : public Component {
    COMPONENT(LevelEndAdvertPanel, Component)
public:
    /// `onAdvertClick` is called at each press, before the advert.
    void Init(Keep<GameStats> stats, Callback<> onAdvertClick, Callback<> onAdvertEndSuccess);

private:
    Promise<> WatchFirstAdvert(Keep<GameStats> stats, Callback<> onAdvertEndSuccess);

    Ref<Text> _caption;
    Ref<LevelEndAdvertPanelGloveTemplate> _gloveTemplate;
    Ref<ButtonText> _advertButton;
};
