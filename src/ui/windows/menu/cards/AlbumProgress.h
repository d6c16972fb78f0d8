#pragma once

#include "engine/scene/Object.h"

class ItemCountView;
class StaticCardCollection;
class Text;
class TweenSliderFloat;

/// How many cards of an album the player has, on the way to its first reward: Cards/Progress.
class AlbumProgress final : public Component {
    COMPONENT(AlbumProgress, Component)

public:
    void Show(const StaticCardCollection& album, bool needAnim = false);
    float GlideSeconds() const;

private:
    Ref<TweenSliderFloat> _slider;
    Ref<Text> _label;
    Ref<ItemCountView> _reward;
};
