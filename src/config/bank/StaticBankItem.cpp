/*
 * Works out what a pack holds on the current network. SnData picks that network's entry from
 * SnDatas, and Items builds on it, taking either the fixed list or the rewards of a drop table.
 * CloseActionIds parses its colon-separated text afresh at each call.
 */
#include "config/bank/StaticBankItem.h"

#include "config/StaticData.h"
#include "config/items/Drops.h"
#include "core/SocialNetworkCode.h"

RECORD_FIELDS(StaticBankItem::StaticBankItemSnData, KEY("items", Items), KEY("drop", DropId).OmitDefault(),
              KEY("sale", Sale).OmitDefault(), KEY("best", Best).OmitDefault(),
              KEY("old_value", OldValue).OmitDefault(), KEY("period", Period).OmitDefault());
RECORD_FIELDS_FROM(StaticBankItem, StaticCollectionItem, KEY("pos_type", PosType), KEY("icon", Icon),
                   KEY("weight_usd", WeightUsd), KEY("tier", Tier), KEY("sort", Sort),
                   KEY("uni_pos", UniversalPosition).OmitNull(), KEY("sn", Sn).OmitNull(),
                   KEY("sn_data", SnDatas), KEY("close_actions", CloseActions).OmitNull());

const StaticBankItem::StaticBankItemSnData& StaticBankItem::SnData() const {
    // Static because the method returns a reference, which must outlive the call. Its DropId of 0
    // and its empty list make Items return nothing for a network without data.
    static const StaticBankItemSnData none;
    const StaticBankItemSnData* data = SnDatas.Find(SocialNetworkCode::Network);
    return data ? *data : none;
}
bool StaticBankItem::SnAlowed() const {
    return SnDatas.Has(SocialNetworkCode::Network);
}

std::vector<ItemCount> StaticBankItem::Items() const {
    const StaticBankItemSnData& data = SnData();
    if (data.DropId <= 0) return data.Items;
    if (const Drop* drop = StaticData::Find(&StaticData::Drops, data.DropId))
        return drop->GetItems(true, true);
    LogWarning("No drop " + std::to_string(data.DropId) + " for bank item id " + std::to_string(Id));
    return data.Items;
}

StaticBankItems::StaticBankItems(Map all)
    : StaticCollection(std::move(all)) {
    // The key in the map is the pack's id. The entry needs its own copy, for example for the
    // warning in Items.
    for (const auto& [id, position] : All) position->Id = id;
}

std::vector<int> StaticBankItem::CloseActionIds() const {
    std::vector<int> ids;
    // "12:0:7" gives 12 and 7: a piece that isn't a positive int is skipped, and the rest is still
    // read. The last piece has no colon after it, so the step forward is limited to what is left.
    for (std::string_view rest = CloseActions; !rest.empty();) {
        const std::string_view piece = rest.substr(0, rest.find(':'));
        if (std::int64_t id = 0; ParseInteger(piece, id) && id > 0 && std::in_range<int>(id))
            ids.push_back(static_cast<int>(id));
        rest.remove_prefix(std::min(piece.size() + 1, rest.size()));
    }
    return ids;
}
