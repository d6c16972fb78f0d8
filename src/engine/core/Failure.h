#pragma once

#include <exception>
#include <string>

/// Thrown by code that wants to reject a promise without an error object, which is normal.
struct Rejection {};

/// Why a promise was rejected: any thrown object, or nothing at all.
class Failure {
public:
    Failure() = default;
    Failure(std::exception_ptr error)
        : _error(std::move(error)) {}
    template <class E>
        requires std::is_base_of_v<std::exception, E>
    Failure(E error)
        : _error(std::make_exception_ptr(std::move(error))) {}

    /// The exception being handled; a Rejection becomes "no error".
    static Failure Current();

    explicit operator bool() const { return _error != nullptr; }
    /// Readable text of the error, "" without one.
    std::string Text() const;
    [[noreturn]] void Throw() const;

    /// Is it an E, or of a class derived from E?
    template <class E>
    bool Is() const {
        if (!_error) return false;
        try {
            std::rethrow_exception(_error);
        } catch (const E&) {
            return true;
        } catch (...) {
            return false;
        }
    }

private:
    std::exception_ptr _error;
};
