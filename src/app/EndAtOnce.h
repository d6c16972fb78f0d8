#pragma once

/// Ctrl+C and a TERM end a program that has no window at once, and the end of its terminal or display ends
/// any, as does an alarm. This takes the device along that was to be thrown away with it.
class EndAtOnce {
public:
    static void OnSignals();
};
