/*
 * Measures how many strokes of a simulated finger do on the board what they were meant to do.
 * Touches sets the screen and hands one stroke method to Player::Percent, which repeats it until
 * 2000 strokes have been judged. A stroke picks a random cell, gets a way in pixels from the
 * finger, drops it if it doesn't show the intention clearly, and plays it otherwise. Meanwhile an
 * event of the board fills _deeds, which are then compared with what was meant. Cells and pixels
 * are looked up through Game::PlayField, so a board has to be laid first.
 */
#include "Budget.h"
#include "core/ChipTypeUtils.h"
#include "core/Game.h"
#include "devtools/hand/Finger.h"
#include "devtools/moments/LevelMoment.h"
#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/time/Engine.h"
#include "gameplay/board/BoardText.h"
#include "gameplay/board/GridView.h"
#include "gameplay/board/SwapController.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/level/PlayfieldView.h"
#include "ui/FrameWatch.h"

namespace {
constexpr int Strokes = 2000;
constexpr Vector2Int UsualScreen{450, 800};
constexpr int StrokesOnABoard = 40; ///< then it is laid anew, or there would be no bombs left to tap

/// A plain board with a bomb of each kind, and new chips from above. Its height is even: on most screens the
/// border between its halves lies exactly on a pixel.
Keep<LevelData> Board() {
    const Keep<LevelData> level = BoardText{.rows = {"BGRYPBGRY", "PBGRYPBGR", "YP-GRYP|G", "RYPBGRYPB",
                                                     "GRYP*RYPB", "BGRYPBGRY", "PB@RYPB+R", "RYPBGRYPB"},
                                            .incoming = {"BGRYPBGRY"},
                                            .goals = {{static_cast<int>(ChipType::BLUE), 1'000'000}},
                                            .moves = 1'000'000}
                                      .MakeLevel();
    LevelChipGroup colours;
    colours.Chips.assign(ChipTypeUtils::ColorChips.begin(), ChipTypeUtils::ColorChips.end());
    colours.Probability = 100;
    colours.SetCanFall(true);
    level->Groups = {colours};
    return level;
}

/// What the player has done since the last stroke: pairs of cells, and single ones for bombs.
using Deeds = std::vector<std::pair<const CellView*, const CellView*>>;

class Player {
public:
    explicit Player(int framesAPicture)
        : _framesAPicture(framesAPicture) {}

    /// A share of all that the finger has done.
    double Percent(int& unmeant, void (Player::*stroke)()) {
        // Dropped strokes raise neither count, so `i` may run far beyond 2000. It lays a board at
        // 0, before the first stroke, and then at 40, 80 and so on.
        for (int i = 0; _meant + _missed < Strokes; ++i) {
            if (i % StrokesOnABoard == 0) LayBoard();
            (this->*stroke)();
        }
        unmeant = _unmeant;
        // A stroke adds at most one to _meant or _missed, so their sum ends at exactly 2000. If
        // 1960 were meant, this gives 98.
        return 100.0 * _meant / Strokes;
    }

    /// Towards a neighbour that it reaches before any other cell.
    void Swipe() {
        const CellView* from = AnyCell();
        const Vector2Int towards = _finger.dice.OneOf<Vector2Int>({{1, 0}, {-1, 0}, {0, 1}, {0, -1}});
        const CellView* to = Grid().GetCell(from->Position() + towards);
        if (!SwapController::CanSwap(from, to)) return;
        const Finger::Way way = _finger.Swipe(PixelOf(*from), Vector2(1, 1) * CellPixels(), towards);
        // The way may begin on another cell, or leave `from` for a cell other than `to`. Then even
        // a perfect board couldn't tell what was meant, so it isn't judged.
        if (CellAt(way.front()) == from && FirstOther(way, from) == to) Judge(way, {{from, to}});
    }

    /// The same while the last moves still burst and fall. It counts when both chips lie still all the while.
    void SwipeInHurry() {
        const CellView* from = AnyCell();
        const Vector2Int towards = _finger.dice.OneOf<Vector2Int>({{1, 0}, {-1, 0}, {0, 1}, {0, -1}});
        const CellView* to = Grid().GetCell(from->Position() + towards);
        const Finger::Way way = _finger.Swipe(PixelOf(*from), Vector2(1, 1) * CellPixels(), towards);
        if (!to || CellAt(way.front()) != from || FirstOther(way, from) != to) return;

        // Noted before the stroke, because other chips may fall into these cells while it is
        // played.
        const Ref<ChipBaseView> chip = from->Chip(), partner = to->Chip();
        _deeds.clear();
        _moved = nullptr;
        bool liesStill = true;
        // Runs the frames one by one and looks at both cells before each. Once a deed is noted,
        // the chips may move because of the swap itself, so from then on liesStill keeps its
        // value.
        const auto watch = [&](int frames) {
            for (; frames > 0; --frames) {
                liesStill = liesStill && (!_deeds.empty() || (from->Chip() == chip && to->Chip() == partner &&
                                                              SwapController::CanSwap(from, to)));
                Engine::Frame();
            }
        };
        _finger.Play(way, _framesAPicture, watch);
        // Leaves time for a move that starts only after the finger is done. There is no Rest here,
        // so the next stroke meets a board that may still be falling.
        watch(15);
        const bool isMeant = _deeds == Deeds{{from, to}} && _moved == chip;
        // A meant move counts even if the chips didn't lie still. Without one, the stroke is
        // missed only if they did; otherwise the falling board may be the reason, and it counts as
        // neither.
        if (isMeant || liesStill) ++(isMeant ? _meant : _missed);
        _unmeant += !_deeds.empty() && !isMeant;
    }

