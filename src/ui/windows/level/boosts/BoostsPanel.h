#pragma once

#include "engine/scene/Object.h"

class Item;
class LevelBoostButton;

/// The boosters to pick before a level, in the start window and after a loss: see Kit/BoostsPanel. Nothing is
/// picked at first, and nothing is spent here.
class BoostsPanel : public Component {
    COMPONENT(BoostsPanel, Component)

public:
    using OnPlay = Callback<void(const std::vector<const Item*>& boosters)>;

    Event<> OnBoostClickEvent;

    void Init();
    /// Those that were picked, and those whose endless variant is running.
    std::vector<Item*> SelectedBoosts() const;
    /// Hands those over.
    void Play(const OnPlay& onPlay) const;
    const std::vector<Ref<LevelBoostButton>>& BoosterButtons() const { return _boosterButtons; }

private:
    void OnBoostClick(LevelBoostButton* button);

    std::vector<Ref<LevelBoostButton>> _boosterButtons;
};
