#pragma once

#include "engine/core/Promise.h"

class GridView;

/// What the player sees of the board beside its chips. A component beside the level's PlayfieldView that is
/// also a BoardLook is found by itself; a headless board has none.
class BoardLook {
public:
    virtual ~BoardLook() = default;

    /// All sections and their chips are there.
    virtual void ShowSections() = 0;
    /// The first look at the board; resolved when the player may begin.
    virtual Promise<> ComeIn() = 0;
    /// Darkens what lies behind the board, or lets it come back.
    virtual void ShowShade(bool isShown) = 0;
    /// The goals of a section are reached; resolved when the next one may be shown.
    virtual Promise<> LeaveSection(GridView& section) = 0;
};
