#pragma once

#include "config/progress/LocationTutorData.h"
#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class ButtonText;
class Image;
class Item;
class Text;

/// Shown while the player chooses a booster's target. For the shaker, which has no target, this screen has a
/// button "Use".
class BoostUseScreen : public Component {
    COMPONENT(BoostUseScreen, Component)

public:
    /// Resolved when the player taps "Use", and rejected if this screen closes before that. Null for boosters
    /// that have a target.
    Promise<> ButtonClickPromise;

    void Init(const Item* boost, const std::vector<TutorBoostScreenSettings>& settings);
    bool HasButton() const { return ButtonClickPromise.IsPending(); }

    /// Removes this screen, which fades out in so many seconds.
    void Leave(float seconds);
    void OnDestroyed() override { ButtonClickPromise.RejectOnce(); }

private:
    Ref<Image> _shade, _icon;
    Ref<Object> _top;
    Ref<Text> _title, _desc;
    Ref<ButtonText> _btnUse;
};
