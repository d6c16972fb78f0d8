// What developers and the makers of levels do with their tools.

#include "config/StaticData.h"
#include "core/BuildSettings.h"
#include "devtools/BoardText.h"
#include "devtools/DebugPanel.h"
#include "devtools/bot/GameBotNeural.h"
#include "devtools/editor/EditorCellView.h"
#include "devtools/editor/EditorPlayfieldView.h"
#include "devtools/editor/LevelEditor.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Records.h"
#include "engine/device/Console.h"
#include "engine/draw/Camera.h"
#include "engine/time/Engine.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/Moment.h"
#include "engine/ui/Slider.h"
#include "flow/level/LevelRoad.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipLook.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/LevelsData.h"
#include "stories/StoryTest.h"
#include "ui/windows/level/lose/LeaveLevelWindow.h"

using enum ChipType;
using testing::HasSubstr;

class ToolStory : public StoryTest {
protected:
    ToolStory() {
        hand.StartAt(12);
        Hand::ReachMenu();
    }
    ~ToolStory() override { BuildSettings::Instance().serverType = ServerTypeEnum::Release; }
};

TEST_F(ToolStory, PlayersHaveNoDebugPanel) {
    Hand::EnterLevel();
    EXPECT_FALSE(Hand::Sees("BtnDebug"));
    EXPECT_FALSE(Hand::Sees("BtnWin"));
}

TEST_F(ToolStory, TheDebugPanelTriesLevelsForNothing) {
    BuildSettings::Instance().serverType = ServerTypeEnum::Test;
    Hand::EnterLevel();
    Hand::Tap("BtnDebug");
    Hand::Type("LevelText", "9999");
    Hand::Tap("DebugPanel/BtnLeft");
    EXPECT_TRUE(Hand::SeesText("Нет такого уровня"));
    Hand::Type("LevelText", "12");
    Keyboard::Press(Key::Enter);
    Hand::Wait(0.1);
    ASSERT_EQ(Game::CurrentLevelReactive->Id, 12);
    Hand::Tap("DebugPanel/BtnRight");
    ASSERT_EQ(Game::CurrentLevelReactive->Id, 13);
    Hand::FollowLesson();

    const Keep<GameStats> stats = Game::PlayField->Stats();
    const int spent = stats->MovesSpent();
    Hand::Tap("BtnBotMove");
    Hand::FollowLesson();
    EXPECT_EQ(stats->MovesSpent(), spent + 1);
    Hand::Tap("LevelText");
    DebugPanel::WinLevel();
    Hand::WaitUntil("the menu", [] { return Game::IsInMenu(); }, 120);
    EXPECT_EQ(stats->Result, GameResult::WIN);
    EXPECT_EQ(Game::User->Level(), 12);
}

TEST_F(ToolStory, TheBotAtFullSpeedAndThePlayerTakeTurnsOnABoardThatIsSeen) {
    BuildSettings::Instance().serverType = ServerTypeEnum::Test;
    Hand::EnterLevel();
    Hand::Tap("BtnDebug");
    auto* speed = Hand::FindAll("TimeScaleSlider").at(0)->Get<Slider>();
    Hand::Tap("BtnDebug");
    for (const int id : {50, 59, 90}) { // scrolling, hamsters, sections
        speed->SetValue(speed->Max());
        LevelRoad::PlayLevelTest(*Game::Static->Levels->Get(id), 200);
        Hand::FollowLesson();
        const Keep<GameStats> stats = Game::PlayField->Stats();
        for (int turn = 0; turn < 12 && stats->Result == GameResult::UNDEFINED; ++turn) {
            const int moves = stats->Moves;
            speed->SetValue(speed->Max());
            const Promise<> move = GameBot::CreateBot(Game::PlayField)->UserMove();
            Hand::WaitUntil("the bot's move", [&] { return !move.IsPending(); }, 1000);
            speed->SetValue(speed->Min());
            if (stats->Result != GameResult::UNDEFINED) break;
            for (const auto& cell : Game::PlayField->Grid()->Cells())
                ASSERT_TRUE(!cell->Chip() || cell->Chip()->Get<ChipLook>()) << cell->ToString();
            Hand::Move();
            ASSERT_EQ(stats->Moves, moves - 2) << "level " << id << ", turn " << turn;
        }
    }
}

