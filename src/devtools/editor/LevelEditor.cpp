/*
 * Holds the level of one file in memory while a board and a panel show it. `Open` makes the
 * editor, and `EditorLoadLevel` makes the board and the panel anew; the board paints straight into
 * the editor's own `LevelData`. Painting and valid typing end in `Check`, whose findings go out
 * through `Report`. `Try` and `LetBotPlay` use a copy, so play can't alter the edited level.
 * `Save` writes the file itself, while `KeepUnsaved` puts changes into a second file at intervals,
 * before play and on quitting, from which `RestoreUnsaved` can bring them back in a later run.
 */
#include "devtools/editor/LevelEditor.h"

#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/levels/LevelsData.h"
#include "core/BuildSettings.h"
#include "core/ChipType.h"
#include "core/Locker.h"
#include "devtools/editor/EditorHudView.h"
#include "devtools/editor/EditorPlayfieldView.h"
#include "devtools/levels/LevelSlips.h"
#include "devtools/levels/LevelSources.h"
#include "devtools/levels/LevelValidator.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/data/EnumText.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Records.h"
#include "engine/time/Clock.h"
#include "engine/time/Streams.h"
#include "engine/ui/Moment.h"
#include "flow/level/LevelRoad.h"
#include "foundation/Format.h"
#include "gameplay/board/BoardText.h"
#include "gameplay/bot/GameBot.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"

#include <filesystem>
#include <sstream>

COMPONENT_FIELDS(LevelEditor);

namespace {
/// The level of the player who tries out the edited level. It is high enough for all boosters.
constexpr int MakersLevel = 30;
constexpr int BotGames = 20;

Keep<LevelData> EmptyLevel() {
    const Keep<LevelData> level =
        BoardText{.rows = BoardText::Rows(9, "........."), .incoming = {"........."}}.MakeLevel();
    LevelChipGroup& colors = level->Groups.emplace_back();
    colors.Id = 1;
    colors.Chips = {ChipType::BLUE, ChipType::GREEN, ChipType::RED, ChipType::YELLOW};
    colors.Probability = 100;
    colors.SetCanFall(true);
    level->Goals = {{static_cast<int>(ChipType::RED), 20}};
    return level;
}

/// The path of the level's drawing, if this file is in the folder of drawings; "" if there is none.
std::string DrawingBeside(const std::string& file, int levelId) {
    // The paths are compared as text, so both must spell the folder in the same way.
    const bool isSource = std::filesystem::path(file).parent_path() == LevelSources::Folder();
    return isSource ? LevelSources::DrawingOf(levelId) : "";
}

LevelByFile NewFile(const std::string& path) {
    LevelByFile file{EmptyLevel(), std::filesystem::absolute(path).string()};
    file.LevelData->Id = 0;
    file.UpdateIdByFileName();
    // Read now, because the level that holds it may be replaced below. It decides which known
    // level the new file starts from.
    const int id = file.LevelData->Id;
    // Prefers the drawing to the packed level, which may be older.
    if (const std::string drawing = DrawingBeside(file.FullName, id); !drawing.empty())
        file.LevelData = LevelSources::Read(drawing);
    else if (const auto known = Game::Static->Levels->Get(id))
        file.LevelData = known->Clone();
    return file;
}

/// The time stamp of the file's last change. The earliest possible time if there is no such file.
std::filesystem::file_time_type ChangeOf(const std::string& file) {
    // With an error code, a missing file causes no exception. Its time, the earliest possible, is
    // below that of a real file, so `Save` also notices a file that somebody has created since a
    // new level was opened.
    std::error_code error;
    const auto time = std::filesystem::last_write_time(file, error);
    return error ? std::filesystem::file_time_type::min() : time;
}

void GoToWork() {
    PlayerMoment::AtLevel(MakersLevel);
    BuildSettings::Instance().serverType = ServerTypeEnum::Test; // shows the debug panel's button
}

std::string FileOf(int levelId) {
    // The number 0 stands for a new level, which gets the number after the last: with 120 levels,
    // it is 121.json.
    return Format("{}.json", levelId ? levelId : static_cast<int>(Game::Static->Levels->Count()) + 1);
}

/// Opens the editor with a file in a temporary folder, so that no file stays behind.
void Look(int levelId) {
    GoToWork();
    LevelEditor::Open(Folders::Persistent() + "/" + FileOf(levelId));
}
const Moment editor("Tools/Editor", [] { Look(24); });
const Moment emptyEditor("Tools/Editor/NewLevel", [] { Look(0); });
} // namespace

