#pragma once

#include "engine/device/Screen.h"
#include "engine/scene/Component.h"

/// The game's own object in the scene, which also carries the main canvas. It starts the services in their
/// order, watches the screen, and puts everything away when the player quits.
class GameRoot : public Component {
    COMPONENT(GameRoot, Component)
public:
    /// Puts up the scene that everything else is added to. The game loads by itself: wait for
    /// Game::GameLoadingPromise.
    static GameRoot* Open();
    /// The same, and lets frames pass until the game is loaded: for what is shown at once.
    static GameRoot* OpenLoaded();

    /// Makes the configuration, the texts and whatever else belongs to a run anew.
    void StartLoad();

    /// Raises Game::OnScreenResize now.
    static void ForceInvokeScreenResize();

    void OnStart() override;
    void OnUpdate() override;
    void OnApplicationQuit() override;

private:
    void Init();
    void OnLoadComplete();
    void SwitchConsole(bool on);
    static int DragThreshold();
    static void LogDevice();

    Vector2 _resolution;
    Screen::Orientation _orientation = Screen::Orientation::Portrait;
};
