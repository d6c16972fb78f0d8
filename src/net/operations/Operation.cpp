/*
 * Carries a request from its creation to its answer. The constructor ties shared request data to a
 * kind, and the kind's field table later turns that data into JSON. `SendCreateTimeIfNeed` stores
 * the sending time in the data and `OnResponse` subtracts it, so the first must run before the
 * second; a copy will do, since copies share the data. Requests without an envelope take no part
 * in this timing.
 */
#include "net/operations/Operation.h"

#include "engine/time/Clock.h"
#include "net/ServerLogs.h"
#include "net/operations/LogOperations.h"
#include "net/operations/OperationWatch.h"

// The list is a local static because each OPERATION_KIND adds to it during static initialization,
// whose order between source files is unspecified. The first caller creates it.
std::vector<const OperationKind*>& OperationKind::All() {
    static std::vector<const OperationKind*> kinds;
    return kinds;
}

Operation::Operation(const OperationKind& kind, std::shared_ptr<BaseRequest> request)
    : _kind(&kind)
    , _request(std::move(request)) {
    BaseApiRequest* envelope = Envelope();
    if (envelope && envelope->Action.empty()) envelope->FillEnvelope(kind.Action);
}

// The cast is unchecked, so a kind with a non-empty action must have a request derived from
// BaseApiRequest.
BaseApiRequest* Operation::Envelope() const {
    return *_kind->Action ? static_cast<BaseApiRequest*>(_request.get()) : nullptr;
}

void Operation::WriteRequest(JsonWriter& to) const {
    WriteRecord(to, _request.get(), _kind->RequestFields());
}

std::string Operation::RequestJson() const {
    JsonWriter writer;
    WriteRequest(writer);
    return writer.TakeResult();
}

std::string Operation::ToString() const {
    std::string text = std::string("[") + _kind->Name + "]";
    if (const BaseApiRequest* envelope = Envelope())
        text += " [" + std::to_string(envelope->Sequence) + "] [" + envelope->Action + "]";
    if (Is<LogOperation>()) text += " [" + RequestAs<LogOperation>().Act + "]";
    return text;
}

void Operation::SendCreateTimeIfNeed() const {
    const double now = Clock::UnscaledTime();
    if (BaseApiRequest* envelope = Envelope()) envelope->LeftAt = now;
    SendTimeIfNeed("req_start_time", now);
}

void Operation::OnResponse(const BaseResponse& response) const {
    OperationWatch::Answered.Raise(*this, response);
    if (const auto* answer = dynamic_cast<const BaseApiResponse*>(&response)) {
        const auto tellPartners = [](const BaseApiResponse& part) {
            if (!part.Events.Empty()) HandleServerEvents(Json::Map(part.Events));
        };
        tellPartners(*answer);
        // Goes one level deep, which covers the answers to a MultiRequestOperation.
        for (const BaseApiResponse& inner : answer->Responses) tellPartners(inner);
    }
    // Sent at 100.0 and answered at 100.4 gives 0.4, while `req_start_time` carries the clock's
    // reading itself.
    if (const BaseApiRequest* envelope = Envelope())
        SendTimeIfNeed("req_end_time", Clock::UnscaledTime() - envelope->LeftAt);
}

void Operation::SendTimeIfNeed(const char* event, double seconds) const {
    const BaseApiRequest* envelope = Envelope();
    // Takes the kind's options, not `Options()`, so quiet operations are counted too.
    // `ToServerOrTell` passes the test below; the default options don't.
    const OperationOptions& usual = _kind->Way.Options;
    if (!envelope || !usual.NeedCheckInternet || !usual.NeedShowWindowError) return;
    ServerLogs::SendLog(event,
                        Json::Map{{"action", envelope->Action}, {"t", seconds}, {"seq", envelope->Sequence}});
}

OPERATION_KIND(MultiRequestOperation, "requests");
REQUEST_FIELDS(MultiRequestOperation::Request, FIELD(requests));

MultiRequestOperation::MultiRequestOperation(const std::vector<Operation>& operations)
    : MultiRequestOperation(Request()) {
    for (const Operation& operation : operations) {
        // Must come before `RequestJson`, whose text doesn't follow later changes. It also changes
        // the caller's operation, because the data is shared.
        if (BaseApiRequest* envelope = operation.Envelope()) envelope->SetAsMulti();
        RequestObject().requests.push_back({operation.RequestJson()});
    }
}
