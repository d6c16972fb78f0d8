#pragma once
#include "engine/ui/RecyclingList.h"
#include "net/records/ServerUser.h"

class ButtonText;
class Loader;

/// The player among their friends, by level; for those who aren't signed in, the offer to do so. No tab of
/// the ratings holds this page at present.
class LeaderboardFriends final : public Component, public RowSource {
    COMPONENT(LeaderboardFriends, Component)
public:
    int GetItemCount() override { return static_cast<int>(_items.size()); }
    void SetCell(Object* cell, int index) override;

    void OnCreated() override;
    void OnEnabled() override;

private:
    /// True when the list is the one that is shown.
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
