#pragma once

#include "config/progress/LocationTutorData.h"
#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class ButtonText;
class Image;
class Item;
class Text;

/// Says what a booster does while the player aims it, and darkens all but the board. The shaker needs no aim:
/// it gets a button, and the board lies in the shade too.
class BoostUseScreen : public Component {
    COMPONENT(BoostUseScreen, Component)

public:
    /// No promise without a button; rejected when the screen goes first.
    Promise<> ButtonClickPromise;

    void Init(const Item* boost, const std::vector<TutorBoostScreenSettings>& settings);
    bool HasButton() const { return ButtonClickPromise.IsPending(); }

    /// It is seen for so many seconds more.
    void Leave(float seconds);
    void OnDestroyed() override { ButtonClickPromise.RejectOnce(); }

private:
    Ref<Image> _shade, _icon;
    Ref<Object> _top;
    Ref<Text> _title, _desc;
    Ref<ButtonText> _btnUse;
};
