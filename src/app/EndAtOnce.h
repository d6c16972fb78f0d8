#pragma once

/// Deletes the temporary saved game if a signal ends the program, such as SIGINT from Ctrl+C, or SIGHUP from
/// a closed terminal.
class EndAtOnce {
public:
    static void OnSignals();
};
