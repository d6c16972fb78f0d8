#pragma once

#include "core/ChipType.h"
#include "gameplay/level/PlayfieldView.h"

/// A board of the bot's own, for a single level. It has no touches, no hints and no upgraded bombs.
class BotPlayfieldView : public PlayfieldView {
    COMPONENT(BotPlayfieldView, PlayfieldView)
public:
    /// Raised on a headless board when its next section has begun. The bot must then let the chips fall.
    Event<> OnGridChanged;

    /// True if the bot's moves are recorded, except in levels against the clock. `NeedSaveBotDataChips`
    /// selects the levels whose reports are written to a file.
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
