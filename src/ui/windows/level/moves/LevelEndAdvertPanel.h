#pragma once

#include "engine/scene/Object.h"
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/windows/level/moves/MovesOnSale.h"

class ButtonText;
class CanvasGroup;
class GameStats;
class Text;

/// A round badge with the number of moves for one advert. `SetOff` makes the badge pale.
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
    Ref<Object> _checkMark; ///< visible after the player has watched the advert
    float _unlitAlpha = 0.6f;
};

/// Offers moves for several adverts in a row. Plays the first advert, and then opens
/// TryAgainWatchAdvertWindow for the others.
class LevelEndAdvertPanel : public Component {
    COMPONENT(LevelEndAdvertPanel, Component)
public:
    /// Calls `onAdvertClick` when the player presses the button, and `onAdvertEndSuccess` after the earned
    /// moves were added to the level.
    void Init(Keep<GameStats> stats, Callback<> onAdvertClick, Callback<> onAdvertEndSuccess);

private:
    Promise<> WatchFirstAdvert(Keep<GameStats> stats, Callback<> onAdvertEndSuccess);

    Ref<Text> _caption;
    Ref<LevelEndAdvertPanelGloveTemplate> _gloveTemplate;
    Ref<ButtonText> _advertButton;
};
