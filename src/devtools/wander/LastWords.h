#pragma once

class Diary;

/// While one lives, a crash of the program, or a step that never ends, still leaves the seed, the last steps
/// and, if the scene can be drawn, a picture.
class LastWords {
public:
    explicit LastWords(const Diary& diary);
    LastWords(const LastWords&) = delete;
    ~LastWords();

    /// Another step begins.
    void StillAlive() const;
};
