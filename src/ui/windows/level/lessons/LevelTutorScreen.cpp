/*
 * Shows one step of a level lesson over the board and waits until the player has done what it
 * asks. Init raises the panels that stay bright, adds arrows and text, and lets SetClose choose
 * what ends the step: a move on the board, a tap on a panel's button or a tap anywhere. Each of
 * these fades the screen out and destroys it. OnDestroyed puts back the panels' orders and
 * resolves ClosePromise, for which the caller of ShowLesson waits.
 */
#include "ui/windows/level/lessons/LevelTutorScreen.h"

#include "core/Game.h"
#include "core/Utils.h"
#include "engine/anim/Skeleton.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "gameplay/board/GridView.h"
#include "gameplay/board/TouchController.h"
#include "gameplay/level/LevelScreens.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/show/TableClothView.h"
#include "ui/framework/SortingOrders.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/level/HUDSidePanel.h"
#include "ui/hud/level/InGameHUD.h"
#include "ui/windows/level/boosts/GameBoostButton.h"
#include "ui/windows/level/boosts/GameBoostsPanel.h"

COMPONENT_FIELDS(LevelTutorScreen, FIELD(_text), FIELD(_textContainer), FIELD(_tapHint), FIELD(_closeButton),
                 FIELD(_shadeGroup), FIELD(_front), FIELD(_tutorHand), FIELD(_tutorArrow));

namespace {
constexpr float BACK_FADE_TIME = 0.35f, BACK_LEAVE_TIME = 0.15f;
constexpr float HandStep = 90; ///< length of a swipe in the hand's animation clips
/// Sorting orders of the panels that a step doesn't darken, and of the panel that the player must tap.
/// Between them, at 5, lies BlockRaycastPanel, which blocks touches on the panel below the board.
constexpr int ShownOrder = 4, ClickableOrder = 7;
constexpr float ArrowTurns[] = {0, 90, 180, 270}; ///< rotations in degrees, by TutorArrowDirection

// The sideways direction is checked first, and y grows upwards. A swipe from (2, 3) to (2, 4)
// gives the way (0, 1) and so "move_up".
const char* HandClip(Vector2Int way) {
    return way.x < 0 ? "move_left" : way.x > 0 ? "move_right" : way.y > 0 ? "move_up" : "move_down";
}

Promise<> ShowLesson(PlayfieldView* playfield, const LocationTutorData& step) {
    // GetPanel and Init use the HUD without a check, so without one the step counts as done at
    // once.
    if (!InGameHUD::Current()) return Promise<>::Resolved();
    auto* screen =
        Template("Windows/LevelTutorScreen").Make<LevelTutorScreen>(Game::HUD->HudTopLayerNotSafe());
    screen->Init(playfield, step);
    return screen->ClosePromise;
}

// Registers ShowLesson during static initialisation. The constant exists only for this call.
const bool KNOWN = LevelScreens::ShowLesson.Answer(ShowLesson);
} // namespace

void LevelTutorScreen::Init(PlayfieldView* playfield, const LocationTutorData& tutorData) {
    _playfield = playfield;
    _step = tutorData;
    // The screen must not outlive the board or the level. Both handlers lead to OnDestroyed, so
    // the waiting lesson code goes on in these cases too.
    playfield->Owner()->Destroyed().Add(this, [this] { Owner()->Destroy(); });
    playfield->OnLevelEnd.Add(this, [this] { Owner()->Destroy(); });

    // The text needs two corners to be placed, and ArrangeText relies on this check when it reads
    // TextPos[0] and TextPos[1].
    _textContainer->SetActive(_step.TextPos.size() >= 2 && !_step.Text.empty());
    if (!_step.Text.empty()) _text->Set(Game::Localize(_step.Text));
    if (InGameHUD::Current()->IsBoostOpened())
        _shadeGroup->Get<Image>()->color.a = 0; // BoostUseScreen has its own shade
    else if (const float fade = _step.FadeTime.value_or(BACK_FADE_TIME); fade > 0)
        FadeTween(_shadeGroup.Get(), 1, fade).From(0.f);

    SetPanels();
    SetArrows();
    SetClose();
    // Comes after the three calls above, since it places only what they have created or switched
    // on: the copied arrows, the panel arrow and the hand, which SetClose shows through
    // AskForMove.
    Arrange();
    std::vector<Ref<Object>> parts = _boardArrows;
    for (const Ref<Object>& part : {_textContainer, _tapHint, _tutorArrow}) parts.push_back(part);
    for (const Ref<Object>& part : parts)
        ScaleTween(part, 1, BACK_FADE_TIME).From(Vector3()).Ease(Easing::OutBack);
    Game::OnScreenResize.Add(this, [this] { DelayedCall::Tied(this, 0, [this] { Arrange(); }); });
}

