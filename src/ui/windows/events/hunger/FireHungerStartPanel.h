#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class ButtonText;
class ItemCountView;
class Text;
class UserAvatarView;
class UserHungerBase;

/// The moment after joining the hot kitchen: the prize, and a counter that climbs while the others drop in.
/// It lies over the window until the player goes on.
class FireHungerStartPanel final : public Component {
    COMPONENT(FireHungerStartPanel, Component)
public:
    /// With nothing on it yet.
    void SetupAndShow(const UserHungerBase& hunger);
    /// Resolved when its button has appeared.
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

    std::vector<Ref<Object>> _arrivals; ///< the player first
    int _currentLoaded = 0, _playersCount = 0;
};
