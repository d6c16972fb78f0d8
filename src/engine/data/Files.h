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

/// Its text names the file and the reason.
class FileError : public std::runtime_error {
public:
    explicit FileError(const std::string& text, int cause = 0)
        : std::runtime_error(text)
        , _cause(cause) {}

    /// Nothing is there, as against something that can't be read.
    bool IsMissing() const;
    /// A file is there, and this program may not have it now: its owner or a later try can change that.
    bool IsClosed() const;
    bool IsFullDisk() const;

private:
    int _cause; ///< as the system numbers them
};

/// `Now`: the call returns when the content is on the disk. `Later`: DiskSync sees to that.
enum class Sync : std::uint8_t { Now, Later };

/// Files by full path. A write is whole or not at all: the new content is put beside the file, flushed to the
/// disk and renamed over it, so that neither a full disk nor a sudden end of the program leaves half a
/// profile. What fails throws FileError; the Try forms give nothing instead. Any thread may call.
class Files {
public:
    static bool Exists(const std::string& path);
    static bool FolderExists(const std::string& path);
    /// With the folders above it; one that is there already is fine.
    static void MakeFolder(const std::string& path);

    /// The folder or file, which is made if need be, is this program's for as long as the result is held.
    /// Null when another program has claimed it.
    static std::shared_ptr<void> Claim(const std::string& path);
    /// The same, and it is its owner's alone.
    static std::shared_ptr<void> ClaimPersistentFolder();

    /// Names of the files (or folders) directly inside, sorted; the pattern knows * and ?. A missing folder
    /// is empty.
    static std::vector<std::string> List(const std::string& folder, const std::string& pattern = "*");
    static std::vector<std::string> ListFolders(const std::string& folder, const std::string& pattern = "*");

    static std::int64_t Size(const std::string& path);
    /// The files directly inside, together.
    static std::int64_t FolderSize(const std::string& folder);

    static std::string ReadBytes(const std::string& path);
    static std::optional<std::string> TryReadBytes(const std::string& path);
    static void WriteBytes(const std::string& path, std::string_view bytes, Sync sync = Sync::Now);

    /// Stored texts are UTF-8 with a byte-order mark and one line end after them. Reading takes both off and
    /// does without them too.
    static std::string ReadText(const std::string& path);
    static std::optional<std::string> TryReadText(const std::string& path);
    static void WriteText(const std::string& path, std::string_view text, Sync sync = Sync::Now);

    /// Adds to the end. What a full disk cuts off is taken back.
    static void Append(const std::string& path, std::string_view bytes);
    /// A missing file is an error.
    static void Delete(const std::string& path);
    /// Renames what can't be used but may still be of worth, a file or a folder in its place, to "….broken",
    /// or with a number after that. False when it can't be renamed.
    static bool PutAside(const std::string& path);

    /// Room on the disk of the persistent folder, in whole MiB.
    static std::int64_t FreeSpace();
    static void PretendFreeSpace(std::optional<std::int64_t> mebibytes);
    /// What the disk answers when a file is to be opened: an error's number (EACCES, EROFS), or 0.
    using Refusal = std::function<int(const std::string& path, bool isToBeWritten)>;
    static void PretendRefusal(Refusal refusal);
    /// Is the disk full, or does it refuse whatever is written into the persistent folder?
    static bool IsPretendedToTakeNothing();

    /// A name without a path in it. Names that come from a server or a peer must pass this before they name a
    /// file.
    static bool IsPlainName(std::string_view name);

    /// Call it first in a program. Whichever of its standard input, output and errors the caller has closed
    /// would be the next file that is opened, say the window's connection, and warnings would be written into
    /// it.
    static void KeepStandardOnesTaken();

    /// All changes of files take this lock; hold it to make several of them one.
    static std::unique_lock<std::recursive_mutex> Lock();
};
