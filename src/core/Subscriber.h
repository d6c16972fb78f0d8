#pragma once

#include <functional>
#include <utility>

/// Calls a subscribing and an unsubscribing function, but never the same one twice in a row.
class Subscriber {
public:
    Subscriber(std::function<void()> subscribeAction, std::function<void()> unsubscribeAction)
        : _subscribeAction(std::move(subscribeAction))
        , _unsubscribeAction(std::move(unsubscribeAction)) {}

    bool Subscribed = false;

    void Subscribe() {
        if (!std::exchange(Subscribed, true)) _subscribeAction();
    }
    void Unsubscribe() {
        if (std::exchange(Subscribed, false)) _unsubscribeAction();
    }

private:
    std::function<void()> _subscribeAction, _unsubscribeAction;
};
