#include "engine/data/TemporaryFolder.h"

#include <gtest/gtest.h>

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    const TemporaryFolder folder; // no test touches the files of a person who plays here
    return RUN_ALL_TESTS();
}
