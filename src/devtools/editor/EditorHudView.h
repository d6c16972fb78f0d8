/*
 * Holds the panel's controls beside a reference to the editor they serve.
 * `LevelEditor::EditorLoadLevel` creates this component anew for each board and calls `Init` once
 * that board exists, so the panel can ask the editor for its section.
 */
#pragma once

#include "ui/framework/controls/lists/PrototypeList.h"

class BasicButton;
class InputField;
class LevelEditor;
class Slider;
class Text;
struct EditorBrush;

/// The panels around the level editor's board, such as the palette.
class EditorHudView : public Component {
    COMPONENT(EditorHudView, Component)
public:
    void Init(LevelEditor* editor);

private:
    void InitLevel();
    void InitPalette();
    void Select(const EditorBrush& brush);
    void ReadBrushNumbers();

    Ref<LevelEditor> _editor;
    Ref<Slider> _scroll;
    Ref<Text> _title, _report, _brushName;
    Ref<InputField> _moves, _goals, _state, _param;
    Ref<BasicButton> _try, _bot, _save, _sectionUp, _sectionDown, _takeUp, _brushPrototype;
    PrototypeList<BasicButton> _brushes;
};
