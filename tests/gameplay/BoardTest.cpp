#include "gameplay/BoardTest.h"

#include "engine/data/Folders.h"
#include "gameplay/chips/ChipBaseView.h"

namespace {
constexpr std::pair<char, ChipType> letters[] = {
    {'B', ChipType::BLUE},          {'G', ChipType::GREEN}, {'R', ChipType::RED},
    {'Y', ChipType::YELLOW},        {'P', ChipType::PINK},  {'-', ChipType::HORIZONTAL_BOMB},
    {'|', ChipType::VERTICAL_BOMB}, {'*', ChipType::TNT},   {'@', ChipType::LIGHTBALL},
    {'+', ChipType::PROPELLER},
};
constexpr int MaxFrames = 60 * 60;
constexpr int RestFrames = 40; ///< a level looks twice a second whether its board rests
} // namespace

BoardTest::BoardTest() {
    Folders::SetAssets(SOURCE_FOLDER "/assets"); // the clips of chips say how long things take
}

ChipType BoardTest::KindOf(char letter) {
    for (const auto& [known, type] : letters)
        if (known == letter) return type;
    return ChipType::UNDEFINED;
}

Keep<LevelData> BoardTest::MakeLevel(const BoardText& text) {
    auto level = Make<LevelData>();
    level->Id = 1;
    level->Move = text.moves;
    level->Goals = text.goals;
    LevelGridSmart section;
    section.Width = static_cast<int>(text.rows.front().size());
    section.Height = static_cast<int>(text.rows.size());
    section.HeightWithPredefined = section.Height + static_cast<int>(text.incoming.size());
    section.Grid.resize(text.rows.front().size());
    for (std::size_t x = 0; x < section.Grid.size(); ++x) {
        bool isTop = !text.incoming.empty();
        for (const std::string& row : text.rows) {
            CellDataPtr cell;
            if (row[x] != '#') {
                cell = std::make_shared<CellData>(CellData{static_cast<int>(KindOf(row[x])), 0, isTop});
                isTop = false;
            }
            section.Grid[x].insert(section.Grid[x].begin(), cell);
        }
        for (auto row = text.incoming.rbegin(); row != text.incoming.rend(); ++row)
            section.Grid[x].push_back(
                std::make_shared<CellData>(CellData{static_cast<int>(KindOf((*row)[x]))}));
    }
    level->Grid = {section};
    level->ParseGridListToRaw();
    return level;
}

PlayfieldView& BoardTest::Play(Keep<LevelData> level, const LevelStart& start) {
    if (board) board->Owner()->DestroyNow();
    board = Object::New("Board")->Add<PlayfieldView>();
    board->StartGame(Make<GameStats>(std::move(level), start));
    return *board;
}

void BoardTest::Settle() {
    if (GamePlayConst::IsForceAnimation()) GameBot(board).Tick();
    int restingFrames = 0;
    for (int frames = 0; restingFrames < RestFrames; ++frames) {
        Engine::Frame();
        restingFrames = board->IsAllActionsComplete() ? restingFrames + 1 : 0;
        if (frames < MaxFrames) continue;
        ADD_FAILURE() << "The board never rests. " << board->DescribeRunningActions();
        return;
    }
}

bool BoardTest::Swap(Vector2Int from, Vector2Int to) {
    const Promise<> swap = board->PlayerSwap(Grid().GetCell(from), Grid().GetCell(to));
    Settle();
    return swap.IsResolved();
}

void BoardTest::Tap(Vector2Int cell) {
    board->PlayerTap(Grid().GetCell(cell));
    Settle();
}

Rows BoardTest::Text() const {
    Rows rows;
    for (int y = Grid().Height() - 1; y >= 0; --y) {
        std::string& row = rows.emplace_back();
        for (int x = 0; x < Grid().Width(); ++x) {
            const CellView& cell = *Grid().GetCell({x, y});
            char letter = cell.IsEmpty() ? '#' : '.';
            if (const ChipBaseView* chip = cell.Chip()) {
                letter = '?';
                for (const auto& [known, type] : letters)
                    if (type == chip->Type()) letter = known;
            }
            row += letter;
        }
    }
    return rows;
}
