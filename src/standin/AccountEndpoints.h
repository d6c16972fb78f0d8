#pragma once

#include <string>
#include <string_view>

class StandInServer;
struct StandInAccount;

/// The endpoints at which the stand-in server makes, finds and links accounts.
class AccountEndpoints {
public:
    static bool Knows(std::string_view file);
    /// True if the player had the earlier account on the same device, and has given it up for this one.
    static bool HasGivenUp(StandInAccount& account, const std::string& earlierUid);
    /// Answers a request to one of these endpoints, or throws a StandInRefusal. `file` is the endpoint, such
    /// as "auth.php".
    static std::string Answer(StandInServer& server, std::string_view file, std::string_view json);
};
