/*
 * Posts a prepared operation under an address with a random parameter, then parses the reply and
 * lets the operation handle it before the caller receives it.
 */
#include "net/query/QueryManagerAsync.h"

#include "net/GameNetwork.h"
#include "net/operations/Operation.h"

IServiceProvider::Answer QueryManagerAsync::Send(const Operation& operation, bool needLock) {
    RequireServer();
    ServerAddress::Query query{ServerAddress::Rnd()};
    if (std::string uid = AccountKeys::Current().Uid; !uid.empty()) query.emplace_back("uid", std::move(uid));
    const SignedRequest request = Prepare(operation, query);
    if (!IsValid() || !GameNetwork::NetworkReachable()) return Answer::Pending();

    // The operation is captured by value, because the answer arrives after `Send` has returned.
    return SendWebRequest(request).Then(this, [this, operation](const ServerAnswer& answer) {
        if (!answer.IsOk()) throw Rejection();
        const auto response = ReadAnswer(operation, answer);
        operation.OnResponse(*response);
        return response;
    });
}
