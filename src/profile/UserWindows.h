#pragma once

#include "engine/core/Counted.h"
#include "engine/core/OrderedMap.h"

#include <string>

/// Remembers the last offer or event of each type whose window was shown.
class UserWindows : public Counted {
public:
    using Map = OrderedMap<std::string, std::pair<int, bool>>;

    void Update(const Map& shown) { _data = shown; }
    bool WasWindowOppened(const std::string& type, int id) const {
        return _data.Get(type) == std::pair(id, true);
    }
    /// Notes in the saved profile that the window of this offer or event was shown.
    void OnWindowShow(const std::string& type, int id) const;

private:
    Map _data;
};