    /// Sets off a bomb, and does nothing else.
    void Tap() {
        const CellView* cell = AnyCell();
        if (!cell->Chip()) return;
        const Finger::Way way = _finger.Tap(PixelOf(*cell), Vector2(1, 1) * CellPixels());
        if (CellAt(way.front()) != cell) return;
        // A chip that isn't collected by a click should do nothing when tapped. No deed is then
        // the right result, and any deed is unmeant.
        Judge(way, cell->Chip()->IsCollectOnClick() ? Deeds{{cell, nullptr}} : Deeds{});
    }

private:
    void LayBoard() {
        if (Game::PlayField) Game::PlayField->Owner()->DestroyNow();
        PlayfieldView& board = LevelMoment::Of(Board());
        Renderer::SetOn(false);
        // The strokes learn of a move only through this event. The chip is noted at once, while
        // the move starts, for SwipeInHurry to compare with the one it aimed at.
        board.OnPlayerActionStartEvent.Add(&board, [this](CellView* from, CellView* to) {
            _deeds.emplace_back(from, to);
            _moved = from->Chip();
        });
        Rest();
    }

    static void Rest() {
        // Counts rounds of 40 frames. One round runs even if the board already reports that it is
        // done, and after 100 rounds, or 4000 frames, the wait is given up.
        int frames = 0;
        do Engine::RunFrames(40);
        while (!Game::PlayField->IsAllActionsComplete() && ++frames < 100);
    }

    void Judge(const Finger::Way& way, const Deeds& meant) {
        _deeds.clear();
        _finger.Play(way, _framesAPicture);
        Rest();
        ++(_deeds == meant ? _meant : _missed);
        // No deed where one was meant is only missed. A different deed, or one too many, is missed
        // and unmeant as well.
        _unmeant += !_deeds.empty() && _deeds != meant;
    }

    static const CellView* FirstOther(const Finger::Way& way, const CellView* from) {
        // The ends of a stretch aren't enough, since the finger may cross a cell between them. In
        // hundredths, a stretch of 90 pixels is looked at every 0.9 pixels. Places without a cell
        // are passed over, and null means that no other cell was reached.
        constexpr int steps = 100;
        for (std::size_t i = 1; i < way.size(); ++i)
            for (int step = 1; step <= steps; ++step) {
                const float share = static_cast<float>(step) / steps;
                const CellView* cell = CellAt(way[i - 1] + (way[i] - way[i - 1]) * share);
                if (cell && cell != from) return cell;
            }
        return nullptr;
    }

    static const GridView& Grid() { return *Game::PlayField->Grid(); }
    const CellView* AnyCell() { return _finger.dice.OneOf(Grid().Cells()); }
    static Vector2 PixelOf(const CellView& cell) {
        return Camera::Main().WorldToScreen(cell.Owner()->Position());
    }
    static float CellPixels() {
        return PixelOf(*Grid().GetCell({1, 0})).x - PixelOf(*Grid().GetCell({0, 0})).x;
    }
    static const CellView* CellAt(Vector2 pixel) {
        // The reverse of PixelOf, with one measure for both axes. Rounding lets a cell reach half
        // its width to each side of its position: with cells of 50 pixels, 70 pixels beyond cell 0
        // is 1.4, which is cell 1.
        const Vector2 place = (pixel - PixelOf(*Grid().GetCell({0, 0}))) / CellPixels();
        return Grid().GetCell(
            {static_cast<int>(std::lround(place.x)), static_cast<int>(std::lround(place.y))});
    }

    int _framesAPicture;
    Finger _finger{1};
    Deeds _deeds;
    Ref<ChipBaseView> _moved;
    int _meant = 0, _missed = 0, _unmeant = 0;
};

/// Of what a thumb does on the board, how much did what was meant. Unmeant is what did something else.
void Touches(benchmark::State& state, void (Player::*stroke)(), int framesAPicture, Vector2Int screen) {
    FrameWatch::ForgetAll();
    Screen::SetSize(screen.x, screen.y);
    double percent = 0;
    int unmeant = 0;
    for (auto _ : state) percent = Player(framesAPicture).Percent(unmeant, stroke);
    // At four frames a picture, which is 15 pictures a second, 97 percent will do; at 30 and 60 it
    // has to be 99.
    Budget::Share(state, framesAPicture > 2 ? 97 : 99, percent);
    state.counters["unmeant"] = unmeant;
    FrameWatch::ForgetAll();
}

// The initializer registers eleven benchmarks: three strokes at three frame rates on the usual
// screen, and swipes on two more screens.
const bool KNOWN = [] {
    const auto add = [](std::string name, auto stroke, int framesAPicture, Vector2Int screen) {
        name += "AsMeant/" + std::to_string(60 / framesAPicture) + "_fps";
        if (screen != UsualScreen) name += "/" + std::to_string(screen.x) + "x" + std::to_string(screen.y);
        benchmark::RegisterBenchmark(name.c_str(), &Touches, stroke, framesAPicture, screen)
            ->Unit(benchmark::kMillisecond)
            ->Iterations(1);
    };
    for (const auto& [name, stroke] :
         {std::pair("Swipes", &Player::Swipe), std::pair("HurriedSwipes", &Player::SwipeInHurry),
          std::pair("Taps", &Player::Tap)})
        for (const int framesAPicture : {1, 2, 4}) add(name, stroke, framesAPicture, UsualScreen);
    for (const Vector2Int screen : {Vector2Int{720, 1280}, {768, 1024}})
        add("Swipes", &Player::Swipe, 1, screen);
    return true;
}();
} // namespace
