#pragma once

#include "engine/core/Failure.h"

/// Why an outside service refused: its text is the reason's name or code, as the service gives it.
class ServiceError : public ExpectedError {
public:
    explicit ServiceError(const std::string& reason, bool byPerson = false)
        : ExpectedError(reason)
        , cancelled(byPerson) {}

    bool cancelled; ///< the person said no; nothing is broken
};

/// There is no such service on this device, which is nobody's fault.
class ServiceAbsent : public ServiceError {
public:
    ServiceAbsent()
        : ServiceError("Absent") {}
};
