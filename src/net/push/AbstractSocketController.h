#pragma once

#include "engine/core/Event.h"

#include <cstdint>
#include <string>
#include <vector>

/// One push server.
struct UserSocketSettings {
    std::string Id;
    std::string Host;
    int Port = 0;

    std::string ToString() const { return Id + " | " + Host + ":" + std::to_string(Port); }
};

/// Listens to channels of one push server, and keeps doing so through broken connections. Channels are
/// grouped in pools. Their names come from the server's records and go into commands and addresses, so a name
/// that could be more than a name there is refused.
class AbstractSocketController : public Counted {
public:
    using Names = std::vector<std::string>;

    const UserSocketSettings Settings;
    std::string ToString() const { return Settings.ToString(); }

    Event<AbstractSocketController*> OnConnect;
    Event<AbstractSocketController*, const std::string& /*reason*/> OnDisconnect;
    /// Some channels are heard again, or at last, after so many seconds in which their pushes were lost.
    Event<double> OnGapClosed;
    /// Every payload, as UTF-8.
    Event<const std::string&> OnDataStringReceive;

    void Subscribe(const std::string& channelName, const std::string& pool) {
        Subscribe(Names{channelName}, pool);
    }
    void Subscribe(Names channelNames, const std::string& pool);
    void Unsubscribe(const std::string& channelName, const std::string& pool) { Remove({channelName}, pool); }
    void Unsubscribe(const Names& channelNames, const std::string& pool) { Remove(channelNames, pool); }
    virtual bool IsConnectedToChannel(const std::string& channelName, const std::string& pool) const = 0;
    /// Soon more may be heard than now.
    virtual bool IsOpening() const { return false; }

    /// Then nobody but the server can have sent what is received.
    virtual bool IsEncrypted() const { return false; }
    virtual void CheckConnection() {}
    virtual void OnApplicationFocus() {}
    virtual void OnApplicationUnFocus() {}
    virtual void Disconnect() = 0;
    void Dispose() { Disconnect(); }

protected:
    explicit AbstractSocketController(UserSocketSettings settings)
        : Settings(std::move(settings)) {}

    virtual void Add(const Names& channelNames, const std::string& pool) = 0;
    virtual void Remove(const Names& channelNames, const std::string& pool) = 0;
};
