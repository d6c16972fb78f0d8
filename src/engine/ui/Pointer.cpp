#include "engine/ui/Pointer.h"

#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"
#include "engine/ui/BoxCollider2D.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGraphic.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/RectMask.h"

#include <algorithm>
#include <deque>

namespace {
constexpr double SecondTapSeconds = 0.3;
constexpr double SecondsToRead = 0.5;
constexpr double SecondsToStop = 0.3; ///< how long IgnoreTapsOnTheirWay ignores taps
/// An ignored tap can prolong the time in which taps are ignored, but only up to this many seconds after the
/// last press that counted.
constexpr double LongestSeries = 0.8;
/// The longest time between two presses that makes the second one hasty. If the first one was hasty, too,
/// RestAfterHaste counts instead.
constexpr double HastySeconds = 0.35;
constexpr double RestAfterHaste = 0.5;
/// Taps within this distance are at the same position; a share of the screen's height.
constexpr float SecondTapReach = 0.04f;

struct News {
    enum Kind { Press, Move, Release, Cancel, Wheel } kind;
    Vector2 position;
    double time = 0;
    Vector2Int screen; ///< the screen's size at a press; not set for other events
};
std::deque<News> news;

Vector2Int ScreenSize() {
    return {Screen::Width(), Screen::Height()};
}

/// The distance in pixels that a pressed finger may move before it drags. The distance may be longer on the
/// board, because a chip's move can't be taken back.
float ReachAt(Vector2 press) {
    constexpr float onBoard = 24; // canvas units
    const auto reach = static_cast<float>(std::max(Screen::DragThreshold(), 1));
    return Pointer::FrontAt(press) ? reach : std::max(reach, onBoard * Screen::PixelsPerUnit());
}

const bool KNOWN[] = {
    RegisterStep(Engine::Phase::Input,
                 [] {
                     Keyboard::BeginFrame();
                     Pointer::BeginFrame();
                     BoxCollider2D::BeginFrame();
                     do {
                         EventSystem::RunStep();
                         BoxCollider2D::RunStep();
                     } while (Pointer::NextStep());
                     EventSystem::EndFrame();
                 }),
    RegisterReset(&Pointer::Reset),
};

/// Finds the interface objects that catch touches at a point.
class HitSearch {
public:
    explicit HitSearch(Vector2 world)
        : _world(world) {
        for (const auto& root : Scene::Roots()) Visit(*root, {});
    }

    std::vector<Object*> FrontToBack() {
        std::ranges::stable_sort(_hits, [](const Hit& a, const Hit& b) { return a.place < b.place; });
        std::vector<Object*> objects;
        for (auto hit = _hits.rbegin(); hit != _hits.rend(); ++hit) objects.push_back(hit->object);
        return objects;
    }

private:
    struct Hit {
        SortingPlace place;
        Object* object;
    };
    struct Above {
        SortingPlace place;
        bool receives = false; ///< true if the canvas lets its objects get touches
        bool blocks = true;    ///< true if CanvasGroups let the objects here catch touches
        bool inside = true;    ///< true if no mask above hides this point
    };

    void Visit(Object& object, Above above) {
        if (!object.Active() || object.Doomed()) return;
        const CanvasGraphic* graphic = nullptr;
        for (const auto& component : object.Components())
            if (component->ActiveAndEnabled()) Look(*component, above, graphic);
        if (graphic && above.receives && above.blocks && above.inside && Covers(object, *graphic))
            _hits.push_back({above.place, &object});
        for (const auto& child : object.Children()) Visit(*child, above);
    }

    void Look(const Component& component, Above& above, const CanvasGraphic*& graphic) const {
        const ClassInfo& type = component.Class();
        if (type.IsA(CanvasGraphic::StaticClass())) {
            const auto& found = static_cast<const CanvasGraphic&>(component);
            if (found.catchesTouches) graphic = &found;
        } else if (&type == &Canvas::StaticClass()) {
            const auto& canvas = static_cast<const Canvas&>(component);
            const bool root = canvas.IsRoot();
            const auto* receiver = component.Owner()->Get<TouchReceiver>();
            above.receives = root || (receiver && receiver->Enabled());
            if (!root && !canvas.overrideSorting) return;
            above.place = {canvas.layer, canvas.order};
            above.inside = true;
        } else if (&type == &CanvasGroup::StaticClass()) {
            const auto& group = static_cast<const CanvasGroup&>(component);
            above.blocks = group.blocksTouches && (above.blocks || group.ignoreParentGroups);
        } else if (&type == &RectMask::StaticClass()) {
            Vector2 point;
            above.inside = above.inside && ToLocal(*component.Owner(), point) &&
                           static_cast<const RectMask&>(component).Inside().Contains(point);
        }
    }

    bool Covers(const Object& object, const CanvasGraphic& graphic) const {
        Vector2 point;
        return ToLocal(object, point) && graphic.Covers(point);
    }
    /// Converts the point to an object's own coordinates. False for an object with a scale of 0, which nobody
    /// can touch.
    bool ToLocal(const Object& object, Vector2& point) const {
        Affine toLocal;
        if (!object.ToWorld().Inverse(toLocal)) return false;
        point = toLocal * _world;
        return true;
    }

