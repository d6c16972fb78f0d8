#include "UnheardErrors.h"
#include "engine/data/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <string_view>
#include <unistd.h>

/// The sockets' library keeps what it knows of TLS when a server and a client have shared the process, and
/// SDL loses a block of the desktop's message bus when it first looks for one.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libwebsockets\nleak:libssl\nleak:libcrypto\nleak:libdbus-1\n";
}

/// What tests save is thrown away: where memory has room for it, none of them waits for the disk.
static void PreferMemoryToDisk() {
    const char* const memory = "/dev/shm";
    std::error_code error;
    const auto space = std::filesystem::space(memory, error);
    if (!error && space.available >= 256 << 20 && access(memory, W_OK) == 0) TemporaryFolder::Place = memory;
}

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    if (argc > 1 && std::string_view(argv[1]) != "--help") {
        std::cerr << "Tests are chosen by --gtest_filter='Promise*', not by " << argv[1] << "\n";
        return 2;
    }
    for (const char* driver : {"SDL_VIDEODRIVER", "SDL_AUDIODRIVER"}) setenv(driver, "dummy", false);
    PreferMemoryToDisk();
    testing::UnitTest::GetInstance()->listeners().Append(new UnheardErrors);
    const TemporaryFolder folder; // no test touches the files of a person who plays here
    return RUN_ALL_TESTS();
}
