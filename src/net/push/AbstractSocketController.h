#pragma once

#include "engine/core/Event.h"

#include <cstdint>
#include <string>
#include <vector>

/// The address of one push server, and an id that tells the servers apart.
struct UserSocketSettings {
    std::string Id;
    std::string Host;
    int Port = 0;

    std::string ToString() const { return Id + " | " + Host + ":" + std::to_string(Port); }
};

/// Receives pushes from one push server, on channels that are grouped in pools. `Subscribe` refuses a
/// channel's name with a delimiter or a space, because names are put into commands and addresses.
class AbstractSocketController : public Counted {
public:
    using Names = std::vector<std::string>;

    const UserSocketSettings Settings;
    std::string ToString() const { return Settings.ToString(); }

    Event<AbstractSocketController*> OnConnect;
    Event<AbstractSocketController*, const std::string& /*reason*/> OnDisconnect;
    /// Raised when a WebSocket has opened, with an estimate of the seconds in which pushes may have been
    /// lost.
    Event<double> OnGapClosed;
    /// Raised with a text that the server has sent.
    Event<const std::string&> OnDataStringReceive;

    void Subscribe(const std::string& channelName, const std::string& pool) {
        Subscribe(Names{channelName}, pool);
    }
    void Subscribe(Names channelNames, const std::string& pool);
    void Unsubscribe(const std::string& channelName, const std::string& pool) { Remove({channelName}, pool); }
    void Unsubscribe(const Names& channelNames, const std::string& pool) { Remove(channelNames, pool); }
    virtual bool IsConnectedToChannel(const std::string& channelName, const std::string& pool) const = 0;
    /// True while a new WebSocket is being opened.
    virtual bool IsOpening() const { return false; }

    /// True if the connection is encrypted, so that nobody but the server can have sent the pushes.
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
