#pragma once

#include <string>
#include <vector>

class Json;

/// The profile of a person in a social network.
struct SocialProfile {
    std::string Uid, FirstName, LastName;
    std::string Avatar; ///< the address of the person's picture
    std::string Email;
    std::string Currency = "USD";

    /// Reads a profile that Facebook has sent.
    static SocialProfile OfGraph(const Json& record);
    /// Converts each JSON object of the list to a profile, by the function `read`. Other elements are
    /// skipped.
    template <class Read>
    static std::vector<SocialProfile> OfList(const auto& list, Read read) {
        std::vector<SocialProfile> profiles;
        for (const auto& record : list.Elements())
            if (record.IsMap()) profiles.push_back(read(record));
        return profiles;
    }

    std::string ToString() const;
};

using SocialProfiles = std::vector<SocialProfile>;
