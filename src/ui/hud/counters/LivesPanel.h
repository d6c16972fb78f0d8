#pragma once

#include "ui/hud/counters/ResourcePanel.h"

/// The lives, with the time until the next one or until endless ones run out, and the team's gifts that are
/// kept for later.
class LivesPanel : public ResourcePanel {
    COMPONENT(LivesPanel, ResourcePanel)
public:
    void SetAmount(std::int64_t count, bool anim) override;

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    void OnAddClick() override;

private:
    void Update(bool anim);

    Ref<Text> _text;
    Ref<Text> _extraLives; ///< on a badge of its own
    Ref<Object> _plusButton;

    Subscription _tick;
    Subscription _changes;
};
