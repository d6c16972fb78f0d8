#pragma once

#include "engine/core/Observable.h"
#include "engine/scene/Object.h"
#include "ui/hud/tutorials/LiftedControl.h"

class AbstractWindow;
class BasicButton;
class CanvasGroup;
class Text;
class TutorArrow;

/// One step of a menu tutorial: a shade that takes all touches, the few controls that stand above it, a text
/// and an arrow. It is set up by a chain of calls; whichever way it closes, the controls are as they were.
///
/// Places are in its own units, from the middle of the screen.
class UniversalTutorScreen : public Component {
    COMPONENT(UniversalTutorScreen, Component)
public:
    static constexpr const char* SCREEN_PATH = "Windows/UniversalTutorScreen";
    static constexpr int LIFTED_ORDER = 9;
    enum class TextAnchorPositionX { Left = 0, Middle = 1, Right = 2 };
    enum class TextAnchorPositionY { Top = 0, Middle = 1, Bot = 2 };
    using Step = UniversalTutorScreen;

    /// Over the HUD and the windows; null without its template.
    static UniversalTutorScreen* Create();
    /// Nothing is seen yet, and nothing closes it.
    Step& Init();

    // --- What is seen ---
    Step& SetFade(float fadeTime);
    /// A hole in the shade. Touches still don't get through.
    Step& SetMask(Vector2 position, Vector2 size);
    /// The same around an object.
    Step& SetMask(const Object* target, float margin);
    /// An empty key keeps the text.
    Step& SetText(Vector2 position, Vector2 size, const std::string& key,
                  const std::vector<std::string>& parameters = {},
                  TextAnchorPositionX anchorX = TextAnchorPositionX::Middle,
                  TextAnchorPositionY anchorY = TextAnchorPositionY::Middle, bool textAnchorSafeArea = true);
    /// The usual box, so far above the middle.
    Step& SetText(const std::string& key, float y);
    /// It follows its target. Unturned, it points from below.
    Step& SetArrow(Object* target, Vector2 delta, float rotation, bool intensive = true);
    /// At its edge, from the side that has room.
    Step& SetArrow(Object* target);

    // --- What can be touched, and what ends the step ---
    /// Above the shade. A higher order is for one that lies on another lifted one.
    Step& Lift(Object* control, bool isTouchable = true, int order = LIFTED_ORDER);
    Step& CloseOn(Event<>& happening);
    Step& CloseWith(AbstractWindow* window);
    /// Lifts it, points at it, and closes on its click; the button's own action still runs.
    Step& PointAt(BasicButton* button);
    /// For a tap on the shade; with none such taps do nothing.
    Step& SetOnClick(Callback<> action);
    Step& CloseOnTap() { return SetOnClick({this, &Step::Close}); }

    void Close();
    /// Resolved when it is gone; abandoned when it went with the HUD, for then the player has done nothing.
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
