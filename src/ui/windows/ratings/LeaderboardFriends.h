#pragma once
#include "engine/ui/RecyclingList.h"
#include "net/records/ServerUser.h"

class ButtonText;
class Loader;

/// A ranking of the player and their friends by level. If the player isn't signed in to the social network,
/// the page has a button for that instead. No tab shows this page at present.
class LeaderboardFriends final : public Component, public RowSource {
    COMPONENT(LeaderboardFriends, Component)
public:
    int GetItemCount() override { return static_cast<int>(_items.size()); }
    void SetCell(Object* cell, int index) override;

    void OnCreated() override;
    void OnEnabled() override;

private:
    /// Shows either the list of friends or the button to sign in. True if it is the list.
    bool UpdateContainers();
    Promise<> Load();
    void Fill();

    Ref<Object> _mainContainer, _socialConnect;
    Ref<ButtonText> _loginButton;
    Ref<RecyclingList> _list;
    Ref<Loader> _loader;
    std::vector<ServerUser> _items;
    bool _isInProcess = false;
};
