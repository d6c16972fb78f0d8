/*
 * Connects the level editor's controls to `LevelEditor`, which holds the level and the current
 * brush. `Init` subscribes to the editor's report and states, connects the buttons, and then fills
 * in the level's values and the palette. Palette buttons and number fields both end in the
 * editor's `Select`: a button also updates the fields, while typing in a field remakes the brush.
 */
#include "devtools/editor/EditorHudView.h"

#include "core/ChipType.h"
#include "core/Game.h"
#include "core/HudFactory.h"
#include "devtools/editor/EditorPlayfieldView.h"
#include "devtools/editor/LevelEditor.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "foundation/Format.h"
#include "ui/framework/controls/buttons/BasicButton.h"

#include <filesystem>
#include <utility>

COMPONENT_FIELDS(EditorHudView, FIELD(_scroll), FIELD(_title), FIELD(_report), FIELD(_brushName),
                 FIELD(_moves), FIELD(_goals), FIELD(_state), FIELD(_param), FIELD(_try), FIELD(_bot),
                 FIELD(_save), FIELD(_sectionUp), FIELD(_sectionDown), FIELD(_takeUp),
                 FIELD(_brushPrototype));

namespace {
// Tries the brush's own picture, then the icon that the HUD uses for the kind, and falls back to a
// question mark, so that an entry without an icon can still be chosen.
Picture PictureOf(const EditorBrush& brush) {
    if (brush.Picture) return Picture::Load(brush.Picture);
    const Object* icon = Game::HudChipFactory->GetChipTemplate(brush.Kind);
    return icon ? icon->Get<Image>()->GetPicture() : Picture::Load("ui/icon_question");
}

std::optional<int> NumberIn(const InputField& field) {
    std::int64_t number = 0;
    // The text is read into 64 bits and then checked against the range of `int`, so 3000000000 is
    // refused instead of becoming another number.
    if (!ParseInteger(field.Get(), number) || !std::in_range<int>(number)) return {};
    return static_cast<int>(number);
}
} // namespace

void EditorHudView::Init(LevelEditor* editor) {
    _editor = editor;
    editor->Report.Subscribe(this, [this](const std::string& text) {
        // The colour tag is added after `PlainText`, so that only the report's own text is made
        // plain.
        const std::string plain = PlainText(text);
        _report->Set(_editor->IsReportGood() ? plain : "<color=tomato_light>" + plain + "</color>");
    });
    editor->HasUnsaved.Subscribe(this, [this](bool has) { _takeUp->Owner()->SetActive(has); });
    editor->IsBotPlaying.Subscribe(this, [this](bool plays) {
        for (BasicButton* button :
             {_try.Get(), _bot.Get(), _save.Get(), _sectionUp.Get(), _sectionDown.Get(), _takeUp.Get()})
            button->SetEnabled(!plays);
    });
    _scroll->Changed.Add(editor->PlayFieldEditor.Get(), &EditorPlayfieldView::SetScroll);
    // Each of these buttons first applies the typed moves and goals. If they are invalid, the button does
    // nothing else.
    const auto connect = [&](BasicButton& button, auto action) {
        // The action is captured by value, because `connect` and its parameters are gone when the
        // button is clicked.
        button.SetOnClick(this, [this, editor, action] {
            // If the moves are refused, the goals aren't applied either.
            if (editor->SetMoves(_moves->Get()) && editor->SetGoals(_goals->Get())) action();
        });
    };
    connect(*_try, [editor] { editor->Try(); });
    connect(*_bot, [editor] { editor->LetBotPlay(); });
    connect(*_save, [editor] { editor->Save(); });
    connect(*_takeUp, [editor] { editor->RestoreUnsaved(); });
    connect(*_sectionUp, [editor] { editor->EditorLoadLevel(editor->Section() + 1); });
    connect(*_sectionDown, [editor] { editor->EditorLoadLevel(editor->Section() - 1); });
    InitLevel();
    InitPalette();
}

void EditorHudView::InitLevel() {
    const int section = _editor->Section(), sections = static_cast<int>(_editor->Level().Grid.size());
    const std::string file = std::filesystem::path(_editor->FileName()).filename().string();
    _title->Set(PlainText(sections > 1 ? Format("{}, section {}", file, section) : file));
    // The buttons' actions add or subtract one without checking the range, so hiding the buttons
    // is what keeps the section valid. Of three sections, 0 offers only the way up, 1 both ways,
    // and 2 only the way down.
    _sectionUp->Owner()->SetActive(section + 1 < sections);
    _sectionDown->Owner()->SetActive(section > 0);

    _moves->Set(std::to_string(_editor->Level().Move));
    // The result is ignored here, because the buttons apply the text again and check it then.
    _moves->EditEnded.Add(_editor.Get(), [this](const std::string& text) { _editor->SetMoves(text); });
    _goals->Set(_editor->Goals());
    _goals->EditEnded.Add(_editor.Get(), [this](const std::string& text) { _editor->SetGoals(text); });
}

void EditorHudView::InitPalette() {
    _brushes.Fill(_brushPrototype, EditorBrush::All(), [this](BasicButton* button, const EditorBrush& brush) {
        button->Owner()->SetName(brush.Name);
        button->Owner()->Find("Icon")->Get<Image>()->SetPicture(PictureOf(brush));
        // The handler keeps a reference to the brush. This works because the brushes live in the
        // static list of `EditorBrush::All`, so the reference must not come to point at a copy.
        button->SetOnClick(this, [this, &brush] { Select(brush); });
    });
    for (InputField* field : {_state.Get(), _param.Get()})
        field->Changed.Add(this, [this](const std::string&) { ReadBrushNumbers(); });
    // Passes a copy. `Select` replaces the editor's brush first and goes on reading its argument,
    // which must not change under it.
    Select(EditorBrush(_editor->Brush()));
}

void EditorHudView::Select(const EditorBrush& brush) {
    _editor->Select(brush);
    _brushName->Set(brush.Name);
    for (const auto& button : _brushes)
        button->Owner()->Find("Chosen")->SetActive(button->Owner()->Name() == brush.Name);
    // Set silently, because a change would run `ReadBrushNumbers`. That would combine the new
    // state with the old parameter, and would replace the data of brushes that have no kind.
    _state->SetSilently(std::to_string(brush.State));
    _param->SetSilently(std::to_string(brush.Param));
    // Brushes for cells and for removal have no kind, so the number fields are hidden for them.
    _state->Owner()->Parent()->SetActive(brush.Kind != ChipType::UNDEFINED);
}

void EditorHudView::ReadBrushNumbers() {
    EditorBrush brush = _editor->Brush();
    const auto state = NumberIn(*_state), param = NumberIn(*_param);
    // The brush is made anew instead of changing its two numbers, because its cell data contain
    // them as well.
    if (state && param)
        brush = EditorBrush::Of(brush.Kind, *state, *param);
    else
        brush.Data = nullptr; // nothing can be painted until both numbers are valid
    _editor->Select(std::move(brush));
}
