#pragma once

#include <chrono>
#include <string>

/// Until the system has brought a written file to the disk, a power cut takes it away again, though the
/// program's own end doesn't. Waiting for that costs frames, so a thread of its own waits, and whoever is
/// about to tell somebody outside what was saved asks whether it is there.
///
///     Files::WriteText(path, profile, Sync::Later);
///     DiskSync::Begin();
///     ... frames later ...
///     if (DiskSync::Finish()) TellTheServer();
class DiskSync {
public:
    /// This file has changed, or is another one now.
    static void Note(const std::string& path);
    /// With what was noted since the last time, in that order, and then the folders that name it. While the
    /// disk is still busy with what was begun before, more can join.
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
