#pragma once

#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class BasicButton;
class ButtonText;
class CanvasGroup;
class Slider;
class Text;

/// Covers the screen while the game loads, and shows the progress. Windows open above this screen, so they
/// can ask the player something during the load.
class PreloaderScreen : public Component {
    COMPONENT(PreloaderScreen, Component)
public:
    static PreloaderScreen* Open(Object* parent);

    /// Shows the screen, with a progress of 0 %.
    void Initialize();
    int Progress() const { return progress; }
    /// Sets the progress, unless the present one is higher.
    void SetProgress(int percent);
    void SetGroup(int group);
    void SetUid(const std::string& value);
    Promise<> FadeOut();
    void HideProgress() const;

    void OnVersionError();
    bool OffersUpdate() const;

    /// Offers to save the player's progress by signing in, if IsSaveOffered. Resolved when the player chooses
    /// to play, or at once if nothing is offered.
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
    std::vector<Ref<Object>> _treats; ///< the treats on the screen, which jump one after another
    float fadeDuration = 1;

    int progress = 0;
    Promise<> _checkSavePromise;
    Tween _fade;
};
