#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

/// An error of using a file or folder. Its text says which one, and the reason.
class FileError : public std::runtime_error {
public:
    explicit FileError(const std::string& text, int cause = 0)
        : std::runtime_error(text)
        , _cause(cause) {}

    /// True if the error's reason is that the file doesn't exist.
    bool IsMissing() const;
    /// True if the file may exist, but can't be used now, for example for lack of rights.
    bool IsClosed() const;
    bool IsFullDisk() const;

private:
    int _cause; ///< the system's error number, such as ENOENT, or 0
};

/// When the new content of a regular file is flushed to the disk. `Now`: before the call returns. `Later`: by
/// DiskSync, if the file lies in the persistent or the device folder.
enum class Sync : std::uint8_t { Now, Later };

/// Reads and writes files by their full path, on any thread. `WriteBytes` and `WriteText` replace a regular
/// file as a whole or not at all. Functions that read or write throw FileError when they fail; those with
/// "Try" return nothing instead.
class Files {
public:
    static bool Exists(const std::string& path);
    static bool FolderExists(const std::string& path);
    /// Makes a folder, and the folders above it. Does nothing if the folder exists.
    static void MakeFolder(const std::string& path);

    /// Tries to lock a file or folder for as long as the result is held. A missing file is made. Null if it
    /// is locked already.
    static std::shared_ptr<void> Claim(const std::string& path);
    /// Claims the folder of saved games for this program, and lets no other user read it. Null if it is
    /// claimed already.
    static std::shared_ptr<void> ClaimPersistentFolder();

    /// The sorted names of the files (or folders) directly inside a folder that match a pattern with * and ?.
    /// Empty if the folder can't be opened.
    static std::vector<std::string> List(const std::string& folder, const std::string& pattern = "*");
    static std::vector<std::string> ListFolders(const std::string& folder, const std::string& pattern = "*");

    static std::int64_t Size(const std::string& path);
    /// The size in bytes of all files directly inside a folder together.
    static std::int64_t FolderSize(const std::string& folder);

    static std::string ReadBytes(const std::string& path);
    static std::optional<std::string> TryReadBytes(const std::string& path);
    static void WriteBytes(const std::string& path, std::string_view bytes, Sync sync = Sync::Now);

    /// Text files are stored as UTF-8, with a byte order mark before the text and a line end after it.
    /// Reading removes both, if they are there.
    static std::string ReadText(const std::string& path);
    static std::optional<std::string> TryReadText(const std::string& path);
    static void WriteText(const std::string& path, std::string_view text, Sync sync = Sync::Now);

    /// Adds bytes to the end of a file, or makes the file. If the disk gets full meanwhile, the part that was
    /// written is removed again.
    static void Append(const std::string& path, std::string_view bytes);
    /// Deletes a file. Throws FileError if the file is missing.
    static void Delete(const std::string& path);
    /// Renames a file or folder, for example to "….broken", so that its content isn't lost. False if the
    /// renaming fails.
    static bool PutAside(const std::string& path);

    /// The free space on the disk of the persistent folder, in whole MiB.
    static std::int64_t FreeSpace();
    static void PretendFreeSpace(std::optional<std::int64_t> mebibytes);
    /// Decides, for tests and tools, whether a file can be opened. Returns 0 if it can, and otherwise the
    /// system's error number, such as EACCES.
    using Refusal = std::function<int(const std::string& path, bool isToBeWritten)>;
    static void PretendRefusal(Refusal refusal);
    /// True while a test or a tool pretends that the disk is full, or that it refuses to write into the
    /// persistent folder.
    static bool IsPretendedToTakeNothing();

    /// True for a name that can safely be used as a file name, without a path.
    static bool IsPlainName(std::string_view name);

    /// Opens /dev/null in place of each standard stream that the program's caller has closed. Must be called
    /// before any file is opened: the program's output could otherwise go into that file.
    static void KeepStandardOnesTaken();

    /// Keeps other threads from writing or deleting files through this class while the result is held.
    static std::unique_lock<std::recursive_mutex> Lock();
};