void LevelEditor::Launch(const std::string& path, int levelId) {
    std::int64_t number = 0;
    // "24" is a level's number and replaces `levelId`. "0", a negative number or one too large for
    // an int is judged as a file's name instead.
    const bool isNumber = ParseInteger(path, number) && std::in_range<int>(number) && number > 0;
    if (isNumber) levelId = static_cast<int>(number);
    if (path.ends_with(".txt"))
        throw FileError(path + " is a drawing: change it as text. --editor NUMBER paints a copy of it as "
                               "NUMBER.json, which tools/make_levels.py then packs in its place");
    // A missing .json file is accepted, since `Open` begins a new level for it. A file with
    // another ending must exist.
    if (!path.empty() && !isNumber && !path.ends_with(".json") && !Files::Exists(path))
        throw FileError("There is no level " + path + "; a new one's file is a NUMBER.json");
    // Comes after the tests, so a wrong path is reported before the player's state is changed.
    GoToWork();
    Open(path.empty() || isNumber ? LevelSources::Folder() + "/" + FileOf(levelId) : path);
}

LevelEditor* LevelEditor::Open(const std::string& path) {
    return Open(Files::Exists(path) ? LevelByFile::Load(path) : NewFile(path));
}

LevelEditor* LevelEditor::Open(LevelByFile file) {
    // An automatic reload after a long absence would interrupt the editing.
    Game::Settings->INACTIVE_RELOAD_MENU = Game::Settings->INACTIVE_RELOAD_GAME = 0;
    auto* editor = Object::New("Editor")->Add<LevelEditor>();
    editor->_file = std::move(file);
    // The starting text counts as saved even for a new file, so nothing is kept for a level that
    // nobody has changed.
    editor->_saved = editor->_kept = editor->_file.Text();
    editor->_savedSince = ChangeOf(editor->FileName());
    editor->EditorLoadLevel(static_cast<int>(editor->Level().Grid.size()) - 1);
    // `_keptAs` is still empty here, so each file that is found comes from another run.
    editor->HasUnsaved = !editor->Unsaved().empty();
    const std::string& name = editor->FileName();
    // This message has to follow `EditorLoadLevel`, whose `Check` would replace it in the report.
    if (const std::string drawing = DrawingBeside(name, editor->Level().Id);
        !drawing.empty() && LevelSources::IsNewer(drawing, name))
        editor->Tell(
            Format("{} has changed since {} was saved, which is what you see and what is packed. Delete the "
                   "one that you don't want.",
                   drawing, name),
            false);
    return editor;
}

void LevelEditor::EditorLoadLevel(int fromSection) {
    CloseBoard();
    LevelRoad::DropBoard();
    PlayFieldEditor = Template("Tools/EditorPlayfield").Make<EditorPlayfieldView>();
    PlayFieldEditor->Init(_file.LevelData, fromSection);
    // The brush lives in the editor and is handed to each new board, so the choice outlasts a
    // change of section or a game.
    PlayFieldEditor->SelectedCellData = _brush.Data;
    PlayFieldEditor->Painted.Add(this, &LevelEditor::OnPainted);
    // Made after the board, because `Section` and `Goals` ask the board which section is shown.
    HudEditor = Template("Tools/Editor").Make<EditorHudView>(Game::HUD->Content->Owner());
    HudEditor->Init(this);
    Game::HUD->SetEditor();
    Check();
}

void LevelEditor::Close() {
    CloseBoard();
    Owner()->Destroy();
    Game::HUD->SetMenu();
}

