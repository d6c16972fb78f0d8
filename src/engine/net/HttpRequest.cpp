#include "engine/net/HttpRequest.h"

#include "engine/core/Log.h"
#include "engine/data/Encoding.h"
#include "engine/data/Unicode.h"

#include <chrono>
#include <csignal>
#include <curl/curl.h>
#include <ifaddrs.h>
#include <map>
#include <memory>
#include <mutex>
#include <netinet/in.h>
#include <optional>
#include <thread>

namespace {
/// A running request. It must not move in memory, because libcurl has pointers to it.
struct Transfer {
    CURL* handle = curl_easy_init();
    curl_slist* headers = nullptr;
    std::string body;
    HttpAnswer answer;
    std::size_t largestAnswer = 0;
    char reason[CURL_ERROR_SIZE] = "";
    Promise<HttpAnswer> promise = Promise<HttpAnswer>::Pending();

    Transfer() = default;
    Transfer(const Transfer&) = delete;
    ~Transfer() {
        curl_easy_cleanup(handle);
        curl_slist_free_all(headers);
    }
};

HttpOutcome OutcomeOf(CURLcode code, int status);

/// Runs all requests on a thread of its own, so that no frame waits while a large answer is received and
/// unpacked. Only the main thread uses the promise of a transfer.
class Carrier {
public:
    using Transfers = std::vector<std::unique_ptr<Transfer>>;

    Carrier() {
        // Ignores SIGPIPE: writing to a connection that the server has closed could otherwise end the
        // program.
        std::signal(SIGPIPE, SIG_IGN);
        curl_global_init(CURL_GLOBAL_DEFAULT);
        _multi = curl_multi_init();
        _thread = std::thread([this] {
            while (Work()) curl_multi_poll(_multi, nullptr, 0, 1000, nullptr);
        });
    }
    ~Carrier() {
        {
            const std::lock_guard lock(_mutex);
            _isEnded = true;
        }
        curl_multi_wakeup(_multi);
        _thread.join();
        for (const auto& [handle, transfer] : _running) curl_multi_remove_handle(_multi, handle);
        curl_multi_cleanup(_multi);
    }
    void Take(std::unique_ptr<Transfer> transfer) {
        {
            const std::lock_guard lock(_mutex);
            _waiting.push_back(std::move(transfer));
        }
        curl_multi_wakeup(_multi);
    }
    Transfers Done() {
        const std::lock_guard lock(_mutex);
        return std::exchange(_done, {});
    }

private:
    bool Work() {
        {
            const std::lock_guard lock(_mutex);
            if (_isEnded) return false;
            for (std::unique_ptr<Transfer>& transfer : std::exchange(_waiting, {})) {
                curl_multi_add_handle(_multi, transfer->handle);
                _running.emplace(transfer->handle, std::move(transfer));
            }
        }
        int left;
        curl_multi_perform(_multi, &left);
        while (const CURLMsg* message = curl_multi_info_read(_multi, &left))
            if (message->msg == CURLMSG_DONE) Finish(message->easy_handle, message->data.result);
        return true;
    }
    void Finish(CURL* handle, CURLcode code) {
        std::unique_ptr<Transfer> transfer = std::move(_running.extract(handle).mapped());
        HttpAnswer& answer = transfer->answer;
        long status = 0;
        curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
        answer.status = static_cast<int>(status);
        answer.outcome = OutcomeOf(code, answer.status);
        if (code != CURLE_OK)
            answer.error = *transfer->reason ? transfer->reason : curl_easy_strerror(code);
        else if (status >= 400)
            answer.error = "HTTP status " + std::to_string(status);
        curl_multi_remove_handle(_multi, handle);
        const std::lock_guard lock(_mutex);
        _done.push_back(std::move(transfer));
    }

