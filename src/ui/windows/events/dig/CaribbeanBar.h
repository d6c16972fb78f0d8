#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class AbstractAnimationController;
class UserTempleBase;

/// The glass on the bar. Each thing that is dug out drops into it, and the last one makes it a cocktail.
class CaribbeanCocktailView final : public Component {
    COMPONENT(CaribbeanCocktailView, Component)
public:
    /// For the current field; one beyond the last glass gets the first again.
    void Init(const UserTempleBase& dig);
    Promise<> OnCollectItem(int itemIndex);
    Promise<> Finish();
    void Hide();
    Promise<> OpenNewCocktail();

private:
    std::vector<Ref<AbstractAnimationController>> _cocktails;
    Ref<AbstractAnimationController> _currentCocktail;
};

/// The cook behind the bar, who serves the cocktail.
class CaribbeanCookerView final : public Component {
    COMPONENT(CaribbeanCookerView, Component)
public:
    void SetField(int fieldIndex);
    Promise<> Finish(Callback<> onTakeCocktail);

private:
    Ref<AbstractAnimationController> anim;
};
