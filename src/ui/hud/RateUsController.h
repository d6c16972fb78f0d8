#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Component.h"

/// Opens the store's dialog for a review after a won level, if the server has asked for it.
class RateUsController : public Component {
    COMPONENT(RateUsController, Component)
public:
    bool ShowRateUsOnNextWin() const { return _showRateUsOnNextWin; }
    void SetShowRateUsOnNextWin(bool show);

    void OnLevelEnd(bool isWin, int levelId);
    Promise<> ShowRateUs();
    /// Asks the store to prepare the dialog for a review. Resolved even if that fails.
    Promise<> PrepareRateUs();
    static bool NeedRateUsOnLevel(int levelId);

private:
    bool _showRateUsOnNextWin = false;
    bool _isPrepared = false;
};
