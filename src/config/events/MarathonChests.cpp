/*
 * Builds the rewards that each chest can contain for one player. GenerateRewards walks the chests
 * in the table's order, and GetAllFiltered copies the rewards whose filters pass, or that have
 * none. The weights are copied unchanged, so their sum differs with what was filtered out.
 */
#include "config/events/MarathonChests.h"

RECORD_FIELDS(MarathonAdvertOptions, KEY("point", AdType), KEY("x", Multiplier));
RECORD_FIELDS(MarathonRewardFiltered, KEY("filters", Filters).OmitNull(), KEY("weight", Weight),
              KEY("reward", Reward), KEY("advert", AdvertOptions));
RECORD_FIELDS_FROM(MarathonChest, StaticCollectionItem, KEY("data", Rewards));

std::string MarathonRewardFiltered::ToString() const {
    std::string text;
    for (const ItemCount& each : Reward) text += (text.empty() ? "" : "; ") + each.ToString();
    return text.empty() ? "Empty Reward" : text;
}

std::vector<MarathonRewardFiltered> MarathonChest::GetAllFiltered(BaseApiResponse& localData) const {
    std::vector<MarathonRewardFiltered> rewards;
    for (const MarathonRewardFiltered& reward : Rewards)
        if (!reward.Filters || reward.Filters->Check(localData)) rewards.push_back(reward);
    return rewards;
}

std::vector<std::vector<MarathonRewardFiltered>>
MarathonChests::GenerateRewards(BaseApiResponse& localData) const {
    std::vector<std::vector<MarathonRewardFiltered>> rewards;
    // A chest with no fitting reward still adds an empty list, so positions in the result match
    // those of the chests in the table.
    for (const auto& [id, chest] : All) rewards.push_back(chest->GetAllFiltered(localData));
    return rewards;
}
