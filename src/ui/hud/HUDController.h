#pragma once

#include "core/Game.h"
#include "engine/data/Template.h"
#include "engine/draw/Graphic.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class CanvasGroup;
class DropController;
class HUDContent;

/// The interface that stays while windows come and go: which of its faces is shown, and the layers over it.
/// It lives for the whole run; its content is built anew by each load of the game.
class HUDController : public Component {
    COMPONENT(HUDController, Component)
public:
    static constexpr float ALPHA_CHANGE_TIME = 0.3f;
    static inline Observable<HudState>& CurrentState = Game::HudState;

    /// Puts the HUD on the main canvas, with the input lock, the spinner and the scene behind the menu, and
    /// makes them known to Game.
    static HUDController* Open(Object* mainCanvas);

    /// None before InitHud and after Free.
    Ref<HUDContent> Content;
    Service<::DropController> DropController;

    /// Builds the content, once for each load.
    void InitHud();
    /// Takes away the content and whatever lies on the top layers.
    void Free();

    // --- Its faces; followers of CurrentState hear of every call ---
    void SetMenu() { SetState(HudState::Menu); }
    void SetGame() { SetState(HudState::Game); }
    void SetEditor() { SetState(HudState::Editor); }
    void SetNone() { SetState(HudState::None); }
    void SetOffersPanelsVisibility(bool visible);
    /// Resolved when the menu is on its main tab.
    Promise<> WhenMainScreenOpened();

    // --- Fades of the content; each is over when it has ended or another takes its place ---
    Promise<> Show() { return DoFade(true); }
    /// Does nothing to a HUD that isn't fully shown.
    Promise<> Hide() { return DoFade(false); }
    Promise<> DoFade(bool show);
    void ChangeAlphaTween(float alpha, Callback<> onComplete = {});
    float Alpha() const;

    // --- Its place in the drawing order: it steps back while a booster is aimed at the board ---
    void SetOrderAboveField() { SetLayer(SortingLayer::Foreground); }
    void SetOrderUnderField() { SetLayer(SortingLayer::Default); }

    /// Above all windows, within what no notch covers: floating texts, hints, rewards that fly.
    Object* HudTopLayer() const { return _hudTopLayer; }
    /// The same over the whole screen.
    Object* HudTopLayerNotSafe() const { return _hudTopLayerNotSafe; }
    Object* HudHintsLayer() const { return _hudHintsLayer; }

private:
    void SetState(HudState state);
    void SetLayer(SortingLayer layer);
    void StartFade(float alpha);
    bool IsOnMainScreen() const;

    Ref<Canvas> _canvas;
    Ref<CanvasGroup> _canvasGroup;
    Template _contentTemplate;
    Ref<Object> _hudHolder;
    Ref<Object> _hudTopLayer;
    Ref<Object> _hudTopLayerNotSafe;
    Ref<Object> _hudHintsLayer;
    Ref<::Locker> _locker;
    Ref<::Loader> _loader;

    Tween _alphaTween;
    float _targetAlpha = 1;
};
