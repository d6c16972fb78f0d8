#pragma once

/// Deletes the temporary saved game if a signal such as SIGINT (Ctrl+C) ends the program.
class EndAtOnce {
public:
    static void OnSignals();
};
