/*
 * When enabled, puts in the pictures and the shade colour for the player's location; when the size
 * changes, scales the wall to the owner's full height.
 */
#include "gameplay/show/Backdrop.h"

COMPONENT_FIELDS(Backdrop, FIELD(_wall), FIELD(_shade), FIELD(_counter), FIELD(_walls), FIELD(_counters),
                 FIELD(_shades));

void Backdrop::OnEnabled() {
    const int place = PlaceOfPlayer();
    if (place < 1 || _walls.empty()) return;
    // Places count from 1: with three walls, place 3 gets index 2, and place 4 starts again at 0.
    const auto index = static_cast<std::size_t>(place - 1) % _walls.size();
    _wall->Get<Image>()->SetPicture(_walls[index]);
    _counter->SetPicture(_counters[index]);
    _shade->color = _shades[index].WithAlpha(_shade->color.a);
}

void Backdrop::OnRectChanged() {
    if (_wall) _wall->SetScale(Owner()->Size().y / _wall->Size().y);
}
