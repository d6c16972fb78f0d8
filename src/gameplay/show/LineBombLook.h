#pragma once

#include "gameplay/show/ChipFigure.h"

/// A line bomb is two halves that lie together until it goes off; then each flies along the line with a trail
/// behind it.
class LineBombLook final : public ChipFigure {
    COMPONENT(LineBombLook, ChipFigure)
public:
    void Paint(ChipType kind) override;
    void Play(std::string_view clip, bool loop) override;
    void FlyApart(Vector2Int direction) override;

private:
    Ref<Object> _half1; ///< flies along the direction
    Ref<Object> _half2; ///< and against it
};
