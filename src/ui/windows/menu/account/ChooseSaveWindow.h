#pragma once

#include "core/Locker.h"
#include "ui/framework/windows/AbstractWindow.h"

class BasicButton;
class ButtonText;
class Text;
struct ServerRemoteUser;

/// The choice between the progress that the server has and the one on this device. It opens whoever holds a
/// lock on windows, and the back key doesn't decide it. Both promises are true for the server's progress.
class ChooseSaveWindow : public AbstractWindow {
    COMPONENT(ChooseSaveWindow, AbstractWindow)
public:
    /// While it is open, no tutorial starts; whoever asks meanwhile gets the same answer.
    static inline Ref<ChooseSaveWindow> Window;

    /// For the game of a social account. Loading it is up to the caller.
    static Promise<bool> Of(int level, int money);
    /// For this very account, played on elsewhere. Resolved when the server has been told and the chosen
    /// progress is stored; the game can't go on without that, and ends when the window is taken away.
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
