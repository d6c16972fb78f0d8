/*
 * Carries one operation to the server and back: `Prepare` builds the address and JSON,
 * `SendWebRequest` sends them and times the trip, and `ReadAnswer` turns the text into the
 * operation's own response type. Queueing and repeating are left to the derived classes. Failures
 * of the transfer come back as data in `ServerAnswer`, while an unusable or refusing answer is
 * thrown as an exception.
 */
#include "net/query/HttpChannel.h"

#include "engine/time/Clock.h"
#include "net/AnswerSize.h"
#include "net/QueryErrors.h"
#include "net/Transport.h"
#include "net/WithoutSecrets.h"
#include "net/operations/Operation.h"

namespace {
constexpr std::size_t LongestLoggedAnswer = 8095;
constexpr std::int64_t LongestWay = 120; ///< seconds; an answer that took longer counts as old

// Makes an empty response just to look at its type.
bool HasFilesForAnswer(const Operation& operation) {
    return std::dynamic_pointer_cast<NotJsonResponse>(operation.GetKind().MakeResponse()) != nullptr;
}
} // namespace

bool ServerAnswer::IsOld() const {
    // 120 seconds still count as fresh, 121 as old.
    return seconds > LongestWay;
}

void HttpChannel::RequireServer() const {
    if (Server.empty()) throw std::invalid_argument(_tag + "Invalid parameters");
}

SignedRequest HttpChannel::Prepare(const Operation& operation, const ServerAddress::Query& query) const {
    if (BaseApiRequest* envelope = operation.Envelope()) {
        // This comes before `RequestJson`, so that what it sets in the envelope can still get into
        // the JSON.
        envelope->PrepareToSend();
        LogMessage(_tag + "--> Operation ready " + operation.ToString());
    }
    SignedRequest request{ServerAddress::Of(Server, operation.GetRequestFile(), query),
                          operation.RequestJson(), HasFilesForAnswer(operation)};
    LogMessage(_tag + "--> Request " + request.Uri + " " + operation.ToString() + "\r\n" +
               WithoutSecrets(request.JsonRequestString));
    return request;
}

Promise<ServerAnswer> HttpChannel::SendWebRequest(const SignedRequest& request) const {
    LogMessage(_tag + "--> SendWebRequest " + request.Uri);
    const std::int64_t sentAt = Clock::Utc();
    ServerAnswer answer{co_await Transport::Current().Send(request.CreateRequest(DefaultRequestTimeout))};
    answer.seconds = Clock::Utc() - sentAt;
    LogMessage(_tag + "SendRequest Completed. Result=" + HttpOutcomeName(answer.outcome) +
               "; code=" + std::to_string(answer.status));
    co_return answer;
}

std::shared_ptr<BaseResponse> HttpChannel::ReadAnswer(const Operation& operation,
                                                      const ServerAnswer& answer) const {
    const std::string& text = answer.bytes;
    LogMessage(_tag + "<-- Response " + operation.ToString() + "\r\n" +
               (text.size() > LongestLoggedAnswer ? "[Too Long Response String]" : WithoutSecrets(text)));

    const std::shared_ptr<BaseResponse> response = operation.GetKind().MakeResponse();
    // Such an answer is handed over as plain text. None of the checks below apply to it, nor is
    // `OnParsed` called.
    if (auto* raw = dynamic_cast<NotJsonResponse*>(response.get())) {
        raw->ResponseText = text;
        return response;
    }
    if (HasTooManyRecords(text)) throw UnreadableAnswer("It has too many records");
    try {
        // A malformed record in a list or map is left out, and the rest is used.
        JsonReader reader(text, {.skipBroken = true});
        // The cast to void* gives the start of the complete object, whatever its class. The field
        // table describes that class, so a pointer to the `BaseResponse` part might not fit it.
        ReadRecord(reader, dynamic_cast<void*>(response.get()), operation.GetKind().ResponseFields());
        reader.End();
    } catch (const JsonError& error) {
        LogError(_tag + "The answer to " + operation.ToString() + " can't be read: " + error.what());
        throw UnreadableAnswer(error.what());
    }
    // Both values are set aside, because `OnParsed` may have to see them blanked while the caller
    // gets them as the server sent them. After 121 seconds, `OnParsed` sees a time stamp of 0, and
    // the real one is put back afterwards.
    const auto serverTime = response->TimeStamp;
    const auto newSession = response->Fstssk;
    if (answer.IsOld()) response->TimeStamp = 0; // an outdated time stamp mustn't set the game's clock
    if (!IsValid()) response->Fstssk.reset();    // a stopped channel's session key may be outdated
    if (response->TimeStamp != 0) ++TimesTold;
    response->OnParsed(text);
    response->TimeStamp = serverTime;
    response->Fstssk = newSession;
    if (!response->Warning.empty())
        LogWarning(_tag + " <-- Response Warning " + response->Warning + " " + operation.ToString());
    // Thrown only now, so `OnParsed` has run for a refused request too.
    if (!response->Error.empty()) throw ServerRefusal(response->Error);
    return response;
}
