#pragma once

#include <string>

/// The picture of a team, by its number. The first ones are flags of countries. tools/make_emblems.py draws
/// all of them.
struct CommunityEmblem {
    /// The picture for a player without a team, and for a team whose own picture is missing.
    static constexpr const char* DEFAULT = "img/community/emblems/emblem_default";
    static constexpr const char* IMG_PREFIX = "emblem_";
    static constexpr int FIRST_NO_COUNTRY = 56;
    static constexpr int EMBLEMS_COUNT = 127;

    int Id = 0;

    std::string Path() const { return GetPath(IMG_PREFIX, Id); }
    static std::string GetPath(const std::string& prefix, int backId);
    static CommunityEmblem GetRandom();
    static CommunityEmblem GetRandomNoCountries();
};
