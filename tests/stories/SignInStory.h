#pragma once

#include "stories/StoryTest.h"

#include "core/Game.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/SimulatedServices.h"
#include "ui/windows/menu/account/SocialConnectedWindow.h"

/// For stories of players who sign in, and are known again by their device.
class SignInStory : public StoryTest {
protected:
    /// On the device of this name, with its outside services.
    void Launch(const std::string& device) {
        OutsideServices::Simulate();
        dynamic_cast<SimulatedAttribution&>(*OutsideServices::All().attribution).advertisingId = device;
        hand.Launch();
    }
    void WaitForReload() {
        hand.WaitUntil("the reload", [] { return !Game::IsLoaded; });
        hand.WaitUntil("the load", [] { return Game::IsLoaded.Get(); });
    }
    void SignIn() {
        hand.Tap("BtnSettings");
        hand.Tap("BtnSave");
        hand.Tap("GoogleButton");
    }
    void HearThatItIsSaved() {
        hand.WaitFor<SocialConnectedWindow>();
        hand.Tap("ContinueButton");
        hand.ReachMenu();
    }
};