void LevelEditor::CloseBoard() {
    if (PlayFieldEditor) PlayFieldEditor->Owner()->Destroy();
    if (HudEditor) HudEditor->Owner()->Destroy();
}

int LevelEditor::Section() const {
    return PlayFieldEditor->CurrentGridIndex();
}

void LevelEditor::Select(EditorBrush brush) {
    _brush = std::move(brush);
    PlayFieldEditor->SelectedCellData = _brush.Data;
}

// --- What is typed ---

std::string LevelEditor::Goals() const {
    std::string text;
    for (const LevelGoal& goal : Level().GetGoals(Section()))
        text += Format("{}{} {}", text.empty() ? "" : ", ", EnumText(goal.Id()), goal.ChipCount());
    return text;
}

bool LevelEditor::SetGoals(std::string_view text) {
    // Leaves unchanged goals as they are. Parsing would build new ones that hold just the kind,
    // the count and the section.
    if (text == Goals()) {
        Check();
        return true;
    }
    // The entries go into this copy, which replaces the level's goals after the last entry has
    // proved valid. Goals of other sections stay in it.
    std::vector<LevelGoal> goals = Level().Goals;
    std::erase_if(goals, [&](const LevelGoal& goal) { return goal.GridIndex() == Section(); });
    std::istringstream list{std::string(text)};
    // An empty text has no entries and so removes the section's goals. A comma at the very end is
    // accepted, but "RED 18,,BLUE 3" has an empty entry and is refused.
    for (std::string entry; std::getline(list, entry, ',');) {
        std::istringstream words(entry);
        std::string name, rest;
        int count = 0;
        // Reading a further word catches leftovers: "RED 1.5" gives the count 1 and the rest ".5",
        // and is refused. A count of 0 is allowed.
        if (!(words >> name >> count) || words >> rest || !ParseEnum<ChipType>(name) || count < 0) {
            Tell("Goals are kinds and counts, such as: RED 18, COOKIE 12", false);
            return false;
        }
        LevelGoal& goal = goals.emplace_back(LevelGoal{static_cast<int>(*ParseEnum<ChipType>(name)), count});
        goal.SetParam(LevelGoal::GRID_INDEX, Section());
    }
    Level().Goals = std::move(goals);
    Check();
    return true;
}

bool LevelEditor::SetMoves(std::string_view text) {
    constexpr int most = 999;
    std::int64_t moves = 0;
    if (!ParseInteger(text, moves) || moves < 1 || moves > most) {
        Tell(Format("Moves are a number from 1 to {}", most), false);
        return false;
    }
    Level().Move = static_cast<int>(moves);
    Check();
    return true;
}

void LevelEditor::OnPainted(bool isPainted) {
    if (isPainted) return Check();
    // `Painted` is false both without a brush and without room, so the missing brush has to be
    // ruled out before the message about room.
    if (!_brush.Data) return Tell("Nothing is painted until State and Param are whole numbers", false);
    Tell(_brush.Name + " has no room here: it reaches to the right and up from the cell that you touch",
         false);
}

void LevelEditor::Tell(std::string text, bool isGood) {
    // Set before the text, so that whoever reacts to the new report finds the flag that belongs to
    // it.
    _isReportGood = isGood;
    Report = std::move(text);
}

// --- The buttons ---

void LevelEditor::Check() {
    // The report lists at most this many faults.
    constexpr std::size_t mostTold = 3;
    // These faults come first in the list, so they are the first to be told when it is shortened.
    std::vector<std::string> faults = LevelSlips::Find(Level());
    std::ranges::move(LevelValidator::Check(Level(), false), std::back_inserter(faults));
    if (faults.empty()) return Tell("Nothing is wrong with it.");
    std::string text = faults.front();
    for (std::size_t i = 1; i < std::min(faults.size(), mostTold); ++i) text += "\n" + faults[i];
    // With 5 faults, three are listed and "(and 2 more)" follows.
    if (faults.size() > mostTold) text += Format(" (and {} more)", faults.size() - mostTold);
    Tell(text, false);
}

