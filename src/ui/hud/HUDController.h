#pragma once

#include "core/Game.h"
#include "engine/data/Template.h"
#include "engine/draw/Graphic.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class CanvasGroup;
class DropController;
class HUDContent;

/// The interface that stays while windows come and go: the menu, the panels around the board, and the layers
/// above all windows. The HUD exists as long as the program runs; its content is created anew at each loading
/// of the game.
class HUDController : public Component {
    COMPONENT(HUDController, Component)
public:
    static constexpr float ALPHA_CHANGE_TIME = 0.3f;
    static inline Observable<HudState>& CurrentState = Game::HudState;

    /// Creates the HUD on the main canvas, and stores it in Game.
    static HUDController* Open(Object* mainCanvas);

    /// Null before InitHud and after Free.
    Ref<HUDContent> Content;
    Service<::DropController> DropController;

    /// Creates the content, unless there is content already.
    void InitHud();
    /// Destroys the content, and everything on HudTopLayer and HudTopLayerNotSafe.
    void Free();

    // --- States of the HUD ---
    void SetMenu() { SetState(HudState::Menu); }
    void SetGame() { SetState(HudState::Game); }
    void SetEditor() { SetState(HudState::Editor); }
    void SetNone() { SetState(HudState::None); }
    void SetOffersPanelsVisibility(bool visible);
    /// Resolved when the menu is on its main tab, or at once if the HUD has no content.
    Promise<> WhenMainScreenOpened();

    // --- Fades of the content; each promise resolves when its fade ends or is replaced by another ---
    Promise<> Show() { return DoFade(true); }
    /// Fades the content out. Does nothing unless the content is fully visible.
    Promise<> Hide() { return DoFade(false); }
    Promise<> DoFade(bool show);
    void ChangeAlphaTween(float alpha, Callback<> onComplete = {});
    float Alpha() const;

    // --- Drawing order: the HUD lies below the board while the player aims a booster at a cell ---
    void SetOrderAboveField() { SetLayer(SortingLayer::Foreground); }
    void SetOrderUnderField() { SetLayer(SortingLayer::Default); }

    /// A layer above all windows, for things such as floating texts, hints and flying rewards. It covers only
    /// the safe area of the screen, without the notch.
    Object* HudTopLayer() const { return _hudTopLayer; }
    /// A layer above all windows that covers the whole screen, even beside a notch.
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
