/*
 * Reads, replaces, extends, lists and locks files through the system's own calls, and turns
 * failures into FileError with the system's error number. A regular file is replaced in steps: the
 * content goes into a locked file beside it, is flushed if asked for, and is then renamed over the
 * old one. Files in the private folders get stricter rights and are noted for DiskSync. Changes by
 * threads of this program take turns through `Lock`, while `flock` holds off other copies of the
 * game. Pretended refusals take effect where `Descriptor` opens a file.
 */
#include "engine/data/Files.h"

#include "engine/data/DiskSync.h"
#include "engine/data/Folders.h"

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <fnmatch.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <sys/statvfs.h>
#include <unistd.h>
#include <utility>

namespace {
constexpr std::string_view ByteOrderMark = "\xEF\xBB\xBF";
std::optional<std::int64_t> pretendedSpace;
Files::Refusal pretendedRefusal;

// The default `error` is read at the moment of the call. A caller that cleans up first must save
// `errno` before that and pass it on.
[[noreturn]] void Fail(const std::string& what, const std::string& path, int error = errno) {
    throw FileError(what + " " + path + ": " + std::strerror(error), error);
}

/// True for a path in the persistent or the device folder, whose files other users must not read.
bool IsPrivate(const std::string& path) {
    return path.starts_with(Folders::Persistent()) || path.starts_with(Folders::Device());
}

/// True for a device, a pipe or a link, such as "/dev/stdout", outside of the private folders. Bytes are
/// written into it, rather than into a new file that replaces it.
bool IsWrittenInto(const std::string& path) {
    struct stat present;
    // `lstat` looks at a link itself, not at its target. A path that doesn't exist gives false, so
    // a new file takes the way through the temporary file.
    return !IsPrivate(path) && lstat(path.c_str(), &present) == 0 && !S_ISREG(present.st_mode) &&
           !S_ISDIR(present.st_mode);
}

/// A file descriptor that closes its file when it is destroyed.
class Descriptor {
public:
    Descriptor(const std::string& path, int flags)
        : _number(Open(path, flags)) {}
    ~Descriptor() {
        if (_number >= 0) close(_number);
    }
    // The moved-from object keeps -1, so that the file is closed only once.
    Descriptor(Descriptor&& other) noexcept
        : _number(std::exchange(other._number, -1)) {}
    operator int() const { return _number; }

private:
    // Returns -1 and leaves the reason in `errno`, whether the refusal is real or pretended.
    // Callers have to check for a negative number.
    static int Open(const std::string& path, int flags) {
        const int refusal = pretendedRefusal ? pretendedRefusal(path, (flags & O_ACCMODE) != O_RDONLY) : 0;
        // O_NONBLOCK, because a pipe that has a saved file's name would block the game.
        if (refusal == 0 && IsPrivate(path)) return open(path.c_str(), flags | O_CLOEXEC | O_NONBLOCK, 0600);
        if (refusal == 0) return open(path.c_str(), flags | O_CLOEXEC, 0644);
        errno = refusal;
        return -1;
    }

    int _number;
};

// The system may take only part of the bytes: if it takes 4 of 10, the next round offers the other
// 6. On failure, what was written before stays in the file.
bool WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t count = write(file, bytes.data(), bytes.size());
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) return false;
        bytes.remove_prefix(static_cast<std::size_t>(count));
    }
    return true;
}

