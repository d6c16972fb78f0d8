#pragma once

#include <atomic>
#include <memory>
#include <string>
#include <vector>

/// Looks up the IP addresses of a host in the background, because that may take seconds. The object may be
/// destroyed before the look-up ends.
class AddressLookup {
public:
    explicit AddressLookup(const std::string& host);

    bool Done() const { return _answer->done; }
    /// The addresses that were found, once `Done` is true; empty if there are none.
    const std::vector<std::string>& Addresses() const { return _answer->addresses; }

private:
    struct Answer {
        std::atomic<bool> done = false;
        std::vector<std::string> addresses;
    };
    std::shared_ptr<Answer> _answer = std::make_shared<Answer>();
};
