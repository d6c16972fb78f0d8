#pragma once

#include "engine/data/Records.h"

#include <memory>

/// What features keep on the stand-in server, each as a record of its own that nobody else needs to know:
///
///     struct SavedTeams { static constexpr const char* Key = "teams"; …; RECORD(SavedTeams); };
///     SavedTeams& teams = server.Saved.Get<SavedTeams>();
class SavedPieces {
public:
    /// As it was saved; a new one the first time, and when what was saved can't be read.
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
        RawJson saved; ///< until somebody asks for it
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
