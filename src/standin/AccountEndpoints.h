#pragma once

#include <string>
#include <string_view>

class StandInServer;

/// The endpoints at which the stand-in server makes, finds and links accounts.
class AccountEndpoints {
public:
    static bool Knows(std::string_view file);
    /// Throws a StandInRefusal.
    static std::string Answer(StandInServer& server, std::string_view file, std::string_view json);
};
