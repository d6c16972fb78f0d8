#pragma once

#include <string>
#include <string_view>

class StandInServer;
struct StandInAccount;

/// The endpoints at which the stand-in server makes, finds and links accounts.
class AccountEndpoints {
public:
    static bool Knows(std::string_view file);
    /// True if a device's advertising id was linked to the earlier account, and then to this one.
    static bool HasGivenUp(StandInAccount& account, const std::string& earlierUid);
    /// Answers a request to one of these endpoints, or throws an exception with the reason. `file` is the
    /// endpoint, such as "auth.php".
    static std::string Answer(StandInServer& server, std::string_view file, std::string_view json);
};