void LevelTutorScreen::OnDestroyed() {
    _lifts.clear();
    // When the player selects a booster, its button gets a sorting order below ShownOrder. That order must
    // stay.
    for (const auto& panel : _liftedPanels)
        if (panel && panel->order >= ShownOrder) panel->order = SortingOrders::LevelPanels;
    // Ends the request for a tap or move that AskForMove may have left with the board, for example
    // when the level ends first.
    if (_playfield && _playfield->TouchController()) _playfield->TouchController()->ResetConcrete();
    // A step that ends with a tap anywhere has let clicks through, so they are blocked again while
    // the lesson goes on.
    if (_playfield && _playfield->IsLessonRunning()) LevelScreens::BlockClicks(true);
    ClosePromise.ResolveOnce();
    // The lock from SetClose lasts until here, so no touch gets through in the 0.15 seconds of the
    // fade-out.
    _leaving.Release();
}

// --- Panels, arrows and text ---

Canvas* LevelTutorScreen::GetPanel(TutorShowPanels panel) {
    const InGameHUD& hud = *InGameHUD::Current();
    if (panel == TutorShowPanels::Goal) return hud.TopPanel->PanelGoal;
    if (panel == TutorShowPanels::Pers) return hud.TopPanel->PanelPortrait;
    if (panel == TutorShowPanels::Moves) return hud.TopPanel->PanelMoves;
    using enum TutorShowPanels;
    constexpr std::array boosts{Boost1, Boost2, Boost3, Boost4, Boost5};
    const auto& buttons = hud.BottomPanel->BoostsPanel->BoostButtons();
    // Turns the panel into a button index: Boost3 gives 2. A panel that is no booster gives 5, the
    // size of the array, and fails the range check below, so the result is null.
    const auto index = static_cast<std::size_t>(std::ranges::find(boosts, panel) - boosts.begin());
    const bool isShown =
        index < std::min(boosts.size(), buttons.size()) && buttons[index]->Owner()->ActiveSelf();
    return isShown ? buttons[index]->Get<Canvas>() : nullptr;
}

void LevelTutorScreen::SetPanels() {
    const auto lift = [this](TutorShowPanels panel, int order) {
        Canvas* canvas = GetPanel(panel);
        if (!canvas) return;
        canvas->order = order;
        // Remembered so that OnDestroyed can put the panel back to its usual order.
        _liftedPanels.emplace_back(canvas);
    };
    Object* section = _playfield->Grid()->Owner();
    for (const TutorShowPanels panel : _step.ShowPanels()) {
        lift(panel, ShownOrder);
        // Field and PastaWall have no canvas in the HUD, so GetPanel gives null for them and the
        // board objects are raised here instead.
        if (panel == TutorShowPanels::Field) _lifts.emplace_back(section, ShownOrder);
        if (panel != TutorShowPanels::PastaWall) continue;
        if (const auto* cloth = section->FirstBelow<TableClothView>())
            _lifts.emplace_back(cloth->Owner(), ShownOrder);
    }
    // Runs after the loop, so a panel that is both shown and clickable ends with order 7, in front
    // of BlockRaycastPanel, and not with 4 behind it.
    if (const auto panel = _step.ClickPanel()) lift(*panel, ClickableOrder);
}

void LevelTutorScreen::SetArrows() {
    for (const TutorBoardArrow& arrow : _step.BoardArrows) {
        // The copies are made before the original is switched on or off below, so that this choice
        // doesn't carry over to them.
        Object* copy = _boardArrows.emplace_back(Object::Copy(_tutorArrow, _tutorArrow->Parent()));
        // The remainder keeps the index inside the table of four: a direction of 5 would give 1,
        // which is 90 degrees.
        copy->SetRotation(ArrowTurns[static_cast<std::size_t>(arrow.Direction) % std::size(ArrowTurns)]);
    }
    const auto panel = _step.ArrowPanel();
    _tutorArrow->SetActive(panel && GetPanel(*panel));
    // Panels that come after Moves in the enum, such as the boosters below the board, get the
    // arrow turned round. Without a panel the comparison is false and the rotation is 0.
    _tutorArrow->SetRotation(panel > TutorShowPanels::Moves ? 180 : 0);
}

Vector2 LevelTutorScreen::PlaceOf(Vector2 cell) const {
    // Goes from the board's space through world space into that of this screen. The result holds
    // only for the present layout, which is why Arrange runs again after a resize.
    return Vector2(Owner()->ToLocal(_playfield->Grid()->Owner()->ToWorld(cell)));
}

