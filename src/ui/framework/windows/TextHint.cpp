/*
 * Writes a bubble's texts, places it at a target and picks the tail that points there. Show fills
 * the fields first, because SetTarget rebuilds the layout and measures the result. From then on,
 * OnUpdate watches the target and hides the bubble when the target is gone, inactive or no longer
 * blocks touches.
 */
#include "ui/framework/windows/TextHint.h"

#include "config/items/Item.h"
#include "core/Util.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Text.h"

#include <algorithm>

COMPONENT_FIELDS(TextHint, FIELD(_title).Optional(), FIELD(_message).Optional(), FIELD(_leftPipka).Optional(),
                 FIELD(_centerPipka), FIELD(_rightPipka).Optional());

/// The share of the target's height that the tip of the bubble's tail overlaps.
static constexpr float Overlap = 0.15f;

void TextHint::Show(const Object* target, const std::string& title, const std::string& message) {
    Show();
    const auto write = [](Text* field, const std::string& text) {
        if (!field) return;
        field->Set(text);
        field->Owner()->SetActive(!text.empty());
    };
    write(_title, title);
    write(_message, message);
    SetTarget(target);
}

void TextHint::ShowItemInfo(const Object* target, const Item* item) {
    Show(target, item->Name(), item->Description());
}

// Picks a side tail if a centred bubble would cross the limit. With x = 300, width = 400 and limit
// = 340, the right edge would be at 500, so the right tail is used and the bubble extends to the
// left. If StaysWhenTooWide holds, the far edge must fit as well: a width of 700 would reach -400,
// so the centre tail is kept.
Object* TextHint::ChooseTail(float x, float width, float limit) const {
    const bool stays = StaysWhenTooWide();
    if (_rightPipka && x + width / 2 > limit && (!stays || x - width >= -limit)) return _rightPipka;
    if (_leftPipka && x - width / 2 < -limit && (!stays || x + width <= limit)) return _leftPipka;
    return _centerPipka;
}

void TextHint::OnUpdate() {
    const bool isThere = _target && _target->Active() && CanvasGroup::BlocksTouches(_target);
    if (!isThere) Hide();
}

void TextHint::SetTarget(const Object* target) {
    _target = target;
    const Canvas* root = Canvas::RootOf(Owner());
    if (!root || !target || !_centerPipka) return;
    const Object* canvas = root->Owner();
    Layouts::RebuildNow(Owner());
    const Rect hint = Owner()->OwnRect();
    const Rect screen = canvas->OwnRect();
    // Gives a point on the target's vertical middle line in canvas coordinates: share 0 is its
    // lower edge, 1 its upper edge.
    const auto onCanvas = [&](float share) {
        const Rect box = target->OwnRect();
        return Vector2(canvas->ToLocal(target->ToWorld({box.Center().x, box.y + box.height * share})));
    };

    const float limit = screen.width / 2 - THRESHOLD_SIZE;
    Vector2 point = onCanvas(1 - Overlap);
    Object* tail = ChooseTail(point.x, hint.width, limit);
    // With the tail's tip on the point, the bubble's pivot lies at point.y minus the tail's local
    // y, and its top edge hint.Top() above that.
    const bool tooHigh = point.y - tail->LocalPosition().y + hint.Top() > screen.Top();
    if (topPipka && (tooHigh || WantsBelow(onCanvas(0.5f)))) {
        tail = topPipka;
        point = onCanvas(Overlap);
    }
    for (Object* one : {topPipka.Get(), _leftPipka.Get(), _centerPipka.Get(), _rightPipka.Get()})
        Util::SetActive(one, one == tail);

    // Puts the bubble's pivot where the chosen tail's tip meets the point.
    Vector2 place = point - Vector2(tail->LocalPosition());
    if (tail == topPipka || tail == _centerPipka) {
        // These two tails can move along the bubble's edge, so the bubble can keep its distance from the
        // sides of the screen.
        const float room = std::max(limit - hint.width / 2, 0.f);
        // With limit = 500 and a width of 400, room is 300: a target at x = 420 gets a bubble
        // centred at 300, and the tail moves 120 to the right. A bubble wider than the limits gets
        // room 0 and is centred; the max also keeps clamp's lower bound from exceeding its upper
        // one.
        place.x = std::clamp(point.x, -room, room) - hint.Center().x;
        // The tail stays at least 45 units from the bubble's ends, even if it then stops short of
        // the target.
        const float bend = std::max(hint.width / 2 - 45, 0.f);
        const float tip = std::clamp(point.x - place.x - hint.Center().x, -bend, bend);
        tail->SetAnchoredPosition({tip, tail->AnchoredPosition().y});
    }
    Owner()->SetPosition(canvas->ToWorld(place));
}
