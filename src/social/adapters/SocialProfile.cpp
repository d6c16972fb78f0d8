/*
 * Converts a JSON record to a profile, and a profile to one line of text.
 */
#include "social/adapters/SocialProfile.h"

#include "engine/data/Json.h"

SocialProfile SocialProfile::OfGraph(const Json& record) {
    SocialProfile profile{record["id"].Text(), record["first_name"].Text(), record["last_name"].Text(),
                          record["picture"]["data"]["url"].Text(), record["email"].Text()};
    // A record that has only "name" is split at the first space: "A B C" gives "A" and "B C",
    // while "A" alone leaves the last name empty.
    if (record.Has("first_name") || !record.Has("name")) return profile;
    const std::string name = record["name"].Text();
    const std::size_t gap = name.find(' ');
    profile.FirstName = name.substr(0, gap);
    profile.LastName = gap == name.npos ? "" : name.substr(gap + 1);
    return profile;
}

std::string SocialProfile::ToString() const {
    return Uid + "; fn:" + FirstName + "; ln:" + LastName + "; avatar:" + Avatar + "; email:" + Email;
}