/// Copies the level, to be played. The copy has no number, so no lesson begins in it.
Keep<LevelData> LevelEditor::CopyToPlay() const {
    // Done before the copy is taken, so that the copy has its result, too.
    Level().ParseGridListToRaw();
    const Keep<LevelData> copy = Level().Clone();
    copy->Id = 0;
    return copy;
}

Promise<> LevelEditor::Try() {
    KeepUnsaved();
    // Must be read before `CloseBoard`, since the number comes from the board. It brings the
    // person back to the same section after the game.
    const int section = Section();
    CloseBoard();
    LevelRoad::PlayLevelTest(*CopyToPlay(), Level().Move);
    while (Game::PlayField) co_await Streams::NextFrame();
    EditorLoadLevel(section);
}

namespace {
/// Sets the editor's `IsBotPlaying` for as long as this object exists.
class BotsTurn {
public:
    explicit BotsTurn(LevelEditor* editor)
        : _editor(editor) {
        _editor->IsBotPlaying = true;
    }
    // Runs however the bot's turn ends, also by an exception. The editor may be gone by then,
    // hence the test.
    ~BotsTurn() {
        if (_editor) _editor->IsBotPlaying = false;
    }
    // A copy would clear the flag when it is destroyed, while the bot is still playing.
    BotsTurn(const BotsTurn&) = delete;

private:
    const Ref<LevelEditor> _editor;
};
} // namespace

/// Explains why the bot has won none of its games.
static std::string Lack(const BotGameStats& runs) {
    // This is also true for an empty list, so `back()` below is reached just when there is at
    // least one game.
    if (std::ranges::none_of(runs.Stats, [](const auto& game) { return game->IsMovesOut(); }))
        return ": at last there was no move to make";
    return "; the last one lacked " + BotGameStats::GoalsLeft(*runs.Stats.back());
}

Promise<> LevelEditor::LetBotPlay() {
    KeepUnsaved();
    // The lock and the turn are locals of the coroutine, so they last through the `co_await` until
    // the games are over.
    const LockHold lock = Locker::Hold("LevelEditor.Bot");
    const BotsTurn turn(this);
    Tell("The bot is playing…");
    const Keep<LevelData> level = GameBot::WithoutClock(*CopyToPlay());
    const GameBot::ToldRuns tell = [this](const BotGameStats& runs) {
        // The number of wins is recovered from the rate: 0.35 of 20 games is 7. It is rounded
        // because the product of floats may lie slightly below the whole number.
        const auto won = std::lround(runs.GetWinRate() * static_cast<float>(runs.Stats.size()));
        Tell(Format("The bot has won {} of {} games{}.", won, runs.Stats.size(), won ? "" : Lack(runs)),
             won > 0);
    };
    const LevelStart start;
    co_await GameBot::Play(level, BotGames, start, nullptr, tell);
}

void LevelEditor::Save() {
    // The new time stamp is stored even when the warning is given. A second `Save` therefore finds
    // no newer file and replaces it, unless the file has changed yet again.
    if (const auto changed = ChangeOf(_file.FullName); std::exchange(_savedSince, changed) < changed)
        return Tell(_file.FullName + " has been changed by somebody else since. Save again to replace it.",
                    false);
    try {
        _file.Save();
        _saved = _file.Text();
        // Saving has given the file a new time stamp. Without this line the next `Save` would take
        // it for somebody else's change.
        _savedSince = ChangeOf(_file.FullName);
        // Reached after a successful write; if `_file.Save()` throws, the kept file stays.
        ForgetUnsaved();
        const std::string drawing = DrawingBeside(_file.FullName, Level().Id);
        Check(); // a level with faults is saved, too, but its faults are reported
        // `Check` has just put its faults into the report. They are taken from there before the
        // next `Tell` replaces them.
        const std::string faults = _isReportGood ? "" : "\n" + Report.Get();
        Tell("Saved as " + _file.FullName +
                 (drawing.empty() ? "" : ". Packing takes it in place of the drawing " + drawing) + faults,
             faults.empty());
    } catch (const FileError& error) {
        // If this text was kept earlier, the call returns at once and `_keptAs` still names the
        // file for the message.
        KeepUnsaved();
        Tell(Format("Not saved: {}{}", error.what(), _keptAs.empty() ? "" : ". It is kept in " + _keptAs),
             false);
    }
}

