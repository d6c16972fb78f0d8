#pragma once

struct BaseApiResponse;
struct ServerUser;

/// Removes goods for the player, such as items and lives, from a record of the server. An unencrypted push
/// could be forged.
class WhatPushesMayChange {
public:
    static BaseApiResponse Of(BaseApiResponse pushed);
    /// Returns only those values of a record about the current player that do no harm if they are forged.
    static ServerUser Of(const ServerUser& record);

    /// True if the push contains items, lives, a payment or another profile for the player, or changes the
    /// running level.
    static bool HasMoreThan(const BaseApiResponse& pushed);
};
