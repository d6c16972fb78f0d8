/*
 * Matches icons on the panels with the offers and events from IconSources. Every update first asks
 * each panel about each offer, which may start an asynchronous load, and then goes through the
 * existing icons to refresh or remove them. A panel's load list links the two steps: an offer
 * enters it before its icon loads and leaves it when the icon is removed, so repeated updates
 * request nothing twice. Init must run first, because it collects the panels and starts the timer.
 * Clear stops that timer before it takes the icons away.
 */
#include "ui/hud/icons/OffersController.h"

#include "config/StaticData.h"
#include "config/levels/LevelsData.h"
#include "core/Util.h"
#include "engine/core/Log.h"
#include "engine/ui/Image.h"
#include "events/UserEvent.h"
#include "events/leagues/GlobalLeagues.h"
#include "foundation/GameTime.h"
#include "net/ServerLogsParams.h"
#include "profile/RewardScreens.h"
#include "profile/UserData.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/icons/IconSources.h"
#include "ui/hud/icons/OfferIconBase.h"
#include "ui/hud/icons/OffersPanel.h"

COMPONENT_FIELDS(OffersController);

namespace {
// The array exists only so that its initialisers run at program start and register these functions
// as the answers to the calls of RewardScreens. The lambdas look up the current controller at each
// call, so they also work while there is no HUD.
const bool KNOWN[] = {
    RewardScreens::ShowIconDrop.Answer([](const IOfferData* data, int count, Callback<void(Object*)> init) {
        OfferIconBase* icon = OffersController::GetOfferIcon(data);
        return icon ? icon->ShowDrop(count, std::move(init)) : Promise<>::Resolved();
    }),
    RewardScreens::TryOpenLevelEnterWindow.Answer(&OffersController::TryOpenLevelEnterWindow),
    RewardScreens::UpdateIcons.Answer([] {
        if (auto* controller = OffersController::Current()) controller->OnUpdateIcons();
    }),
};
} // namespace

OffersController* OffersController::Current() {
    return Game::HUD && Game::HUD->Content ? Game::HUD->Content->OffersController.Get() : nullptr;
}

OfferIconBase* OffersController::GetOfferIcon(const IOfferData* data) {
    // An offer can have an icon in several panels, but only the one in its main panel is returned
    // here.
    const OffersPanel* panel = data && Current() ? Current()->GetPanelByType(data->MainPanelType()) : nullptr;
    return panel ? panel->GetIconByData(data) : nullptr;
}

bool OffersController::WantsIcon(const IOfferData* data) {
    return data && data->Exists() && data->NeedShowIcon() && !data->IsIconExpired();
}

void OffersController::OnIconClick(IOfferData* data, bool byUser) {
    if (!WantsIcon(data)) return; // OnUpdateIcons removes this icon within a second
    // Holds the offer until its click handler has returned, even if the handler makes others let
    // go of it.
    const Keep<IOfferData> keep(data);
    data->OnIconClick(byUser ? ServerLogsParams::OfUser(true) : PopupData::LogParams());
}

void OffersController::TryOpenLevelEnterWindow() {
    // A player in a league goes on even if there is no level data for the current level number.
    // For others, a missing level means that nothing opens.
    if (GlobalLeagues::IsPlayerInLeague() || Game::Static->Levels->Get(Game::User->Level()))
        Game::TryStartLevel();
}

void OffersController::Init() {
    // Inactive panels must be included, because a panel without icons switches its own object off.
    const auto panels = Owner()->AllBelowOrInactive<OffersPanel>();
    _panels.assign(panels.begin(), panels.end());
    _timerListener.End();
    // The panels are assigned before this line because the first update comes at once. Ending the
    // old listener first lets Init be called again without two timers running.
    _timerListener = GameTime::NowAndEverySecond(this, [this] { OnUpdateIcons(); });
}

