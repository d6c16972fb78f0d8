#pragma once

#include <exception>
#include <source_location>
#include <stdexcept>
#include <string>

/// An exception that rejects a promise without an error: a plain "no". Such a rejection isn't reported.
struct Rejection {};

/// Base class of errors that are no fault of the program, such as a missing network. If a promise is rejected
/// with such an error and no handler deals with it, nothing is reported.
struct Expected {};

struct ExpectedError : std::runtime_error, Expected {
    using runtime_error::runtime_error;
};

/// The reason why a promise was rejected: any thrown object, or none.
class Failure {
public:
    Failure() = default;
    Failure(std::exception_ptr error)
        : _error(std::move(error)) {}
    template <class E>
        requires std::is_base_of_v<std::exception, E>
    Failure(E error)
        : _error(std::make_exception_ptr(std::move(error))) {}

    /// The exception that the surrounding `catch` block handles. A `Rejection` gives an empty failure.
    static Failure Current();

    explicit operator bool() const { return _error != nullptr; }
    bool operator==(const Failure& other) const { return _error == other._error; }
    /// The error's message, or "" if there is no error.
    std::string Text() const;
    [[noreturn]] void Throw() const;

    /// True if the error is an `E`, or of a class derived from `E`.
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

    /// Notes the source line at which this error first rejected a promise. Later calls change nothing.
    void ComesFrom(std::source_location place) {
        if (!_origin.line()) _origin = place;
    }
    const std::source_location& Origin() const { return _origin; }

private:
    std::exception_ptr _error;
    std::source_location _origin;
};
