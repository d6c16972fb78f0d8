#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Text;

/// Asks whether the player wants to go on with an earlier saved game, which the server knows from this
/// device.
class LoadProfileWindow : public AbstractWindow {
    COMPONENT(LoadProfileWindow, AbstractWindow)
public:
    /// The open window, or null.
    static inline Ref<LoadProfileWindow> Window;

    /// Opens the window. `level` is that of the earlier saved game. Resolved with true if the player wants
    /// this saved game, and rejected if the player gives no answer.
    static Promise<bool> Of(int level);

private:
    void Init(int level);
    void Answer(bool yes);
    void OnClose() override { Window = nullptr; }

    Ref<Text> _title, _desc;
    Ref<ButtonText> _btnYes, _btnNo;
    std::optional<bool> _answer;
};
