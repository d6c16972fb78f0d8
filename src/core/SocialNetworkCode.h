#pragma once

#include <string>

/// The codes by which the server knows social networks, app stores and websites, and the code for this
/// program.
struct SocialNetworkCode {
    static constexpr const char *ODNOKLASSNIKI = "ok", *VKONTAKTE = "vk", *YANDEX = "yg", *FACEBOOK = "fb",
                                *FACEBOOK_2 = "fb_2", *MOJMIR = "mm", *NK = "nk", *DRAUGIEM = "dg",
                                *KONGREGATE = "kg", *DRAUGAS = "dgs", *YABAGE = "yb", *SPIELAFFE = "sl",
                                *BIGFISH = "bf", *HYVES = "hv", *FOTOSTRANA = "fs", *WASD = "wd",
                                *NICONICO = "nn", *YAHOO = "yh", *WYSEPLAY = "wp", *SITE = "site",
                                *RAMBLER = "rb", *PLINGA = "pg", *GAMES_MAIL_RU = "gmr", *APPLE = "apple",
                                *MOBILE_FB = "mfb", *IOS = "ios", *AND_RU = "and_ru", *AND_HW = "and_hw",
                                *MOBILE_SITE = "msite", *WINDOWS_STORE = "wnds", *AND_AMZ = "and_amz",
                                *OKMM = "mscode", *GOOGLE_PLAY_GAMES = "gpg", *GOOGLE_SIGN_IN = "gsi",
                                *HUAWEI_SIGN_IN = "hsi", *LOCAL = "local", *NONE = "none";

    /// The code of the network or store that this program belongs to. Requests send it, and the shop sells
    /// what its tables list for this code.
    static inline std::string Network = AND_RU;
};
