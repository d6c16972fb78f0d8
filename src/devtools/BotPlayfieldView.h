#pragma once

#include "gameplay/level/PlayfieldView.h"

/// The board on which the bot plays levels in a row: the same rules without all that a player needs around
/// them.
class BotPlayfieldView : public PlayfieldView {
    COMPONENT(BotPlayfieldView, PlayfieldView)
public:
    /// The next section is there, and must be settled.
    Event<> OnGridChanged;

    bool HasUpgradedBombs() const override { return false; }

protected:
    void AddPlayer() override {}
    void CheckGoals() override;
    Promise<> OnCurrentGridIndexChange(int index) override;
};
