#pragma once

#include "net/records/ServerUser.h"

/// The channels on which the server pushes messages for the current player alone.
class UserSocketChannels : public Counted {
public:
    std::vector<ServerSocketChannel> All;

    /// Replaces all channels. If `data` is absent, returns false and changes nothing.
    bool Update(const MaybeMap<std::string, ServerSocketChannel>& data) {
        if (!data) return false;
        All.clear();
        for (const auto& [key, channel] : data) All.push_back(channel);
        return true;
    }

    /// The channel with this name, or null.
    const ServerSocketChannel* GetByName(const std::string& name) const {
        const auto found = std::ranges::find(All, name, &ServerSocketChannel::Name);
        return found == All.end() ? nullptr : &*found;
    }
    const ServerSocketChannel* FriendInfoChannel() const {
        return GetByName("ch:" + CurrentUid() + ":frndinfo");
    }
};
