#pragma once

#include "engine/core/Promise.h"

class GridView;

/// Draws what belongs to a level's board apart from the chips, such as the floor and the background. The
/// implementation is a component on the PlayfieldView's object.
class BoardLook {
public:
    virtual ~BoardLook() = default;

    /// Draws the sections' floors and table cloths. Called when the chips have been created.
    virtual void ShowSections() = 0;
    /// Moves the board onto the screen at the start of a level. Resolved when the board is in its place.
    virtual Promise<> ComeIn() = 0;
    /// Darkens the background of the board, or makes it light again.
    virtual void ShowShade(bool isShown) = 0;
    /// Shows that the goals of a section are reached. Resolved when the next section can come.
    virtual Promise<> LeaveSection(GridView& section) = 0;
};
