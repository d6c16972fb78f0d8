#include "devtools/editor/LevelEditor.h"

#include "config/StaticData.h"
#include "core/BuildSettings.h"
#include "core/Locker.h"
#include "core/Settings.h"
#include "devtools/BoardText.h"
#include "devtools/bot/GameBot.h"
#include "devtools/editor/EditorHudView.h"
#include "devtools/editor/EditorPlayfieldView.h"
#include "devtools/levels/LevelValidator.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/data/EnumText.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Records.h"
#include "engine/time/Streams.h"
#include "engine/ui/Moment.h"
#include "flow/level/LevelRoad.h"
#include "foundation/Format.h"
#include "gameplay/level/LevelsData.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"

#include <filesystem>
#include <sstream>

COMPONENT_FIELDS(LevelEditor);

namespace {
/// Has every booster.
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

LevelByFile NewFile(const std::string& path) {
    LevelByFile file{EmptyLevel(), std::filesystem::absolute(path).string()};
    file.LevelData->Id = 0;
    file.UpdateIdByFileName();
    if (const auto known = Game::Static->Levels->Get(file.LevelData->Id)) file.LevelData = known->Clone();
    return file;
}

void GoToWork() {
    PlayerMoment::AtLevel(MakersLevel);
    BuildSettings::Instance().serverType =
        ServerTypeEnum::Test; // for the debug panel, while the level is tried
}

std::string FileOf(int levelId) {
    return Format("{}.json", levelId ? levelId : static_cast<int>(Game::Static->Levels->Count()) + 1);
}

/// Whoever only looks at the editor leaves no files behind.
void Look(int levelId) {
    GoToWork();
    LevelEditor::Open(Folders::Persistent() + "/" + FileOf(levelId));
}
const Moment editor("Tools/Editor", [] { Look(24); });
const Moment emptyEditor("Tools/Editor/NewLevel", [] { Look(0); });
} // namespace

void LevelEditor::Launch(std::string path, int levelId) {
    GoToWork();
    Open(path.empty() ? "tools/levels/" + FileOf(levelId) : path);
}

LevelEditor* LevelEditor::Open(const std::string& path) {
    return Open(Files::Exists(path) ? LevelByFile::Load(path) : NewFile(path));
}

LevelEditor* LevelEditor::Open(LevelByFile file) {
    // The reload after a long absence would take along what isn't saved.
    Game::Settings->INACTIVE_RELOAD_MENU = Game::Settings->INACTIVE_RELOAD_GAME = 0;
    auto* editor = Object::New("Editor")->Add<LevelEditor>();
    editor->_file = std::move(file);
    editor->_saved = editor->_file.Text();
    editor->EditorLoadLevel(static_cast<int>(editor->Level().Grid.size()) - 1);
    return editor;
}

void LevelEditor::EditorLoadLevel(int fromSection) {
    CloseBoard();
    LevelRoad::DropBoard();
    PlayFieldEditor = Template("Tools/EditorPlayfield").Make<EditorPlayfieldView>();
    PlayFieldEditor->Init(_file.LevelData, fromSection);
    PlayFieldEditor->SelectedCellData = _brush.Data;
    PlayFieldEditor->Painted.Add(this, &LevelEditor::Check);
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
    if (text == Goals()) {
        Check();
        return true;
    }
    std::vector<LevelGoal> goals = Level().Goals;
    std::erase_if(goals, [&](const LevelGoal& goal) { return goal.GridIndex() == Section(); });
    std::istringstream list{std::string(text)};
    for (std::string entry; std::getline(list, entry, ',');) {
        std::istringstream words(entry);
        std::string name, rest;
        int count = 0;
        if (!(words >> name >> count) || words >> rest || !ParseEnum<ChipType>(name) || count < 0) {
            Report = "Goals are kinds and counts, such as: RED 18, COOKIE 12";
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
        Report = Format("Moves are a number from 1 to {}", most);
        return false;
    }
    Level().Move = static_cast<int>(moves);
    Check();
    return true;
}

// --- The buttons ---

void LevelEditor::Check() {
    std::string text;
    for (const std::string& error : LevelValidator::Check(Level(), false)) text += error + "\n";
    Report = text.empty() ? "Nothing is wrong with it." : text;
}

/// Without a number, so that the lesson of the game's level of that number stays away.
Keep<LevelData> LevelEditor::CopyToPlay() const {
    Level().ParseGridListToRaw();
    const Keep<LevelData> copy = Level().Clone();
    copy->Id = 0;
    return copy;
}

Promise<> LevelEditor::Try() {
    const int section = Section();
    CloseBoard();
    LevelRoad::PlayLevelTest(*CopyToPlay(), Level().Move);
    while (Game::PlayField) co_await Streams::NextFrame();
    EditorLoadLevel(section);
}

Promise<> LevelEditor::LetBotPlay() {
    const LockHold lock = Locker::Hold("LevelEditor.Bot");
    const Keep<LevelData> level = GameBot::WithoutClock(*CopyToPlay());
    const GameBot::ToldRuns tell = [this](const BotGameStats& runs) {
        const auto won = std::lround(runs.GetWinRate() * static_cast<float>(runs.Stats.size()));
        Report = Format("The bot has won {} of {} games.", won, runs.Stats.size());
    };
    const LevelStart start;
    co_await GameBot::Play(level, BotGames, start, nullptr, tell);
}

void LevelEditor::Save() {
    try {
        _file.Save();
        _saved = _file.Text();
        Report = "Saved as " + _file.FullName;
    } catch (const FileError& error) {
        Report = std::string("Not saved: ") + error.what();
    }
}

void LevelEditor::OnApplicationQuit() {
    const std::string text = _file.Text(), kept = _file.FullName + ".unsaved";
    if (text == _saved) return;
    Files::WriteBytes(kept, text);
    LogWarning("What was not saved is kept in " + kept);
}
