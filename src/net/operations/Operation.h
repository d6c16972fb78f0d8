#pragma once

#include "net/operations/BaseApiRequest.h"
#include "net/records/BaseApiResponse.h"

#include <memory>

/// How QueryManager treats an operation that has failed.
struct OperationOptions {
    /// If true, a lost connection usually holds or rejects all requests in the queue, not only this one.
    bool NeedCheckInternet = false;
    bool NeedShowWindowError = false; ///< a window may tell the player of the failure
    /// If true, the queue may send the request again by itself.
    bool NeedSendRequestOnErrorClose = true;
};

/// How operations of one kind are sent. If `service/local/handlers` has a handler for the kind, the device
/// answers in place of the server.
struct OperationWay {
    OperationOptions Options;
    /// If true, an operation that the device answers gets a number, and is written into the journal.
    bool NeedLog = true;
    const char* File = "api.php";
};

/// Describes one class of operations. Its address identifies the class, because two classes may have the same
/// action.
struct OperationKind {
    const char* Name;
    const char* Action; ///< empty for the account endpoints, whose requests aren't a BaseApiRequest
    const FieldTable& (*RequestFields)();
    const FieldTable& (*ResponseFields)();
    std::shared_ptr<BaseResponse> (*MakeResponse)();
    OperationWay Way = {};

    /// All kinds of operations in the program, in no particular order.
    static std::vector<const OperationKind*>& All();
};

/// A request that the server answers, or the device in its place:
///
///     const auto answer = co_await Game::ServiceProvider->RequestPromise(ItemUseOperation(item, 1));
///
/// An operation is a plain value, and its copies share the request's data. Derived classes have no members of
/// their own, so code that only passes operations on can copy them as an Operation.
///
/// To add an operation, write a struct with its `Request`, its `Response` if the answer has keys of its own,
/// and the line OPERATION(Name). Its source needs REQUEST_FIELDS, RESPONSE_FIELDS if there is a `Response`,
/// and OPERATION_KIND(Name, "action").
class Operation {
public:
    using Request = BaseApiRequest;
    using Response = BaseApiResponse;

    const OperationKind& GetKind() const { return *_kind; }
    template <class Op>
    bool Is() const {
        return _kind == &Op::Kind;
    }
    /// The request's data. `Op` must be the class of this operation, as `Is<Op>()` tells.
    template <class Op>
    typename Op::Request& RequestAs() const {
        return static_cast<typename Op::Request&>(*_request);
    }
    /// The request as a BaseApiRequest; null for the account endpoints.
    BaseApiRequest* Envelope() const;

    const OperationOptions& Options() const { return IsQuiet ? Silence : _kind->Way.Options; }
    /// If true, telling the player of a lost connection is left to the caller.
    bool IsQuiet = false;
    /// If true, the player waits for the answer: see `WhileAwaited`.
    bool IsAwaited = false;
    bool NeedLog() const { return _kind->Way.NeedLog; }
    const char* GetRequestFile() const { return _kind->Way.File; }

    void WriteRequest(JsonWriter& to) const;
    /// The request as JSON, including the keys of the player's account. Use WithoutSecrets before writing
    /// this text into the log.
    std::string RequestJson() const;
    /// A text for the log, such as "[LevelEndOperation] [12] [lvlend]".
    std::string ToString() const;

    /// Notes when the request was sent, for the statistics.
    void SendCreateTimeIfNeed() const;
    /// Raises `OperationWatch::Answered`, and passes the answer's events on to the analytics partners. Not
    /// called if the server has refused the operation.
    void OnResponse(const BaseResponse& response) const;
    /// Passes the events in an answer on to the analytics partners.
    static inline ModelCall<void(const Json& events)> HandleServerEvents;

protected:
    // Ways that several kinds of operations share.

    static constexpr OperationWay Unlogged{.NeedLog = false};
    /// Without a connection the operation fails, and a window may tell the player.
    static constexpr OperationWay ToServerOrTell{.Options = {true, true, false}};
    /// Without a connection a window may tell the player, and the operation is usually sent again.
    static constexpr OperationWay ToServerUntilSent{.Options = {true, true, true}};

    static constexpr OperationOptions Silence{false, false, false};

    /// Fills in who sends the request and when, unless that was done before.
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

/// Marks an operation for which `AwaitByPlayer` waits. If the request hasn't been sent when the player is
/// told to try again, it is dropped, so that it isn't carried out twice.
template <class Op>
Op WhileAwaited(Op operation) {
    operation.IsQuiet = operation.IsAwaited = true;
    return operation;
}

/// Declares what each operation's class needs: its kind, access to its request, and a constructor that takes
/// a ready request.
#define OPERATION(Type)                                                                                      \
    explicit Type(Request request);                                                                          \
    Request& RequestObject() const {                                                                         \
        return RequestAs<Type>();                                                                            \
    }                                                                                                        \
    static const OperationKind Kind
/// Declares an operation whose request has no values of its own.
#define PLAIN_OPERATION(Type)                                                                                \
    Type()                                                                                                   \
        : Type(Request()) {}                                                                                 \
    OPERATION(Type)

/// Defines the kind of an operation, in the operation's source file. The optional last argument is an
/// OperationWay, such as `Unlogged`.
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
/// Lists the members of an answer and their JSON keys, like RECORD_FIELDS. The keys of BaseApiResponse are
/// added.
#define RESPONSE_FIELDS(Type, ...) RECORD_FIELDS_FROM(Type, BaseApiResponse, __VA_ARGS__)

/// An answer that isn't JSON.
struct NotJsonResponse : BaseResponse {
    std::string ResponseText;
};

/// Sends several operations in one request. The answer has their answers in `Responses`.
struct MultiRequestOperation : Operation {
    struct Request : BaseApiRequest {
        std::vector<RawJson> requests;
        RECORD(Request);
    };
    explicit MultiRequestOperation(const std::vector<Operation>& operations);
    OPERATION(MultiRequestOperation);
};
