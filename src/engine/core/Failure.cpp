#include "engine/core/Failure.h"

Failure Failure::Current() {
    try {
        throw;
    } catch (const Rejection&) {
        return {};
    } catch (...) {
        return std::current_exception();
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
    std::rethrow_exception(_error);
}
