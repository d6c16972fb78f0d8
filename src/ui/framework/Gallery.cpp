/*
 * Registers three sample scenes, each of which opens one window with localized texts. Every scene
 * calls `SetUp` first, which resets the game and then fills the globals that windows work with:
 * the main container, `Game::Windows` and `Game::Localization`. Only after that can
 * `Utils::Localize` find the texts that a window is given.
 */
#include "engine/ui/Moment.h"

#include "core/Game.h"
#include "core/GameLocalization.h"
#include "core/GameRoot.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "foundation/Utils.h"
#include "ui/framework/windows/ConfirmScreen.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/framework/windows/NoConnectionWindow.h"
#include "ui/framework/windows/WindowsController.h"

// What the interface's windows and controls look like, to be looked at.

namespace {
/// The floor that windows stand on, with the texts of the asked language.
Object* SetUp() {
    Game::Reset();
    GameRoot* root = GameRoot::Open();
    Utils::SetMainContainer(root);
    Game::Windows = Object::New("Windows")->Add<WindowsController>();
    const std::string& locale = GameLocalization::DEBUG_LOCALE_KEY;
    // An empty debug key falls back to `LOCALE::EN`. A key "de" would give
    // "Static/grp_1/lang_de.json".
    const std::string path =
        Folders::Asset("Static/grp_1/lang_" + (locale.empty() ? LOCALE::EN : locale) + ".json");
    OrderedMap<std::string, std::string> texts;
    const Json file = Json::Parse(Files::ReadText(path));
    // The texts are the members of the file's "lang" object. Other members of the file are
    // ignored.
    for (const auto& [key, text] : file["lang"].Members()) texts[key] = text.Text();
    Game::Localization = Make<GameLocalization>();
    Game::Localization->Load(texts);
    return root->Owner();
}

const Moment info("Windows/Info", [] {
    SetUp();
    // The buttons are given a template and a caption, but no action of their own.
    InfoWindow::Of(Utils::Localize("attention"), Utils::Localize("no_free_space"))
        ->AddButton(ButtonTemplate::RedSquareButtonWithText, Utils::Localize("no"))
        ->AddButton(ButtonTemplate::GreenSquareButtonWithText, Utils::Localize("yes"))
        ->FinishAddingButtons();
});
const Moment confirm("Windows/Confirm", [] {
    SetUp();
    ConfirmScreen::Of(Utils::Localize("attention"), Utils::Localize("save_attention"), "img/icons/Live");
});
const Moment noConnection("Windows/NoConnection", [] {
    SetUp();
    NoConnectionWindow::Of();
});
} // namespace
