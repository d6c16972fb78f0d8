#pragma once

#include <chrono>
#include <string>

/// Until the system has brought a written file to the disk, a power cut may undo the writing; the program's
/// own end doesn't. Waiting for the disk costs frames, so a thread of its own does that. Call Finish before
/// anybody outside hears of what was saved.
///
///     Files::WriteText(path, profile, Sync::Later);
///     DiskSync::Begin();
///     ... frames later ...
///     if (DiskSync::Finish()) TellTheServer();
class DiskSync {
public:
    /// This file has changed, or is another one now.
    static void Note(const std::string& path);
    /// Begins to bring the noted files to the disk, in that order, and then their folders. While the disk is
    /// still busy with earlier ones, more can be noted.
    static void Begin();
    /// Waits until all that was noted is on the disk. False when the disk has refused some of it, which then
    /// counts as lost.
    static bool Finish();
    /// Is what was begun still under way?
    static bool IsBusy();
    /// What was last written there can still be taken away.
    static bool IsDue(const std::string& path);

    /// Of an open file, while the caller waits. False, with `errno`, when the disk refuses.
    static bool WaitFor(int file, bool isFolder = false);
    /// What the disk takes for each file and folder, beside its own time.
    static void PretendSlowness(std::chrono::milliseconds each);
};