/// Opens the temporary file into which a file's next content is written. Waits while another copy of the game
/// is writing it. In the private folders, a folder or a write-protected file of that name is put aside.
Descriptor OpenBeside(const std::string& path) {
    for (bool isFreed = false;;) {
        // The file isn't emptied here, because another copy of the game may still be writing it.
        // `WriteBytes` empties it once the lock is held.
        Descriptor file(path, O_CREAT | O_WRONLY);
        if (file < 0) {
            const int error = errno;
            const bool isTaken = (error == EACCES || error == EISDIR) && IsPrivate(path);
            // `isFreed` allows this only once, so that a name that stays blocked ends in an error
            // and not in an endless loop.
            if (isTaken && !std::exchange(isFreed, true) && Files::PutAside(path)) continue;
            errno = error;
            return file;
        }
        struct stat opened, present;
        while (flock(file, LOCK_EX) != 0 && errno == EINTR) {
        }
        // While this call waited for the lock, the other copy may have renamed the file to its
        // final name. The descriptor would then belong to the finished file, and writing would
        // destroy it. So the name must still lead to the opened file; otherwise a new one is
        // opened.
        if (fstat(file, &opened) == 0 && stat(path.c_str(), &present) == 0 && opened.st_ino == present.st_ino)
            return file;
    }
}

std::vector<std::string> Names(const std::string& folder, const std::string& pattern, bool folders) {
    std::vector<std::string> names;
    std::error_code error;
    for (std::filesystem::directory_iterator entry(folder, error), end; !error && entry != end;
         entry.increment(error)) {
        std::error_code unreadable;
        if (folders ? !entry->is_directory(unreadable) : !entry->is_regular_file(unreadable)) continue;
        std::string name = entry->path().filename().string();
        if (fnmatch(pattern.c_str(), name.c_str(), 0) == 0) names.push_back(std::move(name));
    }
    // The system lists a folder in no particular order.
    std::ranges::sort(names);
    return names;
}

// Removes one line end at most, so a text that itself ends with a line end keeps it: "a\n" is
// stored with two and read back with one.
std::string WithoutMarks(std::string text) {
    if (text.ends_with("\r\n"))
        text.resize(text.size() - 2);
    else if (text.ends_with('\n'))
        text.pop_back();
    if (text.starts_with(ByteOrderMark)) text.erase(0, ByteOrderMark.size());
    return text;
}

// Turns only FileError into nothing. Other exceptions, such as a lack of memory, still reach the
// caller.
template <class F>
std::optional<std::string> Try(F&& read) {
    try {
        return read();
    } catch (const FileError&) {
        return {};
    }
}
} // namespace

bool FileError::IsMissing() const {
    // ENOTDIR means that a part of the path is a file, so nothing can exist below it.
    return _cause == ENOENT || _cause == ENOTDIR;
}
bool FileError::IsClosed() const {
    // A folder in the file's place (EISDIR) and an error without a number don't count.
    return _cause != 0 && !IsMissing() && _cause != EISDIR;
}
bool FileError::IsFullDisk() const {
    return _cause == ENOSPC || _cause == EDQUOT;
}

bool Files::Exists(const std::string& path) {
    std::error_code error;
    return std::filesystem::is_regular_file(path, error);
}

bool Files::FolderExists(const std::string& path) {
    std::error_code error;
    return std::filesystem::is_directory(path, error);
}

void Files::MakeFolder(const std::string& path) {
    std::error_code error;
    // `create_directories` returns true only if it made the folder, so an existing folder keeps
    // its rights here.
    if (std::filesystem::create_directories(path, error) && IsPrivate(path)) chmod(path.c_str(), 0700);
    if (error) Fail("Can't make the folder", path, error.value());
}

