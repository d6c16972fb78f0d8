#include "foundation/BoolConverter.h"

#include "engine/data/Records.h"

const Converter BoolConverter{
    [](JsonReader& from, void* member, const Kind& kind) {
        const bool isWord = from.Type() == JsonType::Flag;
        NumberFlag.read(from, member, kind);
        if (isWord) kind.setInteger(member, false);
    },
    [](JsonWriter& to, const void* member, const Kind& kind) { to.Integer(kind.getInteger(member)); },
};
