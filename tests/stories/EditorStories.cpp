// What the makers of levels do with the editor.

#include "config/StaticData.h"
#include "config/levels/LevelsData.h"
#include "core/BuildSettings.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "devtools/editor/EditorCellView.h"
#include "devtools/editor/EditorPlayfieldView.h"
#include "devtools/editor/LevelEditor.h"
#include "devtools/levels/LevelSlips.h"
#include "devtools/levels/LevelSources.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Records.h"
#include "engine/device/Console.h"
#include "engine/draw/Camera.h"
#include "engine/time/Engine.h"
#include "engine/ui/Moment.h"
#include "gameplay/board/BoardText.h"
#include "gameplay/bot/GameBot.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/level/GameStats.h"
#include "stories/StoryTest.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/windows/level/lose/LeaveLevelWindow.h"

#include <chrono>
#include <filesystem>

using enum ChipType;
using testing::HasSubstr;

TEST(EditorMoment, LeavesNoFilesAmongTheLevels) {
    // A moment brings its own game, so this story does without the fixture below.
    Moment::Start("Tools/Editor");
    Hand::Tap("Top/Save");
    EXPECT_EQ(Hand::TextOf("Report"), "Saved as " + Folders::Persistent() + "/24.json");
    PlayerMoment::End();
    // No fixture puts the server type back here. The check above is an EXPECT, so this line is
    // reached even when it fails.
    BuildSettings::Instance().serverType = ServerTypeEnum::Release;
}

// Each story edits in a folder of its own on the device, and the editor writes to the path in
// file. Stories that pack levels or work with drawings move file into the levels folder; the
// others leave it outside.
class EditorStory : public StoryTest {
protected:
    EditorStory() {
        hand.StartAt(12);
        Hand::ReachMenu();
        Files::MakeFolder(levels);
        LevelSources::SetFolder(levels);
    }
    ~EditorStory() override {
        // Folder and server type are static and outlive the story; the next one would otherwise
        // look for levels in this one's folder.
        LevelSources::SetFolder(usualLevels);
        BuildSettings::Instance().serverType = ServerTypeEnum::Release;
    }
    // The level comes from the text and only the path from file, so nothing has to exist on the
    // disk before the first save.
    void Open(const BoardText& text) { editor = LevelEditor::Open(LevelByFile{text.MakeLevel(), file}); }
    // Asks the editor that is open now, so it stays right after a reopening. A reference kept from
    // before a Close does not.
    EditorCellView& Cell(int x, int y) const {
        return static_cast<EditorCellView&>(*editor->PlayFieldEditor->Grid()->GetCell({x, y}));
    }
    // Hand touches by shares of the view, not by cells, so the position goes through the camera.
    // Work it out just before the touch.
    Vector2 ShareOf(int x, int y) const { return Camera::Main().WorldToView(Cell(x, y).Owner()->Position()); }
    // Only the first section. The outer list runs over x and the inner one over y, so cell (0, 1)
    // is the second entry of the first list.
    std::string Cells() const { return WriteJson(editor->Level().Grid[0].Grid); }

    void Paint(const std::string& brush, int x, int y) const {
        Hand::Tap("Palette/" + brush);
        Hand::TapAt(ShareOf(x, y));
    }
    static std::string Report() { return Hand::TextOf("Report"); }
    static std::string Packed() { return Folders::Persistent() + "/packed"; }
    /// What the packing tool says of the levels in this device's folder.
    std::string Pack() const {
        Files::MakeFolder(Packed());
        Files::WriteBytes(Packed() + "/levels_split.json", "");
        const std::string tools = std::filesystem::path(Folders::Packaged()).parent_path() / "tools";
        // The tool's own paths are replaced after the import, so it reads this story's folder and
        // leaves the game's pack alone. The shell quotes the script with double quotes, so inside
        // it only single ones may be used.
        const std::string script = "import pathlib, make_levels as tool; tool.SOURCES = pathlib.Path('" +
                                   levels + "'); tool.OUTPUT = pathlib.Path('" + Packed() +
                                   "/levels_split.json'); tool.main()";
        // Python's -B keeps compiled files out of the tools folder. Errors go into the same file
        // as the output, so the text that is returned holds both.
        const std::string command =
            "cd '" + tools + "' && python3 -B -c \"" + script + "\" > '" + Packed() + "/told' 2>&1";
        EXPECT_EQ(std::system(command.c_str()), 0);
        return Files::ReadText(Packed() + "/told");
    }

