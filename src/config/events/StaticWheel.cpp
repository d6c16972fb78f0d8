/*
 * Derives wheels from those in the table without changing them: each result is a new StaticWheel
 * with the same price and copies of sections. ForUser finds a wheel by its id and narrows it to
 * the player's current level through ByLevel. GetWheelWithMultipliedRewards keeps every section
 * and scales its reward.
 */
#include "config/events/StaticWheel.h"

#include "config/items/Item.h"
#include "core/CurrentPlayer.h"

#include <cmath>

RECORD_FIELDS(WheelSection, KEY("slevel", StartLevel), KEY("elevel", EndLevel).OmitDefault(),
              KEY("icon", Icon), KEY("item", Reward), KEY("p", Chance));
RECORD_FIELDS(StaticWheel, KEY("price", SpinPrice), KEY("sect", Sections));

WheelSection WheelSection::Clone() const {
    WheelSection copy = *this;
    return copy.SetReward(Reward.Clone());
}
WheelSection& WheelSection::SetReward(ItemCount reward) {
    Reward = std::move(reward);
    return *this;
}

Keep<StaticWheel> StaticWheel::ByLevel(int targetLevel) const {
    auto wheel = Make<StaticWheel>();
    wheel->SpinPrice = SpinPrice;
    // Both ends count: a section from 5 to 10 appears at levels 5 and 10, and one from 5 to 0 at 5
    // and above. Chances are copied as they are, so their sum can differ between levels.
    for (const WheelSection& section : Sections)
        if (section.StartLevel <= targetLevel && (section.EndLevel < 1 || section.EndLevel >= targetLevel))
            wheel->Sections.push_back(section);
    return wheel;
}

Keep<StaticWheel> StaticWheel::GetWheelWithMultipliedRewards(float goldMult, int itemsMult) const {
    auto wheel = Make<StaticWheel>();
    wheel->SpinPrice = SpinPrice;
    for (const WheelSection& section : Sections) {
        const Item* item = section.Reward.Item();
        const int count = section.Reward.Count;
        // In the default rounding mode, halves go to the even number: with a goldMult of 1.5, a
        // count of 3 gives 4 and a count of 5 gives 8. A section whose item is null is scaled by
        // itemsMult.
        const int multiplied = item && item->IsMoney1()
                                   ? static_cast<int>(std::nearbyint(goldMult * static_cast<float>(count)))
                                   : count * itemsMult;
        // Copying the whole section first keeps its levels, icon and chance; only the copy's
        // reward is then replaced.
        wheel->Sections.push_back(section);
        wheel->Sections.back().SetReward(ItemCount(item, multiplied));
    }
    return wheel;
}

Keep<StaticWheel> WheelsData::ForUser(int id) const {
    const StaticWheel* wheel = Get(id);
    return wheel ? wheel->ByLevel(CurrentLevel()) : nullptr;
}
