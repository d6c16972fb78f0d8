#pragma once

#include "engine/core/Failure.h"

/// An error with which an outside service refuses a request. Its text is the reason that the service gives.
class ServiceError : public ExpectedError {
public:
    explicit ServiceError(const std::string& reason, bool byPerson = false)
        : ExpectedError(reason)
        , cancelled(byPerson) {}

    bool cancelled; ///< true if the player has refused, and nothing is broken
};

/// The error for a service that this device doesn't have.
class ServiceAbsent : public ServiceError {
public:
    ServiceAbsent()
        : ServiceError("Absent") {}
};
