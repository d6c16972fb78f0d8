/*
 * Switches a row of icons between the width of one icon and the width of all. Both states go
 * through Slide, which stops the running animation and the listener for outside clicks before it
 * starts anew. Expand therefore sets its listener only after Slide.
 */
#include "ui/hud/icons/OffersGroup.h"

#include "engine/time/ObjectTweens.h"
#include "engine/time/TweenSequence.h"
#include "engine/ui/Layouts.h"
#include "foundation/ObservableUtils.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/hud/icons/OfferIconBase.h"

COMPONENT_FIELDS(OffersGroup, FIELD(panelLeft), FIELD(panelRight), FIELD(buttonLeft), FIELD(buttonRight),
                 FIELD(fadeDuration));

void OffersGroup::OnCreated() {
    // Must be read before the Collapse below, which shrinks this panel to zero and would lose the
    // size that Slide restores on expanding.
    _btnDefaultSize = panelLeft->Size();
    buttonLeft->SetOnClick(this, [this] { Collapse(); });
    buttonRight->SetOnClick(this, [this] { Expand(); });
    Collapse(true);
    IconsGroupBase::OnCreated();
}

void OffersGroup::Expand(bool force) {
    _isExpanded = true;
    Slide(Layouts::Wanted(*Content(), Axis::Horizontal).preferred, force);
    _clickOut = ObservableUtils::DoWhenMouseClickOutsideOfRectOrNotOverUI(Content(), this,
                                                                          [this](float) { Collapse(); });
}

void OffersGroup::Collapse(bool force) {
    _isExpanded = false;
    // The collapsed width equals the height, which leaves a square for one icon: a content 120
    // high becomes 120 wide.
    Slide(Content()->Size().y, force);
}

void OffersGroup::Slide(float width, bool force) {
    _clickOut.End();
    _slide.Kill();
    // With zero seconds the group takes its final shape without a visible animation.
    const float seconds = force ? 0 : fadeDuration;
    _slide = TweenSequence(this)
                 .Append(SizeTween(Content(), {width, Content()->Size().y}, seconds))
                 .Join(SizeTween(panelLeft, _isExpanded ? _btnDefaultSize : Vector2(), seconds))
                 .Join(ScaleTween(panelRight, _isExpanded ? 0.f : 1.f, seconds));
}

void OffersGroup::OnIconsChanged() {
    // Expanding again measures the new preferred width. A collapsed group needs nothing, because
    // its width doesn't depend on the number of icons.
    if (_isExpanded) Expand();
}

bool OffersGroup::NeedShowAlarm() const {
    const auto icons = Icons();
    // A badge on the first icon is visible even when the group is collapsed, so the group itself
    // then raises no alarm. The test for empty must come first, since front() needs an element.
    return !icons.empty() && !icons.front()->NeedShowAlarm() &&
           std::ranges::any_of(icons, &OfferIconBase::NeedShowAlarm);
}