    // Read while the members are built, before the constructor's body sets the new folder; that is
    // why the destructor can put the old one back.
    const std::string usualLevels = LevelSources::Folder(), levels = Folders::Persistent() + "/levels";
    // The number in the name becomes the level's Id. Where no such file exists, the editor begins
    // with the game's own level of that number.
    std::string file = Folders::Persistent() + "/77.json";
    Ref<LevelEditor> editor;
};

TEST_F(EditorStory, PaintsTriesAndSavesALevel) {
    file = Folders::Persistent() + "/7777.json";
    editor = LevelEditor::Open(file);
    Hand::Tap("Palette/EGG");
    // From x = 2 to x = 6 are five cells, both ends included, hence the five eggs.
    Hand::Swipe(ShareOf(2, 0), ShareOf(6, 0), 0.5);
    EXPECT_EQ(editor->Level().ChipsCount(EGG), 5);
    EXPECT_THAT(Hand::TextOf("Report"), HasSubstr("В целях должна быть Яйцо"));
    // A count in words is not understood, and a level with goals that can't be read is not written
    // at all: the save leaves no file.
    Hand::Type("Goals", "egg five");
    Hand::Tap("Top/Save");
    EXPECT_THAT(Hand::TextOf("Report"), HasSubstr("Goals are kinds and counts"));
    EXPECT_FALSE(Files::Exists(file));
    Hand::Type("Goals", "egg 5");
    Hand::Type("Moves", "0");
    // The tap on a brush takes the hand off the input, and the report then speaks of what was
    // typed. Zero moves are refused like a word would be.
    Hand::Tap("Palette/RED");
    EXPECT_THAT(Hand::TextOf("Report"), HasSubstr("Moves are a number"));
    Hand::Type("Moves", "25");
    Hand::Tap("Palette/RED");
    EXPECT_EQ(Hand::TextOf("Report"), "Nothing is wrong with it.");
    Hand::Tap("Top/Bot");
    // The result alone is not enough: while the game is locked, the next tap on Try would find no
    // answer.
    Hand::WaitUntil("the bot", [] { return Hand::SeesText("of 20 games") && !Game::Locker->IsLocked; }, 120);

    Hand::Tap("Top/Try");
    Hand::FollowLesson();
    // The first Back asks whether to leave, the second one closes the question, and the level can
    // still be won. A try costs no life, so the question may not threaten with one.
    Hand::Back();
    Hand::WaitFor<LeaveLevelWindow>();
    EXPECT_FALSE(Hand::SeesText("lose a life"));
    Hand::Back();
    Hand::WinLevel();
    Hand::Tap("Top/Save");
    const auto saved = LevelByFile::Load(file).LevelData;
    EXPECT_EQ(saved->Id, 7777);
    EXPECT_EQ(saved->ChipsCount(EGG), 5) << "play uses up a copy";
    // A goal is written as its kind and its count, so the typed 5 stands second.
    EXPECT_EQ(WriteJson(saved->Goals), "[[23,5]]");
}

TEST_F(EditorStory, KeepsWhatIsNotYetSavedOrUnderstood) {
    file = Folders::Persistent() + "/90.json"; // three sections
    editor = LevelEditor::Open(file);
    Hand::Type("Goals", "egg five");
    // The goals can't be read at this point, so the change of section has to carry the text along
    // as it was typed.
    Hand::Tap("Top/SectionDown");
    EXPECT_EQ(editor->Section(), 2);
    EXPECT_EQ(Hand::TextOf("Top/Goals"), "egg five");

    // Neither half a day away nor an attempt to change the language may cost the typed text. The
    // language is refused while the editor is at work.
    hand.LeaveFor(ThrowAwayDevice::Hours(12));
    Hand::Wait(10);
    EXPECT_FALSE(Console::Run("lang ru"));
    Expect("The language can't change");
    EXPECT_EQ(Hand::TextOf("Top/Goals"), "egg five");

    EXPECT_TRUE(editor->SetMoves("77"));
    hand.Quit();
    // Quitting writes the work beside the file under the ending .unsaved and not into the file
    // itself.
    EXPECT_EQ(LevelByFile::Load(file + ".unsaved").LevelData->Move, 77);
}