void OffersController::OnUpdateIcons() {
    for (const Keep<IOfferData>& data : IconSources::All())
        for (OffersPanel* panel : _panels)
            if (panel) UpdateIcon(panel, data);

    const auto all = AllIcons();
    // Works on a copy made of Refs, since refreshing or removing an icon can change the panels'
    // lists and destroy other icons. The Ref of a destroyed icon then reads as null.
    for (OfferIconBase* icon : std::vector<Ref<OfferIconBase>>(all.begin(), all.end())) {
        if (!icon) continue; // destroyed while this loop handled the icons before it
        if (WantsIcon(icon->Data()))
            icon->OnTimer();
        else
            RemoveIcon(icon);
    }
}

void OffersController::UpdateIcon(OffersPanel* panel, IOfferData* data) {
    // The load list covers both an icon that is still loading and one that is already shown. An
    // offer that lists two panel types passes this test once for each panel, and so gets two
    // icons.
    if (!panel->AlreadyAddToLoad(data) && Util::Has(data->PanelTypes(), panel->PanelType) && WantsIcon(data))
        AddIconToPanel(data, panel);
}

// The parameters are taken by value as Keep and Ref, because the function is suspended while the
// icon loads and the caller's raw pointers may be invalid by then.
Promise<> OffersController::AddIconToPanel(Keep<IOfferData> data, Ref<OffersPanel> panel) {
    // Must come before the co_await. Otherwise the next update, a second later, would request the
    // same icon again if it is still loading.
    panel->AddToLoad(data);
    const Ref<OfferIconBase> icon = co_await OfferIconBase::GetIcon(data);
    if (!icon) co_return;
    // The panel was destroyed during the load, so nothing would own the new icon.
    if (!panel) co_return icon->Owner()->Destroy();
    LogMessage("data for Offer " + data->Type() + " loaded And Added; needShowWindow = False");
    panel->Add(icon);
}

void OffersController::RemoveIcon(OfferIconBase* icon) {
    // The panel destroys the icon, so callers must not use the pointer after this call.
    if (OffersPanel* panel = icon->Panel()) panel->OnOfferFinish(icon);
}

void OffersController::Clear() {
    _timerListener.End();
    // The list is read anew after every removal, since the pointers in the old one may be invalid.
    // The loop ends because each removal takes the icon out of its panel's list.
    for (auto icons = AllIcons(); !icons.empty(); icons = AllIcons()) RemoveIcon(icons.back());
}

void OffersController::ShowAll(bool needVisibleUnlock) {
    for (OffersPanel* panel : _panels)
        if (panel) panel->Show(needVisibleUnlock);
}

void OffersController::HideAll(bool needVisibleLock) {
    for (OffersPanel* panel : _panels)
        if (panel) panel->Hide(needVisibleLock);
}

OffersPanel* OffersController::GetPanelByType(OffersPanelType type) const {
    for (OffersPanel* panel : _panels)
        if (panel && panel->PanelType == type) return panel;
    return nullptr;
}

// The raw pointers are good only until an icon is destroyed. Callers that destroy icons must copy
// them into Refs or fetch the list again.
std::vector<OfferIconBase*> OffersController::AllIcons() const {
    std::vector<OfferIconBase*> icons;
    for (const OffersPanel* panel : _panels)
        if (panel) std::ranges::copy(panel->All(), std::back_inserter(icons));
    return icons;
}

std::vector<Picture> OffersController::GetAllImages() const {
    std::vector<Picture> pictures;
    for (const OfferIconBase* icon : AllIcons()) {
        const auto* event = icon->DataAs<UserEvent>();
        // Data that isn't a UserEvent gives null here and skips the check of the state.
        if (event && event->CalculateState() != EventState::Started)
            continue; // a level brings no points: the player hasn't joined the event, or it is over
        if (dynamic_cast<const IMultipliedReward*>(icon)) pictures.push_back(icon->GetImage()->GetPicture());
    }
    return pictures;
}
