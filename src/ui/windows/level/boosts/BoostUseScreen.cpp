/*
 * Sets up the screen shown while a booster is being used, with the settings deciding on the top
 * panel and the shade. Only a shaker gets the button, and with it a pending ButtonClickPromise,
 * which is what HasButton checks. Leave detaches the screen at once and lets its picture fade out.
 */
#include "ui/windows/level/boosts/BoostUseScreen.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "core/Util.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/controls/items/IconPlacer.h"

COMPONENT_FIELDS(BoostUseScreen, FIELD(_shade), FIELD(_top), FIELD(_icon), FIELD(_title), FIELD(_desc),
                 FIELD(_btnUse));

void BoostUseScreen::Init(const Item* boost, const std::vector<TutorBoostScreenSettings>& settings) {
    constexpr float seconds = 0.25f;
    _top->SetActive(!Util::Has(settings, TutorBoostScreenSettings::NoTop));
    if (_top->ActiveSelf()) {
        IconPlacer::LoadItemImage(_icon, boost);
        _title->Set(boost->Name());
        _desc->Set(boost->Description());
        ScaleTween(_top, 1, seconds).From(Vector3(0.8f, 0.8f, 1)).Ease(Easing::OutBack);
    }

    const bool needsButton = boost->BoostType() == BoostType::SHAKER;
    _shade->Owner()->SetActive(!Util::Has(settings, TutorBoostScreenSettings::NoShade));
    // Without the button the shade lets touches through, so the player can still tap a target
    // beneath it.
    _shade->catchesTouches = needsButton;
    // The shade's own alpha is read as the goal before the fade starts from 0, so the shade ends
    // as dark as it was set up.
    FadeTween(_shade.Get(), _shade->color.a, seconds).From(0.f);
    _btnUse->Owner()->SetActive(needsButton);
    if (!needsButton) return;
    Get<Canvas>()->layer = SortingLayer::Foreground;
    ButtonClickPromise = Promise<>::Pending();
    _btnUse->SetText(Game::Localize("use"));
    _btnUse->SetOnClick(this, [this] { ButtonClickPromise.ResolveOnce(); });
}

void BoostUseScreen::Leave(float seconds) {
    auto* group = Owner()->GetOrAdd<CanvasGroup>();
    // Stops the fading screen from blocking touches right away, not only once it has been
    // destroyed.
    group->blocksTouches = false;
    FadeTween(group, 0, seconds);
    // The object stays for the length of the fade, although this component is removed at once.
    Owner()->Destroy(seconds);
    Remove(); // rejects ButtonClickPromise without waiting for the fade
}
