#pragma once

#include "core/OtherWindows.h"
#include "ui/framework/controls/buttons/ButtonsDictionary.h"
#include "ui/framework/windows/AbstractWindow.h"

class Item;
class Text;
class WindowCloser;

/// Tells the player something: a title, a text, and the buttons that the opener adds.
///
///     if (auto* window = InfoWindow::Of(title, text))
///         window->AddButton(ButtonTemplate::GreenSquareButtonWithText, Game::Localize("ok"))
///             ->FinishAddingButtons();
class InfoWindow : public AbstractWindow {
    COMPONENT(InfoWindow, AbstractWindow)
public:
    static constexpr const char* CONNECTION_ERROR_WIN_LOCK = "OpenConnectionErrorWindow";

    /// Without `canClose` there is no cross; the back key closes it all the same.
    static InfoWindow* Of(const std::string& title, const std::string& main, bool canClose = true,
                          OtherWindows others = OtherWindows::Minimize, const Json::Map& addLogParams = {});
    /// What the server can't do, in words for this key, or the message while texts are not loaded. Nothing
    /// else opens until it is closed by its button. The callback runs once in any case: see
    /// WindowsController::OpenAlone.
    static void OfError(const std::string& key, const std::string& message, Callback<> callback,
                        const Json::Map& addLogParams = {});

    void InitEmpty(const std::string& title, const std::string& main, bool canClose);
    /// A press closes the window, then runs the action.
    InfoWindow* AddButton(ButtonTemplate type, const std::string& text, const Item* itemIcon = nullptr,
                          Callback<> onClick = {}, bool isEnabled = true);
    InfoWindow* FinishAddingButtons();

    /// With the window's title, so that the analytics can tell these windows apart.
    std::string ClassName() const override;

private:
    Ref<Object> buttonPlace;
    Ref<Text> titleText;
    Ref<Text> mainText;
    Ref<WindowCloser> closer;
    std::string _title;
};

/// What the game says in such windows by itself.
class InfoScreenExtensions {
public:
    /// The device is full. Comes by itself, once in a run: see Game::NoFreeSpace.
    static void OfNoFreeSpace();
    /// Nothing can be written. Comes by itself, once in a run: see FileResourcesLoader::CantWrite.
    static void OfClosedFolder();
    /// The player's game runs on another device; this one ends when the window is closed.
    static void OfSecondGameCopy();
};
