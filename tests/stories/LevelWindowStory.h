/*
 * Gives the stories about level windows a common start: a player in the menu at a chosen level, an
 * advert on offer, or a level that has run out of moves with TryAgainWindow open. The steps drive
 * the shared hand and wait for what they lead to, so a story can go on at once. Attempt and Lives
 * read the running game.
 */
#pragma once

#include "core/Game.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/Simulation.h"
#include "engine/draw/Camera.h"
#include "engine/time/Engine.h"
#include "engine/ui/Pointer.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/UserAdType.h"
#include "profile/UserData.h"
#include "profile/UserLivesInfo.h"
#include "stories/StoryTest.h"
#include "ui/windows/level/moves/TryAgainWindow.h"

inline const SimulatedAnswer ClosedEarly{SimulatedAnswer::Ending::Cancel};

class LevelWindowStory : public StoryTest {
protected:
    void InMenuAt(int level) {
        hand.StartAt(level);
        hand.ReachMenu();
    }
    /// The server offers adverts once it has heard how far the player is, so the level before is played.
    void WithAdvertsAt(int level, UserAdType point) {
        // For level 12 the player starts at 11 and plays it; the services are simulated before the
        // start.
        hand.SkipTo(level - 1);
        OutsideServices::Simulate();
        hand.Start();
        hand.ReachMenu();
        hand.PlayLevel();
        WaitForAdvert(point);
    }
    void WaitForAdvert(UserAdType point) {
        hand.WaitUntil("an advert", [point] { return RewardedAdvert::IsOffered(point); }, 120);
    }
    void OutOfMoves() {
        hand.RunOutOfMoves();
        hand.WaitFor<TryAgainWindow>();
    }
    /// Three taps on the same spot, a frame apart, whatever happens under them.
    void Hammer(const std::string& name) {
        hand.WaitUntil(name, [&] { return Hand::CanTap(name); });
        // The pixel is worked out once, before the first press, so the later taps need neither the
        // control nor its window to be there still.
        const Object* control = Hand::FindAll(name).back();
        const Rect box = control->OwnRect();
        const Vector2 pixel = Camera::Main().WorldToScreen(
            control->ToWorld(Vector3(box.x + box.Size().x / 2, box.y + box.Size().y / 2)));
        for (int tap = 0; tap < 3; ++tap) {
            Pointer::Press(pixel);
            Engine::Frame();
            Pointer::Release();
            Engine::Frame();
        }
    }
    void Reload() {
        Game::Reload(false, false);
        hand.WaitUntilEntered();
        hand.ReachMenu();
    }
    // Needs a playfield, so call it only within a level.
    static GameStats& Attempt() { return *Game::PlayField->Stats(); }
    static int Lives() { return Game::User->Lives->Count(); }
};
