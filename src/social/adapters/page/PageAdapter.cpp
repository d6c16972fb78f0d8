/*
 * Carries the two ways in which a page answers the game. Ask numbers each request, and
 * OnApiCallback finds it again by that number. WaitFor and Settle match an answer to the latest
 * wait by the callback's name. Page and ReadUids handle lists of ids for the derived adapters.
 */
#include "social/adapters/page/PageAdapter.h"

#include "social/ExternalInterface.h"

PageAdapter::PageAdapter(SocialAdapterParams params, std::string sn)
    : AbstractSocialAdapter(std::move(params), std::move(sn)) {
    IsLoggedIn = true;
}

Promise<> PageAdapter::Init() {
    ExternalInterface::AddListener("apiCallback", {this, &PageAdapter::OnApiCallback});
    co_return;
}

Json PageAdapter::WallParams() const {
    Log("flashVars.wp = " + Var("wp"));
    return SplitPairs(Var("wp"), '_');
}

Promise<Json> PageAdapter::Ask(const std::string& function, Json::List arguments) {
    // The number is the index at which the promise is stored next. Entries are emptied but not
    // removed, so no number is given out twice.
    arguments.push_back(_actions.size());
    const Promise<Json> answer = _actions.emplace_back(Promise<Json>::Pending());
    ExternalInterface::CallFromIframe(function, std::move(arguments));
    return answer;
}

void PageAdapter::OnApiCallback(const Json& answer) {
    const std::int64_t id = answer["id"].Integer(-1);
    if (!answer["data"]) Log("apiCallback " + std::to_string(id) + " is null");
    // A missing id reads as -1 and is dropped here, like a number that was not given out.
    if (id < 0 || id >= std::ssize(_actions)) return;
    const Promise<Json> request = std::exchange(_actions[static_cast<std::size_t>(id)], nullptr);
    if (answer["data"])
        request.ResolveOnce(answer["data"]);
    else
        request.RejectOnce(std::runtime_error("data is null"));
}

Promise<Json> PageAdapter::CallAndWait(const std::string& callback, const std::string& function,
                                       Json::List arguments) {
    const Promise<Json> answer = WaitFor(callback);
    ExternalInterface::CallFromIframe(function, std::move(arguments));
    return answer;
}

Promise<Json> PageAdapter::WaitFor(const std::string& callback) {
    ExternalInterface::AddListener(
        callback, {this, [this, callback](const Json& answer) { Settle(callback, answer); }});
    const auto answer = Promise<Json>::Pending();
    // The new promise is stored before the old one is rejected, so code that runs on the rejection
    // finds the new one.
    std::exchange(_dialogs[callback], answer).RejectOnce();
    return answer;
}

void PageAdapter::Settle(const std::string& callback, const Json& answer) {
    std::exchange(_dialogs[callback], nullptr).ResolveOnce(answer);
}

std::string PageAdapter::Page(const Uids& uids, int page) const {
    const auto size = static_cast<std::size_t>(MaxCountFriendsFromNetwork());
    // With 100 ids a page and 250 in the list, page 2 holds the indexes 200 to 249, and page 3 is
    // empty. A negative page counts as 0.
    const std::size_t first = size * static_cast<std::size_t>(std::max(page, 0));
    std::string ids;
    for (std::size_t i = first; i < std::min(first + size, uids.size()); ++i)
        ids += (i == first ? "" : ",") + uids[i];
    return ids;
}

PageAdapter::Uids PageAdapter::ReadUids(const Json& list) {
    Uids uids;
    for (const Json& uid : list.Elements()) uids.push_back(uid.Text());
    return uids;
}