std::shared_ptr<void> Files::Claim(const std::string& path) {
    // A folder can't be opened with O_CREAT. The lock belongs to this opened file, so it ends when
    // the last copy of the result is gone, and a second claim fails even within the same program.
    auto claim = std::make_shared<Descriptor>(path, FolderExists(path) ? O_RDONLY : O_RDONLY | O_CREAT);
    // Without the right to open the file, the claim counts as successful, so that the game still starts.
    if (*claim < 0 && FileError("", errno).IsClosed()) return claim;
    if (*claim < 0) Fail("Can't open", path);
    // Only a lock held elsewhere gives null. If locking fails for another reason, the claim counts
    // as successful.
    return flock(*claim, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK ? nullptr : claim;
}

std::shared_ptr<void> Files::ClaimPersistentFolder() {
    const std::string& folder = Folders::Persistent();
    MakeFolder(folder);
    // The folder may be older than this start and have wider rights, which `MakeFolder` leaves
    // alone.
    chmod(folder.c_str(), 0700);
    return Claim(folder);
}

std::vector<std::string> Files::List(const std::string& folder, const std::string& pattern) {
    return Names(folder, pattern, false);
}

std::vector<std::string> Files::ListFolders(const std::string& folder, const std::string& pattern) {
    return Names(folder, pattern, true);
}

std::int64_t Files::Size(const std::string& path) {
    std::error_code error;
    const auto size = std::filesystem::file_size(path, error);
    if (error) Fail("Can't measure", path, error.value());
    return static_cast<std::int64_t>(size);
}

std::int64_t Files::FolderSize(const std::string& folder) {
    // `List` gives an empty list for a missing folder, which would look like a size of 0.
    if (!FolderExists(folder)) Fail("Can't measure", folder, ENOENT);
    std::int64_t size = 0;
    for (const std::string& name : List(folder)) size += Size(folder + "/" + name);
    return size;
}

std::string Files::ReadBytes(const std::string& path) {
    const Descriptor file(path, O_RDONLY);
    struct stat state;
    if (file < 0 || fstat(file, &state) != 0) Fail("Can't read", path);
    // One byte more than the file's size, so that the read that finds the end of the file needs no larger
    // buffer.
    std::string bytes(static_cast<std::size_t>(state.st_size) + 1, '\0');
    // For a file of 10 bytes, the buffer has 11: the first read usually brings 10, the second
    // finds the end with the spare byte, and the text is cut back to 10.
    for (std::size_t done = 0;;) {
        if (done == bytes.size()) bytes.resize(done + 4096); // the file has grown, or its size wasn't known
        const ssize_t count = read(file, bytes.data() + done, bytes.size() - done);
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) Fail("Can't read", path);
        done += static_cast<std::size_t>(count);
        if (count > 0) continue;
        bytes.resize(done);
        return bytes;
    }
}

std::optional<std::string> Files::TryReadBytes(const std::string& path) {
    return Try([&] { return ReadBytes(path); });
}

void Files::WriteBytes(const std::string& path, std::string_view bytes, Sync sync) {
    const auto lock = Lock();
    if (IsWrittenInto(path)) {
        const Descriptor file(path, O_CREAT | O_WRONLY | O_TRUNC);
        if (file < 0 || !WriteAll(file, bytes)) Fail("Can't write", path);
        return;
    }
    // The temporary file lies in the same folder because a rename can't cross file systems.
    // Readers then see either the old content or the new, never a half-written file.
    const std::string beside = path + ".new";
    const Descriptor file = OpenBeside(beside);
    if (file < 0) Fail("Can't write", path);
    const auto putInPlace = [&] {
        if (rename(beside.c_str(), path.c_str()) == 0) return true;
        // A folder that has the saved file's name is renamed, because the file could never be saved
        // otherwise.
        return errno == EISDIR && IsPrivate(path) && PutAside(path) &&
               rename(beside.c_str(), path.c_str()) == 0;
    };
    // The order matters. Emptying removes what an interrupted write left behind, and with
    // `Sync::Now` the content reaches the disk before the rename, so that a power cut can't leave
    // the name with unfinished content.
    if (ftruncate(file, 0) == 0 && WriteAll(file, bytes) &&
        (sync == Sync::Later || DiskSync::WaitFor(file)) && putInPlace()) {
        // Noted even after `Sync::Now`, because the rename itself is only on the disk once the
        // folder is flushed too.
        if (IsPrivate(path)) DiskSync::Note(path);
        return;
    }
    const int error = errno;
    // The lock is still held here. A copy of the game that waits for it finds the name gone and
    // opens a new file.
    unlink(beside.c_str());
    Fail("Can't write", path, error);
}

std::string Files::ReadText(const std::string& path) {
    return WithoutMarks(ReadBytes(path));
}

std::optional<std::string> Files::TryReadText(const std::string& path) {
    return Try([&] { return ReadText(path); });
}

