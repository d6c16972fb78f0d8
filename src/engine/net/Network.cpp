/*
 * Hooks the HTTP requests and WebSockets into the engine's steps and reset while the program's
 * static variables are initialized, and looks through the network interfaces to tell whether the
 * device is in a network.
 */
#include "engine/net/Network.h"

#include "engine/net/HttpRequest.h"
#include "engine/net/WebSocket.h"
#include "engine/time/Engine.h"

#include <ifaddrs.h>
#include <net/if.h>

namespace {
std::optional<bool> pretended;
[[maybe_unused]] const bool polled = RegisterStep(Engine::Phase::Input, &Network::Poll);
[[maybe_unused]] const bool ended = RegisterReset(&Network::End);
}

void Network::Poll() {
    HttpRequest::PollAll();
    WebSocket::PollAll();
}

void Network::End() {
    HttpRequest::EndAll();
    WebSocket::EndAll();
}

bool Network::Reachable() {
    if (pretended) return *pretended;
    ifaddrs* all = nullptr;
    // If the interfaces can't be listed, a network is assumed.
    if (getifaddrs(&all) != 0) return true;
    bool found = false;
    for (const ifaddrs* one = all; one && !found; one = one->ifa_next) {
        const bool up =
            (one->ifa_flags & IFF_UP) && (one->ifa_flags & IFF_RUNNING) && !(one->ifa_flags & IFF_LOOPBACK);
        // An interface that is up but has no IP address doesn't count.
        found = up && one->ifa_addr &&
                (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
    }
    freeifaddrs(all);
    return found;
}

void Network::PretendReachable(std::optional<bool> reachable) {
    pretended = reachable;
}
