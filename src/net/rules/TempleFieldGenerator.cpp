/*
 * Lays out the hidden things of each temple field by random trial. `Create` goes through the
 * fields of the server's record, and `Hide` fetches the shapes for each field by its index.
 * `Generate` then repeats `Attempt` until one layout holds all shapes. An attempt places the
 * shapes one after another and never moves one that is already placed, so an unlucky early choice
 * can spoil it. An empty optional means failure at each of these steps and ends in an empty result
 * of `Create`.
 */
#include "net/rules/TempleFieldGenerator.h"

#include "config/events/TempleItemFactory.h"
#include "engine/core/Log.h"
#include "foundation/Format.h"
#include "foundation/UtilsCollections.h"

namespace {
using Placement = std::optional<std::vector<LocalTempleItem>>;

// Lists each free position and rotation of the shape. `shape` is a copy that is moved and turned
// for each trial. A field of 5 by 4 cells gives at most 5 * 4 * 4 = 80 candidates.
std::vector<FieldItemData> Candidates(FieldItemData shape, Vector2Int size,
                                      const std::vector<Vector2Int>& used) {
    const auto isUsed = [&](Vector2Int cell) { return std::ranges::count(used, cell) > 0; };
    std::vector<FieldItemData> candidates;
    for (int x = 0; x < size.x; ++x)
        for (int y = 0; y < size.y; ++y)
            for (int rotation = 0; rotation < 4; ++rotation) {
                shape.Position = {x, y};
                shape.SetRotation(rotation);
                // The farthest cell must lie inside the field: with a width of 5, an x of 4 still
                // fits and 5 doesn't.
                const bool fits = shape.MaxPosition().x < size.x && shape.MaxPosition().y < size.y;
                if (fits && std::ranges::none_of(shape.GetPositionsInField(), isUsed))
                    candidates.push_back(shape);
            }
    return candidates;
}

Placement Attempt(Vector2Int size, const std::vector<FieldItemData>& shapes) {
    std::vector<LocalTempleItem> items;
    std::vector<Vector2Int> used;
    for (const FieldItemData& shape : shapes) {
        const std::vector<FieldItemData> candidates = Candidates(shape, size, used);
        // The shapes placed so far leave no room, so the whole attempt is given up.
        if (candidates.empty()) return {};
        const FieldItemData placed = UtilsCollections::RandomElement(candidates);
        std::ranges::copy(placed.GetPositionsInField(), std::back_inserter(used));
        // The last value is the shape's index in `shapes`: the size is read before the item is
        // added, so the first one gets 0.
        items.push_back(
            {placed.Position.x, placed.Position.y, placed.Rotation(), static_cast<int>(items.size())});
    }
    return items;
}

Placement Hide(const TempleItemFactory& factory, int index, const ServerTempleField& field) {
    const auto templates = factory.GetFieldItems(index);
    if (!templates) return {};
    std::vector<FieldItemData> shapes;
    for (const FieldItemTemplate* item : *templates) shapes.push_back(item->CreateData());
    return TempleFieldGenerator::Generate({field.Width(), field.Height()}, shapes);
}
} // namespace

Placement TempleFieldGenerator::Generate(Vector2Int size, const std::vector<FieldItemData>& shapes) {
    for (int attempt = 0; attempt < MostAttempts; ++attempt)
        if (Placement items = Attempt(size, shapes)) return items;
    return {};
}

Maybe<LocalTempleData> TempleFieldGenerator::Create(const ServerTempleEventData& record) {
    const TempleItemFactory* factory = TempleItemFactory::Of(record.Type);
    if (!factory) {
        LogError(Format("'{}' temple items factory not found", record.Type));
        return nullptr;
    }
    LocalTempleData dig{.Picks = record.StartPickaxe};
    for (const ServerTempleField& field : record.TempleFields) {
        // The number of fields finished so far is also the index of the current one, because a
        // failed field ends the loop.
        const int index = static_cast<int>(dig.TempleFields.size());
        const Placement items = Hide(*factory, index, field);
        if (!items) {
            LogError(Format("'{}' can't generate field {}", record.Type, index));
            return nullptr;
        }
        dig.TempleFields.push_back(
            {.Items = *items, .Width = field.Width(), .Height = field.Height(), .Reward = field.Reward});
    }
    return dig;
}
