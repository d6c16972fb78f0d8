#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Component.h"

/// Opens the store's review dialog after a won level, when the server has asked for that. The request holds
/// for one level, whatever its outcome.
class RateUsController : public Component {
    COMPONENT(RateUsController, Component)
public:
    bool ShowRateUsOnNextWin() const { return _showRateUsOnNextWin; }
    void SetShowRateUsOnNextWin(bool show);

    void OnLevelEnd(bool isWin, int levelId);
    Promise<> ShowRateUs();
    /// Asks the store beforehand, so that the dialog comes without a wait. A refusal is only logged.
    Promise<> PrepareRateUs();
    static bool NeedRateUsOnLevel(int levelId);

private:
    bool _showRateUsOnNextWin = false;
    bool _isPrepared = false;
};
