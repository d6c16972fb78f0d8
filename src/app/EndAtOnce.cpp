#include "app/EndAtOnce.h"

#include "engine/data/Folders.h"

#include <cerrno>
#include <csignal>
#include <cstring>
#include <sys/wait.h>
#include <unistd.h>

namespace {
/// The device has folders beside its own, whose names go on from it. Only what may be done at any instant is
/// done here: another program removes them.
void OnSignal(int number) {
    if (const char* const folder = Folders::Persistent().c_str(); std::strstr(folder, "/throw-away-")) {
        const pid_t remover = _Fork(); // fork() waits for locks that the interrupted thread may hold
        if (remover == 0) {
            std::signal(SIGINT, SIG_IGN); // a second Ctrl+C is for the game
            execl("/bin/sh", "sh", "-c", "rm -rf -- \"$0\"*", folder, nullptr);
            _exit(1);
        }
        while (remover > 0 && waitpid(remover, nullptr, 0) < 0 && errno == EINTR) {
        }
    }
    std::raise(number);
}
} // namespace

void EndAtOnce::OnSignals() {
    for (const int number : {SIGINT, SIGTERM, SIGHUP, SIGPIPE, SIGALRM}) {
        struct sigaction former, action{};
        action.sa_handler = OnSignal;
        action.sa_flags = static_cast<int>(SA_RESETHAND);
        // The window takes some of them for a wish to quit, and who starts a program in the background may
        // have told it to ignore them.
        if (sigaction(number, nullptr, &former) == 0 && former.sa_handler == SIG_DFL)
            sigaction(number, &action, nullptr);
    }
}
