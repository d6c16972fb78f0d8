#pragma once

#include "engine/core/Promise.h"

#include <string>

struct BaseApiResponse;

/// The way to the game's server, and to what is answered on the device.
class IServiceProvider : public Counted {
public:
    /// Resolved once the connect sequence is through.
    virtual Promise<> OnConnect() const = 0;
    /// For answers that aren't JSON: asks for `action` with these members (a JSON map), and gives the answer
    /// as it came.
    virtual Promise<std::string> RequestText(const std::string& action, const std::string& members) = 0;
    /// The player's saved profile; null until it is loaded.
    virtual BaseApiResponse* Data() const = 0;
};
