/*
 * Connects the console's window with the log and with `Console`, which runs the commands and keeps
 * their history. New log lines just set a flag, and `OnUpdate` rebuilds the shown text at most
 * once a frame while the window is open. Typed text goes through `ShowHint` at each change and
 * through `Submit` at the end of a line. `_recalled` is the place in the history, which `Open` and
 * `Submit` set back.
 */
#include "devtools/DebugConsole.h"

#include "core/Game.h"
#include "core/GameLogger.h"
#include "engine/data/Unicode.h"
#include "engine/device/Console.h"
#include "engine/time/Engine.h"
#include "engine/time/Streams.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/Moment.h"
#include "engine/ui/Text.h"
#include "flow/GameRoot.h"

#include <algorithm>

COMPONENT_FIELDS(DebugConsole, FIELD(_open), FIELD(_panel), FIELD(_lines), FIELD(_hint), FIELD(_input),
                 FIELD(_close));

namespace {
constexpr std::size_t MostLines = 60;
// Counted in UTF-16 units, which `Row` converts to bytes before it cuts the text.
constexpr std::size_t LongestLine = 600;

const char* ColorOf(LogKind kind) {
    switch (kind) {
    case LogKind::Warning:
        return "honey";
    case LogKind::Message:
        return "steel_light";
    default:
        return "tomato_light";
    }
}

std::string Row(const GameLogMessage& message) {
    std::string text = message.Message.substr(0, BytesOfUtf16(message.Message, LongestLine));
    if (text.size() < message.Message.size()) text += "…";
    // This has to follow the comparison of sizes. Otherwise a message that lost nothing but its
    // "\r" would get an ellipsis.
    std::erase(text, '\r');
    return std::string("<color=") + ColorOf(message.Type) + ">" + PlainText(text) + "</color>";
}
} // namespace

void DebugConsole::OnCreated() {
    _open->OnClick(this, [this] { Open(); });
    _close->OnClick(this, [this] { Close(); });
    _input->Submitted.Add(this, &DebugConsole::Submit);
    _input->Changed.Add(this, &DebugConsole::ShowHint);
    // The field also loses the selection for other reasons, such as after a submitted line. The
    // window closes just when the Back key is the cause.
    _input->WasDeselected.Add(this, [this] {
        if (Keyboard::Pressed(Key::Back)) Close();
    });
    LogLines().Add(this, [this](const LogLine&) { _hasNewLines = true; });
}

bool DebugConsole::IsOpen() const {
    return _panel->ActiveSelf();
}

void DebugConsole::Open() {
    _panel->SetActive(true);
    _open->Owner()->SetActive(false);
    // Lines logged before `OnCreated` set no flag, so the first opening has to ask for the text
    // itself.
    _hasNewLines = true;
    _recalled = 0;
    // `Close` leaves the typed text in the field, so the hint must match what is still there.
    ShowHint(_input->Get());
    _input->Select();
}

void DebugConsole::Close() {
    _panel->SetActive(false);
    _open->Owner()->SetActive(true);
}

void DebugConsole::OnUpdate() {
    // Stands before the check of `IsOpen`, because the key must work while the window is closed,
    // too.
    if (Keyboard::Pressed(Key::Console)) IsOpen() ? Close() : Open();
    if (!IsOpen()) return;
    if (_input->Selected()) {
        if (Keyboard::Pressed(Key::Up)) Recall(1);
        if (Keyboard::Pressed(Key::Down)) Recall(-1);
        if (Keyboard::Pressed(Key::Tab)) _input->Set(Console::Complete(_input->Get()));
    }
    // The flag is cleared before the lines are drawn, so a line logged meanwhile sets it again for
    // the next frame. While the window is closed, the flag stays set.
    if (std::exchange(_hasNewLines, false)) ShowLines();
}

void DebugConsole::Submit(const std::string& line) {
    _recalled = 0;
    _input->Set("");
    Console::Run(line);
    // The input field loses the keyboard after each line, so it is selected again for the next one.
    Streams::NextFrame().Then(this, [this] { _input->Select(); });
}

void DebugConsole::Recall(int steps) {
    const auto& history = Console::History();
    const auto wanted = static_cast<std::ptrdiff_t>(_recalled) + steps;
    // The sum is signed so that a step down from 0 gives -1, which is limited to 0, instead of
    // wrapping around. With three lines in the history, the first step up shows `history[2]`, the
    // third `history[0]`, and further steps stay there. Back at 0, the field is emptied.
    _recalled = static_cast<std::size_t>(std::clamp<std::ptrdiff_t>(wanted, 0, std::ssize(history)));
    _input->Set(_recalled ? history[history.size() - _recalled] : "");
}

void DebugConsole::ShowHint(const std::string& typed) {
    const std::string name = typed.substr(0, typed.find(' '));
    const std::vector<std::string> fitting = Console::Names(name);
    // A single fitting command shows its usage before its name is complete. With several, the
    // usage is looked up by the typed name itself, and if there is none, the fitting names are
    // listed.
    std::string hint = Console::Usage(fitting.size() == 1 ? fitting.front() : name);
    if (hint.empty())
        for (const std::string& command : fitting) hint += command + "   ";
    _hint->Set(PlainText(hint));
}

void DebugConsole::ShowLines() {
    if (!Game::GameLogger) return;
    const auto& messages = Game::GameLogger->Messages();
    std::string text;
    // Begins at the last 60 messages: with 100 messages at index 40, with fewer than 60 at 0. The
    // `min` keeps the unsigned difference from wrapping.
    for (std::size_t i = messages.size() - std::min(messages.size(), MostLines); i < messages.size(); ++i)
        text += (text.empty() ? "" : "\n") + Row(messages[i]);
    _lines->Set(std::move(text));
}

static const Moment console("Tools/Console", [] {
    GameRoot::OpenLoaded();
    Game::IsDebugConsole = true;
    Engine::Frame();
    // The press is noticed when `OnUpdate` reads the key, so a frame has to run before the window
    // is open.
    Keyboard::Press(Key::Console);
    Engine::Frame();
    for (const char* line : {"help", "sendlogs maybe", "tea \"with milk\""}) Console::Run(line);
    LogError("The milk has boiled over");
    Keyboard::Type("send");
});
