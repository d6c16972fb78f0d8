#include "engine/net/HttpRequest.h"

#include "engine/core/Log.h"
#include "engine/data/Encoding.h"
#include "engine/data/Unicode.h"

#include <csignal>
#include <curl/curl.h>
#include <map>
#include <memory>

namespace {
/// A request under way. The curl handle points back here.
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

struct Transfers {
    CURLM* multi = nullptr;
    std::map<CURL*, std::unique_ptr<Transfer>> running;

    Transfers() {
        std::signal(SIGPIPE, SIG_IGN); // a server that closes early is an error, not the end of the program
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi = curl_multi_init();
    }
    ~Transfers() {
        for (const auto& [handle, transfer] : running) curl_multi_remove_handle(multi, handle);
        curl_multi_cleanup(multi);
    }
};

std::unique_ptr<Transfers>& All() {
    static std::unique_ptr<Transfers> transfers;
    return transfers;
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
    // An empty header is written "name;", since "name:" would take it away.
    transfer.headers =
        curl_slist_append(transfer.headers, (name + (value.empty() ? ";" : ": " + value)).c_str());
}

void SetUp(Transfer& transfer, const HttpRequest& request) {
    CURL* curl = transfer.handle;
    const bool hasForm = !request.form.empty();
    transfer.body = hasForm ? FormText(request.form) : request.body;
    transfer.largestAnswer = request.largestAnswer;

    curl_easy_setopt(curl, CURLOPT_URL, MendAddress(request.address).c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
    // Never from a safe address to an open one.
    const bool safe = ToLower(request.address.substr(0, 8)) == "https://";
    curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, safe ? "https" : "http,https");
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 10L);
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    // When the time is up while a name is still looked up, the frame would stand still until that has ended.
    curl_easy_setopt(curl, CURLOPT_QUICK_EXIT, 1L);
    curl_easy_setopt(curl, CURLOPT_ACCEPT_ENCODING, "");
    curl_easy_setopt(curl, CURLOPT_ERRORBUFFER, transfer.reason);
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, Receive);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, &transfer);
    curl_easy_setopt(curl, CURLOPT_BUFFERSIZE, 512L * 1024); // one frame can take a good piece of a download
    curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, static_cast<long>(request.timeout * 1000));

    const bool post = hasForm || !request.body.empty() || request.method == "POST";
    if (post) {
        curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(transfer.body.size()));
        curl_easy_setopt(curl, CURLOPT_POSTFIELDS, transfer.body.data());
        if (!request.contentType.empty()) AddHeader(transfer, "Content-Type", request.contentType);
        // Curl would ask for leave to send a larger body, and wait a second for it.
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
    if (!All()) All() = std::make_unique<Transfers>();
    auto transfer = std::make_unique<Transfer>();
    SetUp(*transfer, *this);
    const Promise<HttpAnswer> promise = transfer->promise;
    curl_multi_add_handle(All()->multi, transfer->handle);
    All()->running.emplace(transfer->handle, std::move(transfer));
    return promise;
}

void HttpRequest::PollAll() {
    Transfers* const all = All().get();
    if (!all || all->running.empty()) return;
    int left;
    curl_multi_perform(all->multi, &left);
    std::vector<std::unique_ptr<Transfer>> done;
    while (const CURLMsg* message = curl_multi_info_read(all->multi, &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        auto node = all->running.extract(message->easy_handle);
        Transfer& transfer = *node.mapped();
        const CURLcode code = message->data.result;
        long status = 0;
        curl_easy_getinfo(transfer.handle, CURLINFO_RESPONSE_CODE, &status);
        transfer.answer.status = static_cast<int>(status);
        transfer.answer.outcome = OutcomeOf(code, transfer.answer.status);
        if (code != CURLE_OK)
            transfer.answer.error = *transfer.reason ? transfer.reason : curl_easy_strerror(code);
        else if (status >= 400)
            transfer.answer.error = "HTTP status " + std::to_string(status);
        curl_multi_remove_handle(all->multi, transfer.handle);
        done.push_back(std::move(node.mapped()));
    }
    for (const auto& transfer : done) transfer->promise.Resolve(std::move(transfer->answer));
}

void HttpRequest::EndAll() {
    All().reset();
}
