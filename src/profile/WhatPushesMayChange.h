#pragma once

struct BaseApiResponse;
struct ServerUser;

/// Reduces a pushed record to news that does no harm if it is forged, such as news about teams, events and
/// offers. The player's items, levels and payments are removed.
class WhatPushesMayChange {
public:
    static BaseApiResponse Of(BaseApiResponse pushed);
    /// Reduces a record about the current player to harmless news.
    static ServerUser Of(const ServerUser& record);

    /// True if the push changes what the player has, or the running level.
    static bool HasMoreThan(const BaseApiResponse& pushed);
};
