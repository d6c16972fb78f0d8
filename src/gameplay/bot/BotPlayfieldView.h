#pragma once

#include "core/ChipType.h"
#include "gameplay/level/PlayfieldView.h"

/// The board on which the bot plays levels in a row: the same rules without all that a player needs around
/// them.
class BotPlayfieldView : public PlayfieldView {
    COMPONENT(BotPlayfieldView, PlayfieldView)
public:
    /// The next section is there, and must be settled.
    Event<> OnGridChanged;

    /// Keep reports of the bot's moves, and write those of levels that hold one of these to a file.
    static inline bool NeedSaveBotData = false;
    static std::vector<ChipType> NeedSaveBotDataChips;

    Promise<> StartGame(Keep<GameStats> stats) override;

    bool HasUpgradedBombs() const override { return false; }
    bool RecordsMoves() const override;

protected:
    void AddPlayer() override {}
    void CheckGoals() override;
    Promise<> OnCurrentGridIndexChange(int index) override;

private:
    void SaveBotData();
};
