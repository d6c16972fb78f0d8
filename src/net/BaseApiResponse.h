#pragma once

#include "net/ServerUser.h"

/// What the server answers, and the root of the saved profile: both have the same form.
struct BaseApiResponse {
    std::shared_ptr<ServerUser> User;

    // The parts of the player's record, made when they are missing.

    ServerUser& GetUser() { return Made(User); }
    ServerItems& GetItems() { return Made(GetUser().Items); }
    ServerUserBank& GetUserBank() { return Made(GetUser().Bank); }
    ServerUserAdvertSavedData& GetUserAdvertsData() { return Made(GetUser().AdvertsData); }
    OrderedMap<std::string, Json>& GetSettings() { return GetUser().Settings; }
    ServerLevelData& GetLevelData() { return Made(GetUser().LevelData); }
    ServerLiveInfo& GetLivesInfo() { return Made(GetUser().LiveInfo); }
    ServerMarathon& GetMarathon() { return Made(GetUser().Marathon); }

    RECORD(BaseApiResponse);

private:
    template <class T>
    static T& Made(std::shared_ptr<T>& part) {
        if (!part) part = std::make_shared<T>();
        return *part;
    }
};
