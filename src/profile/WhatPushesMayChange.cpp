/*
 * Cuts a push down to what it may change. `Of` empties the parts of the response that bring goods
 * or rights, and rebuilds the player's own records from the fields named here. `HasMoreThan` looks
 * for such contents without removing them, so it has to see the push before `Of` does.
 */
#include "profile/WhatPushesMayChange.h"

#include "net/records/BaseApiResponse.h"

// Copies by name: a field added to `ServerServer` later is dropped from pushes until it is listed
// here.
static ServerServer WithoutGoods(const ServerServer& record) {
    return {.Offers = record.Offers, .ServerMessages = record.ServerMessages};
}

static bool HasGoods(const ServerServer* record) {
    return record && (record->Drop || record->Profile || record->Transactions);
}

static bool HasGoods(const ServerUser* record) {
    return record && (record->Items || record->LiveInfo || HasGoods(record->RemoteData.Get()));
}

// Works the other way round from the records below: a member of the response that isn't mentioned
// here passes through unchanged.
BaseApiResponse WhatPushesMayChange::Of(BaseApiResponse pushed) {
    if (pushed.User) pushed.User = Of(*pushed.User);
    // Other players' entries in `Users` stay as they are.
    if (ServerUser* own = pushed.Users.Find(CurrentUid())) *own = Of(*own);
    if (ServerServer* own = pushed.GetServerForUserOrDefault()) *own = WithoutGoods(*own);
    pushed.Payment = {};
    pushed.Profiles = {};
    pushed.Admin = nullptr;
    pushed.Tester = pushed.DebugConsole = std::nullopt;
    return pushed;
}

ServerUser WhatPushesMayChange::Of(const ServerUser& record) {
    ServerUser news{.Info = record.Info,
                    .RegisterTime = record.RegisterTime,
                    .ShowRateUsOnNextWin = record.ShowRateUsOnNextWin,
                    .Ads = record.Ads,
                    .AdvertisingPartners = record.AdvertisingPartners,
                    .Community = record.Community,
                    .Notices = record.Notices,
                    .SocketChannels = record.SocketChannels,
                    .FriendsUids = record.FriendsUids,
                    .FriendsData = record.FriendsData,
                    .RoyalScore = record.RoyalScore,
                    .Leagues = record.Leagues,
                    .NewEvents = record.NewEvents};
    // `Info` was taken over whole above, so this one value has to be removed afterwards.
    if (news.Info) news.Info->GoldenNameTime.reset();
    if (record.RemoteData) news.RemoteData = WithoutGoods(*record.RemoteData);
    return news;
}

bool WhatPushesMayChange::HasMoreThan(const BaseApiResponse& pushed) {
    return pushed.Payment || pushed.Admin || HasGoods(pushed.GetServerForUserOrDefault()) ||
           HasGoods(pushed.User.Get()) || HasGoods(pushed.Users.Find(CurrentUid()));
}
