#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"

#include <string>

struct BaseApiResponse;
struct ServerUser;

/// The one road from an answer to the model, whoever made the answer: the server, or the device in its place.
/// The steps always run in the same order, and one that fails is logged and costs only its own piece. A step
/// may send an operation whose answer is applied in the middle of this one.
class ServerDataUpdater : public Counted {
public:
    /// For answers to our own requests.
    void Update(const BaseApiResponse& response);
    /// For what was pushed. An encrypted channel to the server's address proves the sender, as it does for an
    /// answer. A push over any other channel counts only as news (see WhatPushesMayChange), and the server is
    /// asked for the rest. When a push offers another account, the server is asked in any case.
    void UpdatePushed(const BaseApiResponse& response, bool isSenderProved);

    /// For each player record of an answer.
    Event<const std::string& /*uid*/, const ServerUser*, bool /*byServer*/> UpdatedUser;

    static void OnForceChangeUid(const std::string& uid, const std::string& authKey);
    static void OnInstallRef(const std::string& installRef);

    // --- Paid items are shown when the lock is free and all windows have closed ---

    Promise<> PaymentPromise = Promise<>::Resolved();
    void LockPaymentPromise();
    /// Until this promise has ended.
    void LockPaymentByPromise(const Promise<>& promise);
    void UnlockPaymentPromise();
    Promise<> WaitToUnlockPayment() const;

private:
    void Apply(const BaseApiResponse& response, bool isPushed);
    void ApplyAfterLoading(BaseApiResponse response, bool isPushed);

    Promise<> _lockPaymentPromise;
};
