#pragma once

#include <string>
#include <string_view>

class StandInServer;
struct StandInAccount;

/// The endpoints at which the stand-in server makes, finds and links accounts.
class AccountEndpoints {
public:
    static bool Knows(std::string_view file);
    /// Throws a StandInRefusal.
    /// This player has installed the game anew, and has given up the earlier one.
    static bool HasGivenUp(StandInAccount& account, const std::string& earlierUid);
    static std::string Answer(StandInServer& server, std::string_view file, std::string_view json);
};
