#pragma once

#include "gameplay/chips/holders/ChipHolderView.h"

#include <array>

/// A box of nine macarons, all of one colour, which changes after every move of the player. A blast takes one
/// macaron for each cell of the box that it reaches.
class ChipMacaronView : public ChipHolderView {
    COMPONENT(ChipMacaronView, ChipHolderView)
public:
    static constexpr int MAX_STATE = 9;
    static constexpr std::array ColorsSet{ChipColor::YELLOW, ChipColor::GREEN, ChipColor::BLUE,
                                          ChipColor::RED};

    /// Convert a colour to its index in ColorsSet and back. Levels store the index as the box's parameter. An
    /// unknown colour gives -1, and an unknown index UNDEFINED.
    static int GetParamFromColor(ChipColor color);
    static ChipColor GetColorFromParam(int param);

    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    ChipColor CurrentColor() const { return GetColorFromParam(_currentColorIndex); }

    /// True: honey over the box's lower left cell can also protect the box from a blast on another cell.
    bool IsShieldedByHoney() const override { return true; }
    int Width() const override { return 3; }
    int Height() const override { return 3; }
    int SortDefault() const override { return GamePlayConst::BOMB_SORT + 1; }
    int SavedState() const override { return CountLeft(); }
    int SavedParam() const override { return _currentColorIndex; }
    int EffectiveState() const override { return CountLeft() | EffectiveParam() << 4; }
    int EffectiveParam() const override { return static_cast<int>(CurrentColor()); }

protected:
    void OnItemTaken(ChipColor color) override;
    std::string PropellerWeightKey() const override { return std::to_string(CountLeft()); }
    Promise<> CollectAnimation(const CombinationPtr& combination) override;

private:
    void ChangeColor();

    int _currentColorIndex = 0;
};
