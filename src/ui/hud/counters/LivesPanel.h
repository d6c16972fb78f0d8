#pragma once

#include "ui/hud/counters/ResourcePanel.h"

/// The counter of lives, with the time until the next life or until endless lives run out. A badge counts the
/// spare lives that the player can use later.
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
    Ref<Text> _extraLives; ///< number of spare lives, on a badge
    Ref<Object> _plusButton;

    Subscription _tick;
    Subscription _changes;
};
