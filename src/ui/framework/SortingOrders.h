#pragma once

/// Who lies over whom on the layer "Foreground", which carries the whole interface. Templates write the same
/// numbers into their canvases.
struct SortingOrders {
    static constexpr int Hud = -2; ///< also under the board, when it steps back to the default layer
    static constexpr int LevelPanels = 1;
    static constexpr int UnderWindows = 4; ///< rewards in the air that a window has covered
    static constexpr int Preloader = 5;
    static constexpr int Windows = 6;
    static constexpr int TutorialOverlay = 8;
    static constexpr int LiftedCounter = 200;
    static constexpr int TopLayerNotSafe = 240;
    static constexpr int TopLayer = 250;
    static constexpr int Locker = 400;
};
