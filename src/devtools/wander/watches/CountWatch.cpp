/*
 * Compares the player's numbers at two moments. After a step, it only looks for negative item
 * counts in the model and the profile. At rest, it follows the numbers further: from the counters
 * on the screen to the model, and from the profile to its file on disk.
 */
#include "devtools/wander/watches/CountWatch.h"

#include "core/Game.h"
#include "engine/data/Files.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Text.h"
#include "foundation/Format.h"
#include "net/IServiceProvider.h"
#include "net/records/BaseApiResponse.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "service/local/ProfileStore.h"
#include "ui/hud/counters/Money1Panel.h"
#include "ui/hud/counters/StarsPanel.h"

// Null until the game is loaded and its service provider is valid, so callers must test the result
// before they use it.
static const ServerUser* Profile() {
    return Game::IsLoaded && Game::ServiceProvider->IsValid() ? Game::ServiceProvider->Data()->User.Get()
                                                              : nullptr;
}

void CountWatch::AfterStep() {
    if (!Profile() || !Profile()->Items) return;
    // A mere difference passes here: 3 shown and 2 saved is accepted, but -1 on either side fails.
    for (const auto& [id, count] : *Profile()->Items)
        if (const std::int64_t shown = (*Game::User->Items)[id]; count < 0 || shown < 0)
            _walk.Fail(Format("Item {}: {} shown, {} saved", id, shown, count));
}

void CountWatch::AtRest() {
    if (!Profile()) return;
    // Rewards after a level may still wait until the player opens the menu's main tab. The counters don't
    // include them yet.
    if (Game::AfterLevelStuffPromise.IsPending()) return;
    if (const std::string difference = Hand::CountThatDiffers(); !difference.empty()) _walk.Fail(difference);
    for (const auto* counter : Scene::All<Money1Panel>())
        Compare("Coins", counter->Shown(), Game::User->Items->Money1());
    for (const auto* counter : Scene::All<StarsPanel>())
        Compare("Stars", counter->Shown(), Game::User->Items->Stars());
    Compare("The level", std::to_string(Game::User->Level()), Profile()->LevelData->LevelId);

    // A full disk can keep the file behind the profile, so neither the comparison nor the diary
    // entries below take place.
    if (IsDiskFull()) return;
    auto file =
        ReadJson<BaseApiResponse>(Files::ReadText(ProfileStore::PathOf(ProfileStore::DATA_FILE_NAME)));
    for (const auto& [id, count] : *Profile()->Items) {
        Compare(Format("Item {}", id), std::to_string(count), file.GetItems().GetCount(id));
        _walk.diary.Mix(std::to_string(count));
    }
}

// Compares text, so a counter must show plain digits: "1,000" fails against 1000.
void CountWatch::Compare(std::string_view what, const std::string& shown, std::int64_t saved) {
    if (shown != std::to_string(saved)) _walk.Fail(Format("{}: {} shown, {} saved", what, shown, saved));
}
