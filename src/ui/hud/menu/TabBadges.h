#pragma once

#include "engine/scene/Object.h"

class Image;
class Text;

/// A red or green badge, for example on a button of the tab bar.
class TabBadge : public Component {
    COMPONENT(TabBadge, Component)

protected:
    void UpdateNotify(const std::string& notif, bool needGreen);
    /// Shows this number on the badge. With 0 the badge is hidden.
    void UpdateNotify(int count, bool needGreen);

private:
    Ref<Image> _bgRed, _bgGreen;
    Ref<Text> _text;
};

/// A badge with the number of pieces from the team that the player hasn't taken yet. On the helpers' tab
/// button, it also counts the collections in which the player can craft or use an upgrade.
class NotifyCollections final : public TabBadge {
    COMPONENT(NotifyCollections, TabBadge)

public:
    void OnStart() override;

private:
    void OnNotifyUpdate();

    bool _countCanCraft = true;
};

/// The badge on the albums' tab button: an exclamation mark if an album's reward waits or the player can buy
/// a golden card, and otherwise the number of new cards.
class NotifyCardCollections final : public TabBadge {
    COMPONENT(NotifyCardCollections, TabBadge)

public:
    void OnStart() override;

private:
    void OnNotifyUpdate();
};
