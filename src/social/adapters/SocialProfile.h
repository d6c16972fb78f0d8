#pragma once

#include <string>
#include <vector>

class Json;

/// A person as a sign-in platform reports them.
struct SocialProfile {
    std::string Uid, FirstName, LastName;
    std::string Avatar; ///< the picture's address
    std::string Email;
    std::string Currency = "USD";

    /// From a record of Facebook's Graph, which three adapters read.
    static SocialProfile OfGraph(const Json& record);
    /// Those elements of the list that are records, each as `read` makes it.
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