// --- What was not saved ---

std::string LevelEditor::Unsaved() const {
    // For 24.json this finds 24.json.unsaved, 24.json.unsaved2 and so on, and takes the one
    // changed last. This run's own file is left out.
    const std::filesystem::path file = _file.FullName;
    std::string latest;
    for (const std::string& name :
         Files::List(file.parent_path().string(), file.filename().string() + ".unsaved*"))
        if (std::string kept = (file.parent_path() / name).string();
            kept != _keptAs && (latest.empty() || ChangeOf(kept) > ChangeOf(latest)))
            latest = std::move(kept);
    return latest;
}

static std::string FreeName(const std::string& name) {
    // Tries "x.unsaved", "x.unsaved2", "x.unsaved3" and so on, so the changes that another run has
    // kept aren't overwritten.
    std::string free = name;
    for (int number = 2; Files::Exists(free); ++number) free = name + std::to_string(number);
    return free;
}

void LevelEditor::KeepUnsaved() {
    const std::string text = _file.Text();
    // The exchange remembers the present text in any case, so the calls that follow return here
    // until the level changes again.
    if (text == std::exchange(_kept, text)) return;
    // The level is back at its saved state, for instance because a change was undone by hand, so
    // the kept file has no more use.
    if (text == _saved) return ForgetUnsaved();
    const std::filesystem::path file = _file.FullName;
    // If the level's own folder can't be written to, the changes are stored in the system's folder for
    // temporary files.
    for (const auto& folder : {file.parent_path(), std::filesystem::temp_directory_path()}) {
        try {
            // The name is chosen at the first write and then reused, so one run keeps overwriting
            // its own file. After a failure it is cleared, which makes the next round choose a
            // name in the other folder.
            if (_keptAs.empty()) _keptAs = FreeName((folder / file.filename()).string() + ".unsaved");
            return Files::WriteBytes(_keptAs, text);
        } catch (const FileError& error) {
            LogWarning(error.what());
            _keptAs.clear();
        }
    }
}

void LevelEditor::ForgetUnsaved() {
    std::error_code isGone;
    // Emptying `_keptAs` makes the next change choose a free name again. With an error code,
    // neither an empty path nor a missing file throws.
    std::filesystem::remove(std::exchange(_keptAs, ""), isGone);
}

void LevelEditor::OnUpdate() {
    constexpr double interval = 2;
    if (Clock::UnscaledTime() < _nextKeep) return;
    _nextKeep = Clock::UnscaledTime() + interval;
    KeepUnsaved();
}

void LevelEditor::OnApplicationQuit() {
    KeepUnsaved();
    if (!_keptAs.empty()) LogWarning("What was not saved is kept in " + _keptAs);
}

void LevelEditor::RestoreUnsaved() {
    try {
        const std::string file = Unsaved();
        // Loaded before anything is changed, so a file that can't be read leaves the present level
        // as it is.
        LevelByFile unsaved = LevelByFile::Load(file);
        // Has to run while `_file` still holds this run's level, and before `_keptAs` is pointed
        // at the other file, which it would overwrite.
        KeepUnsaved();
        // This run takes the file over: later changes are written to it, and a successful `Save`
        // removes it.
        _keptAs = file;
        _file.LevelData = std::move(unsaved.LevelData);
        _file.UpdateIdByFileName();
        // The file already holds this text, so it needn't be written again. `_saved` stays as it
        // was, because the level itself isn't saved yet.
        _kept = _file.Text();
        HasUnsaved = false;
        EditorLoadLevel(static_cast<int>(Level().Grid.size()) - 1);
    } catch (const FileError& error) {
        Tell(error.what(), false);
    }
}
