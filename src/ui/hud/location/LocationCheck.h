#pragma once

#include <string>

class UserLocation;

/// Whether a location's scene, its quests and their pictures agree. Each gives what is wrong, or "".
class LocationCheck {
public:
    /// One line for each fault.
    static std::string CheckScene(const UserLocation& location);
    static std::string CheckQuestIcons(const UserLocation& location);
};
