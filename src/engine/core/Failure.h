#pragma once

#include <exception>
#include <source_location>
#include <stdexcept>
#include <string>

/// Thrown by code that wants to reject a promise without an error object, which is normal.
struct Rejection {};

/// The mark of errors that belong to play and are no fault of the program, such as a request without a
/// network. Whoever it concerns hears of it where it happens; nobody else has to.
struct Expected {};

struct ExpectedError : std::runtime_error, Expected {
    using runtime_error::runtime_error;
};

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
    bool operator==(const Failure& other) const { return _error == other._error; }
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

    /// Where it first rejected a promise; coroutines that pass it on don't change that.
    void ComesFrom(std::source_location place) {
        if (!_origin.line()) _origin = place;
    }
    const std::source_location& Origin() const { return _origin; }

private:
    std::exception_ptr _error;
    std::source_location _origin;
};
