#pragma once

class Diary;

/// While an object of this class exists, a crash of the program prints the last steps before it. The same
/// happens if a step never ends.
class CrashReport {
public:
    explicit CrashReport(const Diary& diary);
    CrashReport(const CrashReport&) = delete;
    ~CrashReport();

    /// Restarts the timer that reports an endless step.
    void StillAlive() const;
};
