#pragma once

#include "engine/data/Records.h"

#include <memory>

/// The records that features save on the stand-in server. Each record has a type and a key of its own:
///
///     struct SavedTeams { static constexpr const char* Key = "teams"; …; RECORD(SavedTeams); };
///     SavedTeams& teams = server.Saved.Get<SavedTeams>();
class SavedPieces {
public:
    /// The saved record of type T. If none was saved, or if it can't be read, this is a new one.
    template <class T>
    T& Get() {
        Piece& piece = _pieces[T::Key];
        if (!piece.record) piece.Open(std::make_shared<T>(), kindOf<T>);
        return *static_cast<T*>(piece.record.get());
    }

    void Read(JsonReader& from);
    void Write(JsonWriter& to) const;

private:
    struct Piece {
        RawJson saved; ///< the record's JSON text, which is read by the first call of `Get`
        std::shared_ptr<void> record;
        const Kind* kind = nullptr;

        void Open(std::shared_ptr<void> fresh, const Kind& freshKind);
    };
    OrderedMap<std::string, Piece> _pieces;
};

template <>
struct JsonForm<SavedPieces> {
    static void Read(JsonReader& from, SavedPieces& pieces) { pieces.Read(from); }
    static void Write(JsonWriter& to, const SavedPieces& pieces) { pieces.Write(to); }
};
