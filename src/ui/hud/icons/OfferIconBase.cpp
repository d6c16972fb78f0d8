/*
 * Carries an icon through its life: GetIcon loads the template and binds the data, OnAdd and
 * OnRemove tell the data and the listeners of OffersController about the panel, and OnClick opens
 * the offer or its carousel. After a level, ShowDrop starts clips that fly into temporary copies
 * of the icon. The icon itself stays transparent while copies exist, and _standIns counts them.
 */
#include "ui/hud/icons/OfferIconBase.h"

#include "core/Util.h"
#include "engine/time/DelayedCall.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/AssetsManager.h"
#include "foundation/TweenUtils.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/drops/DropController.h"
#include "ui/hud/icons/ActionsGroup.h"
#include "ui/hud/icons/OffersController.h"
#include "ui/hud/icons/OffersPanel.h"

COMPONENT_FIELDS(OfferIconBase, FIELD(button), FIELD(image), FIELD(timeText).Optional(),
                 FIELD(alarmPanel).Optional(), FIELD(dropTemplate).Optional(), FIELD(alphaGroup),
                 FIELD(dropStart));

static constexpr float DropInterval = 0.1f;

// The data is taken as a Keep by value, so that the coroutine holds its own handle while the
// template loads.
Promise<Ref<OfferIconBase>> OfferIconBase::GetIcon(Keep<IOfferData> data) {
    const std::string path = data->IconTemplateName();
    const Ref<OfferIconBase> icon = co_await AssetsManager::Create()->Create<OfferIconBase>(path);
    if (icon)
        icon->SetData(data);
    else
        LogError("Cant load offer icon " + path);
    co_return icon;
}

OffersPanel* OfferIconBase::Panel() const {
    return _panel;
}

BasicButton* OfferIconBase::IconButton() const {
    return button;
}

Image* OfferIconBase::GetImage() const {
    return image;
}

void OfferIconBase::SetData(IOfferData* data) {
    _data = data;
    if (const Picture own = Picture::Load("hud/icons/" + data->Type())) image->SetPicture(own);
    // Fills in the countdown and badge now, so that they aren't blank until the first tick.
    OnTimer();
    button->SetOnClick(this, [this] { OnClick(); });
}

void OfferIconBase::OnTimer() {
    if (!_data) return;
    if (timeText) timeText->Set(_data->TimeLeftString());
    UpdateAlarm();
}

void OfferIconBase::UpdateAlarm() {
    Util::SetActive(alarmPanel.Get(), NeedShowAlarm());
}

void OfferIconBase::OnAdd(OffersPanel* panel) {
    // Set before the event is raised, so that its listeners can already ask for the panel. Until
    // then, OnClick does nothing.
    _panel = panel;
    OffersController::OfferAddEvent.Raise(_data);
    _data->OnAdd();
    AddListeners();
}

void OfferIconBase::OnRemove() {
    OffersController::OfferRemoveEvent.Raise(_data);
    _data->OnRemove();
}

void OfferIconBase::OnClick() {
    if (!_panel) return;
    auto* carousel = dynamic_cast<ActionsGroup*>(_panel->Group());
    // A carousel needs at least two offers. With a single one, its window opens directly, without
    // arrows.
    if (carousel && _data->IsGroup() && carousel->GetOfferIcons().size() > 1)
        carousel->OnClick(this);
    else
        OffersController::OnIconClick(_data, true);
}

// --- Clips that fly into the icon after a level ---

Promise<> OfferIconBase::ShowDrop(int count, InitClip initAction) {
    std::vector<Promise<>> drops;
    // The waits grow by DropInterval: three clips start after 0, 0.1 and 0.2 seconds. Without a
    // template, no clip is started.
    for (int i = 0; dropTemplate && i < count; ++i)
        drops.push_back(
            DelayedCall::Wait(static_cast<float>(i) * DropInterval, nullptr).Then(this, [this, initAction] {
                return CreateAndShowDrop(initAction);
            }));
    return All(drops);
}

Promise<> OfferIconBase::CreateAndShowDrop(InitClip initAction) {
    DropController* drops = DropController::Current();
    // Runs after a delay, in which the icon may have been destroyed or the game may have begun to
    // reload. A resolved promise lets the caller go on as if the clip had arrived.
    if (!Exists() || !Game::IsLoaded || !drops || !dropTemplate) return Promise<>::Resolved();

    // Each clip gets a copy of its own, which is also the parent of the clip.
    const Ref<OfferIconBase> standIn = MakeStandIn();
    Object* clip = dropTemplate.Make(standIn->Owner());
    initAction(clip);
    return drops->DropClip(clip, dropStart, standIn->GetPositionGlobal()).Finally(this, [this, standIn] {
        // The copy may be gone by the time the clip lands. The shake is started but not returned,
        // so the caller's promise doesn't wait for it.
        if (!standIn) return;
        // The copy is destroyed whether the shake ends normally or is rejected, and this is what
        // brings the real icon back.
        standIn->ShakeAnimation().Finally(this, [standIn] {
            if (standIn) standIn->Owner()->Destroy();
        });
    });
}

OfferIconBase* OfferIconBase::MakeStandIn() {
    Object* copy = Object::Copy(Owner(), Owner()->Parent());
    copy->SetScale(1); // the original may still be growing to its full size
    copy->MoveTo(Game::HUD->HudTopLayer());
    DropController::PutUnderWindows(copy);
    auto* standIn = copy->Get<OfferIconBase>();
    // If an earlier copy still exists, the icon is transparent at this moment and so is the new
    // copy. It has to be made visible again.
    standIn->alphaGroup->alpha = 1;
    standIn->alphaGroup->blocksTouches = false;

    // Clips overlap, so the copies are counted. With three copies, the icon reappears when the
    // third is destroyed, not the first.
    ++_standIns;
    alphaGroup->alpha = 0;
    // Tied to the destruction of the copy rather than to the end of the shake, so that the count
    // also falls when the copy is removed in some other way.
    copy->Destroyed().Add(this, [this] {
        if (--_standIns == 0 && alphaGroup) alphaGroup->alpha = 1;
    });
    return standIn;
}

Promise<> OfferIconBase::ShakeAnimation() {
    if (!Owner()) return Promise<>::Rejected();
    _shakeTween.Kill();
    // A shake that was cut short may have left the icon squashed, so the next one starts from full
    // size.
    Owner()->SetScale(1);
    _shakeTween = TweenUtils::OnSelectAnimation(Owner());
    return _shakeTween.Ending();
}
