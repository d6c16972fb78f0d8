/*
 * Crafts, uses and swaps collected things and checks their counts in the player's items, where
 * tokens, pieces, crafted boosts and cards all live. Pieces make the first boost, and that boost
 * makes the better one; using a boost raises a bomb's level for some time. Tokens become pieces or
 * are swapped, and a wild card buys a card. What cannot be done rejects its promise and must leave
 * the counts alone.
 */
#include "PlayerTest.h"

#include "config/collections/StaticCardCollectionItem.h"
#include "config/collections/StaticChipCollection.h"
#include "config/items/Items.h"
#include "core/Screens.h"
#include "gameplay/chips/ChipBombAbstractView.h"
#include "net/operations/AdOptions.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/collections/UserCardCollections.h"
#include "profile/collections/UserCollections.h"

namespace {
constexpr int LineBombs = 10, Token = 51, Piece = 55, Crafted = 59, Best = 63, WildCard = 93;

class UserCollectionsTest : public PlayerTest {
protected:
    UserCollections& collections = *User().Collections;
};
} // namespace

TEST_F(UserCollectionsTest, WhatIsCraftedAndUsedMakesBothLineBombsStrongerForAWhile) {
    const auto level = [] { return ChipBombAbstractView::LevelOf(ChipType::VERTICAL_BOMB); };
    EXPECT_TRUE(collections.CraftElement(LineBombs, 0).IsRejected());
    // Three pieces are the price of element 0; with none of them the call above was rejected.
    Give(Piece, 3);
    Give(Best, 1);
    collections.CraftElement(LineBombs, 0);
    EXPECT_FALSE(collections.IsSomeCollectionAvailable());

    // Element 1 is the better boost. It is used 600 seconds before the weaker one, and both then
    // run side by side.
    collections.UseElement(LineBombs, 1);
    Pass(600);
    collections.UseElement(LineBombs, 0);
    // While both run, the stronger one counts. Collection 11 has nothing running, which is index
    // -1, and other bombs stay at level 1.
    EXPECT_EQ(collections.GetCurrentBoostItem(LineBombs).OutItem, ItemOf(Best));
    EXPECT_EQ(collections.GetCurrentBoostItem(11).Index, -1);
    EXPECT_EQ(collections.GetChipLevel(ChipType::TNT), 1);
    // Each boost lasts 1800 seconds from its own use. The better one has 1200 left, so level 3
    // holds for 1199 more seconds and falls to 2 at the next; the weaker one ends 600 seconds
    // later, which brings the level back to 1.
    for (const auto& [seconds, expected] : {std::pair(1199, 3), {1, 2}, {599, 2}, {1, 1}}) {
        Pass(seconds);
        EXPECT_EQ(level(), expected);
    }
}

TEST_F(UserCollectionsTest, BadgesCallOnlyForWhatIsStillNeeded) {
    const StaticChipCollection& collection = Game::Static->StaticChipCollections.at(1);
    // Three pieces make the first boost, and two of those make the best one, so crafting is
    // possible in the last row without any piece. Once the best is owned, nothing calls for
    // crafting, however many pieces are left.
    for (const auto& [pieces, crafted, best, canCraft, canUse] : {std::tuple(2, 0, 0, false, false),
                                                                  {3, 1, 0, true, true},
                                                                  {3, 2, 1, false, true},
                                                                  {0, 2, 0, true, true}}) {
        // All three counts are set in each round, so no row depends on the one before.
        User().Items->Update({{Piece, pieces}, {Crafted, crafted}, {Best, best}});
        EXPECT_EQ(ChipCollectionCraftItemExtencion::CanCraft(collection), canCraft)
            << pieces << crafted << best;
        EXPECT_EQ(ChipCollectionCraftItemExtencion::CanUse(collection), canUse) << pieces << crafted << best;
    }
}

TEST_F(UserCollectionsTest, ATokenBecomesAPieceUntilTheRowIsFullAndCanThenBeSwapped) {
    int refusals = 0;
    const auto text =
        Screens::FloatTextAt.AnswerInstead([&](Vector3, const std::string&, bool) { ++refusals; });
    Give(Token, 2);
    // One short of a full row of five: the first token still fits, the second is refused with a
    // text and is not spent.
    Give(Piece, 4);
    EXPECT_TRUE(collections.TakeVirtualItem(ItemOf(Token), nullptr, {}, {}).IsResolved());
    EXPECT_TRUE(collections.TakeVirtualItem(ItemOf(Token), nullptr, {}, {}).IsRejected());
    EXPECT_EQ(std::tuple(Count(Token), Count(Piece), refusals), std::tuple(1, 5, 1));

    const AdOptions advert{.Adp_id = 1};
    const Promise<Item*> swap = collections.ChangeItem(ItemOf(Token), &advert);
    // Has to end the test on failure, since the result is read from the promise below.
    ASSERT_TRUE(swap.IsResolved());
    // The last token is gone and one piece of another kind has come for it, so the number of such
    // items is 1 again.
    EXPECT_EQ(std::tuple(Count(Token), swap.Get()->UserAmount(), collections.VirtualItemsCount()),
              std::tuple(0, 1, 1));
}

TEST_F(UserCollectionsTest, AWildCardBuysACardThatIsMissing) {
    int shown = 0;
    const auto window = UserCardCollections::ShowChangeCard.AnswerInstead([&](auto*) { ++shown; });
    auto* card = static_cast<StaticCardCollectionItem*>(ItemOf(201));
    // Without a wild card nothing is sent to the server.
    User().CardCollections->ChangeCard(card);
    EXPECT_EQ(server->Sent(), "");
    Give(WildCard, 2);
    EXPECT_TRUE(User().CardCollections->ChangeCard(card).IsResolved());
    // The card is owned by now, so the second wild card is kept: of two, one remains.
    EXPECT_TRUE(User().CardCollections->ChangeCard(card).IsRejected());
    EXPECT_EQ(std::tuple(Count(WildCard), card->UserAmount(), shown), std::tuple(1, 1, 1));
}
