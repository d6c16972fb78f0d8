#include "net/WithoutSecrets.h"

#include <algorithm>

namespace {
/// The JSON keys whose values are secret. Only texts are replaced: "data" can also be a map or a list, which
/// is no secret.
constexpr std::string_view SecretKeys[] = {"auth_key",       "mauth_key", "fl_auth_key", "auth_token",
                                           "purchase_token", "fcm_token", "advert_id",   "advertising_id",
                                           "sign",           "sig",       "data"};
/// A command in the server's "message" that moves the device to another account, and contains that account's
/// key.
constexpr std::string_view CommandWithKey = "forcechangeuid";
constexpr std::string_view Gaps = " \t\r\n";
constexpr auto None = std::string_view::npos;

/// Returns the position after the quoted text that begins at `start`.
std::size_t EndOfText(std::string_view json, std::size_t start) {
    for (std::size_t i = start + 1; i < json.size(); ++i) {
        if (json[i] == '"') return i + 1;
        if (json[i] == '\\') ++i;
    }
    return json.size();
}

/// Returns the position of a secret value, if the quote at `quote` closes the key of that value, and else
/// `None`.
std::size_t SecretAfter(std::string_view json, std::size_t quote) {
    const std::string_view before = json.substr(0, quote);
    const std::string_view key = before.substr(before.rfind('"') + 1);
    const bool isMessage = key == "message";
    if (!isMessage && std::ranges::find(SecretKeys, key) == std::end(SecretKeys)) return None;
    const std::size_t colon = json.find_first_not_of(Gaps, quote + 1);
    if (colon == None || json[colon] != ':') return None;
    const std::size_t value = json.find_first_not_of(Gaps, colon + 1);
    if (value == None || json[value] != '"') return None;
    const std::string_view text = json.substr(value, EndOfText(json, value) - value);
    return !isMessage || text.find(CommandWithKey) != None ? value : None;
}
} // namespace

std::string WithoutSecrets(std::string_view json) {
    std::string shown;
    std::size_t copied = 0;
    for (std::size_t quote = json.find('"'); quote != None;) {
        std::size_t next = quote + 1;
        if (const std::size_t secret = SecretAfter(json, quote); secret != None) {
            shown.append(json.substr(copied, secret - copied)).append(R"("***")");
            next = copied = EndOfText(json, secret);
        }
        quote = json.find('"', next);
    }
    return shown.append(json.substr(copied));
}
