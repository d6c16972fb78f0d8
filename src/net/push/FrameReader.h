#pragma once

#include <string>
#include <string_view>
#include <vector>

/// Splits the bytes from a TCP push server into payloads. A frame is "$", the payload's length in decimal
/// digits, CR LF, and the payload. Each connection needs its own reader.
class FrameReader {
public:
    static constexpr std::size_t LargestPayload = 4 << 20;

    /// Reads the next bytes of the connection, and returns the payloads that are complete now.
    std::vector<std::string> Read(std::string_view bytes);
    /// True after a frame whose length is malformed or too large. The next frame can't be found then, so the
    /// caller has to connect anew.
    bool IsLost() const { return _state == State::Lost; }

private:
    enum class State { Idle, Length, AfterReturn, Payload, Lost };
    State AfterLengthByte(char byte);

    State _state = State::Idle;
    std::size_t _length = 0;
    std::string _payload;
};
