#include "app/EndAtOnce.h"

#include "engine/data/Folders.h"

#include <cerrno>
#include <csignal>
#include <cstring>
#include <sys/wait.h>
#include <unistd.h>

namespace {
/// Signal handler that deletes the folders of the temporary saved game, whose names all begin with that of
/// `Persistent()`. It starts `rm` for that, because a signal handler may call only few functions. Then the
/// signal ends the program.
void OnSignal(int number) {
    if (const char* const folder = Folders::Persistent().c_str(); std::strstr(folder, "/throw-away-")) {
        const pid_t remover = _Fork(); // fork() waits for locks that the interrupted thread may hold
        if (remover == 0) {
            std::signal(SIGINT, SIG_IGN); // a second Ctrl+C must not interrupt `rm`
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
        // Replaces only the default handler, and keeps what the window or the shell has set for this signal.
        if (sigaction(number, nullptr, &former) == 0 && former.sa_handler == SIG_DFL)
            sigaction(number, &action, nullptr);
    }
}
