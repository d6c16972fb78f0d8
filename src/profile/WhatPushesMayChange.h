#pragma once

struct BaseApiResponse;
struct ServerUser;

/// Reduces a pushed record to news that does no harm if it is forged: about teams, events and offers. Items,
/// progress and payments are removed, because only the server itself may change them.
class WhatPushesMayChange {
public:
    static BaseApiResponse Of(BaseApiResponse pushed);
    /// Reduces a record about the current player to harmless news.
    static ServerUser Of(const ServerUser& record);

    /// True if the push gives the player something, or ends the running level. After such a push over an
    /// unencrypted connection, the game asks the server for the player's data.
    static bool HasMoreThan(const BaseApiResponse& pushed);
};
