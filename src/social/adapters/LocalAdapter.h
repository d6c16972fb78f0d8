#pragma once

#include "social/adapters/AbstractSocialAdapter.h"

/// Replaces a social network on a developer's machine. The player is always signed in, and has no friends.
class LocalAdapter : public AbstractSocialAdapter {
public:
    explicit LocalAdapter(SocialAdapterParams params);

    Promise<SocialProfile> GetProfile() override;
    Promise<Json> Invite(std::string message, Json parameters) override;

    std::string Uid() const override { return Var("viewer_id"); }
    bool AppUser() const override { return Var("is_app_user") == "1"; }
    std::string FlashVarsReferrer() const override { return Var("request_key"); }
    std::string CommunityURL() const override;
    Json WallParams() const override { return SplitPairs(Var("wp"), '_'); }
};
