/*
 * Searches the scene for controls, works out whether a touch would reach them, and sends pointer
 * and keyboard events while frames run. A search walks the object tree from its roots and collects
 * what is shown, later objects last. Obstacle judges one control at one moment; Reach repeats
 * search and judgement until a control is free and at rest, and Stroke then touches it. TapNow and
 * TapAt go to Stroke without that wait. ReachMenu and FollowTutorial combine these steps to get
 * past windows and tutorials. Objects can vanish whenever a frame runs, so the code holds a Ref to
 * those it needs afterwards.
 */
#include "devtools/hand/Hand.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "devtools/hand/Finger.h"
#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"
#include "foundation/Format.h"
#include "net/IServiceProvider.h"
#include "net/records/BaseApiResponse.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "ui/framework/windows/AbstractWindow.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/TutorController.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/hud/tutorials/UniversalTutorScreen.h"

namespace {
constexpr double Patience = 20; ///< how long a tap waits for its control, in seconds

Vector2 ScreenSize() {
    return Vector2Int{Screen::Width(), Screen::Height()};
}

// `share` is a position within the object's own rectangle, with {0.5, 0.5} as its middle. In a box
// that begins at x = -50 and is 100 wide, a share of 0.2 is x = -30.
Vector2 PixelOf(const Object& object, Vector2 share = {0.5f, 0.5f}) {
    const Rect box = object.OwnRect();
    return Camera::Main().WorldToScreen(
        object.ToWorld(Vector3(box.x + box.Size().x * share.x, box.y + box.Size().y * share.y)));
}

bool IsOnScreen(Vector2 pixel) {
    return pixel.x >= 0 && pixel.y >= 0 && pixel.x < ScreenSize().x && pixel.y < ScreenSize().y;
}

// Tests each group on the way up by itself; the alphas aren't multiplied. A group that ignores its
// parents ends the walk, but only after its own alpha has been tested.
bool IsFaded(const Object* object) {
    for (; object; object = object->Parent())
        if (const auto* group = object->Get<CanvasGroup>()) {
            if (group->alpha < 0.5f) return true;
            if (group->ignoreParentGroups) break;
        }
    return false;
}

/// True if the object isn't faded out, and is on the screen or in a list on the screen.
bool IsShown(const Object& object) {
    const Vector2 pixel = PixelOf(object);
    const auto* list = object.NearestAbove<ScrollRect>();
    // An entry that is scrolled out of view counts as shown if the middle of its list is on the
    // screen. This lets Reach find the entry and scroll to it.
    return !IsFaded(&object) && (IsOnScreen(pixel) || (list && IsOnScreen(PixelOf(*list->Owner()))));
}

// Compares the last part of the name with the object, and looks for the rest among the objects
// above. For "A/B/C", an object B without an A above it doesn't end the search, because a higher B
// may still fit.
bool IsCalled(const Object& object, std::string_view name) {
    const std::size_t slash = name.rfind('/');
    if (object.Name() != name.substr(slash + 1)) return false;
    if (slash == name.npos) return true;
    for (const Object* above = object.Parent(); above; above = above->Parent())
        if (IsCalled(*above, name.substr(0, slash))) return true;
    return false;
}

/// True if the control is in a list that is still scrolling. A tap would only stop the list.
bool IsOnMovingList(const Object& control) {
    const auto* list = control.NearestAbove<ScrollRect>();
    return list && list->IsMoving();
}

// Adds a parent before its children, so objects further back in the list come later in the tree.
// An inactive object hides its whole branch. The children of a faded object are still visited,
// because a group among them may ignore its parents.
void CollectShown(Object& object, const std::function<bool(const Object&)>& fits,
                  std::vector<Object*>& found) {
    if (!object.Active() || object.Doomed()) return;
    if (fits(object) && IsShown(object)) found.push_back(&object);
    for (const auto& child : object.Children()) CollectShown(*child, fits, found);
}
} // namespace

// --- Looking ---

std::vector<Object*> Hand::AllShown(const std::function<bool(const Object&)>& fits) {
    std::vector<Object*> found;
    for (const auto& root : std::vector(Scene::Roots())) // copied, because the search may create a camera
        CollectShown(*root, fits, found);
    return found;
}

std::vector<Object*> Hand::FindAll(Name name) {
    return AllShown([&](const Object& object) { return IsCalled(object, name); });
}

