#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/scene/Object.h"

class Image;
class ParticleSystem;
class Slider;
class Text;
class UIChipView;

/// Shows the player's winning streak as a bar, and the bombs that the streak brings.
class MouseBonusPanel : public Component {
    COMPONENT(MouseBonusPanel, Component)
public:
    static constexpr float PROGRESS_DURATION = 0.4f;

    void OnStart() override;

private:
    using Views = std::vector<Ref<UIChipView>>;

    Views ViewsOfStage(int stage);
    void ShowOnly(const Views& views) const;
    void ProgressAnimate(int was, int now);
    void ShowProgress(float value, const Color& color) const;

    Ref<Slider> _progress;
    Ref<Image> _fill;
    Ref<Text> _progressText;
    Ref<UIChipView> _itemTemplate;
    Ref<Object> brightParticleSystem, _mouseHappy, _mouseUnhappy;
    Ref<Object> _whileEmpty; ///< shown while the panel shows no bombs
    bool _canDiscard = true; ///< if false, the bar starts from 0, not from the progress shown last
    float _progressDelay = 0.3f;

    OrderedMap<int, Ref<UIChipView>> addedItems; ///< icons of bombs, by item id
};
