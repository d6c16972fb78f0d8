/*
 * Plays a level for the bot and saves the reports of its moves when the level ends. `StartGame`
 * subscribes `SaveBotData` to the end of the level, and this appends the reports to a file if
 * recording is on and the level has one of the wanted features. The other overrides change when a
 * bonus level ends and announce a new section in headless games.
 */
#include "gameplay/bot/BotPlayfieldView.h"

#include "config/levels/LevelData.h"
#include "core/ChipTypeUtils.h"
#include "engine/data/Files.h"
#include "engine/data/Records.h"
#include "gameplay/board/GamePlayConst.h"
#include "gameplay/bot/GameBot.h"
#include "gameplay/level/GameStats.h"

COMPONENT_FIELDS(BotPlayfieldView);

namespace {
constexpr ChipType blinds[] = {ChipType::BLINDS_BLUE, ChipType::BLINDS_GREEN, ChipType::BLINDS_RED,
                               ChipType::BLINDS_YELLOW, ChipType::BLINDS_PINK};
constexpr ChipType coloredCookies[] = {ChipType::COOKIE_BLUE, ChipType::COOKIE_GREEN, ChipType::COOKIE_RED,
                                       ChipType::COOKIE_YELLOW, ChipType::COOKIE_PINK};

/// True if the level has chips of this kind. One colour of blinds or cookies stands for all their colours,
/// and PASTA_WALL for a level that scrolls.
bool HasFeature(const LevelData& level, ChipType feature) {
    if (feature == ChipType::PASTA_WALL) return level.IsScroll;
    std::span<const ChipType> kinds(&feature, 1);
    if (ChipTypeUtils::IsBlind(feature)) kinds = blinds;
    // Relies on the order of the enum: the coloured cookies must lie between these two values.
    if (feature >= ChipType::COOKIE_COLORED && feature <= ChipType::COOKIE_PINK) kinds = coloredCookies;
    return level.HasChip(kinds) || level.HasFallingChip(kinds);
}
} // namespace

// A level is saved if it has at least one of these features, not necessarily all of them.
std::vector<ChipType> BotPlayfieldView::NeedSaveBotDataChips{ChipType::CAKE_COLORED, ChipType::PASTA_WALL};

Promise<> BotPlayfieldView::StartGame(Keep<GameStats> stats) {
    // Subscribed before the game starts, so that the end of the level can't come first.
    OnLevelEnd.Add(this, &BotPlayfieldView::SaveBotData);
    return PlayfieldView::StartGame(std::move(stats));
}

void BotPlayfieldView::SaveBotData() {
    const auto& reports = Stats()->MovesReportNeural;
    const auto isWanted = [this](ChipType feature) { return HasFeature(*Level(), feature); };
    if (!RecordsMoves() || reports.Empty()) return;
    if (std::ranges::none_of(NeedSaveBotDataChips, isWanted)) return;
    const std::string folder = "doc/BotNeural/" + GameBot::LastBotTime;
    Files::MakeFolder(folder);
    // Appending lets repeated games of a level within the same `LastBotTime` gather in one file,
    // with a line break after each game's reports.
    Files::Append(folder + "/" + std::to_string(Stats()->LevelId()) + ".json", WriteJson(reports) + "\n");
}

bool BotPlayfieldView::RecordsMoves() const {
    return NeedSaveBotData && !Level()->TimeLevel;
}

void BotPlayfieldView::CheckGoals() {
    // The bot plays a bonus level to its last move, whatever is left on the board.
    if (!Stats()->IsBonusLevel())
        PlayfieldView::CheckGoals();
    else if (!IsFinished() && Stats()->IsMovesOut())
        Finish(true);
}

Promise<> BotPlayfieldView::OnCurrentGridIndexChange(int index) {
    const Promise<> changed = PlayfieldView::OnCurrentGridIndexChange(index);
    // Raised after the base class has begun the change, but without waiting for its promise to
    // end.
    if (GamePlayConst::IsHeadless()) OnGridChanged.Raise();
    co_await changed;
}
