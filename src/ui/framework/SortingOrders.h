#pragma once

/// Drawing orders of canvases: on the same layer, the higher number is drawn in front. Templates such as
/// Hud/Root.xml contain these numbers, too.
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
