#pragma once

#include "engine/draw/Material.h"
#include "ui/framework/controls/buttons/BasicButton.h"

class Text;

/// A button with a label.
class ButtonText : public BasicButton {
    COMPONENT(ButtonText, BasicButton)
public:
    /// The label's text; empty if there is no label.
    std::string GetText() const;
    /// Sets the label's text. By the next frame, the layout makes room for it.
    void SetText(const std::string& value);
    Text* TextField() const { return text; }

protected:
    void OnLockChanged() override;

    Ref<Text> text;

private:
    std::vector<std::pair<Ref<Text>, Material>> _freeLooks; ///< the materials that greyed texts had before
};
