#pragma once

#include "engine/core/FieldTable.h"
#include "engine/core/Geometry.h"

#include <string>
#include <vector>

/// Records the texts, pictures and buttons of the screen at one moment, with their positions.
struct Look {
    static Look Now();

    /// Describes how the two screens differ; "" if they are alike.
    std::string Difference(const Look& other, bool comparesPlaces = true) const;

    struct Thing {
        std::string Path; ///< the object's path in the scene, or another name of the thing
        std::string Says; ///< such as a text's words, a picture's path, or whether a button can be pressed
        int X = 0;        ///< position in pixels; in a list, relative to the list's content
        int Y = 0;

        RECORD(Thing);
    };
    std::vector<Thing> Things;
    std::string Where; ///< describes the screen in the report, such as "the menu > BtnSettings"
    std::string Way;   ///< paths of the buttons that were pressed to reach the screen; can be empty

    RECORD(Look);
};
