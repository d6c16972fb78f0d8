#pragma once

#include "engine/core/FieldTable.h"
#include "engine/core/Geometry.h"

#include <string>
#include <vector>

/// What a player sees at one moment: the texts, the pictures and the buttons, each with its place. Two looks
/// at the same thing should agree; `Difference` says where they don't.
struct Look {
    static Look Now();

    /// "" without one.
    std::string Difference(const Look& other, bool comparesPlaces = true) const;

    struct Thing {
        std::string Path; ///< the names of its object and of all that it is in
        std::string Says; ///< a text's words, a picture's name, or whether a button can be pressed
        int X = 0;        ///< in pixels; in a list, from where its content begins
        int Y = 0;

        RECORD(Thing);
    };
    std::vector<Thing> Things;
    std::string Where; ///< for whoever reads of it
    std::string Way;   ///< all that was pressed on the way there

    RECORD(Look);
};
