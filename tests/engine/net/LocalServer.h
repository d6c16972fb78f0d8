#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <thread>

/// A server on this machine that does exactly what the test tells it, nonsense too. One client at a time, on
/// a thread of its own.
class LocalServer {
public:
    class Client {
    public:
        explicit Client(int socket)
            : _socket(socket) {}
        /// Reads until the mark has come, or the client has gone.
        std::string ReadUntil(std::string_view mark);
        std::string ReadBytes(std::size_t count);
        /// The head of a web request and its body.
        std::string ReadRequest();
        void Write(std::string_view bytes);
        /// Says nothing until the client gives up.
        void WaitForItsEnd();
        /// The connection then ends with a reset, and no goodbye.
        void Reset();

    private:
        int _socket;
        std::string _unread;
        bool More();
    };

    /// A hasty one never sleeps, and takes a client within microseconds.
    enum Haste { Calm, Hasty };
    explicit LocalServer(std::function<void(Client&)> serve, Haste haste = Calm);
    ~LocalServer();

    int port = 0;
    std::string Address(const std::string& path = "/") const {
        return "http://127.0.0.1:" + std::to_string(port) + path;
    }

private:
    int _listener;
    std::thread _thread;
};

/// Runs the network's share of frames until the condition holds. False, after a long while, when it never
/// does.
bool PollUntil(const std::function<bool()>& condition);
