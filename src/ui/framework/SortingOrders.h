#pragma once

/// The drawing order of the interface's canvases on the layer "Foreground": the higher number is drawn in
/// front. Templates write the same numbers into their canvases.
struct SortingOrders {
    static constexpr int Hud = -2;
    static constexpr int LevelPanels = 1;
    /// Objects that must not cover an open window, such as rewards that still fly when another window opens.
    static constexpr int UnderWindows = 4;
    static constexpr int Preloader = 5;
    static constexpr int Windows = 6;
    static constexpr int TutorialOverlay = 8;
    static constexpr int LiftedCounter = 200;
    static constexpr int TopLayerNotSafe = 240;
    static constexpr int TopLayer = 250;
    static constexpr int Locker = 400;
};
