#pragma once

#include <string>

class UserLocation;

/// Checks whether a location's scene, its quests and their pictures fit together. Each function describes the
/// faults that it finds, and gives an empty text if there are none.
class LocationCheck {
public:
    /// Checks the location's template for missing or unused parts. Gives one line for each fault.
    static std::string CheckScene(const UserLocation& location);
    static std::string CheckQuestIcons(const UserLocation& location);
};
