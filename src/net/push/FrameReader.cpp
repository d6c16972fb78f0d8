/*
 * Runs a state machine over the bytes, one at a time. The state, length and partial payload
 * outlive each call, so a frame may be split at any byte.
 */
#include "net/push/FrameReader.h"

#include <utility>

std::vector<std::string> FrameReader::Read(std::string_view bytes) {
    std::vector<std::string> payloads;
    for (const char byte : bytes) {
        switch (_state) {
        case State::Idle:
            _length = 0;
            if (byte == '$') _state = State::Length;
            break;
        case State::Length:
            _state = AfterLengthByte(byte);
            break;
        case State::AfterReturn:
            // A length of 0 leads straight back to Idle, so an empty frame yields no payload.
            if (byte == '\n') _state = _length > 0 ? State::Payload : State::Idle;
            break;
        case State::Payload:
            _payload += byte;
            if (_payload.size() < _length) break;
            payloads.push_back(std::exchange(_payload, {}));
            _state = State::Idle;
            break;
        case State::Lost:
            return payloads;
        }
    }
    return payloads;
}

FrameReader::State FrameReader::AfterLengthByte(char byte) {
    if (byte == '\r') return State::AfterReturn;
    if (byte < '0' || byte > '9') return State::Lost;
    _length = _length * 10 + static_cast<std::size_t>(byte - '0');
    // Checked after each digit, so a long run of digits is stopped well before _length could
    // overflow.
    return _length <= LargestPayload ? State::Length : State::Lost;
}
