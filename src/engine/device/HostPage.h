#pragma once

#include "engine/core/Event.h"
#include "engine/data/Json.h"

#include <string>

/// The web page in which the game runs, if it runs in one. The page and the game call each other's functions
/// by name. This base class stands for a game without a page.
class HostPage : public Counted {
public:
    virtual bool Exists() const { return false; }
    /// The values that the page has given the game at the start.
    virtual Json Variables() const { return {}; }
    virtual void Call(const std::string& function, const Json& arguments) {}

    Event<const std::string&> Called; ///< raised when the page calls the game, with the call as JSON
};
