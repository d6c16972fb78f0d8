#pragma once

#include <string>
#include <string_view>
#include <vector>

/// Cuts what a TCP push server sends into payloads: "$", a length in decimal digits, CR LF, and so many
/// bytes. Bytes between frames are dropped. One reader serves one connection.
class FrameReader {
public:
    static constexpr std::size_t LargestPayload = 4 << 20;

    /// The payloads that these bytes complete.
    std::vector<std::string> Read(std::string_view bytes);
    /// A length made no sense, so nothing that follows can be trusted.
    bool IsLost() const { return _state == State::Lost; }

private:
    enum class State { Idle, Length, AfterReturn, Payload, Lost };
    State AfterLengthByte(char byte);

    State _state = State::Idle;
    std::size_t _length = 0;
    std::string _payload;
};
