#pragma once

#include "core/UpCall.h"
#include "events/dig/UserTempleBase.h"

/// The island party: the player digs fruit out of the beach. Each finished field makes a cocktail.
class UserCaribbeanTemple final : public UserTempleBase {
public:
    std::string Type() const override { return ServerTemples::CARIBBEAN; }
    std::string IconTemplateName() const override { return "Events/CaribbeanIcon"; }

    Promise<> ShowMainWindowPromise() override { return ShowWindow(this); }
    Promise<> ShowEnterWindowPromise() override { return ShowEnter(this); }

    static inline ScreenCall<Promise<>(UserTempleBase*)> ShowWindow;
    static inline ScreenCall<Promise<>(UserTempleBase*)> ShowEnter;
};