std::vector<Text*> Hand::Texts() {
    const auto says = [](const Object& object) {
        const Text* text = object.Get<Text>();
        return text && text->Enabled() && !text->Get().empty();
    };
    std::vector<Text*> texts;
    for (const Object* object : AllShown(says)) texts.push_back(object->Get<Text>());
    return texts;
}

bool Hand::SeesText(std::string_view words) {
    return std::ranges::any_of(
        Texts(), [&](const Text* text) { return text->Get().find(words) != std::string::npos; });
}

std::string Hand::PathOf(const Object* object) {
    return object->Parent() ? PathOf(object->Parent()) + "/" + object->Name() : object->Name();
}

std::string Hand::TextOf(Name name) {
    const std::vector<Object*> found = FindAll(name);
    // Begins with the last object, because windows come after the menu, and are in front of it.
    for (auto object = found.rbegin(); object != found.rend(); ++object)
        if (const Text* text = (*object)->FirstBelow<Text>()) return text->Get();
    throw HandError("No text \"" + name + "\" is shown");
}

// The first test that fails gives the reason. `point` may change even if an obstacle is returned,
// so it is a proven touch point only when nothing is returned.
std::optional<std::string> Hand::Obstacle(const Object& control, Vector2& point) {
    if (!control.Active() || IsFaded(&control)) return "it is hidden";
    if (Game::Locker && Game::Locker->IsLocked)
        return "input is locked by " + Game::Locker->GetAllLocksString();
    const auto* button = control.Get<Button>();
    if (button ? !button->CanBeUsed() : !CanvasGroup::Interactable(&control)) return "it is switched off";

    const Object* front = nullptr;
    // Tries the middle first and then four points nearer the edges, so a control that is partly
    // covered can still be tapped.
    for (const Vector2 share :
         {Vector2{0.5f, 0.5f}, {0.2f, 0.5f}, {0.8f, 0.5f}, {0.5f, 0.2f}, {0.5f, 0.8f}}) {
        point = PixelOf(control, share);
        front = IsOnScreen(point) ? Pointer::FrontAt(point) : nullptr;
        // The touch must land on something that belongs to the control. If the control has no
        // Button, an object above it in the tree is accepted too.
        if (!front || !(front->IsBelow(&control) || (!button && control.IsBelow(front)))) continue;
        // A second button inside this one would take the touch for itself, so the nearest button
        // above the touched object must be this one.
        if (!button || front->NearestAbove<Button>() == button) return {};
    }
    // `front` comes from the last point tried, so the reason describes that point and not the
    // middle.
    return front ? "it is covered by " + PathOf(front) : "nothing takes touches there";
}

bool Hand::CanTap(Name name) {
    Vector2 point;
    const auto found = FindAll(name);
    return std::ranges::any_of(found, [&](const Object* each) { return !Obstacle(*each, point); });
}

std::vector<Object*> Hand::Tappable() {
    std::vector<Object*> controls = Controls();
    std::erase_if(controls, [](const Object* control) { return !PointOn(*control); });
    return controls;
}

std::vector<Object*> Hand::Controls() {
    return AllShown([](const Object& object) { return object.Get<ClickHandler>() != nullptr; });
}

std::optional<Vector2> Hand::PointOn(const Object& control) {
    Vector2 point;
    return Obstacle(control, point) ? std::nullopt : std::optional(point);
}

std::string Hand::CountThatDiffers() {
    for (const auto& [id, item] : Game::Static->Items->All) {
        const std::int64_t shown = (*Game::User->Items)[id],
                           saved = Game::ServiceProvider->Data()->GetItems().GetCount(id);
        if (shown != saved || saved < 0) return Format("Item {}: {} shown, {} saved", id, shown, saved);
    }
    return "";
}

AbstractWindow* Hand::ReadyWindow() {
    AbstractWindow* top = Game::Windows ? Game::Windows->CurrentScreen.Get().Get() : nullptr;
    return top && top->OpenAnimEndPromise.IsResolved() && !top->IsClosing() && !IsFaded(top->Owner())
               ? top
               : nullptr;
}

// --- Touching ---