TEST_F(EditorStory, EveryKindComesBackAsItWasPainted) {
    for (const EditorBrush& brush : EditorBrush::All()) {
        // Brushes such as those that cut or remove carry no kind that could be looked for
        // afterwards.
        if (brush.Kind == UNDEFINED) continue;
        // A new board for each brush, with room for chips larger than one cell: painted at (0, 0),
        // they reach to the right and upwards.
        Open({.rows = {"####", "####", "####", "####"}});
        Cell(0, 0).ApplyCellData(brush.Data);
        const std::string painted = Cells();
        editor->Save();
        editor->Close();

        editor = LevelEditor::Open(file);
        // The text shows that the data came back, the checks below that a chip was also built from
        // it.
        EXPECT_EQ(Cells(), painted) << brush.Name;
        EXPECT_TRUE(Cell(0, 0).CreateData()->HasChipType(brush.Kind)) << brush.Name;
        const ChipBaseView* chip = Cell(0, 0).GetChipOfType(brush.Kind);
        if (!chip) chip = Cell(0, 0).GetChipOfType(COOKIE_COLORED); // all five colours of them
        ASSERT_TRUE(chip) << brush.Name;
        // A large chip covers several cells, and none of them may be a hole.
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
        // Whole levels are compared as text, so a field that the editor drops, adds or rewrites
        // shows up, whichever it is.
        EXPECT_EQ(WriteJson(*LevelByFile::Load(file).LevelData), WriteJson(*Game::Static->Levels->Get(id)))
            << id;
    }
}

TEST_F(EditorStory, BrushesTakeThePlaceOfWhatTheyTouch) {
    Open({.rows = {"..", ".."}});
    const auto chip = [](ChipType kind, int state = 0) { return EditorBrush::Of(kind, state, 0).Data; };
    // The steps share one board, and each string is the board after its step, so their order
    // matters. The oven covers two by two cells: at (1, 0) it lacks room and nothing changes; at
    // (0, 0) it fits and takes the red chip at (1, 1) away, though not that cell's third value.
    // Painting a plate on (0, 1) then removes the whole oven.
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
        {{1, 1}, std::make_shared<CellData>(), "[[[],[0,0,0,72]],[[],[0,0,1]]]"},
        {{0, 1}, EditorCellView::NULL_CELL, "[[[],null],[[],[0,0,1]]]"},
        {{0, 1}, std::make_shared<CellData>(), "[[[],[]],[[],[0,0,1]]]"},
    };
    // Holes are the last steps. Filled again, (1, 1) gets its [0,0,1] back, while (0, 1), which
    // held [0,0,0,72], comes back as []. Zeros at the end of a cell are not written.
    for (const auto& [cell, brush, cells] : steps) {
        Cell(cell.x, cell.y).ApplyCellData(brush);
        EXPECT_EQ(Cells(), cells);
    }
}

TEST_F(EditorStory, ChipsAboveTheBoardMakeNoMatch) {
    Open({.rows = {"RBB", "RBB", "YYY"}, .incoming = {"RGG"}});
    std::string marks;
    // From the top row down, so that the marks lie like the board on the page. The first line, y =
    // 3, is the incoming row. With it the left column has three reds, but only two lie on the
    // board, so they get no mark. The blue square is marked at its lower left cell alone, the
    // yellow row at all three.
    for (int y = 3; y >= 0; --y)
        for (int x = 0; x < 3; ++x)
            marks += EditorCombinationFinder::CheckSomeCombination(&Cell(x, y)) ? '!' : '.';
    EXPECT_EQ(marks, "..."
                     "..."
                     ".!."
                     "!!!");
}

