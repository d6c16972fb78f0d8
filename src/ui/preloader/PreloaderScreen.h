#pragma once

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class BasicButton;
class ButtonText;
class CanvasGroup;
class Slider;
class Text;

/// Covers the screen while the game loads, and says how far it is. Here a game that is too old also asks for
/// its update, and a player may be offered to save the progress first. Windows open above this screen, so
/// that the player can answer their questions during the load.
class PreloaderScreen : public Component {
    COMPONENT(PreloaderScreen, Component)
public:
    static PreloaderScreen* Open(Object* parent);

    /// Shows it, at 0 %.
    void Initialize();
    int Progress() const { return progress; }
    /// It never goes back.
    void SetProgress(int percent);
    void SetGroup(int group);
    void SetUid(const std::string& value);
    Promise<> FadeOut();
    /// For a question that is asked over it: nothing is loading meanwhile.
    void HideProgress() const;

    void OnVersionError();
    bool OffersUpdate() const;

    /// Resolved at once, or when the player who was offered to save chooses to play.
    Promise<> CheckSocialSave();
    static bool IsSocialLogged();
    static void OnSaveButtonClick();
    void OnPlayButtonClick() { _checkSavePromise.ResolveOnce(); }

    void OnCreated() override;
    void OnUpdate() override;

private:
    static bool IsSaveOffered();
    void OnScreenResize();

    Ref<Text> version, uid, test, progressText, message;
    Ref<Object> messageContainer, saveProgressButtonPanel;
    Ref<Slider> ProgressBar;
    Ref<Object> _bottomImage;
    Ref<ButtonText> updateBtn, saveButton, playButton;
    Ref<BasicButton> languageButton;
    Ref<CanvasGroup> canvasGroup;
    std::vector<Ref<Object>> _treats; ///< they hop, one after another
    float fadeDuration = 1;

    int progress = 0;
    Promise<> _checkSavePromise;
    Tween _fade;
};
