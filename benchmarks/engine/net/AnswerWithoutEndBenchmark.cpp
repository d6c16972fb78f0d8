/*
 * Measures the longest single Network::Poll while a local server sends without end, plain or
 * packed. The server runs on its own thread, and the benchmark polls until the request is settled,
 * which should be by a refusal. When the client hangs up, the server's sending fails and its
 * thread ends; the destructor waits for that.
 */
#include "Budget.h"
#include "engine/data/Encoding.h"
#include "engine/net/HttpRequest.h"
#include "engine/net/Network.h"

#include <arpa/inet.h>
#include <chrono>
#include <netinet/in.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace {
/// Answers the first client with the head, and then with the same piece for as long as it is taken.
class EndlessServer {
public:
    EndlessServer(const std::string& head, const std::string& piece)
        : _listener(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in place = {};
        place.sin_family = AF_INET;
        place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof place;
        // The port is left at 0, so the system picks a free one, and getsockname below tells
        // which. Listening starts before the thread does, so a client can connect even before
        // accept is called.
        bind(_listener, reinterpret_cast<sockaddr*>(&place), size);
        listen(_listener, 1);
        getsockname(_listener, reinterpret_cast<sockaddr*>(&place), &size);
        address = "http://127.0.0.1:" + std::to_string(ntohs(place.sin_port)) + "/";
        // The thread works on copies, as the strings passed in may be gone while it still sends.
        _thread = std::thread([listener = _listener, head, piece] {
            const int client = accept(listener, nullptr, nullptr);
            send(client, head.data(), head.size(), MSG_NOSIGNAL);
            // MSG_NOSIGNAL turns a closed connection into a failed send; otherwise the signal
            // would end the whole program.
            while (send(client, piece.data(), piece.size(), MSG_NOSIGNAL) > 0) {
            }
            close(client);
        });
    }
    ~EndlessServer() {
        // Returns once a client has come and gone, so a server that nobody calls would wait here
        // for good.
        _thread.join();
        close(_listener);
    }

    std::string address;

private:
    int _listener;
    std::thread _thread;
};

/// The network's share of the slowest frame while a server sends more than any answer may have.
void SlowestFrameOfAnEndlessAnswer(benchmark::State& state, const std::string& head,
                                   const std::string& piece) {
    using Clock = std::chrono::steady_clock;
    double slowest = 0;
    for (auto _ : state) {
        // The status line and the blank line are added here; a case gives its own header lines,
        // with their line ends.
        const EndlessServer server("HTTP/1.1 200 OK\r\n" + head + "\r\n", piece);
        const Promise<HttpAnswer> answer = HttpRequest{.address = server.address}.Send();
        while (answer.IsPending()) {
            const auto start = Clock::now();
            Network::Poll();
            slowest =
                std::max(slowest, std::chrono::duration<double, std::milli>(Clock::now() - start).count());
            // Outside the measured span, and gives the server time to send more.
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        if (answer.Get().outcome != HttpOutcome::DataProcessingError)
            state.SkipWithError("The answer was taken");
    }
    Network::End();
    // Holds the slowest poll of all rounds against 2 ms, not the mean.
    Budget::Milliseconds(state, 2, slowest);
}
BENCHMARK_CAPTURE(SlowestFrameOfAnEndlessAnswer, plain, "", std::string(1 << 20, 'x'))->Iterations(3);
// Small on the wire, but each piece unpacks to 200 MB, so here the unpacking has to be kept in
// bounds as well.
BENCHMARK_CAPTURE(SlowestFrameOfAnEndlessAnswer, packed, "Content-Encoding: gzip\r\n",
                  GzipPack(std::string(200 << 20, 'x')))
    ->Iterations(3);
} // namespace