TEST_F(EditorStory, AFileThatIsNoLevelIsNamed) {
    // Text that breaks off, a null, an object without any fields and a list: the last three are
    // sound JSON and still no level. The message has to name the file in each case.
    for (const char* text : {"{\"g\":[[", "null", "{}", "[1]"}) {
        Files::WriteBytes(file, text);
        EXPECT_THAT([&] { LevelByFile::Load(file); },
                    testing::ThrowsMessage<FileError>(HasSubstr("77.json is no level: ")))
            << text;
    }
}

TEST_F(EditorStory, SlipsOfTheHandAreMendedOrToldAndTheLevelIsPackedAndWon) {
    // Inside the levels folder, because Pack reads nothing else.
    file = levels + "/9991.json";
    editor = LevelEditor::Open(file);
    const std::string before = Cells();
    // Row 8 is the top of column 3, so a hole there cuts off the way in for new chips, and the
    // report names 3:7, the next cell down.
    Paint("Hole", 3, 8);
    EXPECT_THAT(Report(), HasSubstr("No new chips come into the columns below 3:7"));
    Paint("Cell", 3, 8);
    EXPECT_EQ(Cells(), before);
    EXPECT_EQ(Report(), "Nothing is wrong with it.");
    Paint("Hole", 3, 8);
    // A chip painted on a hole brings the cell back by itself, without the Cell brush before it.
    Paint("RED", 3, 8);
    EXPECT_TRUE(Cell(3, 8).IsFill());

    Hand::Tap("Palette/PLATE_SHELF");
    Hand::Type("State", "1");
    // Shelves first and plates on them, at x = 2, 3 and 4. These three plates are what the goal
    // "plate 3" further down counts on.
    Hand::Swipe(ShareOf(2, 2), ShareOf(4, 2), 0.3);
    Hand::Tap("Palette/PLATE");
    Hand::Swipe(ShareOf(2, 2), ShareOf(4, 2), 0.3);
    const std::string plates = Cells();
    Paint("Hole", 3, 2);
    Paint("PLATE", 3, 2);
    EXPECT_EQ(Cells(), plates) << "it stands on its old shelf";
    // Now the shelf goes and the plate stays, which is a slip and no refusal: the stroke is done
    // and the report tells of it. Painting the plate once more gives it a shelf again.
    Paint("Remove what lies below", 3, 2);
    EXPECT_THAT(Report(), HasSubstr("PLATE at 3:2 lacks its PLATE_SHELF"));
    Paint("PLATE", 3, 2);

    // Unlike the strokes before, this one and the next are refused. The comparison with plates
    // after them shows that neither left a trace.
    Paint("OVEN", 8, 0);
    EXPECT_THAT(Report(), HasSubstr("OVEN has no room here"));
    Hand::Tap("Palette/COOKIE");
    Hand::Type("State", "x9");
    Hand::TapAt(ShareOf(0, 0));
    EXPECT_THAT(Report(), HasSubstr("State and Param are whole numbers"));
    EXPECT_EQ(Cells(), plates);

    Hand::Type("Goals", "");
    Hand::Tap("Palette/RED");
    EXPECT_THAT(Report(), HasSubstr("There is no goal"));
    Hand::Type("Goals", "plate 3, red 9, red 12");
    Hand::Tap("Palette/RED");
    EXPECT_THAT(Report(), HasSubstr("RED is twice among the goals"));
    // A goal named twice can still be read, so the level is saved and the warning stays beside the
    // message. Goals that can't be read stop the save instead.
    Hand::Tap("Top/Save");
    EXPECT_THAT(Report(), testing::AllOf(HasSubstr("Saved as"), HasSubstr("RED is twice")));
    Hand::Type("Goals", "plate 3, red 9");
    Hand::Tap("Palette/RED");
    EXPECT_EQ(Report(), "Nothing is wrong with it.");
    Hand::Tap("Top/Save");

    EXPECT_EQ(Pack(), "1 levels");
    // The pack is read with the game's own reader, so the check covers what the tool writes and
    // what the game makes of it.
    LevelsData packed(LevelsData::ReadLines(Files::ReadText(Packed() + "/levels_split.json")));
    const Keep<LevelData> level = packed.Get(9991);
    ASSERT_TRUE(level);
    EXPECT_EQ(WriteJson(level->Grid[0].Grid), plates);
    const auto games = GameBot::Play(level, 10, LevelStart());
    Hand::WaitUntil("the bot", [&] { return !games.IsPending(); }, 1000);
    // One win in ten games is enough; it proves that the level can be won, not how hard it is.
    EXPECT_GT(games.Get().GetWinRate(), 0);
}

