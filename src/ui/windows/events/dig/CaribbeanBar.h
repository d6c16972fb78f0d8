#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class AbstractAnimationController;
class UserTempleBase;

/// The glass on the bar of the island party. Each fruit that the player digs out drops into the glass; the
/// last one completes the cocktail.
class CaribbeanCocktailView final : public Component {
    COMPONENT(CaribbeanCocktailView, Component)
public:
    /// Shows the glass of the current field, with the fruit that was found already.
    void Init(const UserTempleBase& dig);
    Promise<> OnCollectItem(int itemIndex);
    Promise<> Finish();
    void Hide();
    Promise<> OpenNewCocktail();

private:
    std::vector<Ref<AbstractAnimationController>> _cocktails;
    Ref<AbstractAnimationController> _currentCocktail;
};

/// The cook behind the bar of the island party, who takes the finished cocktail.
class CaribbeanCookerView final : public Component {
    COMPONENT(CaribbeanCookerView, Component)
public:
    void SetField(int fieldIndex);
    Promise<> Finish(Callback<> onTakeCocktail);

private:
    Ref<AbstractAnimationController> anim;
};