    CURLM* _multi;
    std::map<CURL*, std::unique_ptr<Transfer>> _running;
    std::mutex _mutex; ///< protects _waiting, _done and _isEnded
    Transfers _waiting, _done;
    bool _isEnded = false;
    std::thread _thread;
};

std::unique_ptr<Carrier>& TheCarrier() {
    static std::unique_ptr<Carrier> carrier;
    return carrier;
}

std::size_t Receive(const char* data, std::size_t, std::size_t size, void* to) {
    Transfer& transfer = *static_cast<Transfer*>(to);
    if (transfer.answer.bytes.size() + size > transfer.largestAnswer) return 0;
    transfer.answer.bytes.append(data, size);
    return size;
}

HttpOutcome OutcomeOf(CURLcode code, int status) {
    switch (code) {
    case CURLE_OK:
        return status >= 400 ? HttpOutcome::ProtocolError : HttpOutcome::Success;
    case CURLE_WRITE_ERROR:
    case CURLE_FILESIZE_EXCEEDED:
    case CURLE_BAD_CONTENT_ENCODING:
        return HttpOutcome::DataProcessingError;
    case CURLE_WEIRD_SERVER_REPLY:
    case CURLE_UNSUPPORTED_PROTOCOL:
    case CURLE_TOO_MANY_REDIRECTS:
        return HttpOutcome::ProtocolError;
    default:
        return HttpOutcome::ConnectionError;
    }
}

std::string FormText(const HttpRequest::Pairs& form) {
    std::string text;
    for (const auto& [name, value] : form) {
        if (!text.empty()) text += '&';
        text += EscapeAddress(name) + "=" + EscapeAddress(value);
    }
    return text;
}

void AddHeader(Transfer& transfer, const std::string& name, const std::string& value) {
    if ((name + value).find_first_of(std::string_view("\r\n\0", 3)) != std::string::npos) {
        LogWarning("A header with a line end in it is left out: " + name);
        return;
    }
    // libcurl sends a header without a value if it is written as "name;". "name:" would remove the header.
    transfer.headers =
        curl_slist_append(transfer.headers, (name + (value.empty() ? ";" : ": " + value)).c_str());
}

std::string OwnAddresses() {
    std::string addresses;
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return addresses;
    for (const ifaddrs* one = all; one; one = one->ifa_next) {
        const int family = one->ifa_addr ? one->ifa_addr->sa_family : AF_UNSPEC;
        const std::size_t size = family == AF_INET    ? sizeof(sockaddr_in)
                                 : family == AF_INET6 ? sizeof(sockaddr_in6)
                                                      : 0;
        if (size > 0) addresses.append(reinterpret_cast<const char*>(one->ifa_addr), size);
    }
    freeifaddrs(all);
    return addresses;
}

/// The longest time for which an idle connection is kept for the next request. After the device has moved to
/// another network, a request over an old connection would wait until its time-out.
constexpr std::chrono::seconds LongestRest{2};

/// True if the device's IP addresses have changed since the last call, and for a few seconds after that. Old
/// connections must not be used in that time.
bool HasJustMoved() {
    using Clock = std::chrono::steady_clock;
    static std::string known = OwnAddresses();
    static std::optional<Clock::time_point> moved;
    if (std::string present = OwnAddresses(); present != known) {
        known = std::move(present);
        moved = Clock::now();
    }
    return moved && Clock::now() - *moved < LongestRest + std::chrono::seconds(1);
}

void SetUp(Transfer& transfer, const HttpRequest& request) {
    CURL* curl = transfer.handle;
    const bool hasForm = !request.form.empty();
    transfer.body = hasForm ? FormText(request.form) : request.body;
    transfer.largestAnswer = request.largestAnswer;

    curl_easy_setopt(curl, CURLOPT_URL, MendAddress(request.address).c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
    // Prevents an https request from being redirected to http.
    const bool safe = ToLower(request.address.substr(0, 8)) == "https://";
    curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, safe ? "https" : "http,https");
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 10L);
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    // Without this option, a time-out during a slow look-up of a host would block all requests until the
    // look-up ends.
    curl_easy_setopt(curl, CURLOPT_QUICK_EXIT, 1L);
    curl_easy_setopt(curl, CURLOPT_MAXAGE_CONN, static_cast<long>(LongestRest.count()));
    curl_easy_setopt(curl, CURLOPT_FRESH_CONNECT, HasJustMoved() ? 1L : 0L);
    curl_easy_setopt(curl, CURLOPT_ACCEPT_ENCODING, "");
    curl_easy_setopt(curl, CURLOPT_ERRORBUFFER, transfer.reason);
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, Receive);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, &transfer);
    curl_easy_setopt(curl, CURLOPT_BUFFERSIZE, 512L * 1024); // in bytes; a large download takes fewer steps
    curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, static_cast<long>(request.timeout * 1000));

    const bool post = hasForm || !request.body.empty() || request.method == "POST";
    if (post) {
        curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(transfer.body.size()));
        curl_easy_setopt(curl, CURLOPT_POSTFIELDS, transfer.body.data());
        if (!request.contentType.empty()) AddHeader(transfer, "Content-Type", request.contentType);
        // Removes the header "Expect: 100-continue". With it, libcurl would wait up to a second for the
        // server's answer before it sends a larger body.
        transfer.headers = curl_slist_append(transfer.headers, "Expect:");
    }
    if (request.method == "HEAD")
        curl_easy_setopt(curl, CURLOPT_NOBODY, 1L);
    else if (!request.method.empty() && request.method != (post ? "POST" : "GET"))
        curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, request.method.c_str());
    for (const auto& [name, value] : request.headers) AddHeader(transfer, name, value);
    curl_easy_setopt(curl, CURLOPT_HTTPHEADER, transfer.headers);
}
} // namespace

const char* HttpOutcomeName(HttpOutcome outcome) {
    static constexpr const char* Names[] = {"Success", "ConnectionError", "ProtocolError",
                                            "DataProcessingError"};
    return Names[static_cast<int>(outcome)];
}

Promise<HttpAnswer> HttpRequest::Send() const {
    if (!TheCarrier()) TheCarrier() = std::make_unique<Carrier>();
    auto transfer = std::make_unique<Transfer>();
    SetUp(*transfer, *this);
    const Promise<HttpAnswer> promise = transfer->promise;
    TheCarrier()->Take(std::move(transfer));
    return promise;
}

void HttpRequest::PollAll() {
    if (!TheCarrier()) return;
    for (const auto& transfer : TheCarrier()->Done()) transfer->promise.Resolve(std::move(transfer->answer));
}

void HttpRequest::EndAll() {
    TheCarrier().reset();
}
