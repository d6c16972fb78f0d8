/*
 * Keeps each feature's record as JSON text until `Get` opens it with its type, so pieces that
 * nobody has opened are written back from that text.
 */
#include "standin/SavedPieces.h"

#include "engine/core/Log.h"

void SavedPieces::Piece::Open(std::shared_ptr<void> fresh, const Kind& freshKind) {
    record = std::move(fresh);
    kind = &freshKind;
    std::string error;
    if (saved.text.empty() || TryReadJsonInto(saved.text, record.get(), *kind, {}, error)) return;
    LogWarning("[StandInServer] A saved piece begins anew: " + error);
    // The failed read may already have filled some fields, so they are cleared.
    kind->reset(record.get());
}

void SavedPieces::Read(JsonReader& from) {
    OrderedMap<std::string, RawJson> saved;
    ReadValue(from, saved);
    for (auto& [key, json] : saved) _pieces[key] = {.saved = std::move(json)};
}

void SavedPieces::Write(JsonWriter& to) const {
    to.BeginMap();
    for (const auto& [key, piece] : _pieces) {
        to.Key(key);
        piece.record ? WriteValue(to, piece.record.get(), *piece.kind) : WriteValue(to, piece.saved);
    }
    to.EndMap();
}
