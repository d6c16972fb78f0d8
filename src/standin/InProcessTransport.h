#pragma once

#include "net/Transport.h"
#include "standin/StandInServer.h"

/// How a request to the stand-in server goes wrong.
enum class Mischief {
    None,
    Late,         ///< answered after LateSeconds
    Overtaken,    ///< reaches the server after LateSeconds, when later ones have long been there
    Silent,       ///< never arrives: the request runs into its time-out
    Refusing,     ///< an error text
    Failing,      ///< status 500
    Garbling,     ///< carried out, and its answer is cut off
    LosingAnswer, ///< carried out, and then the connection breaks
};

/// Carries the game's requests to a stand-in server in the same process, and its pushes back: no port, no
/// thread, and an answer one frame later. Tests also make the way unreliable with it.
class InProcessTransport : public Transport {
public:
    static constexpr float LateSeconds = 8;

    /// A new server that keeps its state in the game's data folder, as the game's way to go.
    static InProcessTransport* PlugIn();
    explicit InProcessTransport(Keep<StandInServer> server)
        : Server(std::move(server)) {}

    const Keep<StandInServer> Server;

    /// As if the device had a network or none. Without one, push sockets break too.
    void SetOnline(bool online);
    /// Requests go on.
    void BreakSockets() { _socketsBroke.Raise(); }
    /// For the next request of this action or endpoint ("fllogs2", "auth.php"); without one, of any.
    void Once(Mischief mischief, std::string what = "");
    /// The next such request isn't carried out, and gets these very bytes.
    void AnswerOnce(std::string bytes, std::string what = "");
    /// The next such request is carried out; unless it is refused, its answer gets the keys of this object
    /// too.
    void AddOnce(std::string keys, std::string what);
    /// For every request, or only those of one action or endpoint, as when one service behind the server
    /// fails.
    void FromNowOn(Mischief mischief, std::string what = "") { _always = {std::move(what), mischief}; }
    /// Forgets all mischief that is still planned.
    void Behave();
    /// On a slow line: before each answer, and before a push socket opens.
    float Delay = 0;
    /// Requests that this server doesn't know, and always refuses without as much as the time.
    std::vector<std::string> Unknown;
    /// Its answers leave out the time unless they must tell it, come in another order, and hold keys of which
    /// the game has never heard.
    bool IsPlainSpoken = false;
    /// The server doesn't hear a request, or carries it out, and the device hears of it late, wrongly or not
    /// at all.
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
