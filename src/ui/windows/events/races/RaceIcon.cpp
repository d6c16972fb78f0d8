/*
 * Keeps the icon's place and red mark in step with the race, and handles a drop that flies to the
 * icon. A stage race can be between two runs, so its cooldown and NeedReinit are checked besides
 * the state that all races share. When a drop lands, the icon bounces and plays the sound of the
 * race's type.
 */
#include "ui/windows/events/races/RaceIcon.h"

#include "config/SoundManager.h"
#include "core/Game.h"
#include "engine/ui/Image.h"
#include "events/races/UserEventMidnightRace.h"
#include "foundation/TweenUtils.h"
#include "ui/framework/controls/texts/TextHolder.h"

COMPONENT_FIELDS(RaceIcon, FIELD(_dropPicture));

bool RaceIcon::NeedShowAlarm() const {
    const auto* race = DataAs<UserRaceBase>();
    const auto* inStages = DataAs<UserEventMidnightRace>();
    if (inStages && inStages->CooldownEndTime < 1 && inStages->NeedReinit) return true;
    return race && (race->IsCompleted() || !race->IsAvailable() || !race->IsInited());
}

void RaceIcon::OnTimer() {
    EventIcon::OnTimer();
    const auto* race = DataAs<UserRaceBase>();
    const auto* inStages = DataAs<UserEventMidnightRace>();
    const bool isOut = inStages && (inStages->CooldownEndTime > 0 || inStages->NeedReinit);
    // The place is blank between runs and while it is 0.
    SetRank(race && !isOut && race->Room.Place() > 0 ? std::to_string(race->Room.Place()) : "");
}

// The caller's clip setup is ignored: the drop gets this race's picture instead.
Promise<> RaceIcon::ShowDrop(int count, InitClip) {
    const InitClip dress{
        this, [this](Object* clip) { clip->Get<IconTextHolder>()->Icon()->SetPicture(_dropPicture); }};
    return EventIcon::ShowDrop(count, dress).Then(this, [this] { OnDropLanded(); });
}

void RaceIcon::OnDropLanded() {
    static const std::map<std::string, void (SoundManager::*)()> sounds{
        {"delivery", &SoundManager::PlaySoundRaceDeliveryDrop},
        {"tip", &SoundManager::PlaySoundRaceTipDrop},
        {"mouse", &SoundManager::PlaySoundRaceMouseAppear},
        {"midnight", &SoundManager::PlaySoundRaceMidnightDrop},
        {"picnic", &SoundManager::PlaySoundRacePicnicDrop}};
    // The icon may be gone by the time the drop lands.
    if (!Exists()) return;
    TweenUtils::OnSelectAnimation(image->Owner());
    // A type that is not in the map lands silently.
    const auto sound = sounds.find(Data()->Type());
    if (Game::Sound && sound != sounds.end()) std::invoke(sound->second, Game::Sound.Get());
}
