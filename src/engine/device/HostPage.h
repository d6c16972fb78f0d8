#pragma once

#include "engine/core/Event.h"
#include "engine/data/Json.h"

#include <string>

/// The web page that the game may run in. Each side calls the other by name. This class itself is the game
/// without a page.
class HostPage : public Counted {
public:
    virtual bool Exists() const { return false; }
    /// What the page told at the start.
    virtual Json Variables() const { return {}; }
    virtual void Call(const std::string& function, const Json& arguments) {}

    Event<const std::string&> Called; ///< the page calls the game, with one text
};
