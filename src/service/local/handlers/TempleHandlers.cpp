/*
 * Applies the player's moves in a dig to the profile and answers with the state of all digs. The
 * handlers for a single field go through OnField, which looks up the dig by type and the field by
 * index, runs the move and only then fills the answer. A type without a dig is an error, but if
 * the local data or the field is missing, the move is skipped and the answer is still filled.
 */
#include "net/operations/TempleOperations.h"
#include "service/local/LocalHandler.h"

// Handlers for digs. They don't check whether the player has a pickaxe left: the dig's window does.

namespace {
/// Calls `move` with the dig and the field that the request names, and copies all digs into the answer.
template <class Request, class F>
void OnField(LocalCall& call, const Request& request, F move) {
    ServerTempleEventData* temple = call.profile.GetTemples().GetTempleByType(request.Type);
    if (!temple) return call.Error("No " + request.Type + " is active");
    if (LocalTempleData* dig = temple->LocalData.Get())
        if (LocalTempleField* field = ElementAt(dig->TempleFields, request.FieldId)) move(*dig, *field);
    call.response.GetTemples() = call.profile.GetTemples();
}

void OpenCell(LocalCall& call, const TempleOpenBlockOperation::Request& request) {
    OnField(call, request, [&](LocalTempleData& dig, LocalTempleField& field) {
        field.OpenedCells.push_back(field.GetCellId(request.X, request.Y));
        // Needs at least one pick left, because the count isn't stopped at 0.
        --dig.Picks;
    });
}

void CollectItems(LocalCall& call, const TempleCollectFieldItemsOperation::Request& request) {
    OnField(call, request, [&](LocalTempleData&, LocalTempleField& field) {
        // Items are only marked as taken here, not added to the player's items. An index without
        // an item is skipped.
        for (const int index : request.FieldItems)
            if (LocalTempleItem* item = ElementAt(field.Items, index)) item->IsTaken = true;
    });
}

void FinishField(LocalCall& call, const TempleFinishFieldOperation::Request& request,
                 TempleFinishFieldOperation::Response& response) {
    OnField(call, request, [&](LocalTempleData&, LocalTempleField& field) {
        // The exchange empties the field's reward, so finishing the same field again drops
        // nothing.
        if (const MaybeList<ItemCount> reward = std::exchange(field.Reward, nullptr)) call.DropItems(reward);
        response.Reward = response.GetDrop();
    });
}

void Clear(LocalCall& call, const TempleClearOperation::Request& request) {
    call.profile.GetTemples().ClearTempleByType(request.Type);
    call.response.GetTemples() = call.profile.GetTemples();
}

const bool KNOWN = LocalHandler::Know({
    Handle<TempleOpenBlockOperation, OpenCell>(),
    Handle<TempleCollectFieldItemsOperation, CollectItems>(),
    Handle<TempleFinishFieldOperation, FinishField>(),
    Handle<TempleClearOperation, Clear>(),
});
} // namespace
