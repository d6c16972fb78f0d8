/*
 * Provides a small TCP server on the loopback address for tests, and the loop that drives the
 * network while they wait. One thread accepts clients and passes them one after another to the
 * given function, closing each connection when that returns. Client collects received bytes in
 * _unread, from which the reading methods take what they need.
 */
#include "LocalServer.h"

#include "engine/net/Network.h"

#include <algorithm>
#include <arpa/inet.h>
#include <cerrno>
#include <chrono>
#include <netinet/in.h>
#include <poll.h>
#include <stdexcept>
#include <sys/socket.h>
#include <unistd.h>

LocalServer::LocalServer(std::function<void(Client&)> serve, Haste haste)
    : _listener(socket(AF_INET, SOCK_STREAM | (haste == Hasty ? SOCK_NONBLOCK : 0), 0)) {
    sockaddr_in place = {};
    place.sin_family = AF_INET;
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof place;
    // The port in place is 0, so the system picks a free one, and getsockname reads it back.
    if (bind(_listener, reinterpret_cast<sockaddr*>(&place), size) != 0 || listen(_listener, 8) != 0 ||
        getsockname(_listener, reinterpret_cast<sockaddr*>(&place), &size) != 0)
        throw std::runtime_error("No local server");
    port = ntohs(place.sin_port);
    _thread = std::thread([listener = _listener, serve = std::move(serve)] {
        for (;;) {
            const int socket = accept(listener, nullptr, nullptr);
            // With Hasty, accept does not block, and the thread keeps asking. Other errors, such
            // as the one after shutdown, end it.
            if (socket < 0 && errno == EAGAIN) continue;
            if (socket < 0) return;
            Client client(socket);
            serve(client);
            close(socket);
        }
    });
}

LocalServer::~LocalServer() {
    // Wakes the thread from accept. The descriptor is closed after the join, so its number cannot
    // be reused while the thread still holds it.
    shutdown(_listener, SHUT_RDWR);
    _thread.join();
    close(_listener);
}

bool LocalServer::Client::More() {
    char space[65536];
    const ssize_t count = recv(_socket, space, sizeof space, 0);
    if (count > 0) _unread.append(space, static_cast<std::size_t>(count));
    return count > 0;
}

// Gives fewer bytes if the connection ends first.
std::string LocalServer::Client::ReadBytes(std::size_t count) {
    while (_unread.size() < count && More()) {
    }
    const std::string bytes = _unread.substr(0, count);
    _unread.erase(0, count);
    return bytes;
}

std::string LocalServer::Client::ReadUntil(std::string_view mark) {
    std::size_t searched = 0;
    for (;;) {
        const std::size_t place = _unread.find(mark, searched);
        if (place != std::string::npos) return ReadBytes(place + mark.size());
        // Steps back by the mark's length, since the mark may be split between two reads; min
        // keeps the unsigned difference from wrapping.
        searched = _unread.size() - std::min(_unread.size(), mark.size());
        if (!More()) return ReadBytes(_unread.size());
    }
}

std::string LocalServer::Client::ReadRequest() {
    const std::string head = ReadUntil("\r\n\r\n");
    const std::size_t length = head.find("Content-Length: ");
    // 16 is the length of "Content-Length: ".
    return length == std::string::npos ? head : head + ReadBytes(std::stoul(head.substr(length + 16)));
}

void LocalServer::Client::Write(std::string_view bytes) {
    while (!bytes.empty()) {
        // send may take just a part, hence the loop. MSG_NOSIGNAL turns a closed connection into
        // an error instead of a signal that would end the process.
        const ssize_t count = send(_socket, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (count <= 0) return;
        bytes.remove_prefix(static_cast<std::size_t>(count));
    }
}

void LocalServer::Client::WaitForItsEnd() {
    while (More()) {
    }
}

void LocalServer::Client::Reset() {
    // With a linger time of 0, the close after the serving function returns resets the connection
    // instead of ending it in order.
    const linger atOnce = {.l_onoff = 1, .l_linger = 0};
    setsockopt(_socket, SOL_SOCKET, SO_LINGER, &atOnce, sizeof atOnce);
}

bool PollUntil(const std::function<bool()>& condition) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (std::chrono::steady_clock::now() < end) {
        Network::Poll();
        if (condition()) return true;
        // Without descriptors this merely sleeps for a millisecond.
        poll(nullptr, 0, 1);
    }
    return false;
}
