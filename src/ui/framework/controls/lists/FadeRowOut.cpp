#include "ui/framework/controls/lists/FadeRowOut.h"

#include "core/Utils.h"
#include "engine/scene/Object.h"
#include "engine/time/Streams.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/ListGroup.h"
#include "engine/ui/Pointer.h"

static constexpr float FadeSeconds = 0.25f;
/// The rows below move up in the second half of the fade. A tap in between the buttons of two moving rows is
/// lost, so the movement must be short.
static constexpr float StillSeconds = 0.13f, SlideSeconds = FadeSeconds - StillSeconds;

Promise<> FadeRowOut(Object* row) {
    Pointer::IgnoreSecondTap(); // the next row moves under the player's finger
    auto* gap = Object::NewRect("Gap", row->Parent());
    gap->SetIndex(row->Index());
    gap->SetHeight(row->Size().y);
    row->GetOrAdd<LayoutElement>()->SetIgnoresLayout(true);

    const float spacing = row->Parent()->Get<VerticalGroup>()->Spacing();
    const Tween closing = Tween::Value(gap, row->Size().y, -spacing, SlideSeconds,
                                       [gap](float height) { gap->SetHeight(height); })
                              .Delay(StillSeconds)
                              .Tie(row)
                              .OnEnd(gap, [gap] { gap->Destroy(); });
    // A row that moved away from a pressed finger would lose the tap.
    Streams::EveryFrame(
        gap, [closing] { Pointer::Held() && !Pointer::HasMoved() ? closing.Pause() : closing.Play(); });
    Utils::DOFade(row, 0, FadeSeconds);
    return closing.OnComplete(row, [row] { row->Destroy(); }).Ending();
}
