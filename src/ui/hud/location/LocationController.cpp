/*
 * Keeps the objects of a location in the state that the finished quests give them, and plays their
 * upgrades. DoSetup must run first, because it turns the found scene parts into the objects that
 * the other methods use. SetLocation then supplies the quests from which the states are worked
 * out. Upgrades run as coroutines: one for a single quest, which hides the HUD meanwhile, and one
 * that replays the whole location and can be cancelled.
 */
#include "ui/hud/location/LocationController.h"

#include "config/SoundManager.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/core/Random.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/Streams.h"
#include "engine/ui/Pointer.h"
#include "foundation/AbstractAnimationController.h"
#include "profile/locations/UserLocation.h"
#include "ui/hud/HUDController.h"

COMPONENT_FIELDS(LocationController);

namespace {
constexpr int AppearSounds = 8;
constexpr float ReplayStepSeconds = 0.5f;
constexpr float LevelSwitchSeconds = 1;

/// True if `earlier` is the quest itself, or must be finished before it.
bool LeadsTo(const LocationQuest* earlier, const LocationQuest* quest) {
    std::vector<const LocationQuest*> reached{quest};
    // Walks by index because `reached` grows during the loop. Adding each quest once keeps shared
    // prerequisites from being visited again and lets the search end.
    for (std::size_t i = 0; i < reached.size(); ++i) {
        if (reached[i] == earlier) return true;
        for (const LocationQuest* before : reached[i]->PrevQuests())
            if (before) Utils::AddOnce(reached, before);
    }
    return false;
}
} // namespace

void LocationController::DoSetup() {
    // Emptying _found means that a second call doesn't make the same objects again.
    for (const auto& [id, parts] : std::exchange(_found, {}))
        _objects[id] = Make<LocationObject>(id, parts.animator, parts.particles);
}

LocationObject* LocationController::ObjectOf(const LocationQuest* quest) const {
    const auto found = _objects.find(quest->ObjectId);
    // Null if the scene has no object for the quest. The callers then skip the upgrade or give an
    // empty result.
    return found == _objects.end() ? nullptr : found->second.Get();
}

// --- States of the location's objects ---

UserLocation* LocationController::Location() const {
    return _location;
}

void LocationController::SetLocation(UserLocation* location, bool loadState) {
    _location = location;
    if (loadState) UpdateObjectStates();
}

int LocationController::LoadObjectState(int objectId) const {
    if (!_location) return 0;
    const LocationQuest* last = nullptr;
    // The list needn't be in the order of play. If B requires A and both are finished, the order
    // B, A still gives B, because A leads to B and can't replace it. Of two unrelated quests, the
    // later in the list wins.
    for (const auto& quest : _location->Quests)
        if (quest->IsFinished && quest->Data->ObjectId == objectId && !(last && LeadsTo(quest->Data, last)))
            last = quest->Data;
    // An object without a finished quest stays in state 0.
    return last ? last->ObjectState : 0;
}

void LocationController::UpdateObjectStates() {
    for (const auto& [id, object] : _objects) object->LoadState(LoadObjectState(id));
}

// --- Fades of the location ---

Promise<> LocationController::DoAlpha(float alpha, float seconds) {
    return Utils::Fade(Owner(), alpha, seconds);
}

void LocationController::SetAlpha(float alpha) {
    Utils::Fade(Owner(), alpha, 0);
}

void LocationController::SetupForLevelSwitch() {
    _levelChanges.End();
    // The objects appear when there is no level and disappear while one is set.
    _levelChanges = Game::CurrentLevelReactive.Subscribe(
        this, [this](const Service<LevelData>& level) { HideAppearAll(!level, LevelSwitchSeconds); });
}

Promise<> LocationController::HideAppearAll(bool visible, float seconds) {
    std::vector<Promise<>> fades;
    for (const auto& [id, object] : _objects) fades.push_back(object->HideAppear(visible, seconds));
    // Quests may have been finished since the last load, so the states are brought up to date at
    // each switch.
    UpdateObjectStates();
    for (const auto& background : BackAnimationControllers)
        if (background) visible ? background->Resume() : background->Pause();
    return All(fades);
}

// --- Upgrades of objects by quests ---

Promise<> LocationController::ShowQuestUpgrade(Keep<LocationQuest> quest, float delay) {
    if (!Game::IsLoaded || !ObjectOf(quest)) co_return;
    // A HUD that was already hidden or partly faded is left alone, and isn't shown at the end
    // either.
    const bool hudWasShown = Game::HUD && Game::HUD->Alpha() >= 1;
    if (hudWasShown) Game::HUD->Hide();
    const auto tapped = Promise<>::Pending();
    Subscription taps = Streams::OnceWhenTrue(this, &Pointer::Held, [tapped] { tapped.ResolveOnce(); });
    // A press during the upgrade resolves `tapped`, which the object receives as the signal to
    // hurry. AllSettled also goes on after a failed upgrade, so the HUD comes back in that case
    // too.
    co_await AllSettled({ShowQuestUpgradeFast(quest, tapped)});
    taps.End();
    if (hudWasShown) Game::HUD->Show();
    co_await DelayedCall::Wait(delay, this);
}

Promise<> LocationController::ShowQuestUpgradeFast(const LocationQuest* quest, Promise<> hurry) {
    LocationObject* object = ObjectOf(quest);
    if (!Game::IsLoaded || !object) return Promise<>::Resolved();
    // A quest with a sound number of 0 or less gets a random one.
    const int sound = quest->Sound > 0 ? quest->Sound : Random::Whole(1, AppearSounds + 1);
    if (Game::Sound) Game::Sound->PlaySoundForObjectOnLocation(sound);
    return object->AdvanceToState(quest->ObjectState, std::move(hurry));
}

Promise<> LocationController::ShowLocationFullPath(const Promise<>& cancellation) {
    for (const auto& [id, object] : _objects) object->LoadState(0);
    const auto ended = Promise<>::Pending();
    // `ended` is resolved even if the replay fails. A cancellation may have resolved it before,
    // hence ResolveOnce.
    Replay(ended).Finally(this, [ended] { ended.ResolveOnce(); });
    if (cancellation)
        cancellation.Then(this, [this, ended] {
            // Ends the replay first. Otherwise it starts the next upgrade when the present one is cut off.
            ended.ResolveOnce();
            // Puts back the states that the user has really reached, in place of those of the
            // replay.
            if (Exists()) UpdateObjectStates();
        });
    return ended;
}

Promise<> LocationController::Replay(Promise<> ended) {
    if (!_location) co_return;
    // The quests are copied before the first wait, so the location's list isn't read again between
    // the steps.
    std::vector<Keep<LocationQuest>> quests;
    for (const UserQuest* quest : _location->GetLocationQuestsInOrder()) quests.push_back(quest->Data);
    auto upgrade = Promise<>::Resolved();
    for (const auto& quest : quests) {
        if (!ended.IsPending()) co_return;
        upgrade = ShowQuestUpgradeFast(quest);
        // The next upgrade starts when this one ends or after half a second, whichever comes
        // first. Upgrades of 2 seconds thus overlap and start at 0, 0.5 and 1 second.
        co_await Race({upgrade, DelayedCall::Wait(ReplayStepSeconds, this)});
    }
    co_await upgrade; // the last upgrade is played to its end
}

std::vector<Vector3> LocationController::GetParticlesPositions(const LocationQuest* quest) const {
    const LocationObject* object = ObjectOf(quest);
    return object ? object->ParticlePositions(quest->ObjectState) : std::vector<Vector3>();
}
