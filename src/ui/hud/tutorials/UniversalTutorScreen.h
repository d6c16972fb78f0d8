#pragma once

#include "engine/core/Observable.h"
#include "engine/scene/Object.h"
#include "ui/hud/tutorials/LiftedControl.h"

class AbstractWindow;
class BasicButton;
class CanvasGroup;
class Text;
class TutorArrow;

/// One step of a tutorial in the menu: an overlay that takes all touches, the few controls that are shown
/// above the overlay, a text and an arrow. A chain of calls sets the step up.
///
/// Positions are in canvas units.
class UniversalTutorScreen : public Component {
    COMPONENT(UniversalTutorScreen, Component)
public:
    static constexpr const char* SCREEN_PATH = "Windows/UniversalTutorScreen";
    static constexpr int LIFTED_ORDER = 9;
    enum class TextAnchorPositionX { Left = 0, Middle = 1, Right = 2 };
    enum class TextAnchorPositionY { Top = 0, Middle = 1, Bot = 2 };
    using Step = UniversalTutorScreen;

    /// Creates a step above the HUD and all windows.
    static UniversalTutorScreen* Create();
    /// Hides the text, the arrow and the darkness, until the functions below show them.
    Step& Init();

    // --- What the step shows ---
    Step& SetFade(float fadeTime);
    /// Cuts a rectangular hole into the dark overlay. `position` is measured from the middle of the screen.
    /// Touches don't get through the hole.
    Step& SetMask(Vector2 position, Vector2 size);
    /// Cuts a hole around an object into the dark overlay, with this margin on each side.
    Step& SetMask(const Object* target, float margin);
    /// Shows a box with a localized text. `position` is measured from the anchor, by default the middle of
    /// the safe area.
    Step& SetText(Vector2 position, Vector2 size, const std::string& key,
                  const std::vector<std::string>& parameters = {},
                  TextAnchorPositionX anchorX = TextAnchorPositionX::Middle,
                  TextAnchorPositionY anchorY = TextAnchorPositionY::Middle, bool textAnchorSafeArea = true);
    /// Shows a text in a box of the usual size, `y` above the middle of the safe area.
    Step& SetText(const std::string& key, float y);
    /// Shows an arrow that follows the target at the distance `delta`. With a rotation of 0, the arrow points
    /// up.
    Step& SetArrow(Object* target, Vector2 delta, float rotation, bool intensive = true);
    /// Shows an arrow at the target's upper or lower edge, whichever has room.
    Step& SetArrow(Object* target);

    // --- What can be touched, and what ends the step ---
    /// Shows a control above the dark overlay. Of two lifted controls that overlap, the one with the higher
    /// `order` is in front.
    Step& Lift(Object* control, bool isTouchable = true, int order = LIFTED_ORDER);
    Step& CloseOn(Event<>& happening);
    Step& CloseWith(AbstractWindow* window);
    /// Lifts the button, shows an arrow at it, and closes the step when the player clicks it. The button's
    /// own action runs, too.
    Step& PointAt(BasicButton* button);
    /// Sets the action for taps on the dark overlay. With an empty action, such taps do nothing.
    Step& SetOnClick(Callback<> action);
    Step& CloseOnTap() { return SetOnClick({this, &Step::Close}); }

    void Close();
    /// Resolved when the step has closed. Abandoned if the step is destroyed before, such as with the HUD.
    const Promise<> ClosePromise = Promise<>::Pending();

    Vector2 PlaceOf(const Object* object) const { return Vector2(Owner()->ToLocal(object->Position())); }
    void OnLateUpdate() override;
    void OnDestroyed() override;

private:
    void GiveWayToOthers(const Ref<AbstractWindow>& explained);
    void PutBack();

    Ref<Text> _text;
    Ref<Object> _textContainer, _cook, _shade, _reverseMask, _background;
    Ref<CanvasGroup> _shadeGroup;
    Ref<TutorArrow> _tutorArrow;

    Ref<Object> _arrowTarget;
    Vector2 _delta;
    bool _isClosed = false;
    std::vector<LiftedControl> _lifted;
};