void Files::WriteText(const std::string& path, std::string_view text, Sync sync) {
    std::string bytes;
    bytes.reserve(text.size() + 4);
    bytes.append(ByteOrderMark).append(text).append("\n");
    WriteBytes(path, bytes, sync);
}

void Files::Append(const std::string& path, std::string_view bytes) {
    const auto lock = Lock();
    const Descriptor file(path, O_CREAT | O_WRONLY | O_APPEND);
    // The size from before is what a failed write is cut back to. `Lock` keeps other threads from
    // appending in between, as their bytes would be cut off too.
    struct stat before;
    if (file < 0 || fstat(file, &before) != 0) Fail("Can't write", path);
    if (WriteAll(file, bytes)) {
        if (IsPrivate(path)) DiskSync::Note(path);
        return;
    }
    const int error = errno;
    if (ftruncate(file, before.st_size) != 0) Fail("Can't take back what was half written to", path);
    Fail("Can't write", path, error);
}

void Files::Delete(const std::string& path) {
    const auto lock = Lock();
    if (unlink(path.c_str()) != 0) Fail("Can't delete", path);
}

bool Files::PutAside(const std::string& path) {
    const auto lock = Lock();
    std::string aside = path + ".broken";
    struct stat present;
    // A rename would replace an existing file, so a free name is searched for: "a.broken", then
    // "a.broken2", "a.broken3" and so on.
    for (int number = 2; lstat(aside.c_str(), &present) == 0; ++number)
        aside = path + ".broken" + std::to_string(number);
    return rename(path.c_str(), aside.c_str()) == 0;
}

std::int64_t Files::FreeSpace() {
    if (pretendedSpace) return *pretendedSpace;
    std::error_code error;
    std::filesystem::path folder = Folders::Persistent();
    // Before the first save the folder may not exist, so the nearest existing folder above it is
    // measured.
    while (!std::filesystem::exists(folder, error) && folder.has_relative_path())
        folder = folder.parent_path();
    const auto space = std::filesystem::space(folder, error);
    // Shifting by 20 bits rounds down to whole MiB: 5,000,000 bytes give 4. A failed measurement
    // counts as no space.
    return error ? 0 : static_cast<std::int64_t>(space.available >> 20);
}

void Files::PretendFreeSpace(std::optional<std::int64_t> mebibytes) {
    pretendedSpace = mebibytes;
}

void Files::PretendRefusal(Refusal refusal) {
    pretendedRefusal = std::move(refusal);
}

bool Files::IsPretendedToTakeNothing() {
    // Without a pretended space, the comparison with 0 is false.
    return pretendedSpace == 0 ||
           (pretendedRefusal && pretendedRefusal(Folders::Persistent() + "/", true) != 0);
}

bool Files::IsPlainName(std::string_view name) {
    if (name.empty() || name.size() > 200 || name == "." || name == "..") return false;
    // The letter is unsigned so that the bytes of UTF-8 letters beyond ASCII, which could
    // otherwise be negative, pass the first comparison.
    return std::ranges::all_of(name, [](unsigned char letter) {
        return letter >= ' ' && letter != 0x7F && letter != '/' && letter != '\\';
    });
}

// `open` returns the lowest free number. Going upwards from 0 therefore puts /dev/null at exactly
// the number that was closed.
void Files::KeepStandardOnesTaken() {
    // Using a closed stream must still fail. So standard input is opened only for writing, and the other two
    // only for reading.
    for (const int file : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO})
        if (fcntl(file, F_GETFD) < 0) open("/dev/null", file == STDIN_FILENO ? O_WRONLY : O_RDONLY);
}

std::unique_lock<std::recursive_mutex> Files::Lock() {
    // Recursive, because `WriteBytes` holds the lock when it calls `PutAside`, which takes it
    // again. The mutex is never destroyed, so threads that still run at the program's end can use
    // it.
    static auto* const mutex = new std::recursive_mutex;
    return std::unique_lock(*mutex);
}
