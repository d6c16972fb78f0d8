/*
 * Makes the byte strings that a WebSocket server sends, for tests to write through a LocalServer
 * client: first the greeting, whose digest proves that the request's key was read, then frames.
 * The frames carry no mask, as the protocol demands of a server.
 */
#pragma once

#include "engine/data/Encoding.h"

#include <libwebsockets.h>
#include <string>
#include <string_view>

/// The server's answer to the request that opens a WebSocket.
inline std::string Greeting(const std::string& request) {
    const std::string name = "Sec-WebSocket-Key: ";
    const std::size_t begin = request.find(name) + name.size();
    const std::string key =
        request.substr(begin, request.find("\r\n", begin) - begin) + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
    unsigned char digest[20];
    lws_SHA1(reinterpret_cast<const unsigned char*>(key.data()), key.size(), digest);
    return "HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: "
           "Upgrade\r\nSec-WebSocket-Accept: " +
           Base64({reinterpret_cast<const char*>(digest), 20}) + "\r\n\r\n";
}

inline std::string Frame(int kind, std::string_view content, bool last = true) {
    std::string frame{static_cast<char>((last ? 0x80 : 0) | kind)};
    // Below 126 the second byte is the length itself. From there on, 127 announces eight bytes,
    // highest first, of which the upper four stay zero: 70000 ends in 0, 1, 17, 112.
    if (content.size() < 126)
        frame += static_cast<char>(content.size());
    else
        frame.append({127, 0, 0, 0, 0})
            .append({static_cast<char>(content.size() >> 24), static_cast<char>(content.size() >> 16),
                     static_cast<char>(content.size() >> 8), static_cast<char>(content.size())});
    return frame.append(content);
}
inline constexpr int Continued = 0, Letters = 1, CloseFrame = 8, Ping = 9;

// The code goes highest byte first: 4001 becomes 15 and 161.
inline std::string CloseWith(int code) {
    return Frame(CloseFrame, std::string{static_cast<char>(code >> 8), static_cast<char>(code)});
}
