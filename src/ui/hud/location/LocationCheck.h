#pragma once

#include <string>

class UserLocation;

/// Checks whether a location's scene, its quests and their pictures fit together. Each function describes the
/// faults that it finds, and gives an empty text if there are none.
class LocationCheck {
public:
    /// Gives one line for each fault that it finds, such as a missing part of the location's template.
    static std::string CheckScene(const UserLocation& location);
    static std::string CheckQuestIcons(const UserLocation& location);
};
