/*
 * Holds the icons of one panel in sorted order and places them either straight in the scroll
 * content or in a folding group. Adding and removing both change the list, then rebuild the order
 * and parents, and last adjust the scroll buttons, whose need depends on the new count. The list
 * holds Refs, so icons destroyed elsewhere turn to null and are skipped or swept out. Fading is
 * separate and has a lock that outlasts ordinary calls of Show.
 */
#include "ui/hud/icons/OffersPanel.h"

#include "engine/time/ObjectTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ScrollRect.h"
#include "ui/framework/controls/scrolling/ScrollRectController.h"
#include "ui/hud/icons/IconsGroupBase.h"
#include "ui/hud/icons/OfferIconBase.h"

COMPONENT_FIELDS(OffersPanel, FIELD(PanelType), FIELD(ScrollContent), FIELD(alphaGroup),
                 FIELD(offersGroup).Optional(), FIELD(_scrollRectController).Optional());

static constexpr float FadeTime = 0.5f;

static bool WantsGroup(const OfferIconBase* icon) {
    return icon->Data()->HideFromPanel();
}

std::vector<OfferIconBase*> OffersPanel::All() const {
    std::vector<OfferIconBase*> icons;
    for (OfferIconBase* icon : _all)
        if (icon) icons.push_back(icon);
    return icons;
}

OfferIconBase* OffersPanel::GetIconByData(const IOfferData* data) const {
    for (OfferIconBase* icon : _all)
        if (icon && icon->Data() == data) return icon;
    return nullptr;
}

int OffersPanel::GetIconsCount() const {
    const auto icons = All();
    const auto grouped = std::ranges::count_if(icons, WantsGroup);
    // With five icons of which three belong in the group, this gives 5 - 3 + 1 = 3. If only one
    // belongs there, it gives 5, since that icon takes one place either way.
    return static_cast<int>(std::ssize(icons) - grouped + (grouped > 0));
}

IconsGroupBase* OffersPanel::Group() const {
    return offersGroup;
}

bool OffersPanel::AlreadyAddToLoad(const IOfferData* data) const {
    return std::ranges::any_of(_toLoadList, [data](const IOfferData* other) { return other == data; });
}

void OffersPanel::AddToLoad(IOfferData* data) {
    // Doesn't look for duplicates. Callers ask AlreadyAddToLoad first.
    _toLoadList.emplace_back(data);
}

void OffersPanel::Add(OfferIconBase* icon) {
    _all.emplace_back(icon);
    UpdateIconsParent();
    CheckButtons();
    icon->OnAdd(this);
    ScaleTween(icon->Owner(), 1, 0.35f).From(Vector3()).Ease(Easing::OutBack);
}

void OffersPanel::OnOfferFinish(OfferIconBase* icon) {
    // Does nothing for an icon that isn't in this panel, so a second call for the same icon has no
    // effect.
    if (!std::erase_if(_all, [icon](const OfferIconBase* other) { return other == icon; })) return;
    // Lets the offer get a new icon later, and drops entries whose offer no longer exists. Needs
    // the icon's data, so it must run before the icon is destroyed.
    std::erase_if(_toLoadList, [icon](const IOfferData* data) { return !data || data == icon->Data(); });
    // Kept as a Ref because OnRemove may already destroy the object.
    const Ref<Object> object = icon->Owner();
    icon->OnRemove();
    if (object) object->DestroyNow();
    UpdateIconsParent();
    CheckButtons();
}

void OffersPanel::OnDestroyed() {
    _all.clear();
}

void OffersPanel::UpdateIconsParent() {
    // The sort and the loop below dereference every entry, so the nulls must go first.
    std::erase_if(_all, [](const OfferIconBase* icon) { return !icon; });
    // Icons with the same index are sorted by type, and not by the order in which they have loaded.
    std::ranges::stable_sort(_all, {}, [](const OfferIconBase* icon) {
        return std::pair(icon->Data()->SortIndex(), icon->Data()->Type());
    });
    if (!ScrollContent) return;

    // Folding needs at least two icons for the group. A single one stays among the others in the
    // scroll content.
    const bool folds = offersGroup && std::ranges::count_if(_all, WantsGroup) > 1;
    for (OfferIconBase* icon : _all) {
        Object* object = icon->Owner();
        object->PlaceIn(folds && WantsGroup(icon) ? offersGroup->Content() : ScrollContent.Get());
        // Each icon that goes first is put before those already placed, so such icons end up in
        // reverse: if A and C go first and B goes last, the order A, B, C becomes C, A, B.
        icon->AddAsFirstSibling() ? object->SetFirst() : object->SetLast();
    }
    if (offersGroup) offersGroup->UpdateVisual();
}

void OffersPanel::CheckButtons() {
    Owner()->SetActive(!_all.empty());
    const bool needed = _scrollRectController && _scrollRectController->itemsVisible < GetIconsCount();
    // The viewport is changed relative to its present size, so it may be touched only when the
    // need for buttons changes. Otherwise each added icon would shrink it further.
    if (std::exchange(_buttonsShowed, needed) == needed) return;

    Object* viewport = _scrollRectController->Scroll()->Viewport();
    // When buttons appear, a viewport 400 high becomes 340 and its position rises by 60. When they
    // go, the same sums with the opposite sign restore both.
    const float room = needed ? OffsetY : -OffsetY;
    viewport->SetHeight(viewport->Size().y - room);
    viewport->SetAnchoredPosition(viewport->AnchoredPosition() + Vector2{0, room});
}

void OffersPanel::Show(bool needVisibleUnlock) {
    // The lock is lifted before it is tested, so a call that unlocks also shows the panel.
    if (needVisibleUnlock) _visibleLock = false;
    if (_visibleLock) return;
    Owner()->SetActive(true);
    FadeTo(1);
}

void OffersPanel::Hide(bool needVisibleLock) {
    if (needVisibleLock) _visibleLock = true;
    // The object stays active until the fade ends, since it has to be seen fading.
    FadeTo(0).OnComplete(this, [this] { Owner()->SetActive(false); });
}

Tween OffersPanel::FadeTo(float alpha) {
    // Takes effect at the start of the fade, so a panel that is fading out no longer takes
    // touches.
    alphaGroup->blocksTouches = alpha > 0;
    _fade.Kill();
    return _fade = FadeTween(alphaGroup.Get(), alpha, FadeTime);
}
