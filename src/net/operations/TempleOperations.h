/*
 * Defines the requests that follow the player through a field: blocks are opened by coordinates,
 * dug-out things are reported by index, and finishing the field brings back a reward. The types
 * that take arguments move them into a nested Request and delegate to a constructor that takes it,
 * which the macro OPERATION has to supply, since none is written out.
 */
#pragma once

#include "config/items/ItemCount.h"
#include "net/operations/EventOperations.h"
#include "net/operations/Operation.h"

// Operations for the island party ("temple"), where the player digs things out of the sand.

struct TempleInitOperation : Operation {
    EVENT_OPERATION(TempleInitOperation);
};

struct TempleEndOperation : Operation {
    EVENT_OPERATION(TempleEndOperation);
};

struct TempleClearOperation : Operation {
    struct Request : BaseApiRequest {
        std::string Type;
        RECORD(Request);
    };
    // Explicit, because a lone string could otherwise turn into this operation silently.
    explicit TempleClearOperation(std::string type)
        : TempleClearOperation(Request{.Type = std::move(type)}) {}
    OPERATION(TempleClearOperation);
};

struct TempleOpenBlockOperation : Operation {
    struct Request : BaseApiRequest {
        std::string Type;
        int FieldId = 0;
        int X = 0;
        int Y = 0;
        RECORD(Request);
    };
    // The initializers have to name the members in their order of declaration, so reordering the
    // members of Request stops this from compiling.
    TempleOpenBlockOperation(std::string type, int fieldId, int x, int y)
        : TempleOpenBlockOperation(Request{.Type = std::move(type), .FieldId = fieldId, .X = x, .Y = y}) {}
    OPERATION(TempleOpenBlockOperation);
};

struct TempleCollectFieldItemsOperation : Operation {
    struct Request : BaseApiRequest {
        std::string Type;
        int FieldId = 0;
        std::vector<int> FieldItems; ///< the indexes of the things that were dug out
        RECORD(Request);
    };
    TempleCollectFieldItemsOperation(std::string type, int fieldId, std::vector<int> fieldItems)
        : TempleCollectFieldItemsOperation(
              Request{.Type = std::move(type), .FieldId = fieldId, .FieldItems = std::move(fieldItems)}) {}
    OPERATION(TempleCollectFieldItemsOperation);
};

struct TempleFinishFieldOperation : Operation {
    struct Request : BaseApiRequest {
        std::string Type;
        int FieldId = 0;
        RECORD(Request);
    };
    struct Response : BaseApiResponse {
        std::vector<ItemCount> Reward;
        RECORD(Response);
    };
    TempleFinishFieldOperation(std::string type, int fieldId)
        : TempleFinishFieldOperation(Request{.Type = std::move(type), .FieldId = fieldId}) {}
    OPERATION(TempleFinishFieldOperation);
};
