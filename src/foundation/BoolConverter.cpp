#include "foundation/BoolConverter.h"

#include "engine/data/Json.h"

const Converter BoolConverter{
    [](JsonReader& from, void* member, const Kind& kind) {
        const Json value = Json::Read(from);
        if (value.IsNull()) return;
        kind.setInteger(member, value.Type() != JsonType::Flag && value.Real() == 1);
    },
    [](JsonWriter& to, const void* member, const Kind& kind) { to.Integer(kind.getInteger(member)); },
};
