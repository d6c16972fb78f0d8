#pragma once

#include "PlayerTest.h"
#include "core/BaseTemplates.h"
#include "core/HudFactory.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"

/// A new player in front of the HUD and the window system, without the start-up chain.
class MenuTest : public PlayerTest {
protected:
    MenuTest() {
        Object* canvas = Object::NewRect("Canvas");
        Game::MainCanvas = canvas->Add<Canvas>();
        canvas->Add<EventSystem>();
        Game::BaseTemplates = Make<BaseTemplates>();
        Game::HudChipFactory = Make<HudFactory>();
        Game::Windows = canvas->Add<WindowsController>();
        HUDController::Open(canvas)->InitHud();
        Game::HUD->SetMenu();
        Engine::RunSeconds(0.6);
    }

    /// Into the saved profile and the model, as an answer does it.
    static std::vector<ItemCount> Got(std::vector<ItemCount> rewards) {
        for (const ItemCount& reward : rewards) Give(reward.ItemId, reward.Count);
        return rewards;
    }
};
