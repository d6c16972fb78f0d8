#include "ui/framework/controls/lists/BehindRows.h"

#include "engine/time/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Layouts.h"

#include <algorithm>

COMPONENT_FIELDS(BehindRows, FIELD(rows));

// The decoration is shown if the rows leave more than this share of it free: half, less a little for rounding
// errors.
static constexpr float LeastShare = 0.49f;
static constexpr float FadeTime = 0.2f;

void BehindRows::OnLateUpdate() {
    const float step = _isPlaced ? Clock::DeltaTime() / FadeTime : 1;
    // Before its first layout, `rows` has the height from the template, not that of its content.
    if (!_isPlaced) Layouts::RebuildNow(rows);
    _isPlaced = true;
    Vector3 corners[4];
    rows->Corners(corners);
    const Rect box = Owner()->OwnRect();
    const float freeShare = (Owner()->ToLocal(corners[0]).y - box.y) / box.height;
    float& alpha = Owner()->Get<CanvasGroup>()->alpha;
    alpha += std::clamp((freeShare > LeastShare ? 1 : 0) - alpha, -step, step);
}
