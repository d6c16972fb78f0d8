#pragma once

#include <functional>
#include <optional>
#include <string>

/// A text on the disk, and beside it the one before, for what a failing disk or a careless hand may do.
class KeptText {
public:
    explicit KeptText(std::string path)
        : _path(std::move(path)) {}

    /// The newer one that is accepted. False when neither is, or there is none. Throws a FileError when one
    /// is there that can't be opened.
    bool Load(const std::function<bool(const std::string& text)>& accept);
    /// Writes nothing when it is the last one again. Throws a FileError.
    void Save(const std::string& text);
    void Delete() const;

private:
    std::string Backup() const { return _path + ".back"; }

    std::string _path;
    std::optional<std::size_t> _saved; ///< a digest of what is known to be good on the disk
};
