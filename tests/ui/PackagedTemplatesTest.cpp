/*
 * Fails once for each problem that Template::CheckAll reports, with the problem as its message.
 */
#include "engine/data/Template.h"

#include <gtest/gtest.h>

TEST(PackagedTemplates, AreWhole) {
    for (const std::string& problem : Template::CheckAll()) ADD_FAILURE() << problem;
}