bool Hand::ScrollTowards(const Object& control) {
    const auto* list = control.NearestAbove<ScrollRect>();
    if (!list) return false;
    const Vector2 middle = PixelOf(*list->Viewport()), way = PixelOf(control) - middle;
    const Object* front = Pointer::FrontAt(middle);
    // If something else lies over the middle of the list, it would get the drag.
    if (!front || !front->IsBelow(list->Owner())) return false;
    // One drag goes at most 80% of the way from the middle to the edge. In a viewport 1000 pixels
    // high that is 400 pixels, so a control 900 pixels away needs several calls.
    const Vector2 reach = (PixelOf(*list->Viewport(), {1, 1}) - middle) * 0.8f;
    const Vector2 drag{list->horizontal ? std::clamp(way.x, -reach.x, reach.x) : 0,
                       list->vertical ? std::clamp(way.y, -reach.y, reach.y) : 0};
    if (drag.Length() < 40) return false; // such a short drag may count as a tap
    Pointer::Press(middle);
    // The pointer rests before its release, so that the list doesn't scroll on.
    for (int step = 0; step <= 20; ++step) {
        Engine::Frame();
        // The content follows the pointer, so the pointer moves against `drag`: left for a control
        // on the right. Steps 1 to 5 cover the distance, and steps 6 to 20 stay at its end.
        Pointer::Move(middle - drag * std::min(static_cast<float>(step) / 5, 1.f));
    }
    Pointer::Release();
    Engine::Frame();
    return true;
}

/// Waits until one of the objects that `find` returns can be touched and has stopped moving. Returns a pixel
/// on that object.
Vector2 Hand::Reach(Name what, const std::function<std::vector<Object*>()>& find) {
    std::string why = "it isn't shown";
    // `before` starts off the screen, so the first free point can't pass the test for movement. At
    // least two rounds must find the control free.
    Vector2 point, before{-100, -100};
    for (const double end = Clock::UnscaledTime() + Patience; Clock::UnscaledTime() < end;
         Engine::RunFrames(2)) {
        const std::vector<Object*> found = find();
        // Starts from the end, because later objects tend to be in front. `why` keeps the latest
        // obstacle for the error message.
        const auto free = std::find_if(found.rbegin(), found.rend(), [&](const Object* each) {
            const auto obstacle = Obstacle(*each, point);
            if (obstacle) why = *obstacle;
            return !obstacle;
        });
        // With nothing free, scrolls towards the last object found, which does nothing if that
        // object isn't in a list. Otherwise std::exchange stores the new point before the other
        // conditions are tested, so that each round compares with the last free point. A control
        // that slides 10 pixels between two rounds is refused, as the limit is 3.
        if (free == found.rend()) {
            if (!found.empty()) ScrollTowards(*found.back());
        } else if ((std::exchange(before, point) - point).Length() < 3 && !Pointer::Ignores(point) &&
                   !IsOnMovingList(**free)) {
            return point;
        }
    }
    throw HandError::InVain("\"" + what + "\" can't be touched: " + why);
}

// With 0 seconds there are no steps, so nothing is divided by 0, and the stroke is a press, one
// frame and a release. Half a second at 60 frames a second gives 30 moves, the last of which ends
// at `toPixel`.
void Hand::Stroke(Vector2 fromPixel, Vector2 toPixel, double seconds) {
    Pointer::Press(Finger::WholePixel(fromPixel));
    Engine::Frame();
    const int steps = static_cast<int>(seconds * Clock::FrameRate());
    for (int step = 1; step <= steps; ++step) {
        Pointer::Move(Finger::WholePixel(
            fromPixel + (toPixel - fromPixel) * (static_cast<float>(step) / static_cast<float>(steps))));
        Engine::Frame();
    }
    Pointer::Release();
    Engine::RunFrames(2);
}

void Hand::Hold(Name name, double seconds) {
    const Vector2 point = Reach(name, [&] { return FindAll(name); });
    Stroke(point, point, seconds);
}

void Hand::Tap(Name name) {
    Hold(name, 0);
}

void Hand::Tap(const Object* control) {
    if (!control) throw HandError("There is nothing to tap");
    // The control may be destroyed while Reach runs frames. The list is then empty, and Reach
    // waits until its patience ends instead of using a dead pointer.
    const Ref<Object> handle = const_cast<Object*>(control);
    const Vector2 point =
        Reach(PathOf(control), [&] { return std::vector<Object*>(handle ? 1 : 0, handle); });
    Stroke(point, point, 0);
}

void Hand::TapNow(const Object& control) {
    Vector2 point = PixelOf(control);
    // The result is ignored on purpose: the tap happens in any case. The call only serves to
    // replace the middle by a better point, if there is one.
    Obstacle(control, point);
    Stroke(point, point, 0);
}

void Hand::TapAt(Vector2 share) {
    Swipe(share, share, 0);
}

