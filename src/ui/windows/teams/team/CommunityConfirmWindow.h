#pragma once

#include "ui/framework/windows/ConfirmScreen.h"

class CommunityView;
class GlobalCommunity;

/// Asks before the player leaves the team, and warns when that drops them out of one of its events.
class CommunityConfirmWindow : public ConfirmScreen {
    COMPONENT(CommunityConfirmWindow, ConfirmScreen)
public:
    /// The icon is an emblem's path.
    static Promise<bool> Of(const std::string& title, const std::string& text, const std::string& icon,
                            const std::string& textConfirm = DEFAULT_TEXT_CONFIRM,
                            const std::string& textCancel = DEFAULT_TEXT_CANCEL);
    /// What it means for the team, and for whom another one has yet to let in.
    static std::string Consequences(const GlobalCommunity& team, const GlobalCommunity* next = nullptr);
    /// True when the player has agreed and is out.
    static Promise<bool> AskAndLeave();

    void Init(const std::string& title, const std::string& text, const std::string& icon,
              const std::string& textConfirm, const std::string& textCancel) override;

private:
    Ref<Object> _eventWarning;
};

/// The same for a player who goes from one team to another.
class CommunityChangeScreen : public CommunityConfirmWindow {
    COMPONENT(CommunityChangeScreen, CommunityConfirmWindow)
public:
    static Promise<bool> Of(const std::string& title, const std::string& text,
                            const GlobalCommunity& currentCommunity, const GlobalCommunity& nextCommunity,
                            const std::string& textConfirm = DEFAULT_TEXT_CONFIRM,
                            const std::string& textCancel = DEFAULT_TEXT_CANCEL);

private:
    Ref<CommunityView> _current, _next;
};
