#pragma once

#include "offers/IOfferData.h"

/// A live event as the menu sees it: an icon with a countdown.
class IconData : public IOfferData {
public:
    std::int64_t EndTime = 0;

    std::int64_t TimeLeft() const override;
    std::string TimeLeftString() const override;
    bool IsAvailable() const override { return TimeLeft() > 0; }
    std::string IconTemplateName() const override { return "Events/EventBaseIcon"; }
    OffersPanelType MainPanelType() const override { return OffersPanelType::Left; }
    bool NeedWindowShow() const override { return false; }

    /// The time at which a player who has lost may join the event again.
    virtual std::int64_t LoseTryAgainTime() const { return _loseTryAgainTime; }
    virtual void SetLoseTryAgainTime(std::int64_t time) { _loseTryAgainTime = time; }
    virtual std::int64_t LoseTryAgainTimeLeft() const;
    virtual std::string LoseTryAgainTimeLeftString() const { return CountdownText(LoseTryAgainTimeLeft()); }

protected:
    /// Seconds until `end`. Returns 0 if that is clearly longer than the wait can be: the clock must have
    /// been set back meanwhile.
    static std::int64_t WaitLeft(std::int64_t end, std::int64_t wholeWait);

private:
    std::int64_t _loseTryAgainTime = 0;
};
