/*
 * Places one fruit on the grid and animates its way to the recipe. Init() fills Data, from which
 * the playfield later reads the covered cells and the index.
 */
#include "ui/windows/events/dig/FieldItemView.h"

#include "config/events/TempleItemFactory.h"
#include "engine/time/ObjectTweens.h"
#include "engine/time/TweenSequence.h"
#include "engine/ui/Image.h"
#include "net/records/ServerTemples.h"

COMPONENT_FIELDS(FieldItemView);

void FieldItemView::Init(const FieldItemTemplate& kind, const LocalTempleItem& placement, int index) {
    Data = kind.CreateData();
    Get<Image>()->SetPicture(kind.Look);
    // Uses the size before Data.SetRotation(), because the object itself is turned below.
    Owner()->SetSize(Vector2(Data.Size) * CELL_SIZE);

    Data.SetRotation(placement.Rotation);
    Data.Position = {placement.X, placement.Y};
    Data.ItemIndex = index;
    Owner()->SetRotation(-90 * static_cast<float>(Data.Rotation()));
    // Places the middle of the fruit: position (2, 3) and size (1, 2) give (2.5, 4) cells, or
    // (225, 360).
    Owner()->SetAnchoredPosition((Vector2(Data.Position) + Vector2(Data.Size) / 2) * CELL_SIZE);
}

Promise<> FieldItemView::Collect(float riseTime, Vector3 target) {
    constexpr float flightTime = 1, iconSize = 76; // the size of an icon in the recipe
    // Fits the longer side to the icon: a fruit of 90 by 180 shrinks to about 0.42.
    const float landedScale = iconSize / std::max(Owner()->Size().x, Owner()->Size().y);
    return TweenSequence(this)
        .Append(ScaleTween(Owner(), Owner()->Scale().x * 1.25f, riseTime).Ease(Easing::OutBack))
        .Append(MoveTween(Owner(), target, flightTime).Ease(Easing::InOutSine))
        .Join(ScaleTween(Owner(), landedScale, flightTime))
        .Join(TurnTween(Owner(), 360 + 90 * static_cast<float>(Data.Rotation()), flightTime))
        .Ending();
}
