#pragma once

#include "ui/framework/windows/ConfirmScreen.h"

class CommunityView;
class GlobalCommunity;

/// Asks whether the player wants to leave the team. Also warns a player who may then miss a team event or its
/// rewards.
class CommunityConfirmWindow : public ConfirmScreen {
    COMPONENT(CommunityConfirmWindow, ConfirmScreen)
public:
    /// Resolved with true if the player confirms. `icon` is the path of a team's emblem.
    static Promise<bool> Of(const std::string& title, const std::string& text, const std::string& icon,
                            const std::string& textConfirm = DEFAULT_TEXT_CONFIRM,
                            const std::string& textCancel = DEFAULT_TEXT_CANCEL);
    /// The text about what happens when the player leaves `team`. If `next` is a team that has to accept new
    /// members first, the text says so.
    static std::string Consequences(const GlobalCommunity& team, const GlobalCommunity* next = nullptr);
    /// Leaves the team if the player confirms. Resolved with true if the player has left the team.
    static Promise<bool> AskAndLeave();

    void Init(const std::string& title, const std::string& text, const std::string& icon,
              const std::string& textConfirm, const std::string& textCancel) override;

private:
    Ref<Object> _eventWarning;
};

/// Asks whether the player wants to leave one team for another, and shows both teams.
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