void Hand::Swipe(Vector2 fromShare, Vector2 toShare, double seconds) {
    Stroke(fromShare * ScreenSize(), toShare * ScreenSize(), seconds);
}

void Hand::Type(Name field, std::string_view text) {
    Tap(field);
    const auto fields = Scene::All<InputField>();
    // Looks for the input that the tap has selected, so `field` may also name an object that
    // merely surrounds the input.
    const auto selected = std::ranges::find_if(fields, std::mem_fn(&InputField::Selected));
    if (selected == fields.end()) throw HandError("\"" + field + "\" takes no text");
    const Ref<InputField> input = *selected;
    // Backspace deletes what is before the caret, so the caret must go to the end first.
    Keyboard::Press(Key::End);
    Engine::Frame();
    for (std::size_t left = input->Get().size(); left > 0; --left) {
        Keyboard::Press(Key::Backspace);
        Engine::Frame();
    }
    Keyboard::Type(text);
    Engine::RunFrames(2);
}

void Hand::Back() {
    Keyboard::Press(Key::Back);
    Engine::RunFrames(2);
}

// Looks at the game every quarter of a second. Each quiet look adds 0.25 to `still` and any
// disturbance sets it back to 0, so eight quiet looks in a row are needed. `passed` counts looks,
// and leaves out the time spent in tutorials and taps.
void Hand::ReachMenu() {
    constexpr double glance = 0.25, stillEnough = 2, mostSeconds = 180;
    for (double still = 0, passed = 0; still < stillEnough; passed += glance) {
        if (passed > mostSeconds) throw HandError::InVain("The menu doesn't come to rest");
        Wait(glance);
        // The locker is read only once the game is loaded.
        const bool isLocked = !Game::IsLoaded || Game::Locker->IsLocked;
        if (!isLocked && IsLed()) {
            FollowTutorial();
            if (Game::Windows->OpenedWindowsCount() == 0)
                Game::HUD->Content->MenuPanel->SelectTab(MenuSlider::TAB_MAIN);
            still = 0;
            continue;
        }
        const bool isStill = !isLocked && Game::IsInMenu() && Game::Windows->OpenedWindowsCount() == 0 &&
                             !Game::User->Items->IsAnyDropInFlight();
        still = isStill ? still + glance : 0;
        // While input is locked, nothing is pressed; the next look decides again.
        if (isStill || isLocked) continue;

        // Closes the window of a one-time offer, and confirms that.
        if (ReadyWindow() && CanTap("BtnRefuse")) {
            Tap("BtnRefuse");
            Tap("BtnYes");
            continue;
        }
        const Ref<AbstractWindow> window = ReadyWindow();
        if (window) Back();
        // If the same window is still ready, the back key didn't close it, so one of its buttons
        // must. The test for null comes first, because a vanished window would equal a missing
        // one.
        if (window && window == ReadyWindow()) TapWhatIsLeft();
    }
}

bool Hand::IsLed() {
    return Game::TutorController && Game::TutorController->IsAnyTutorLeading();
}

void Hand::FollowTutorial(int mostTaps) {
    constexpr double glance = 0.5, mostSeconds = 120;
    for (double passed = 0; IsLed(); passed += glance) {
        if (passed > mostSeconds) throw HandError::InVain("The tutorial doesn't end");
        Wait(glance);
        const bool isAsked = Scene::First<UniversalTutorScreen>() || ReadyWindow();
        // Asks IsLed again, because the tutorial may have ended during the wait.
        if (!IsLed() || !isAsked || Game::Locker->IsLocked) continue;
        // Counts before the tap: a limit of 1 allows one tap and returns when the next one is due,
        // and a limit of 0 returns without a tap.
        if (mostTaps-- == 0) return;
        TapWhatIsLeft();
    }
}

void Hand::TapWhatIsLeft() {
    const std::vector<Object*> controls = Tappable();
    const auto isButton = [](const Object* control) { return control->Get<Button>() != nullptr; };
    const auto closes = [](const Object* control) {
        return control->Name().find("Close") != std::string::npos;
    };
    // Anything clickable with "Close" in its name wins over all other buttons. Both searches start
    // from the end, where the objects of the front window are expected.
    auto button = std::find_if(controls.rbegin(), controls.rend(), closes);
    if (button == controls.rend()) button = std::find_if(controls.rbegin(), controls.rend(), isButton);
    button != controls.rend() ? TapNow(**button) : TapAt();
}
