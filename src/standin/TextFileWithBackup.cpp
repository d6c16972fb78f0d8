/*
 * Keeps a text on disk together with the text before it. A hash of the main file's known good text
 * links reading and writing: it lets `Save` skip an unchanged text, and decides whether the main
 * file may become the backup.
 */
#include "standin/TextFileWithBackup.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"

#include <filesystem>

bool TextFileWithBackup::Load(const std::function<bool(const std::string&)>& accept) {
    for (const std::string& path : {_path, Backup()}) {
        try {
            const std::string text = Files::ReadBytes(path);
            if (accept(text)) {
                // After reading the backup, `_saved` stays empty, so the next `Save` doesn't
                // replace that good backup with the damaged main file.
                if (path == _path) _saved = std::hash<std::string>()(text);
                return true;
            }
            LogWarning("[StandInServer] " + path + " is damaged");
        } catch (const FileError& error) {
            if (error.IsClosed()) throw;
        }
    }
    std::error_code unheeded; // the damaged file is renamed, so that `Save` doesn't overwrite it
    std::filesystem::rename(_path, _path + ".damaged", unheeded);
    return false;
}

void TextFileWithBackup::Save(const std::string& text) {
    const std::size_t digest = std::hash<std::string>()(text);
    if (_saved == digest) return;
    const std::string previous = Backup() + ".new";
    std::error_code unheeded; // if no new backup can be made, the old one stays
    std::filesystem::remove(previous, unheeded);
    if (_saved) std::filesystem::create_hard_link(_path, previous, unheeded);
    Files::WriteBytes(_path, text);
    // Comes after the write: if `WriteBytes` throws, the old backup and `_saved` stay, and the
    // same text can be saved again.
    if (_saved) std::filesystem::rename(previous, Backup(), unheeded);
    _saved = digest;
}

void TextFileWithBackup::Delete() const {
    std::error_code unheeded;
    for (const std::string& path : {_path, Backup()}) std::filesystem::remove(path, unheeded);
}
