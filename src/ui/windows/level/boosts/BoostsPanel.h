#pragma once

#include "engine/scene/Object.h"

class Item;
class LevelBoostButton;

/// The boosters that the player can choose for the next attempt at a level. A choice doesn't use up the
/// booster. The template is Kit/BoostsPanel.
class BoostsPanel : public Component {
    COMPONENT(BoostsPanel, Component)

public:
    using OnPlay = Callback<void(const std::vector<const Item*>& boosters)>;

    Event<> OnBoostClickEvent;

    void Init();
    /// The panel's boosters that the player has chosen or that are endless at the moment.
    std::vector<Item*> SelectedBoosts() const;
    /// Calls `onPlay` with the boosters of `SelectedBoosts`.
    void Play(const OnPlay& onPlay) const;
    const std::vector<Ref<LevelBoostButton>>& BoosterButtons() const { return _boosterButtons; }

private:
    void OnBoostClick(LevelBoostButton* button);

    std::vector<Ref<LevelBoostButton>> _boosterButtons;
};
