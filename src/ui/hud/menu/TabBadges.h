#pragma once

#include "engine/scene/Object.h"

class Image;
class Text;

/// The badge on a button of the tab bar: red for what is new, green for what can be done.
class TabBadge : public Component {
    COMPONENT(TabBadge, Component)

protected:
    void UpdateNotify(const std::string& notif, bool needGreen);
    /// None for 0.
    void UpdateNotify(int count, bool needGreen);

private:
    Ref<Image> _bgRed, _bgGreen;
    Ref<Text> _text;
};

/// Counts the recipes that wait, and the collections in which something can be made or used.
class NotifyCollections final : public TabBadge {
    COMPONENT(NotifyCollections, TabBadge)

public:
    void OnStart() override;

private:
    void OnNotifyUpdate();

    bool _countCanCraft = true;
};

/// Calls the player to a full album or a golden card, or else counts the new cards.
class NotifyCardCollections final : public TabBadge {
    COMPONENT(NotifyCardCollections, TabBadge)

public:
    void OnStart() override;

private:
    void OnNotifyUpdate();
};