void LevelTutorScreen::Arrange() {
    // The call delayed by a resize can come when the playfield is already gone.
    if (!_playfield) return;
    ArrangeText();
    for (std::size_t i = 0; i < _boardArrows.size(); ++i)
        _boardArrows[i]->SetLocalPosition(PlaceOf(_step.BoardArrows[i].Position));
    if (_tutorArrow->ActiveSelf())
        _tutorArrow->SetPosition(GetPanel(*_step.ArrowPanel())->Owner()->Position());
    // ShowHand, which switches the hand on, is called only after AskForMove has found cells, so
    // there is a first position to read.
    if (!_tutorHand->Owner()->ActiveSelf()) return;
    _tutorHand->Owner()->SetLocalPosition(PlaceOf(Vector2(_step.InterTiles()->Positions.front())));
    // Fits the swipe to the width of one cell on the screen: a cell 120 wide gives 120 / 90, a
    // scale of about 1.33.
    _tutorHand->Owner()->SetScale((PlaceOf({1, 0}).x - PlaceOf({0, 0}).x) / HandStep);
}

void LevelTutorScreen::ArrangeText() const {
    if (!_textContainer->ActiveSelf()) return;
    const Vector2 from = PlaceOf(_step.TextPos[0]), to = PlaceOf(_step.TextPos[1]);
    // The two corners can come in any order. From (100, 400) to (500, 200) the size is 400 by 200
    // and the centre is (300, 300).
    _textContainer->SetSize({std::abs(to.x - from.x), std::abs(to.y - from.y)});
    _textContainer->SetLocalPosition((from + to) / 2);
}

void LevelTutorScreen::ShowHand(const char* clip) const {
    _tutorHand->Owner()->SetActive(_step.ShowMove());
    _tutorHand->Play(clip, true);
}

// --- The end of the step ---

Promise<> LevelTutorScreen::AskForMove() {
    if (!_step.InterTiles()) return nullptr;
    const auto& [positions, mode] = *_step.InterTiles();
    std::vector<Vector2Int> cells(positions.begin(), positions.end());
    // A tap on a hole must not end the step.
    if (mode == InteractionTilesMode::ClickRange)
        std::erase_if(cells, [this](Vector2Int place) {
            const CellView* cell = _playfield->Grid()->GetCell(place);
            return !cell || cell->IsEmpty();
        });
    // If the whole range consists of holes, no tap could ever fulfil the request and the lesson
    // would hang.
    if (cells.empty()) return nullptr;
    TouchController& touches = *_playfield->TouchController();
    if (mode == InteractionTilesMode::Click || mode == InteractionTilesMode::ClickRange) {
        // The hand points at a single cell only; with several to choose from it isn't shown.
        if (mode == InteractionTilesMode::Click && cells.size() == 1) ShowHand("cur");
        return touches.OnConcreteCellClick(cells).WithoutValue();
    }
    // A move needs a start and an end. Cells after the second are ignored.
    if (cells.size() < 2) return nullptr;
    if (mode == InteractionTilesMode::MoveRange) return touches.OnConcreteRangeMove(cells[0], cells[1]);
    ShowHand(HandClip(cells[1] - cells[0]));
    return touches.OnConcreteCellMove(cells[0], cells[1]);
}

/// Decides what ends the step. If the step asks for no action, a tap ends it.
void LevelTutorScreen::SetClose() {
    const auto close = [this] {
        // A call after the screen has gone must not take the lock, because OnDestroyed, which
        // releases it, has already run.
        if (!Exists()) return;
        _leaving = Locker::Hold("LevelTutorScreen.Leave"); // blocks touches during the fade-out
        FadeTween(_shadeGroup.Get(), 0, BACK_LEAVE_TIME);
        FadeTween(_front.Get(), 0, BACK_LEAVE_TIME);
        Owner()->Destroy(BACK_LEAVE_TIME);
    };
    if (const Promise<> move = AskForMove()) {
        // The shade lies over the board and would otherwise catch the very move that the step
        // waits for.
        _shadeGroup->blocksTouches = false;
        move.Finally(this, close);
        return;
    }
    // Null also when the booster's button is hidden. The step then ends with a tap anywhere, so
    // the player can't get stuck.
    const Canvas* panel = _step.ClickPanel() ? GetPanel(*_step.ClickPanel()) : nullptr;
    if (auto* button = panel ? panel->Get<BasicButton>() : nullptr) {
        button->onClick().Add(this, [this, close] {
            // The screen closes one frame later, so the button's own click handlers can finish
            // first. The handler shares ownership of the lock, which keeps further touches out
            // until then.
            const auto lock = std::make_shared<LockHold>(Locker::Hold("FirstQuestTutor_boost"));
            Utils::NextFrame().Then(this, [lock, close] { close(); });
        });
        return;
    }
    _tapHint->SetActive(true);
    _closeButton->Clicked.Add(this, close);
    // Clicks are blocked during a lesson, so without this call the tap that ends the step might
    // not arrive. OnDestroyed blocks them again if the lesson is still running.
    LevelScreens::BlockClicks(false);
}
