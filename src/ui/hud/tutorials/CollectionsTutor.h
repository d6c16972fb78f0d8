#pragma once

#include "ui/hud/tutorials/AbstractSaveTutor.h"

class CollectionsMainView;
class CollectionsScreenItem;
class Image;
struct StaticChipCollection;

/// The tutorial in which the player makes the best boiling pot out of pieces, and uses it.
class CollectionsTutor : public AbstractSaveTutor {
public:
    static constexpr const char* KEY = "tut_coll";

    CollectionsTutor()
        : AbstractSaveTutor(KEY) {}

    static bool IsTutorNeed();
    /// True if the player has exactly the pieces for the first two steps of the boiling pot's recipe.
    static bool CanCreateBomb3();

private:
    /// The collection with the recipe of the boiling pot. Null if the configuration has none.
    static const StaticChipCollection* Pot();
    /// The content of the collections' tab. Throws a Rejection outside the menu, so that the tutorial ends.
    static CollectionsMainView& View();

    Promise<> Run() override;
    Promise<> OpenCollectionScreenStep();
    Promise<> CraftStep(const std::vector<Image*>& pieces, const CollectionsScreenItem& cell,
                        const char* text, float textY);
    Promise<> UseStep(const CollectionsScreenItem& cell);
    Promise<> ShowFinal();
};
