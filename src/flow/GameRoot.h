#pragma once

#include "engine/device/Screen.h"
#include "engine/scene/Component.h"

/// The component that starts the game, and reports changes of the screen's size. It belongs to the main
/// canvas.
class GameRoot : public Component {
    COMPONENT(GameRoot, Component)
public:
    /// Creates the scene's first objects. The game begins to load in the next frame.
    static GameRoot* Open();
    /// Creates the scene's first objects, and returns when the configuration and the texts are loaded. There
    /// is no player, no server and no HUD.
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