TEST_F(EditorStory, ADrawingIsPaintedAsItIsNowAndNeverReplacedInSilence) {
    const std::string drawing = levels + "/41.txt";
    file = levels + "/41.json";
    Files::WriteBytes(drawing, "moves 33\ncolours red blue\nboard\ngoal red 9\n    ....\n    ....\n");
    // There is no 41.json yet, so the drawing beside it is opened, ahead of the game's level of
    // that number.
    editor = LevelEditor::Open(file);
    EXPECT_EQ(editor->Level().Move, 33) << "the packed one is older";
    EXPECT_EQ(Report(), "Nothing is wrong with it.");
    // From here on both files exist. The JSON counts, and the packing tool has to say that the
    // drawing is left out.
    Hand::Tap("Top/Save");
    EXPECT_THAT(Report(), HasSubstr("in place of the drawing " + drawing));
    EXPECT_THAT(Pack(), HasSubstr("41.json is packed, 41.txt is not"));
    editor->Close();

    // The time is set by hand, since two files written in quick succession could hardly be told
    // apart by their times.
    std::filesystem::last_write_time(drawing, std::filesystem::last_write_time(file) + std::chrono::hours(1));
    editor = LevelEditor::Open(file);
    EXPECT_THAT(Report(), HasSubstr("41.txt has changed since"));
    editor->Close();
    // Without the JSON the drawing is read again, and a mistake in it is reported with its file
    // and line.
    Files::Delete(file);
    Files::WriteBytes(drawing, "moves many");
    EXPECT_THAT([&] { LevelEditor::Open(file); },
                testing::ThrowsMessage<FileError>(HasSubstr("41.txt:1: moves many")));
}

TEST_F(EditorStory, UnsavedWorkWaitsUntilItIsTakenUp) {
    const auto open = [&] { editor = LevelEditor::Open(file); };
    // The game ends together with its editor, so a new one has to be opened before anything else
    // is asked of it.
    const auto quitAndOpen = [&] {
        hand.Quit();
        hand.Start();
        open();
    };
    open();
    EXPECT_FALSE(Hand::Sees("TakeUp"));
    for (const int moves : {44, 55}) { // the second one doesn't replace the first
        EXPECT_TRUE(editor->SetMoves(std::to_string(moves)));
        quitAndOpen();
        // The file still has its 21 moves: unsaved work is offered, never taken up unasked.
        EXPECT_EQ(editor->Level().Move, 21);
    }
    // The latest work is offered first. Saving the 55 uses that one up, so the next opening offers
    // the 44, and after that nothing is left.
    for (const char* moves : {"55", "44"}) {
        Hand::Tap("TakeUp");
        EXPECT_EQ(Hand::TextOf("Top/Moves"), moves);
        Hand::Tap("Top/Save");
        editor->Close();
        open();
    }
    EXPECT_FALSE(Hand::Sees("TakeUp"));
}

TEST_F(EditorStory, AQuickStrokeLeavesNoCellOut) {
    file = levels + "/9995.json";
    editor = LevelEditor::Open(file);
    Hand::Tap("Palette/Hole");
    // In 0.03 seconds the finger is seen at few places, far fewer than the seven cells from x = 0
    // to x = 6. The editor has to fill in those between.
    Hand::Swipe(ShareOf(0, 1), ShareOf(6, 1), 0.03);
    for (int x = 0; x <= 6; ++x) EXPECT_TRUE(Cell(x, 1).IsEmpty()) << x;
}

