#pragma once

#include "gameplay/show/ChipBaseLook.h"

/// Draws a TNT bomb and its explosion. Two swapped TNT bombs make a bigger explosion.
class TntLook final : public ChipBaseLook {
    COMPONENT(TntLook, ChipBaseLook)
public:
    void Play(std::string_view clip, bool loop) override;
    /// Shows the explosion, and shakes the board with it.
    void ShakeBoard() override;

private:
    Template _boom;
    Template _doubleBoom;
    bool _isDouble = false;
};
