/*
 * Fills one row of the pass list from a threshold that it copies, then switches the row's pictures
 * by the state of that copy. Init ends with UpdateVisual, which also refreshes both reward views.
 */
#include "ui/windows/events/pass/PassThresholdView.h"

#include "engine/ui/Text.h"
#include "ui/framework/controls/buttons/BasicButton.h"

COMPONENT_FIELDS(PassThresholdView, FIELD(Regular), FIELD(Premium), FIELD(CenterButton), FIELD(_icon),
                 FIELD(_text), FIELD(_imgDone), FIELD(_imgCurrent), FIELD(_imgConnector), FIELD(_imgPassed));

void PassThresholdView::Init(const PassThreshold& threshold, bool isLast) {
    Threshold = threshold;
    _icon->SetActive(threshold.Index == 0);
    _text->Set(threshold.Index > 0 ? std::to_string(threshold.Index) : "");
    _imgConnector->SetActive(!isLast);
    Regular->Init(threshold.Regular);
    Premium->Init(threshold.Premium);
    UpdateVisual();
}

void PassThresholdView::UpdateVisual() {
    _imgDone->SetActive(Threshold.IsCompleted());
    _imgPassed->SetActive(Threshold.IsCompleted());
    _imgCurrent->SetActive(Threshold.IsCurrent());
    CenterButton->SetTouchable(!Threshold.IsCompleted());
    Regular->UpdateVisual();
    Premium->UpdateVisual();
}

// The row may be destroyed during the wait, so Exists() has to be checked before UpdateVisual
// touches its members.
Promise<> PassThresholdView::RemoveLocks() {
    co_await Premium->RemoveLock();
    if (Exists()) UpdateVisual();
}
