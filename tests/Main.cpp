#include "UnheardErrors.h"
#include "engine/data/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <atomic>
#include <cstdlib>
#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <string_view>
#include <sys/mman.h>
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

/// Several processes share the handfuls of tests that a file lists, each a filter on a line of its own:
/// whoever has done one takes the next.
static int RunWhatIsLeftOf(const std::string& list) {
    std::vector<std::string> handfuls;
    std::ifstream file(list);
    for (std::string line; std::getline(file, line);) handfuls.push_back(line);
    const int counter = open((list + ".taken").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
    void* const shared =
        counter >= 0 && ftruncate(counter, sizeof(std::size_t)) == 0
            ? mmap(nullptr, sizeof(std::size_t), PROT_READ | PROT_WRITE, MAP_SHARED, counter, 0)
            : MAP_FAILED;
    if (shared == MAP_FAILED) throw std::runtime_error("The tests can't be shared: " + list);
    const std::atomic_ref taken(*static_cast<std::size_t*>(shared));
    int result = 0;
    for (std::size_t next; (next = taken++) < handfuls.size();) {
        GTEST_FLAG_SET(filter, handfuls[next]);
        result |= RUN_ALL_TESTS();
    }
    return result;
}

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    if (argc > 1 && std::string_view(argv[1]) != "--help") {
        std::cerr << "Tests are chosen by --gtest_filter='Promise*', not by " << argv[1] << "\n";
        return 2;
    }
    for (const char* driver : {"SDL_VIDEODRIVER", "SDL_AUDIODRIVER"}) setenv(driver, "dummy", false);
    setenv("LC_ALL", "C.UTF-8", true); // stories look for English words, whatever their reader speaks
    PreferMemoryToDisk();
    testing::UnitTest::GetInstance()->listeners().Append(new UnheardErrors);
    const TemporaryFolder folder; // no test touches the files of a person who plays here
    const char* const list = std::getenv("TEST_LIST");
    if (!list) return RUN_ALL_TESTS();
    const std::string path = list;
    unsetenv("TEST_LIST"); // a test may start this program once more
    return RunWhatIsLeftOf(path);
}
