#pragma once

#include "engine/scene/Object.h"

#include <optional>

/// Moves the icons at the left and right edges down while other controls at the top of the main tab need the
/// room.
class OfferTopPanelMover final : public Component {
    COMPONENT(OfferTopPanelMover, Component)

public:
    /// Which of the two side panels are moved down.
    enum class TopState { None = 0, Right = 1, Both = 2 };

    static TopState StateFor(int barsAtTop, bool isBoxShown, bool isWheelShown);
    void SetTop(TopState state);

    void OnUpdate() override;

private:
    float hasTopY = 0;
    float noTopY = 0;
    Ref<Object> panelTopInner;
    Ref<Object> leftPanel;
    Ref<Object> rightPanel;

    std::optional<TopState> _lastTop;
};
