#pragma once

#include "config/progress/LocationTutorData.h"
#include "core/Locker.h"
#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "gameplay/show/Lift.h"

class Button;
class Canvas;
class CanvasGroup;
class PlayfieldView;
class Skeleton;
class Text;

/// One step of a level's lesson, all from its data: a shade, a message, a hand that shows the move, arrows,
/// and the panels that stand over the shade. It goes when the player has done what it asks: a move on the
/// board, a press on a booster, or else any tap.
class LevelTutorScreen : public Component {
    COMPONENT(LevelTutorScreen, Component)

public:
    /// Resolved when it is gone, for whatever reason.
    const Promise<> ClosePromise = Promise<>::Pending();

    void Init(PlayfieldView* playfield, const LocationTutorData& tutorData);

    const LocationTutorData& Step() const { return _step; }
    static Canvas* GetPanel(TutorShowPanels panel);

    void OnDestroyed() override;

private:
    /// From cells of the board into the overlay's own space.
    Vector2 PlaceOf(Vector2 cell) const;

    /// All that depends on where board and panels stand.
    void Arrange();
    void ArrangeText() const;
    void SetPanels();
    void SetArrows();
    /// No promise when the step asks for nothing on the board.
    Promise<> AskForMove();
    void ShowHand(const char* clip) const;
    void SetClose();

    Ref<Text> _text;
    Ref<Object> _textContainer, _tapHint;
    Ref<Button> _closeButton;
    Ref<CanvasGroup> _shadeGroup, _front;
    Ref<Skeleton> _tutorHand;
    Ref<Object> _tutorArrow;

    Ref<PlayfieldView> _playfield;
    LocationTutorData _step;
    std::vector<Ref<Object>> _boardArrows;
    std::vector<Ref<Canvas>> _liftedPanels;
    std::vector<Lift> _lifts;
    LockHold _leaving;
};
