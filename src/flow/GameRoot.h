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
    /// The same with nothing loaded but configuration and texts, at once: no player, no server, no HUD. For
    /// tools and galleries.
    static GameRoot* OpenLoaded();

    /// Raises Game::OnScreenResize now.
    static void ForceInvokeScreenResize();

    void OnStart() override;
    void OnUpdate() override;
    void OnApplicationQuit() override;

private:
    void Init();
    void InitForPlayer();
    static Promise<> LoadContentOnly();
    void SwitchConsole(bool on);
    static void LogDevice();

    bool _hasPlayer = true;
    Vector2 _resolution;
    Screen::Orientation _orientation = Screen::Orientation::Portrait;
};
