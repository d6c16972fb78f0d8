/*
 * Chooses the language, creates the objects for constants, configuration and texts, and then loads
 * the configuration, with a check before and after that can stop the load.
 */
#include "flow/DataLoader.h"

#include "config/StaticData.h"
#include "core/Game.h"
#include "core/GameConsts.h"
#include "core/GameLocalization.h"
#include "engine/core/Log.h"
#include "engine/data/Unicode.h"
#include "engine/device/Device.h"
#include "foundation/Utils.h"
#include "profile/UserRegisterData.h"

#include <stdexcept>

std::string DataLoader::GetApplicationLocale() {
    if (!GameLocalization::DEBUG_LOCALE_KEY.empty()) return GameLocalization::DEBUG_LOCALE_KEY;
    const std::string chosen = UserRegisterData::GetLocale();
    // The device's language is brought to two lower-case letters; a chosen locale is used as it
    // is.
    return chosen.empty() ? ToLower(Utils::To2LetterISOCode(Device::About().language)) : chosen;
}

void DataLoader::CreateBase() {
    GameLocalization::Locale = GetApplicationLocale();
    LogMessage("InitLocale: " + GameLocalization::Locale);
    Game::Consts = Make<GameConsts>();
    Game::Static = Make<StaticData>();
    Game::Localization = Make<GameLocalization>();
}

void DataLoader::CheckSSK() {
    if (Game::IsSskError()) throw std::runtime_error("SSK Error");
}

Promise<> DataLoader::Load() {
    CreateBase();
    CheckSSK();
    Game::Static->UpdateGroupByStaticRules();
    co_await Game::Static->GetStaticData();
    // Checked again, because the error may have come up during the wait; the exception rejects the
    // promise.
    CheckSSK();
}
