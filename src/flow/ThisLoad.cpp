/*
 * Lists the waits of the present loading by weak references, so that End() can abandon those still
 * alive.
 */
#include "flow/ThisLoad.h"

namespace {
std::vector<std::weak_ptr<PromiseState>> waits;
} // namespace

void ThisLoad::Note(std::weak_ptr<PromiseState> wait) {
    std::erase_if(waits, [](const auto& earlier) { return earlier.expired(); });
    waits.push_back(std::move(wait));
}

void ThisLoad::End() {
    // Raised first, so that code run by Abandon() already finds its loading over.
    ++_current;
    for (const auto& wait : std::exchange(waits, {}))
        if (const auto state = wait.lock()) state->Abandon();
}
