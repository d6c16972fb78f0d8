#pragma once

#include "net/Transport.h"
#include "standin/StandInServer.h"

/// The ways in which a request to the stand-in server can be made to go wrong, by tests and automatic play.
enum class Mischief {
    None,
    Late,      ///< the answer comes LateSeconds later
    Overtaken, ///< the request reaches the server LateSeconds later, so that later requests may overtake it
    Silent,    ///< the request never reaches the server, and times out
    Refusing,  ///< the request isn't carried out, and the answer is an error text
    Failing,   ///< the request isn't carried out, and the answer has the HTTP status 500
    Garbling,  ///< the request is carried out, but only half of the answer arrives
    LosingAnswer, ///< the request is carried out, but the connection breaks before the answer
};

/// Connects the game with a stand-in server in the same process, without a port or a thread. Each answer
/// comes at least one frame later. Tests also use this class to make the connection unreliable.
class InProcessTransport : public Transport {
public:
    static constexpr float LateSeconds = 8;

    /// Creates a stand-in server that saves its state in the game's data folder, and connects the game with
    /// it.
    static InProcessTransport* PlugIn();
    explicit InProcessTransport(Keep<StandInServer> server)
        : Server(std::move(server)) {}

    const Keep<StandInServer> Server;

    /// Pretends that the device has a network connection, or none. Without one, open push sockets break.
    void SetOnline(bool online);
    /// Breaks all push sockets. Requests aren't affected.
    void BreakSockets() { _socketsBroke.Raise(); }
    /// Lets the next request go wrong that has this action or endpoint, such as "fllogs2" or "auth.php".
    /// Without `what`, that is the next request of any kind.
    void Once(Mischief mischief, std::string what = "");
    /// Answers the next request of this action or endpoint with exactly these bytes. The server never gets
    /// that request.
    void AnswerOnce(std::string bytes, std::string what = "");
    /// Adds the keys of a JSON object to the server's answer to the next request of this action. If the
    /// server refuses that request, nothing is added.
    void AddOnce(std::string keys, std::string what);
    /// Lets every request go wrong, or only those of one action or endpoint.
    void FromNowOn(Mischief mischief, std::string what = "") { _always = {std::move(what), mischief}; }
    /// Cancels everything that `Once`, `AnswerOnce`, `AddOnce` and `FromNowOn` have planned.
    void Behave();
    /// Makes the connection slow: so many seconds pass before each answer, and before a push socket opens.
    float Delay = 0;
    /// Actions that are refused as if the server didn't know them.
    std::vector<std::string> Unknown;
    /// True to change the look of the server's JSON answers: the keys come in another order, unknown keys are
    /// added, and most answers lack the server's time.
    bool IsPlainSpoken = false;
    /// Raised when a Mischief loses, delays or garbles an answer, or when `AddOnce` changes one.
    Event<> Misheard;

    bool Reachable() const override { return _isOnline; }
    Promise<HttpAnswer> Send(const HttpRequest& request) override;
    Keep<PushSocket> OpenSocket(const std::string& address) override;

private:
    class Socket;
    struct Plan {
        std::string what;
        Mischief mischief = Mischief::None;
        std::optional<std::string> answer, addedKeys;
    };

    Plan TakePlan(const HttpRequest& request);
    Promise<HttpAnswer> Carry(HttpRequest request, Plan plan);

    bool _isOnline = true;
    Event<> _socketsBroke;
    Plan _always;
    std::vector<Plan> _plans;
};
