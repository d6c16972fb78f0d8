#pragma once
#include "engine/core/Event.h"
#include "ui/framework/controls/buttons/TabPages.h"

/// The switch above a ranking that chooses between the whole world and the player's country.
class LeaderboardModeSelector final : public Component {
    COMPONENT(LeaderboardModeSelector, Component)
public:
    enum class ModeType { World, Country };

    ModeType Mode() const { return _mode; }
    bool IsWorld() const { return _mode == ModeType::World; }
    void ChangeMode(ModeType mode) { _tabs.SelectTab(static_cast<int>(mode)); }
    Event<ModeType> OnModeChanged;

    void OnCreated() override;

private:
    TabPages _tabs;
    ModeType _mode = ModeType::World;
};
