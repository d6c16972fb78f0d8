#include "devtools/wander/CrashReport.h"

#include "devtools/hand/ThrowAwayDevice.h"
#include "devtools/wander/Diary.h"

#include <csignal>
#include <cstdio>
#include <cstring>
#include <sys/time.h>
#include <unistd.h>

/// A function of the sanitizers, which report memory faults themselves. Null in builds without sanitizers.
extern "C" [[gnu::weak]] void __sanitizer_set_death_callback(void (*)());

namespace {
constexpr int MostSecondsPerStep = 120; ///< processor time, so that a busy computer doesn't count as a fault
constexpr unsigned MostSecondsToTell = 20;
constexpr int Signals[] = {SIGVTALRM, SIGABRT, SIGILL, SIGTRAP, SIGSEGV, SIGBUS, SIGFPE};
constexpr std::size_t SignalsUnderSanitizers = 4;

const Diary* told = nullptr;
struct sigaction formerActions[std::size(Signals)];

/// Prints the last steps and saves a picture. After a crash, `Tell` may crash again, or hang until the alarm
/// ends the program.
void Tell(const char* fault) {
    const Diary* diary = std::exchange(told, nullptr);
    if (!diary) return;
    alarm(MostSecondsToTell);
    std::fprintf(stderr, "%s\n", diary->Tell(fault).c_str());
    std::fprintf(stderr, "%s\n", HandError(fault).what());
}

void OnSignal(int number) {
    Tell(number == SIGVTALRM ? "A step never ends" : strsignal(number));
    std::raise(number);
}

void SetTimer(int seconds) {
    const itimerval timer{.it_value = {.tv_sec = seconds}};
    setitimer(ITIMER_VIRTUAL, &timer, nullptr);
}

std::size_t SignalsTaken() {
    return __sanitizer_set_death_callback ? SignalsUnderSanitizers : std::size(Signals);
}

/// Gives the signal handlers a stack of their own, because an endless recursion uses up the normal one.
void GiveHandlersOwnStack() {
    static std::vector<char> room(1 << 20);
    const stack_t stack{.ss_sp = room.data(), .ss_size = room.size()};
    sigaltstack(&stack, nullptr);
}
} // namespace

CrashReport::CrashReport(const Diary& diary) {
    told = &diary;
    if (__sanitizer_set_death_callback)
        __sanitizer_set_death_callback([] { Tell("The sanitizers have found a fault"); });
    else
        GiveHandlersOwnStack();
    struct sigaction action{};
    action.sa_handler = OnSignal;
    // The sanitizers' stack for signal handlers is too small for drawing a picture. So with sanitizers, the
    // handlers use the normal stack.
    action.sa_flags = static_cast<int>(SA_RESETHAND | (__sanitizer_set_death_callback ? 0 : SA_ONSTACK));
    for (std::size_t i = 0; i < SignalsTaken(); ++i) sigaction(Signals[i], &action, &formerActions[i]);
}

CrashReport::~CrashReport() {
    SetTimer(0);
    for (std::size_t i = 0; i < SignalsTaken(); ++i) sigaction(Signals[i], &formerActions[i], nullptr);
    told = nullptr;
}

void CrashReport::StillAlive() const {
    SetTimer(MostSecondsPerStep);
}