/// A crash asks nobody, and some folders take nothing.
TEST_F(EditorStory, WorkIsKeptBeforeItIsSavedWhereverThereIsRoom) {
    file = levels + "/9995.json";
    const auto open = [&] { editor = LevelEditor::Open(file); };
    open();
    EXPECT_TRUE(editor->SetMoves("44"));
    // Nobody quits or saves here: a few seconds after the change the copy is written on its own,
    // and the save then removes it.
    Hand::Wait(3);
    EXPECT_EQ(LevelByFile::Load(file + ".unsaved").LevelData->Move, 44);
    Hand::Tap("Top/Save");
    EXPECT_FALSE(Files::Exists(file + ".unsaved"));

    // Everything under the levels folder is refused, the .unsaved file beside the level too, so
    // the work has to find a place elsewhere.
    Files::PretendRefusal(
        [&](const std::string& path, bool) { return path.starts_with(levels) ? EACCES : 0; });
    Hand::Type("Moves", "55");
    Hand::Tap("Top/Save");
    // The pretence ends before the ASSERT below, which may leave the story early.
    Files::PretendRefusal(nullptr);
    const std::string told = editor->Report, before = "It is kept in ";
    ASSERT_THAT(told, HasSubstr(before));
    // The path is all that follows the words, so it has to stand at the end of the report.
    const std::string kept = told.substr(told.find(before) + before.size());
    EXPECT_EQ(LevelByFile::Load(kept).LevelData->Move, 55);
    // The folder takes files again, and a successful save clears the copy away, wherever it was
    // kept.
    Hand::Tap("Top/Save");
    EXPECT_FALSE(Files::Exists(kept));
}

TEST_F(EditorStory, WhatSomebodyElseHasSavedIsNotReplacedInSilence) {
    editor = LevelEditor::Open(file);
    Hand::Tap("Top/Save");
    // One second more on the file is enough to look like a save by another hand; its contents are
    // still the same.
    std::filesystem::last_write_time(file, std::filesystem::last_write_time(file) + std::chrono::seconds(1));
    Hand::Type("Moves", "44");
    Hand::Tap("Top/Save");
    EXPECT_THAT(Report(), HasSubstr("has been changed by somebody else"));
    EXPECT_NE(LevelByFile::Load(file).LevelData->Move, 44);
    // The first save only warns and leaves the file as it is. The second one, made after the
    // warning, replaces it.
    Hand::Tap("Top/Save");
    EXPECT_EQ(LevelByFile::Load(file).LevelData->Move, 44);
}

TEST_F(EditorStory, TheBotTellsWhyALevelCantBeWon) {
    // Two ways to be lost: a board of two cells on which no swap can match anything, and a goal of
    // cookies on a board that has none, so all five are lacking at the end.
    const struct {
        BoardText::Rows rows, incoming;
        const char *goals, *reason;
    } levels[] = {{{"RB"}, {".."}, "red 5", "no move to make"},
                  {{".....", ".....", "....."}, {"....."}, "cookie 5", "lacked 5 COOKIE"}};
    for (const auto& [rows, incoming, goals, reason] : levels) {
        Open({.rows = rows, .incoming = incoming});
        Hand::Type("Goals", goals);
        editor->Level().Groups = Game::Static->Levels->Get(1)->Groups;
        Hand::Tap("Top/Bot");
        Hand::WaitUntil("the bot", [] { return !Game::Locker->IsLocked; }, 120);
        EXPECT_THAT(Report(), testing::AllOf(HasSubstr("won 0 of 20 games"), HasSubstr(reason)));
        EXPECT_FALSE(editor->IsReportGood());
        editor->Close();
    }
}

TEST_F(EditorStory, ButtonsLookLockedWhileTheBotPlays) {
    editor = LevelEditor::Open(file);
    const auto* save = Hand::FindAll("Top/Save").at(0)->Get<BasicButton>();
    Hand::Tap("Top/Bot");
    // Checked right after the tap, without waiting, since the lock must show from the start. The
    // button is the same one before, during and after the play.
    EXPECT_TRUE(save->Locked());
    Hand::WaitUntil("the bot", [] { return !Game::Locker->IsLocked; }, 120);
    EXPECT_FALSE(save->Locked());
    Hand::Tap("Top/Save");
    EXPECT_THAT(Report(), HasSubstr("Saved as"));
}

TEST_F(EditorStory, NoLevelOfTheGameHasSlips) {
    // Ends at the first number without a level, so the levels have to be numbered from 1 without a
    // gap.
    for (int id = 1; const auto level = Game::Static->Levels->Get(id); ++id)
        EXPECT_THAT(LevelSlips::Find(*level), testing::IsEmpty()) << "level " << id;
}
