#pragma once

#include <string>
#include <vector>

struct ServerDrop;

/// The server's gifts that have come while the game loads. The server says nothing twice, so they wait on the
/// disk, and outlast a reload as well as the end of the program.
class WaitingGifts {
public:
    static void Add(const std::string& uid, const std::vector<ServerDrop>& gifts);
    /// In the order they came. They are to be credited at once.
    static std::vector<ServerDrop> Take(const std::string& uid);
};
