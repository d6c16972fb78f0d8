#pragma once

#include "ui/hud/tutorials/AbstractSaveTutor.h"

class CollectionsMainView;
class CollectionsScreenItem;
class Image;
struct StaticChipCollection;

/// Has the player make the best pot out of the pieces that everybody starts with, and use it.
class CollectionsTutor : public AbstractSaveTutor {
public:
    static constexpr const char* KEY = "tut_coll";

    CollectionsTutor()
        : AbstractSaveTutor(KEY) {}

    static bool IsTutorNeed();
    /// The player has just what both steps of the recipe take, no more.
    static bool CanCreateBomb3();

private:
    /// Null if there is none.
    static const StaticChipCollection* Pot();
    /// Throws a Rejection outside of the menu.
    static CollectionsMainView& View();

    Promise<> Run() override;
    Promise<> OpenCollectionScreenStep();
    Promise<> CraftStep(const std::vector<Image*>& pieces, const CollectionsScreenItem& cell,
                        const char* text, float textY);
    Promise<> UseStep(const CollectionsScreenItem& cell);
    Promise<> ShowFinal();
};
