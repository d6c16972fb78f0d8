#include "engine/core/Failure.h"

namespace {
/// The failure that `Failure::Throw` threw last. If a coroutine passes that exception on, `Current` returns
/// this failure, which still has its `Origin`.
thread_local Failure lastThrown;
} // namespace

Failure Failure::Current() {
    try {
        throw;
    } catch (const Rejection&) {
        return {};
    } catch (...) {
        const Failure current = std::current_exception();
        return current == lastThrown ? lastThrown : current;
    }
}

std::string Failure::Text() const {
    if (!_error) return "";
    try {
        std::rethrow_exception(_error);
    } catch (const std::exception& error) {
        return error.what();
    } catch (const std::string& text) {
        return text;
    } catch (...) {
        return "unknown error";
    }
}

void Failure::Throw() const {
    if (!_error) throw Rejection{};
    lastThrown = *this;
    std::rethrow_exception(_error);
}
