#pragma once

#include <string>

/// Random texts by which a server recognises this device or its owner. They are kept apart from the game's
/// data, so that they outlast an installation, and only the person who plays here can read them.
class LastingSecret {
public:
    /// One for each data folder.
    static std::string OfDevice(const std::string& purpose);
    /// The same, or "" while the disk doesn't keep it.
    static std::string KeptOfDevice(const std::string& purpose);
    /// The same in all of them.
    static std::string OfPerson(const std::string& purpose);
};
