#pragma once

#include <stdexcept>

/// Why an outside service refused: its text is the reason's name or code, as the service gives it.
class ServiceError : public std::runtime_error {
public:
    explicit ServiceError(const std::string& reason, bool byPerson = false)
        : std::runtime_error(reason)
        , cancelled(byPerson) {}

    bool cancelled; ///< the person said no; nothing is broken
};

/// There is no such service on this device, which is nobody's fault.
class ServiceAbsent : public ServiceError {
public:
    ServiceAbsent()
        : ServiceError("Absent") {}
};
