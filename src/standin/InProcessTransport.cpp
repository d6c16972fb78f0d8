/*
 * Carries the game's requests and push messages to a server object in the same process, and spoils
 * them on demand. `Send` picks a plan for the request; `Carry` then waits at least a frame and
 * either answers in the server's place or calls `Server->Handle` and alters the result. Sockets
 * collect the texts that the server pushes and hand them out when `Deliver` is called. Both paths
 * depend on `_isOnline` and `Delay`, but plans touch requests only.
 */
#include "standin/InProcessTransport.h"

#include "core/GameLocalization.h"
#include "engine/device/StoreCustomer.h"
#include "engine/net/Catalogues.h"
#include "engine/time/Clock.h"
#include "engine/time/DelayedCall.h"
#include "net/query/SignedRequest.h"
#include "standin/people/InventedWords.h"

namespace {
HttpAnswer Ok(std::string bytes) {
    return {HttpOutcome::Success, 200, std::move(bytes)};
}

// An empty `what` fits every request. An address fits only with a slash before the name and a
// question mark after it, as in "/auth.php?". Otherwise the action is read from the JSON after the
// signature; `std::min` keeps `substr` from throwing on a shorter body.
bool IsAbout(const HttpRequest& request, const std::string& what) {
    if (what.empty() || request.address.find("/" + what + "?") != std::string::npos) return true;
    const std::string_view body = request.body;
    std::string error;
    return Json::Parse(body.substr(std::min(body.size(), SignedRequest::SignatureLength)), error)["action"]
               .Text() == what;
}

std::string WithKeys(const std::string& answer, const std::string& keys) {
    std::string fault;
    Json whole = Json::Parse(answer, fault);
    if (!whole.IsMap() || whole.Has("error")) return answer;
    const Json added = Json::Parse(keys, fault);
    for (const auto& [key, value] : added.Members()) whole.Set(key, value);
    return whole.Print();
}
/// Changes the look of a JSON answer as `IsPlainSpoken` describes.
std::string Reworded(const std::string& answer, const HttpRequest& request) {
    std::string fault;
    const Json whole = Json::Parse(answer, fault);
    if (!whole.IsMap()) return answer;
    Json reworded(Json::Map{{"served_by", "kitchen-2"}, {"ms", 12.5}, {"debug", nullptr}});
    const bool tellsTime = IsAbout(request, "info_server") || IsAbout(request, "server");
    // The test comes before the decrement, so the unsigned index still reaches 0, and an empty
    // answer needs no special case.
    for (std::size_t i = whole.Count(); i-- > 0;) {
        const auto& [key, value] = whole.Members().At(i);
        if (key != "tm" || tellsTime) reworded.Set(key, value);
    }
    return reworded.Print();
}
} // namespace

class InProcessTransport::Socket : public PushSocket {
public:
    Socket(const std::string& address, InProcessTransport& transport)
        : PushSocket(address)
        , _channels(StandInServer::ChannelsOf(address))
        , _isBroken(!transport._isOnline)
        , _arrivesAt(Clock::UnscaledTime() + transport.Delay) {
        // A break only sets a flag; listeners hear of it in the next `Deliver`. Nothing resets the
        // flag, so going online again doesn't revive the socket.
        transport._socketsBroke.Add(this, [this] { _isBroken = true; });
        transport.Server->Pushed.Add(this, [this](const std::string& channel, const std::string& text) {
            if (!_isBroken && HasArrived() && std::ranges::count(_channels, channel))
                _waiting.push_back(text);
        });
    }

    void Deliver() override {
        const Keep<Socket> self(this); // keeps this socket alive if a listener drops it
        if (!Exists()) return;
        // Comes before the test of `HasArrived`, so a socket opened offline fails without waiting
        // for `Delay`. Texts still waiting aren't delivered.
        if (_isBroken) {
            End();
            Failed.Raise("The connection broke");
            return Closed.Raise(AbnormalClosure);
        }
        if (!HasArrived()) return;
        if (!std::exchange(_isOpen, true)) Opened.Raise();
        // The list is emptied before the first text is raised. A text pushed by a listener
        // meanwhile waits for the next call instead of changing the list under this loop.
        for (const std::string& text : std::exchange(_waiting, {})) Received.Raise(text);
    }
    void Close() override {
        if (Exists()) End();
    }

private:
    bool HasArrived() const { return Clock::UnscaledTime() >= _arrivesAt; }

