#pragma once

#include <chrono>
#include <string>

/// Flushes written files to the disk (fsync) in a thread of its own, because waiting for the disk would cost
/// frames. Until a file is flushed, a power cut may undo the writing. So wait for the flush before you tell
/// the server what was saved.
///
///     Files::WriteText(path, profile, Sync::Later);
///     DiskSync::Begin();
///     ... frames later ...
///     if (DiskSync::Finish()) TellTheServer();
class DiskSync {
public:
    /// Adds a file to the next flush, after the file was written or replaced.
    static void Note(const std::string& path);
    /// Starts to flush the noted files. More files can be noted while the disk is still busy.
    static void Begin();
    /// Waits until all noted files are on the disk. False if the disk has refused a file since the last call.
    static bool Finish();
    /// True while a flush that was begun is still running.
    static bool IsBusy();
    /// True while the file waits for its flush, or is being flushed.
    static bool IsDue(const std::string& path);

    /// Flushes an open file or folder while the caller waits. False, with `errno`, if the disk refuses.
    static bool WaitFor(int file, bool isFolder = false);
    /// Makes each flush of a file or folder take this much longer, as on a slow disk. For tests.
    static void PretendSlowness(std::chrono::milliseconds each);
};
