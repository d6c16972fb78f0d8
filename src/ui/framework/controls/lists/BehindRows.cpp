#include "ui/framework/controls/lists/BehindRows.h"

#include "engine/time/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Layouts.h"

#include <algorithm>

COMPONENT_FIELDS(BehindRows, FIELD(rows));

// The share of the object that the rows must leave free: half, less a little for rounding errors.
static constexpr float LeastShare = 0.49f;
static constexpr float FadeTime = 0.2f;

void BehindRows::OnLateUpdate() {
    const float step = _isPlaced ? Clock::DeltaTime() / FadeTime : 1;
    // The rows have no size before their first layout, so the object would flash up.
    if (!_isPlaced) Layouts::RebuildNow(rows);
    _isPlaced = true;
    Vector3 corners[4];
    rows->Corners(corners);
    const Rect box = Owner()->OwnRect();
    const float freeShare = (Owner()->ToLocal(corners[0]).y - box.y) / box.height;
    float& alpha = Owner()->Get<CanvasGroup>()->alpha;
    alpha += std::clamp((freeShare > LeastShare ? 1 : 0) - alpha, -step, step);
}
