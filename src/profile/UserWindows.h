#pragma once

#include "engine/core/Counted.h"
#include "engine/core/OrderedMap.h"

#include <string>

/// For each type of offer or event, the one whose window was shown last: a window comes by itself only once.
class UserWindows : public Counted {
public:
    using Map = OrderedMap<std::string, std::pair<int, bool>>;

    void Update(const Map& shown) { _data = shown; }
    bool WasWindowOppened(const std::string& type, int id) const {
        return _data.Get(type) == std::pair(id, true);
    }
    /// Notes it in the saved profile, unless it stands there already.
    void OnWindowShow(const std::string& type, int id) const;

private:
    Map _data;
};
