#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/Object.h"

class Text;

/// A text at the bottom of the screen that asks for a tap. A press anywhere on the screen counts, even while
/// the input is locked.
class TapToContinue : public Component {
    COMPONENT(TapToContinue, Component)

public:
    /// Shows the text above all windows, and calls `onClick` at each press. Null if there is no HUD.
    static TapToContinue* Show(const std::string& text, Callback<> onClick);
    void Init(const std::string& text, Callback<> onClick);
    void Dispose() { Owner()->Destroy(); }

    void OnUpdate() override;
    void OnDestroyed() override { _onClick = nullptr; }

private:
    Ref<Text> _text;
    Callback<> _onClick;
};
