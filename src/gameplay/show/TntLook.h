#pragma once

#include "gameplay/show/ChipFigure.h"

/// TNT swells and bursts; two of them take their time, and burst over half the board.
class TntLook final : public ChipFigure {
    COMPONENT(TntLook, ChipFigure)
public:
    void Play(std::string_view clip, bool loop) override;
    /// This is when it bursts.
    void ShakeBoard() override;

private:
    Template _boom;
    Template _doubleBoom;
    bool _isDouble = false;
};
