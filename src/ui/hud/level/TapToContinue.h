#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/Object.h"

class Text;

/// A line at the foot of the screen that asks for a tap. It hears every press, wherever it is, and also while
/// input is locked.
class TapToContinue : public Component {
    COMPONENT(TapToContinue, Component)

public:
    /// On the HUD's top layer; null without a HUD.
    static TapToContinue* Show(const std::string& text, Callback<> onClick);
    void Init(const std::string& text, Callback<> onClick);
    void Dispose() { Owner()->Destroy(); }

    void OnUpdate() override;
    void OnDestroyed() override { _onClick = nullptr; }

private:
    Ref<Text> _text;
    Callback<> _onClick;
};
