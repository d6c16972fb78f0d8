#pragma once

#include "gameplay/show/ChipBaseLook.h"

/// Draws a line bomb as two halves, which fly apart along the line when the bomb goes off.
class LineBombLook final : public ChipBaseLook {
    COMPONENT(LineBombLook, ChipBaseLook)
public:
    void Paint(ChipType kind) override;
    void Play(std::string_view clip, bool loop) override;
    void FlyApart(Vector2Int direction) override;

private:
    Ref<Object> _half1; ///< flies along the line's direction
    Ref<Object> _half2; ///< flies in the opposite direction
};
