#pragma once

#include "engine/core/Promise.h"
#include "engine/data/Json.h"

class DataLoader;

/// From the preloader into the game: runs the start-up chain, takes over when that is through, and leads the
/// player past whatever waits at the door.
class GameEntry {
public:
    static constexpr const char* FADEOUT_LOCK = "Preloader.FadeOut.Lock";

    /// What a hosting web page has handed over. Null, as it is on a phone, for the start without one.
    static inline Json HostVariables;

    /// Ends the load that runs or ran, and begins another under the preloader.
    static void StartLoad(bool needChangeSsk);
    /// After a load that couldn't go on.
    static void TryAgain();
    /// The game counts as not loaded from here on, and whatever belongs to its last load ends.
    static void OnStartReload();
    static void ShowPreloader();

    /// Resolved when the player is in, and nothing of the entry is left to be shown.
    static inline Promise<> Entered;

private:
    static Promise<> Load(Keep<DataLoader> loader);
    static Promise<> TellOfFailure(Failure failure);
    static void OnLoadComplete();
    static Promise<> ShowMenu(bool mayEndLocations);
    static Promise<> Enter();
    static Promise<> OnGameStart();
    static Promise<> FadeOut();
    static Promise<> GoOn();
};
