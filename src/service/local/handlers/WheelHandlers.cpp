#include "config/Settings.h"
#include "config/events/StaticWheel.h"
#include "config/items/Items.h"
#include "net/operations/WheelOperations.h"
#include "service/local/LocalHandler.h"

// Handlers for the wheel of fortune. They give the player tokens for won levels, take the price of a spin,
// and add the prize, which WheelGame has chosen.

namespace {
constexpr const char* Progress = "l_wheel_prog";
constexpr const char* Step = "l_wheel_prog_step";

void EarnToken(LocalCall& call) {
    const auto& steps = Game::Settings->WheelLevels;
    if (steps.empty()) return call.Error("No wheel steps");
    const int has = call.Setting(Progress), step = call.Setting(Step);
    const int need = ElementAt(steps, std::clamp(step, 0, static_cast<int>(steps.size()) - 1))->Count;
    if (has < need) return call.Error(ErrorCodes::COUNT(need, has));
    call.AddItem(Game::Static->Items->WheelToken(), 1, true);
    call.SetSetting(Progress, 0);
    call.SetSetting(Step, step + 1);
}

void Refresh(LocalCall& call) {
    call.SetSetting(Progress, 0);
    call.SetSetting(Step, 0);
}

void Spin(LocalCall& call, const WheelSpinOperation::Request& request) {
    const bool isPayer = call.profile.GetUserBank().BuyWeight.value_or(0) >= Game::Settings->PayWheelWeight;
    const WheelsData& wheels = *Game::Static->Wheels;
    const Keep<StaticWheel> wheel = isPayer ? wheels.PayedUserWheel() : wheels.NotPayedWheel();
    const WheelSection* section = wheel ? ElementAt(wheel->Sections, request.Sector) : nullptr;
    if (!section) return call.Error(ErrorCodes::WRONG_WHEEL_SECTOR(request.Sector));
    if (request.adp_id == 0) {
        if (!request.Price) return call.Error(ErrorCodes::NO_ADV);
        if (!call.Spend(request.Price->ItemId, request.Price->Count)) return;
    }
    call.profile.GetItems().AddItem(section->Reward);
    // Reports the count again, because the prize may be the same item that the spin has cost.
    if (request.Price) call.InfoItem(request.Price->ItemId);
}

const bool KNOWN = LocalHandler::Know({
    Handle<WheelGetTokenOperation, EarnToken>(),
    Handle<WheelRefreshDataOperation, Refresh>(),
    Handle<WheelSpinOperation, Spin>(),
});
} // namespace
