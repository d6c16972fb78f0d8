#pragma once

#include "core/Locker.h"
#include "ui/framework/windows/AbstractWindow.h"

class BasicButton;
class ButtonText;
class Text;
struct ServerRemoteUser;

/// Lets the player choose between the server's saved game and the device's. Both functions `Of` resolve with
/// true for the server's saved game.
class ChooseSaveWindow : public AbstractWindow {
    COMPONENT(ChooseSaveWindow, AbstractWindow)
public:
    /// The open window, or null. While it is open, a further call of `Of` returns the promise of this window.
    static inline Ref<ChooseSaveWindow> Window;

    /// Asks a player who has signed in to a social account that has another saved game. If the player wants
    /// that one, the caller must load it.
    static Promise<bool> Of(int level, int money);
    /// Asks a player whose account has another saved game on the server, and carries out the choice. If the
    /// window is closed without a choice, the program quits.
    static Promise<bool> Of(const ServerRemoteUser& user);

private:
    static ChooseSaveWindow* Open(int level, int money);
    void InitText(int level, int money);
    void LetPlayerChoose();
    void Choose(bool load);
    Promise<> SendRequest(bool needRemoteProfile);
    void OnBeforeClose() override;

    Ref<Text> _title, _oldSaveDescription, _notificationText, _givenUpByCancel;
    Ref<Text> _savedCaption, _levelText, _oldSaveLevelValueText, _oldSaveMoneyCountText;
    Ref<Text> _currentCaption, _levelCurrentText, _currentLevelValueText, _currentMoneyCountText;
    Ref<ButtonText> _loadButton, _cancelButton;
    Ref<BasicButton> _closeButton;

    const Promise<bool> _choice = Promise<bool>::Pending();
    std::optional<bool> _isLoadSelected;
    bool _isRemote = false;
    std::optional<Locker::Suspension> _free;
};
