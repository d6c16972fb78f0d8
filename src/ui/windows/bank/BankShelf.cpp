/*
 * Filters packs by the player's level, buy weight and offered adverts, then sorts them by the
 * caller's key. `All` and `Selection` share that step and differ in the key; `Selection` then also
 * limits how many it keeps.
 */
#include "ui/windows/bank/BankShelf.h"

#include "core/Game.h"
#include "offers/bank/UserBank.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/UserData.h"

namespace {
using Pack = UserBankPackItem;

int Weight(const Pack* pack) {
    return pack->BankItem() ? pack->BankItem()->WeighUsd : 0;
}

int Sort(const Pack* pack) {
    return pack->BankItem() ? pack->BankItem()->Sort : 0;
}

template <class Key>
BankShelf::Packs OfferedBy(BankShelf::Packs packs, Key key) {
    std::erase_if(packs, [](const Pack* pack) {
        return !pack->IsValidLevel(Game::User->Level()) ||
               !pack->IsValidWeight(Game::User->Bank->UserBuyWeight) ||
               (pack->IsAd() && !RewardedAdvert::IsOffered(pack->AdvertId));
    });
    std::ranges::stable_sort(packs, {}, key);
    return packs;
}
} // namespace

BankShelf::Packs BankShelf::All(const Packs& source) {
    return OfferedBy(source, [](const Pack* pack) { return std::pair(!pack->IsBig(), Weight(pack)); });
}

BankShelf::Packs BankShelf::Selection(const Packs& source, int count) {
    const Packs offered = OfferedBy(source, [](const Pack* pack) {
        const bool isBig = pack->IsBig();
        // False sorts before true, so big packs lead, and adverts lead the others. The minus sign
        // puts big packs in descending `Sort` order.
        return std::tuple(!isBig, isBig || !pack->IsAd(), isBig ? -Sort(pack) : Sort(pack), Weight(pack));
    });
    // A `count` of 5 gives 2 big places and 3 others. Places that one kind leaves free don't pass
    // to the other.
    int bigLeft = count / 2, othersLeft = count - bigLeft;
    Packs chosen;
    for (Pack* pack : offered)
        if ((pack->IsBig() ? bigLeft : othersLeft)-- > 0) chosen.emplace_back(pack);
    return chosen;
}
