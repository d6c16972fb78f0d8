#pragma once

#include "engine/core/Promise.h"
#include "engine/data/Json.h"

class DataLoader;

/// Loads the game behind the loading screen, and then lets the player enter.
class GameEntry {
public:
    static constexpr const char* FADEOUT_LOCK = "Preloader.FadeOut.Lock";

    /// Values that a hosting web page has passed to the game. Null if the game runs without one, as on a
    /// phone.
    static inline Json HostVariables;

    /// Ends the present loading, and begins another one behind the loading screen.
    static void StartLoad(bool needChangeSsk);
    /// Loads the game again after a loading that couldn't be finished.
    static void TryAgain();
    /// Marks the game as not loaded, and ends all coroutines that are bound to the last loading (see
    /// `ThisLoad`).
    static void OnStartReload();
    static void ShowPreloader();

    /// Resolved when the loading screen is gone, and the questions and presents of a start are over.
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
