#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Slider;
class Text;

/// One life that somebody has sent.
class FreeLiveView : public Component {
    COMPONENT(FreeLiveView, Component)
public:
    /// `onTake` says whether it was taken; until then it may be tried again.
    void Init(const std::string& userName, Callback<bool()> onTake);

private:
    Ref<Text> _userName;
    Ref<ButtonText> _btnTake;
};

/// The lives that team mates have sent, to be taken one by one; also those that come while it is open.
/// Without any it leads to the team.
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

    int _rows = 0; ///< of gifts that the player still has
    Tween _progress;
};
