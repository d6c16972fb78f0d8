#pragma once

#include <string>

/// A team's picture, known by its number. The first ones are flags. All are drawn by tools/make_emblems.py.
struct CommunityEmblem {
    /// Shown for a player without a team.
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