    const std::vector<std::string> _channels;
    std::vector<std::string> _waiting;
    bool _isBroken;
    const double _arrivesAt; ///< when the request to open this socket reaches the server
    bool _isOpen = false;
};

InProcessTransport* InProcessTransport::PlugIn() {
    const auto transport = Make<InProcessTransport>(Make<StandInServer>(StandInServer::UsualFolder()));
    Use(transport);
    StoreCustomer::RememberIn(StandInServer::UsualFolder());
    Catalogues::Ask = [](const HttpRequest& request) { return Transport::Current().Send(request); };
    return transport;
}

void InProcessTransport::SetOnline(bool online) {
    _isOnline = online;
    if (!online) BreakSockets();
}

void InProcessTransport::Once(Mischief mischief, std::string what) {
    _plans.push_back({std::move(what), mischief});
}

void InProcessTransport::AnswerOnce(std::string bytes, std::string what) {
    _plans.push_back({.what = std::move(what), .answer = std::move(bytes)});
}

void InProcessTransport::AddOnce(std::string keys, std::string what) {
    _plans.push_back({.what = std::move(what), .addedKeys = std::move(keys)});
}

void InProcessTransport::Behave() {
    _always = {};
    _plans.clear();
}

// The oldest fitting plan wins, and goes before `_always`. After `Once(Late)` and `Once(Failing,
// "auth.php")`, the first request for auth.php is late and the second fails.
InProcessTransport::Plan InProcessTransport::TakePlan(const HttpRequest& request) {
    const auto found =
        std::ranges::find_if(_plans, [&](const Plan& plan) { return IsAbout(request, plan.what); });
    if (found == _plans.end()) return IsAbout(request, _always.what) ? _always : Plan();
    const Plan plan = std::move(*found);
    _plans.erase(found);
    return plan;
}

// The plan is taken when the request is sent, before any wait. Requests made offline use up no
// plan.
Promise<HttpAnswer> InProcessTransport::Send(const HttpRequest& request) {
    return _isOnline ? Carry(request, TakePlan(request)) : Transport::Send(request);
}

// Takes copies, because the coroutine goes on after `Send` has returned.
Promise<HttpAnswer> InProcessTransport::Carry(HttpRequest request, Plan plan) {
    co_await Streams::NextFrame();
    if (Delay > 0) co_await DelayedCall::UnscaledWait(Delay, this);
    if (plan.answer) co_return Ok(*plan.answer);
    if (std::ranges::any_of(Unknown, [&](const std::string& what) { return IsAbout(request, what); }))
        co_return Ok(R"({"error":"Unknown action"})");
    if (plan.mischief == Mischief::Refusing) co_return Ok(R"({"error":"Refused"})");
    if (plan.mischief == Mischief::Failing)
        co_return HttpAnswer{HttpOutcome::ProtocolError, 500, "", "HTTP 500"};
    if (plan.mischief == Mischief::Silent) {
        Misheard.Raise();
        co_await DelayedCall::UnscaledWait(static_cast<float>(request.timeout), this);
        co_return HttpAnswer{.error = "No answer in time"};
    }

    // Overtaken waits before the server acts, Late after it. With these 8 seconds, an ordinary
    // request sent 3 seconds later reaches the server 5 seconds earlier.
    if (plan.mischief == Mischief::Overtaken) co_await DelayedCall::UnscaledWait(LateSeconds, this);

    InventedWords::Spoken = GameLocalization::Locale;
    HttpAnswer answer = Server->Handle(request.address, request.body, StandInServer::Caller::OwnGame);
    if (plan.mischief != Mischief::None || plan.addedKeys) Misheard.Raise();
    // Keys are added after the rewording, which could otherwise drop an added "tm". Garbling comes
    // later still and cuts the final text: 101 bytes become 50.
    if (IsPlainSpoken) answer.bytes = Reworded(answer.bytes, request);
    if (plan.addedKeys) answer.bytes = WithKeys(answer.bytes, *plan.addedKeys);
    if (plan.mischief == Mischief::Late) co_await DelayedCall::UnscaledWait(LateSeconds, this);
    if (plan.mischief == Mischief::Garbling) answer.bytes.resize(answer.bytes.size() / 2);
    if (plan.mischief == Mischief::LosingAnswer) answer = {.error = "The connection broke"};
    co_return answer;
}

Keep<PushSocket> InProcessTransport::OpenSocket(const std::string& address) {
    return Make<Socket>(address, *this);
}
