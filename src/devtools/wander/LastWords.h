#pragma once

class Diary;

/// While an object of this class exists, a crash of the program prints the seed, the last steps and, if
/// possible, a picture's file name. The same happens if a step never ends.
class LastWords {
public:
    explicit LastWords(const Diary& diary);
    LastWords(const LastWords&) = delete;
    ~LastWords();

    /// Restarts the timer that reports a step without an end.
    void StillAlive() const;
};
