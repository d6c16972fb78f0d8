#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Slider;
class Text;

/// A row of FreeLivesWindow: one life that a team mate has sent, and the button that takes it.
class FreeLiveView : public Component {
    COMPONENT(FreeLiveView, Component)
public:
    /// Calls `onTake` when the player presses the button. If `onTake` returns false, the player can press
    /// again.
    void Init(const std::string& userName, Callback<bool()> onTake);

private:
    Ref<Text> _userName;
    Ref<ButtonText> _btnTake;
};

/// Lists the lives that team mates have sent, and lets the player take them one by one.
class FreeLivesWindow : public AbstractWindow {
    COMPONENT(FreeLivesWindow, AbstractWindow)
public:
    static FreeLivesWindow* Of();

private:
    void Init();
    void AddNewGifts();
    void UpdateProgress();
    bool TakeLive(FreeLiveView* row);
    void GoToTeams();

    Ref<Text> _title, _progressText;
    Ref<Slider> _progressSlider;
    Ref<FreeLiveView> _viewTemplate;
    Ref<Object> _progressContainer, _descContainer;
    Ref<Text> _noLivesDesc;
    Ref<ButtonText> _btnTeams;

    int _rows = 0; ///< number of lives in the list
    Tween _progress;
};