    Vector2 _world;
    std::vector<Hit> _hits;
};
} // namespace

void Pointer::Press(Vector2 position, double time) {
    news.push_back({News::Press, position, time, ScreenSize()});
}
void Pointer::Move(Vector2 position, double time) {
    news.push_back({News::Move, position, time});
}
void Pointer::Release(double time) {
    news.push_back({News::Release, {}, time});
}
void Pointer::Cancel() {
    news.push_back({News::Cancel});
}
void Pointer::Wheel(float steps) {
    news.push_back({News::Wheel, {0, steps}});
}
void Pointer::Drop() {
    _isDropped = _held;
}

std::vector<Object*> Pointer::HitsAt(Vector2 position) {
    return HitSearch(Camera::Main().ScreenToWorld(position)).FrontToBack();
}

Object* Pointer::FrontAt(Vector2 position) {
    const std::vector<Object*> hits = HitsAt(position);
    return hits.empty() ? nullptr : hits.front();
}

bool Pointer::OverBlockingInterface() {
    const std::vector<Object*> hits = HitsAt(_position);
    return std::ranges::any_of(hits, [](const Object* hit) { return hit->Layer() != LayerNotBlocking; });
}

void Pointer::IgnoreSecondTap() {
    _ignoresUntil = Clock::UnscaledTime() + SecondTapSeconds;
    _pause = std::max(_pause, SecondTapSeconds);
}

void Pointer::IgnoreTapsOnUnread() {
    IgnoreSecondTap();
    _pause = SecondsToRead;
}

void Pointer::NotePutAway() {
    _hasPutAway = true;
}

void Pointer::IgnoreTapsOnTheirWay() {
    _ignoresAllUntil = Clock::UnscaledTime() + SecondsToStop;
}

bool Pointer::Ignores(Vector2 press, double time) {
    if (Clock::UnscaledTime() < _ignoresAllUntil) return true;
    const double pause = _hasPutAway ? std::min(_pause, SecondTapSeconds) : _pause;
    const bool isSecond =
        Clock::UnscaledTime() < _ignoresUntil || time < std::min(_tappedAt + pause, _endedAt + LongestSeries);
    return isSecond &&
           (press - _pressPosition).Length() < SecondTapReach * static_cast<float>(Screen::Height());
}

void Pointer::BeginFrame() {
    _pressed = _released = _cancelled = false;
    _ignoredPress.reset();
    _wheel = 0;
    _positionBefore = _position;
    // Cancels the press, too, if the screen has got another size, because something else may lie under the
    // finger now.
    if (_held && (_isDropped || _pressScreen != ScreenSize()))
        End(_cancelled);
    else
        TakeNews();
}

bool Pointer::NextStep() {
    if (news.empty() || _pressed || _released || _cancelled) return false;
    _positionBefore = _position;
    TakeNews();
    return _position != _positionBefore || _pressed || _released || _cancelled;
}

/// Takes events off the queue, up to one that begins or ends a press, or changes the position of the pressed
/// pointer.
void Pointer::TakeNews() {
    while (!news.empty()) {
        const News next = news.front();
        news.pop_front();
        if (next.kind == News::Wheel) {
            _wheel += next.position.y;
            continue;
        }
        _time = next.time;
        switch (next.kind) {
        case News::Press:
            if (_held) { // the release of the last press was lost
                news.push_front(next);
                return End(_cancelled);
            }
            if (next.screen != ScreenSize()) break;
            _isHasty = next.time - _pressedAt < (_isHasty ? RestAfterHaste : HastySeconds);
            _pressedAt = next.time;
            if (Ignores(next.position, next.time)) { // the next quick tap may be ignored, too
                _tappedAt = next.time;
                _ignoredPress = next.position;
                break;
            }
            _pressed = _held = true;
            _hasMoved = false;
            _ignoresUntil = _pause = 0; // after a press that counts, taps are no longer ignored
            _hasPutAway = false;
            _finger = _position = _positionBefore = _pressPosition = next.position;
            _pressScreen = next.screen;
            _reach = ReachAt(next.position);
            return;
        case News::Move:
            _finger = next.position;
            if (_held && !_hasMoved && Stray() < _reach) break;
            _hasMoved = _hasMoved || _held;
            if (std::exchange(_position, _finger) != _finger && _held) return;
            break;
        case News::Release:
            if (_held) return End(_released);
            break;
        default:
            if (_held) return End(_cancelled);
        }
    }
}

void Pointer::End(bool& how) {
    how = true;
    _held = _isDropped = false;
    _endedAt = _tappedAt = _time;
}

void Pointer::Reset() {
    news.clear();
    _finger = _position = _positionBefore = _pressPosition = {};
    _pressed = _held = _hasMoved = _released = _cancelled = _isDropped = _isHasty = _hasPutAway = false;
    _wheel = 0;
    _pressedAt = _endedAt = _tappedAt = _pause = _ignoresUntil = _ignoresAllUntil = 0;
    _ignoredPress.reset();
    Keyboard::Reset();
}
