#pragma once

#include "engine/core/FieldTable.h"
#include "engine/core/Geometry.h"

#include <string>
#include <vector>

/// Records what a player sees at one moment: texts, pictures and buttons, with their positions.
struct Look {
    static Look Now();

    /// Lists the differences between the two screens; "" if there are none.
    std::string Difference(const Look& other, bool comparesPlaces = true) const;

    struct Thing {
        std::string Path; ///< the names of the object and of all objects above it
        std::string Says; ///< a text's words, a picture's name, or whether a button can be pressed
        int X = 0; ///< position in pixels; in a list, it is measured from the start of the list's content
        int Y = 0;

        RECORD(Thing);
    };
    std::vector<Thing> Things;
    std::string Where; ///< describes the screen in the report, such as "the menu > BtnSettings"
    std::string Way;   ///< the paths of all buttons that were pressed to reach the screen

    RECORD(Look);
};
