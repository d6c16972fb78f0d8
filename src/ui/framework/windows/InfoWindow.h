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

    /// Opens the window; null if it is refused. Without `canClose` it has no cross, but the back key still
    /// closes it.
    static InfoWindow* Of(const std::string& title, const std::string& main, bool canClose = true,
                          OtherWindows others = OtherWindows::Minimize, const Json::Map& addLogParams = {});
    /// Tells the player about an error, by WindowsController::OpenAlone. Shows the text that belongs to
    /// `key`, or `message` while no texts are loaded.
    static void OfError(const std::string& key, const std::string& message, Callback<> callback,
                        const Json::Map& addLogParams = {});

    void InitEmpty(const std::string& title, const std::string& main, bool canClose);
    /// Adds a button. A tap on it calls `Close`, and then `onClick`.
    InfoWindow* AddButton(ButtonTemplate type, const std::string& text, const Item* itemIcon = nullptr,
                          Callback<> onClick = {}, bool isEnabled = true);
    InfoWindow* FinishAddingButtons();

    /// The class's name and the window's title, so that the analytics can tell these windows apart.
    std::string ClassName() const override;

private:
    Ref<Object> buttonPlace;
    Ref<Text> titleText;
    Ref<Text> mainText;
    Ref<WindowCloser> closer;
    std::string _title;
};

/// Tells the player about problems that affect the whole game.
class InfoScreenExtensions {
public:
    /// Tells the player that the device has too little free storage.
    static void OfNoFreeSpace();
    /// Tells the player that the program can't write to its folder.
    static void OfClosedFolder();
    /// Tells the player that their game runs on another device, and then quits this program.
    static void OfSecondGameCopy();
};
