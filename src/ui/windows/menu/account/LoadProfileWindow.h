#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Text;

/// The server has found a game that was played on this device before: does the player want it back?
class LoadProfileWindow : public AbstractWindow {
    COMPONENT(LoadProfileWindow, AbstractWindow)
public:
    /// While it is open, no tutorial starts.
    static inline Ref<LoadProfileWindow> Window;

    /// Rejected when the player couldn't answer: the question stays for another time.
    static Promise<bool> Of(int level);

private:
    void Init(int level);
    void Answer(bool yes);
    void OnClose() override { Window = nullptr; }

    Ref<Text> _title, _desc;
    Ref<ButtonText> _btnYes, _btnNo;
    std::optional<bool> _answer;
};
