#pragma once

#include "gameplay/chips/ChipWithStateView.h"

// Simple obstacles of one cell, which are hit until they are gone.

/// A cookie, which is hit by matches beside it.
class ChipCookieView : public ChipWithStateView {
    COMPONENT(ChipCookieView, ChipWithStateView)
public:
    bool OnNearCollectAvailable(ChipType) const override { return true; }

protected:
    int MaxState() const override { return 3; }
    int DefaultState() const override { return 1; }
    float TimeToFreeCell() const override { return 0.1f; }
};

/// A coloured cookie. Of the matches beside it, only those in its own colour hit it. Levels write its kind as
/// 40 plus the colour; on the board all coloured cookies have the kind COOKIE_COLORED, so that one goal
/// counts them.
class ChipCookieColoredView : public ChipCookieView {
    COMPONENT(ChipCookieColoredView, ChipCookieView)
public:
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    ChipColor Color() const { return _color; }
    bool OnNearCollectAvailable(ChipType type) const override {
        return static_cast<int>(type) == static_cast<int>(_color);
    }
    int SavedType() const override;

private:
    ChipColor _color = ChipColor::UNDEFINED;
};

class ChipAvocadoView : public ChipWithStateView {
    COMPONENT(ChipAvocadoView, ChipWithStateView)
public:
    bool OnNearCollectAvailable(ChipType) const override { return true; }

protected:
    int MaxState() const override { return 3; }
};

/// Ice. Blasts hit it, but matches beside it don't.
class ChipIceView : public ChipWithStateView {
    COMPONENT(ChipIceView, ChipWithStateView)
protected:
    int MaxState() const override { return 3; }
    int DefaultState() const override { return 1; }
    void PlayHitSound() override { PlayKindSound(0); }
};

class ChipMilkView : public ChipWithStateView {
    COMPONENT(ChipMilkView, ChipWithStateView)
public:
    bool OnNearCollectAvailable(ChipType) const override { return true; }

protected:
    int MaxState() const override { return 2; }
    void PlayHitSound() override { PlayKindSound(0); }
};

/// A nut. Matches beside it have no effect until something else, such as a bomb, has cracked it.
class ChipNutView : public ChipWithStateView {
    COMPONENT(ChipNutView, ChipWithStateView)
public:
    bool OnNearCollectAvailable(ChipType) const override { return CurrentState() == 1; }
    int SortDefault() const override { return GamePlayConst::DEFAULT_CHIP_SORT + 1; }

protected:
    int MaxState() const override { return 2; }
    float TimeToFreeCell() const override { return 0; }
    bool ReadsState() const override { return false; }
    void PlayHitSound() override { PlayKindSound(CurrentState()); }
};

class ChipEggView : public ChipBaseView {
    COMPONENT(ChipEggView, ChipBaseView)
public:
    bool OnNearCollectAvailable(ChipType) const override { return true; }

protected:
    Promise<> CollectAnimation(const CombinationPtr& combination) override;
};

/// A coin that lies on the board.
class ChipMoneyView : public ChipEggView {
    COMPONENT(ChipMoneyView, ChipEggView)
};

class ChipMuffinMonsterView : public ChipBaseView {
    COMPONENT(ChipMuffinMonsterView, ChipBaseView)
public:
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    int SortDefault() const override { return GamePlayConst::DEFAULT_CHIP_SORT + 1; }

protected:
    float TimeToFreeCell() const override { return 0.5f * GamePlayConst::TIME_SCALE(); }
    Promise<> CollectAnimation(const CombinationPtr& combination) override;
};
