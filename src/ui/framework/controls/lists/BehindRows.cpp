#include "ui/framework/controls/lists/BehindRows.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Layouts.h"

#include <algorithm>

COMPONENT_FIELDS(BehindRows, FIELD(rows));

void BehindRows::OnLateUpdate() {
    if (!_isPlaced) Layouts::RebuildNow(rows); // or it would flash up before the rows have their places
    _isPlaced = true;
    Vector3 corners[4];
    rows->Corners(corners);
    const Rect box = Owner()->OwnRect();
    const float freeShare = (Owner()->ToLocal(corners[0]).y - box.y) / box.height;
    Owner()->Get<CanvasGroup>()->alpha = std::clamp(freeShare * 10 - 4, 0.f, 1.f);
}
