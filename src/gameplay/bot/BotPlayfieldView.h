#pragma once

#include "core/ChipType.h"
#include "gameplay/level/PlayfieldView.h"

/// The board on which the bot plays levels in a row. It has no touches, no hints and no upgraded bombs.
class BotPlayfieldView : public PlayfieldView {
    COMPONENT(BotPlayfieldView, PlayfieldView)
public:
    /// Raised on a headless board when its next section has begun. The bot must then let the chips fall.
    Event<> OnGridChanged;

    /// True if the bot's moves are recorded, except in levels against the clock. The reports of a level are
    /// written to a file at its end, if the level has one of the chips in `NeedSaveBotDataChips`.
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
