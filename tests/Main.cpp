#include "UnheardErrors.h"
#include "engine/data/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <iostream>
#include <string_view>

/// The sockets' library keeps what it knows of TLS when a server and a client have shared the process, and
/// SDL loses a block of the desktop's message bus when it first looks for one.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libwebsockets\nleak:libssl\nleak:libcrypto\nleak:libdbus-1\n";
}

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    if (argc > 1 && std::string_view(argv[1]) != "--help") {
        std::cerr << "Tests are chosen by --gtest_filter='Promise*', not by " << argv[1] << "\n";
        return 2;
    }
    for (const char* driver : {"SDL_VIDEODRIVER", "SDL_AUDIODRIVER"}) setenv(driver, "dummy", false);
    testing::UnitTest::GetInstance()->listeners().Append(new UnheardErrors);
    const TemporaryFolder folder; // no test touches the files of a person who plays here
    return RUN_ALL_TESTS();
}
