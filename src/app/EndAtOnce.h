#pragma once

/// Deletes the temporary saved game if a signal ends the program, such as SIGINT from Ctrl+C.
class EndAtOnce {
public:
    static void OnSignals();
};
