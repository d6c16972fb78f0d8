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

/// Shows one step of a level's lesson. Closes when the player has done what the step asks for. If the step
/// asks for nothing, a tap closes the screen.
class LevelTutorScreen : public Component {
    COMPONENT(LevelTutorScreen, Component)

public:
    /// Resolved when this screen is destroyed.
    const Promise<> ClosePromise = Promise<>::Pending();

    void Init(PlayfieldView* playfield, const LocationTutorData& tutorData);

    const LocationTutorData& Step() const { return _step; }
    static Canvas* GetPanel(TutorShowPanels panel);

    void OnDestroyed() override;

private:
    /// Converts a position on the board, in cells, into local coordinates of this screen.
    Vector2 PlaceOf(Vector2 cell) const;

    /// Places the text, the arrows and the hand. Called again when the screen size changes.
    void Arrange();
    void ArrangeText() const;
    void SetPanels();
    void SetArrows();
    /// Resolved when the player makes the swap or the tap on the board that the step asks for. Null if the
    /// step asks for neither.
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
