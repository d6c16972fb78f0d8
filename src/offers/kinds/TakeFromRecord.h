#pragma once

#include "net/records/ServerOffers.h"
#include "offers/bank/UserBank.h"

// An offer's record may tell only what has changed: whatever it leaves out stays as it was.

template <class Own, class T>
void Take(Own& own, const std::optional<T>& sent) {
    if (sent) own = *sent;
}
template <class Container>
void Take(Container& own, const MaybeMany<Container>& sent) {
    if (sent) own = sent;
}
inline void Take(std::string& own, const std::string& sent) {
    if (!sent.empty()) own = sent;
}
inline void TakePosition(Service<UserBankItem>& own, std::optional<int> sent) {
    if (sent) own = UserBank::Position(*sent);
}
