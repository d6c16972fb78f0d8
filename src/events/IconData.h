#pragma once

#include "offers/IOfferData.h"

/// What a live event is to the HUD. A kind says its Type, its times and what a tap does; the rest has
/// defaults.
class IconData : public IOfferData {
public:
    std::int64_t EndTime = 0;

    std::int64_t TimeLeft() const override;
    std::string TimeLeftString() const override;
    bool IsAvailable() const override { return TimeLeft() > 0; }
    std::string IconTemplateName() const override { return "Events/EventBaseIcon"; }
    OffersPanelType MainPanelType() const override { return OffersPanelType::Left; }
    bool NeedWindowShow() const override { return false; }

    /// Until when a player who has lost must wait.
    virtual std::int64_t LoseTryAgainTime() const { return _loseTryAgainTime; }
    virtual void SetLoseTryAgainTime(std::int64_t time) { _loseTryAgainTime = time; }
    virtual std::int64_t LoseTryAgainTimeLeft() const;
    virtual std::string LoseTryAgainTimeLeftString() const { return CountdownText(LoseTryAgainTimeLeft()); }

protected:
    /// Seconds until then. 0 also when that is far longer than the whole wait: a clock that has been set
    /// right since has noted it.
    static std::int64_t WaitLeft(std::int64_t end, std::int64_t wholeWait);

private:
    std::int64_t _loseTryAgainTime = 0;
};
