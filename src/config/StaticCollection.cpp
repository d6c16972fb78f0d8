/*
 * Binds the entries' fields to their keys and reports failed lookups by `ModelId`.
 */
#include "config/StaticCollection.h"

#include "engine/core/TypeName.h"

RECORD_FIELDS(StaticCollectionItem, KEY("id", Id));
RECORD_FIELDS_FROM(StaticCollectionItemCode, StaticCollectionItem, KEY("#id", ModelId));

// `collection` is the table's `typeid`, so the message names its type.
void LogMissingCode(std::string_view code, const std::type_info& collection) {
    LogError("Element '" + std::string(code) + "' not found in collection " + TypeName(collection));
}
