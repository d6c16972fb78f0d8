#pragma once

#include "engine/scene/Object.h"

class ItemCountView;
class StaticCardCollection;
class Text;
class TweenSliderFloat;

/// Shows how many cards of an album the player has, as a bar, and the first reward for the complete album.
/// The template is Cards/Progress.
class AlbumProgress final : public Component {
    COMPONENT(AlbumProgress, Component)

public:
    void Show(const StaticCardCollection& album, bool needAnim = false);
    float GlideSeconds() const;
    /// The bar without the reward.
    const Ref<Object>& Bar() const { return _bar; }

private:
    Ref<Object> _bar;
    Ref<TweenSliderFloat> _slider;
    Ref<Text> _label;
    Ref<ItemCountView> _reward;
};
