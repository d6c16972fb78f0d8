#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class ButtonText;
class ItemCountView;
class Text;
class UserAvatarView;
class UserHungerBase;

/// A panel over the window of the hot kitchen when the player has just joined. It shows the prize, and how
/// the other players arrive.
class FireHungerStartPanel final : public Component {
    COMPONENT(FireHungerStartPanel, Component)
public:
    /// Shows the panel. Its texts and the players' pictures stay invisible until ShowAnim().
    void SetupAndShow(const UserHungerBase& hunger);
    /// Makes the texts and pictures appear one by one. Resolved when the "continue" button has appeared.
    Promise<> ShowAnim();
    void Hide();

private:
    std::vector<Object*> Headings() const;
    Promise<> DropIn(Object* avatar, int playersFound);
    void ShowFound(int count);

    Ref<Text> _title, _bigPrizeText, _findingPlayersText, _loadingText;
    Ref<ItemCountView> _prizeView;
    Ref<UserAvatarView> _userAvatar;
    std::vector<Ref<UserAvatarView>> _botsAvatars;
    Ref<ButtonText> _playButton;

    std::vector<Ref<Object>> _arrivals; ///< pictures in the order in which they appear: the player's first
    int _currentLoaded = 0, _playersCount = 0;
};
