#pragma once

#include "engine/draw/Material.h"
#include "ui/framework/controls/buttons/BasicButton.h"

class Text;

/// A button with a label.
class ButtonText : public BasicButton {
    COMPONENT(ButtonText, BasicButton)
public:
    /// "" without a label.
    std::string GetText() const;
    /// What stands beside the label makes room for it in the next frame.
    void SetText(const std::string& value);
    Text* TextField() const { return text; }

protected:
    void OnLockChanged() override;

    Ref<Text> text;

private:
    std::vector<std::pair<Ref<Text>, Material>> _freeLooks; ///< of its texts, while it is grey
};
