/*
 * Tries the host as a numeric address first, which needs no network, and otherwise asks the system
 * on a detached thread that shares only `_answer` with the object.
 */
#include "engine/net/AddressLookup.h"

#include <netdb.h>
#include <sys/socket.h>
#include <system_error>
#include <thread>

namespace {
std::vector<std::string> Find(const std::string& host, int flags) {
    std::vector<std::string> addresses;
    addrinfo wanted = {};
    wanted.ai_flags = flags;
    // With one socket type, an address isn't listed again for each of the others.
    wanted.ai_socktype = SOCK_STREAM;
    addrinfo* found = nullptr;
    if (getaddrinfo(host.c_str(), nullptr, &wanted, &found) != 0) return addresses;
    for (const addrinfo* one = found; one; one = one->ai_next) {
        char text[NI_MAXHOST];
        if (getnameinfo(one->ai_addr, one->ai_addrlen, text, sizeof text, nullptr, 0, NI_NUMERICHOST) == 0)
            addresses.emplace_back(text);
    }
    freeaddrinfo(found);
    return addresses;
}
} // namespace

AddressLookup::AddressLookup(const std::string& host) {
    _answer->addresses = Find(host, AI_NUMERICHOST);
    _answer->done = !_answer->addresses.empty();
    if (_answer->done) return;
    try {
        std::thread([answer = _answer, host] {
            answer->addresses = Find(host, AI_ADDRCONFIG);
            // Must come last: whoever sees `done` may read the list, which no longer changes.
            answer->done = true;
        }).detach();
    } catch (const std::system_error&) {
        _answer->done = true; // the system allows no more threads
    }
}
