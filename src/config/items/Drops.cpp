#include "config/items/Drops.h"

#include "core/Util.h"

Drops::Drops(Map all)
    : StaticCollection(std::move(all)) {
    std::vector<int> way, done;
    for (const auto& [id, drop] : All) CutLoops(id, way, done);
}

void Drops::CutLoops(int id, std::vector<int>& way, std::vector<int>& done) {
    Drop* drop = Get(id);
    if (!drop || Util::Has(done, id)) return;
    way.push_back(id);
    for (DropItem& entry : drop->DropItems) {
        if (entry.Type() == DropItem::DropItemType::Item) continue; // its 0 isn't the drop numbered 0
        if (Util::Has(way, entry.DropId)) {
            LogError("Drop " + std::to_string(id) + " leads back to drop " + std::to_string(entry.DropId));
            entry.DropId = 0;
        } else {
            CutLoops(entry.DropId, way, done);
        }
    }
    way.pop_back();
    done.push_back(id);
}