TEST_F(ToolStory, ARunOfTheBotAtAnyOtherSpeedIsShownAndLeadsBackToTheMenu) {
    const float usual = std::exchange(GameBot::timeScale, 4);
    const auto run = GameBot::Play(Game::Static->Levels->Get(3), LevelStart());
    GameBot::timeScale = usual;
    ASSERT_TRUE(Game::IsInGame());
    EXPECT_TRUE(Game::PlayField->Look());
    Hand::WaitUntil("the end of the run", [&] { return !run.IsPending(); }, 120);
    EXPECT_NE(run.Get()->Result, GameResult::UNDEFINED);
    Hand::ReachMenu();
    EXPECT_EQ(Game::User->Level(), 12);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(ToolStory, TheDebugPanelMakesRoomForTheErrorOfABot) {
    BuildSettings::Instance().serverType = ServerTypeEnum::Test;
    const int port = std::exchange(GameBotNeural::CurrentNeuralPort, 1); // nobody listens there
    Hand::EnterLevel();
    Hand::Tap("BtnDebug");
    Hand::Tap("BtnBotNeural");
    Hand::WaitUntil("the error", [] { return Hand::SeesText("no internet connection"); });
    GameBotNeural::CurrentNeuralPort = port;
    EXPECT_FALSE(Hand::Sees("BtnBotNeural"));
}

TEST_F(ToolStory, TheConsoleChangesLevelAndLanguage) {
    for (const char* line :
         {"set_level 0", "set_level 99999", "set_level many", "lang xx", "pass_active maybe"})
        EXPECT_FALSE(Console::Run(line)) << line;
    Expect("There is no l");
    EXPECT_EQ(Game::User->Level(), 12);
    EXPECT_TRUE(Console::Run("set_level 27"));
    EXPECT_EQ(Game::User->Level(), 27);
    EXPECT_TRUE(Hand::SeesText("Level 27"));

    EXPECT_TRUE(Console::Run("lang ru"));
    Hand::WaitUntil("the reload", [] { return !Game::IsLoaded; });
    hand.WaitUntilEntered();
    EXPECT_TRUE(GameLocalization::IsLocaleRU());
    GameLocalization::DEBUG_LOCALE_KEY.clear();
    hand.Kill();
    hand.Start();
    EXPECT_EQ(Game::User->Level(), 27);
}

TEST(EditorMoment, LeavesNoFilesAmongTheLevels) {
    Moment::Start("Tools/Editor");
    Hand::Tap("Top/Save");
    EXPECT_EQ(Hand::TextOf("Report"), "Saved as " + Folders::Persistent() + "/24.json");
    PlayerMoment::End();
    BuildSettings::Instance().serverType = ServerTypeEnum::Release;
}

class EditorStory : public ToolStory {
protected:
    void Open(const BoardText& text) { editor = LevelEditor::Open(LevelByFile{text.MakeLevel(), file}); }
    EditorCellView& Cell(int x, int y) const {
        return static_cast<EditorCellView&>(*editor->PlayFieldEditor->Grid()->GetCell({x, y}));
    }
    Vector2 ShareOf(int x, int y) const { return Camera::Main().WorldToView(Cell(x, y).Owner()->Position()); }
    std::string Cells() const { return WriteJson(editor->Level().Grid[0].Grid); }

    std::string file = Folders::Persistent() + "/77.json";
    Ref<LevelEditor> editor;
};

TEST_F(EditorStory, PaintsTriesAndSavesALevel) {
    file = Folders::Persistent() + "/7777.json";
    editor = LevelEditor::Open(file);
    Hand::Tap("Palette/EGG");
    Hand::Swipe(ShareOf(2, 0), ShareOf(6, 0), 0.5);
    EXPECT_EQ(editor->Level().ChipsCount(EGG), 5);
    EXPECT_THAT(Hand::TextOf("Report"), HasSubstr("В целях должна быть Яйцо"));
    Hand::Type("Goals", "egg five");
    Hand::Tap("Top/Save");
    EXPECT_THAT(Hand::TextOf("Report"), HasSubstr("Goals are kinds and counts"));
    EXPECT_FALSE(Files::Exists(file));
    Hand::Type("Goals", "egg 5");
    Hand::Type("Moves", "0");
    Hand::Tap("Palette/RED");
    EXPECT_THAT(Hand::TextOf("Report"), HasSubstr("Moves are a number"));
    Hand::Type("Moves", "25");
    Hand::Tap("Palette/RED");
    EXPECT_EQ(Hand::TextOf("Report"), "Nothing is wrong with it.");
    Hand::Tap("Top/Bot");
    Hand::WaitUntil("the bot", [] { return Hand::SeesText("of 20 games") && !Game::Locker->IsLocked; }, 120);

    Hand::Tap("Top/Try");
    Hand::FollowLesson();
    Hand::Back();
    Hand::WaitFor<LeaveLevelWindow>();
    EXPECT_FALSE(Hand::SeesText("lose a life"));
    Hand::Back();
    Hand::WinLevel();
    Hand::Tap("Top/Save");
    const auto saved = LevelByFile::Load(file).LevelData;
    EXPECT_EQ(saved->Id, 7777);
    EXPECT_EQ(saved->ChipsCount(EGG), 5) << "play uses up a copy";
    EXPECT_EQ(WriteJson(saved->Goals), "[[23,5]]");
}

TEST_F(EditorStory, KeepsWhatIsNotYetSavedOrUnderstood) {
    file = Folders::Persistent() + "/90.json"; // three sections
    editor = LevelEditor::Open(file);
    Hand::Type("Goals", "egg five");
    Hand::Tap("Top/SectionDown");
    EXPECT_EQ(editor->Section(), 2);
    EXPECT_EQ(Hand::TextOf("Top/Goals"), "egg five");

    hand.LeaveFor(ThrowAwayDevice::Hours(12));
    Hand::Wait(10);
    EXPECT_FALSE(Console::Run("lang ru"));
    Expect("The language can't change");
    EXPECT_EQ(Hand::TextOf("Top/Goals"), "egg five");

    EXPECT_TRUE(editor->SetMoves("77"));
    hand.Quit();
    EXPECT_EQ(LevelByFile::Load(file + ".unsaved").LevelData->Move, 77);
}

TEST_F(EditorStory, EveryKindComesBackAsItWasPainted) {
    for (const EditorBrush& brush : EditorBrush::All()) {
        if (brush.Kind == UNDEFINED) continue;
        Open({.rows = {"####", "####", "####", "####"}});
        Cell(0, 0).ApplyCellData(brush.Data);
        const std::string painted = Cells();
        editor->Save();
        editor->Close();

        editor = LevelEditor::Open(file);
        EXPECT_EQ(Cells(), painted) << brush.Name;
        EXPECT_TRUE(Cell(0, 0).CreateData()->HasChipType(brush.Kind)) << brush.Name;
        const ChipBaseView* chip = Cell(0, 0).GetChipOfType(brush.Kind);
        if (!chip) chip = Cell(0, 0).GetChipOfType(COOKIE_COLORED); // all five colours of them
        ASSERT_TRUE(chip) << brush.Name;
        chip->ForAllCellsInside(
            [&](const CellView& cell) { EXPECT_FALSE(cell.IsEmpty()) << brush.Name << " lies over a hole"; });
        editor->Close();
    }
}

TEST_F(EditorStory, ALevelOfTheGameIsSavedAsItIs) {
    for (const int id : {1, 45, 50, 54, 90}) { // waiting rows, cashboxes, scrolling, a clock, sections
        file = Folders::Persistent() + "/" + std::to_string(id) + ".json";
        editor = LevelEditor::Open(file);
        editor->EditorLoadLevel(0);
        editor->Save();
        editor->Close();
        EXPECT_EQ(WriteJson(*LevelByFile::Load(file).LevelData), WriteJson(*Game::Static->Levels->Get(id)))
            << id;
    }
}

TEST_F(EditorStory, BrushesTakeThePlaceOfWhatTheyTouch) {
    Open({.rows = {"..", ".."}});
    const auto chip = [](ChipType kind, int state = 0) { return EditorBrush::Of(kind, state, 0).Data; };
    const struct {
        Vector2Int cell;
        CellDataPtr brush;
        const char* cells;
    } steps[] = {
        {{1, 1}, chip(RED), "[[[],[]],[[],[3]]]"},
        {{1, 1}, std::make_shared<CellData>(CellData{0, 0, 1}), "[[[],[]],[[],[3,0,1]]]"},
        {{1, 0}, chip(OVEN, 5), "[[[],[]],[[],[3,0,1]]]"},
        {{0, 0}, chip(OVEN, 5), "[[[30,5],[]],[[],[0,0,1]]]"},
        {{0, 1}, chip(PLATE), "[[[],[62,0,0,61]],[[],[0,0,1]]]"},
        {{0, 1}, EditorCellView::REMOVE_CHIP, "[[[],[0,0,0,61]],[[],[0,0,1]]]"},
        {{0, 1}, chip(HONEY_TOP), "[[[],[0,0,0,72,0,0,73]],[[],[0,0,1]]]"},
        {{0, 1}, EditorCellView::REMOVE_TOP_CHIP, "[[[],[0,0,0,72]],[[],[0,0,1]]]"},
        {{0, 0}, chip(OVEN, 5), "[[[30,5],[0,0,0,72]],[[],[0,0,1]]]"},
        {{1, 1}, EditorCellView::NULL_CELL, "[[[],[0,0,0,72]],[[],null]]"},
    };
    for (const auto& [cell, brush, cells] : steps) {
        Cell(cell.x, cell.y).ApplyCellData(brush);
        EXPECT_EQ(Cells(), cells);
    }
}

TEST_F(EditorStory, ChipsAboveTheBoardMakeNoMatch) {
    Open({.rows = {"RBB", "RBB", "YYY"}, .incoming = {"RGG"}});
    std::string marks;
    for (int y = 3; y >= 0; --y)
        for (int x = 0; x < 3; ++x)
            marks += EditorCombinationFinder::CheckSomeCombination(&Cell(x, y)) ? '!' : '.';
    EXPECT_EQ(marks, "..."
                     "..."
                     ".!."
                     "!!!");
}

TEST_F(EditorStory, AFileThatIsNoLevelIsNamed) {
    for (const char* text : {"{\"g\":[[", "null", "{}", "[1]"}) {
        Files::WriteBytes(file, text);
        EXPECT_THAT([&] { LevelByFile::Load(file); },
                    testing::ThrowsMessage<FileError>(HasSubstr("77.json is no level: ")))
            << text;
    }
}
