#pragma once

#include "engine/scene/Component.h"

#include <cstddef>
#include <string>

class Button;
class InputField;
class Text;

/// The console's window, with the last lines of the log and a field for typed commands. The key F1 opens it,
/// and so does a small tab at the screen's edge. The server decides which players have the console.
class DebugConsole : public Component {
    COMPONENT(DebugConsole, Component)
public:
    void Open();
    void Close();
    bool IsOpen() const;

    void OnCreated() override;
    void OnEnabled() override { Close(); }
    void OnUpdate() override;

private:
    void Submit(const std::string& line);
    void Recall(int steps);
    void ShowHint(const std::string& typed);
    void ShowLines();

    Ref<Button> _open;
    Ref<Object> _panel;
    Ref<Text> _lines;
    Ref<Text> _hint;
    Ref<InputField> _input;
    Ref<Button> _close;

    bool _hasNewLines = false;
    /// The number of lines by which the arrow keys have gone back in the history; 0 for a new text.
    std::size_t _recalled = 0;
};
