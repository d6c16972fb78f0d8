#pragma once

#include "net/operations/BaseApiRequest.h"
#include "net/records/BaseApiResponse.h"

#include <memory>

/// How the queue treats a failure of an operation.
struct OperationOptions {
    bool NeedCheckInternet = false;          ///< a missing connection holds or empties the queue
    bool NeedShowWindowError = false;        ///< the player is told
    bool NeedSendRequestOnErrorClose = true; ///< and the request goes again when they have closed that window
};

/// How a kind of operation is asked. Who answers isn't said here: the device does if it has a handler for the
/// kind (service/local/handlers), and otherwise the server.
struct OperationWay {
    OperationOptions Options;
    bool NeedLog = true; ///< answered on the device, it is numbered and goes into the journal
    const char* File = "api.php";
};

/// All that is known of one class of operations. Its address tells the class: two of them may share an
/// action.
struct OperationKind {
    const char* Name;
    const char* Action; ///< empty for the account endpoints, whose requests have no envelope
    const FieldTable& (*RequestFields)();
    const FieldTable& (*ResponseFields)();
    std::shared_ptr<BaseResponse> (*MakeResponse)();
    OperationWay Way = {};

    /// Of the whole program, in no order.
    static std::vector<const OperationKind*>& All();
};

/// One question to the server, or to the server on the device. It is a plain value whose copies share the
/// request, and a derived class adds no data: whoever only passes operations on takes this class.
///
///     const auto answer = co_await Game::ServiceProvider->RequestPromise(ItemUseOperation(item, 1));
///
/// A new one is a struct with its `Request` (and `Response`, if the answer has keys of its own) and the line
/// OPERATION(Name); its source has REQUEST_FIELDS and OPERATION_KIND(Name, "action").
class Operation {
public:
    using Request = BaseApiRequest;
    using Response = BaseApiResponse;

    const OperationKind& GetKind() const { return *_kind; }
    template <class Op>
    bool Is() const {
        return _kind == &Op::Kind;
    }
    /// Only for the class that it Is.
    template <class Op>
    typename Op::Request& RequestAs() const {
        return static_cast<typename Op::Request&>(*_request);
    }
    /// Null for the account endpoints.
    BaseApiRequest* Envelope() const;

    const OperationOptions& Options() const { return IsQuiet ? Silence : _kind->Way.Options; }
    /// Nobody is told when the connection fails, and nothing is held: whoever asks sees to that.
    bool IsQuiet = false;
    /// The player waits for it by another lock than the queue's. If it hasn't left when they are told that
    /// there is no connection, it is dropped.
    bool IsAwaited = false;
    bool NeedLog() const { return _kind->Way.NeedLog; }
    const char* GetRequestFile() const { return _kind->Way.File; }

    void WriteRequest(JsonWriter& to) const;
    /// With the player's keys: see WithoutSecrets before logging it.
    std::string RequestJson() const;
    /// "[LevelEndOperation] [12] [lvlend]"
    std::string ToString() const;

    /// It leaves. Of operations that the player waits for, the server hears how long they took.
    void SendCreateTimeIfNeed() const;
    /// It was answered without an error.
    void OnResponse(const BaseResponse& response) const;
    /// What an answer has for the analytics partners.
    static inline ModelCall<void(const Json& events)> HandleServerEvents;

protected:
    // Ways that several operations take. Most name none: what the device answers is journaled then, and what
    // the server would answer fails quietly without a connection.

    static constexpr OperationWay Unlogged{.NeedLog = false};
    /// Without a connection the player is told, and the operation fails.
    static constexpr OperationWay ToServerOrTell{.Options = {true, true, false}};
    /// Without a connection the player is told, and it is tried again.
    static constexpr OperationWay ToServerUntilSent{.Options = {true, true, true}};

    static constexpr OperationOptions Silence{false, false, false};

    /// Fills the envelope, unless the request has one already.
    Operation(const OperationKind& kind, std::shared_ptr<BaseRequest> request);

private:
    void SendTimeIfNeed(const char* event, double seconds) const;

    const OperationKind* _kind;
    std::shared_ptr<BaseRequest> _request;
};

template <class Op>
Op Quietly(Op operation) {
    operation.IsQuiet = true;
    return operation;
}

/// For what `AwaitByPlayer` waits for, and what mustn't be done once the player was told to try again.
template <class Op>
Op WhileAwaited(Op operation) {
    operation.IsQuiet = operation.IsAwaited = true;
    return operation;
}

/// In an operation's class. Every operation can be made of a ready request.
#define OPERATION(Type)                                                                                      \
    explicit Type(Request request);                                                                          \
    Request& RequestObject() const {                                                                         \
        return RequestAs<Type>();                                                                            \
    }                                                                                                        \
    static const OperationKind Kind
/// The same for an operation whose request says nothing but its action.
#define PLAIN_OPERATION(Type)                                                                                \
    Type()                                                                                                   \
        : Type(Request()) {}                                                                                 \
    OPERATION(Type)

/// In its source. An OperationWay may follow the action: one that Operation names, or a new one in braces.
#define OPERATION_KIND(Type, action, ...)                                                                    \
    constinit const OperationKind Type::Kind{                                                                \
        #Type,                                                                                               \
        action,                                                                                              \
        &Request::Fields,                                                                                    \
        &Response::Fields,                                                                                   \
        []() -> std::shared_ptr<BaseResponse> { return std::make_shared<Response>(); },                      \
        __VA_ARGS__};                                                                                        \
    Type::Type(Request request)                                                                              \
        : Operation(Kind, std::make_shared<Request>(std::move(request))) {}                                  \
    [[maybe_unused]] static const auto* const known##Type = OperationKind::All().emplace_back(&Type::Kind)
/// RECORD_FIELDS for an answer with keys of its own.
#define RESPONSE_FIELDS(Type, ...) RECORD_FIELDS_FROM(Type, BaseApiResponse, __VA_ARGS__)

/// The answer of an operation that is answered in no JSON.
struct NotJsonResponse : BaseResponse {
    std::string ResponseText;
};

/// Several actions in one exchange. Its answer has theirs in `Responses`.
struct MultiRequestOperation : Operation {
    struct Request : BaseApiRequest {
        std::vector<RawJson> requests;
        RECORD(Request);
    };
    explicit MultiRequestOperation(const std::vector<Operation>& operations);
    OPERATION(MultiRequestOperation);
};
