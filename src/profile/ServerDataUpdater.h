#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"

#include <string>

struct BaseApiResponse;
struct ServerUser;

/// Updates `Game::User` and the other models from answers and pushes, in a fixed order of steps. If a step
/// throws, the error is logged, and the other steps still run.
class ServerDataUpdater : public Counted {
public:
    /// Applies the answer to a request of this device.
    void Update(const BaseApiResponse& response);
    /// Applies a message that the server has pushed. `isSenderProved` is true if the message has come over an
    /// encrypted connection. Otherwise, only harmless news is applied (see `WhatPushesMayChange`).
    void UpdatePushed(const BaseApiResponse& response, bool isSenderProved);

    /// Raised for each record in `User` and `Users` of an answer or a push.
    Event<const std::string& /*uid*/, const ServerUser*, bool /*byServer*/> UpdatedUser;

    static void OnForceChangeUid(const std::string& uid, const std::string& authKey);
    static void OnInstallRef(const std::string& installRef);

    // --- `PaymentPromise` is resolved when its lock is released and all windows have closed ---

    Promise<> PaymentPromise = Promise<>::Resolved();
    void LockPaymentPromise();
    /// Calls `LockPaymentPromise`, and releases that lock when `promise` has ended.
    void LockPaymentByPromise(const Promise<>& promise);
    void UnlockPaymentPromise();
    Promise<> WaitToUnlockPayment() const;

private:
    void Apply(const BaseApiResponse& response, bool isPushed);
    void ApplyAfterLoading(BaseApiResponse response, bool isPushed);

    Promise<> _lockPaymentPromise;
};
