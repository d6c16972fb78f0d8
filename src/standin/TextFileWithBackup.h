#pragma once

#include <functional>
#include <optional>
#include <string>

/// A text file with a backup of its previous text. If the file is damaged, or was deleted by mistake, the
/// backup is read.
class TextFileWithBackup {
public:
    explicit TextFileWithBackup(std::string path)
        : _path(std::move(path)) {}

    /// Reads the file; if it is missing, or if `accept` returns false for its text, reads the backup. False
    /// if no text is accepted. Throws a FileError if the file to read exists, but can't be opened now.
    bool Load(const std::function<bool(const std::string& text)>& accept);
    /// Writes the text, unless the file has it already. Throws a FileError if that fails.
    void Save(const std::string& text);
    void Delete() const;

private:
    std::string Backup() const { return _path + ".back"; }

    std::string _path;
    /// A hash of the file's text, once that text was read or written without a fault.
    std::optional<std::size_t> _saved;
};
