#pragma once

struct BaseApiResponse;
struct ServerUser;

/// Pushes over an open line, and the lists of players in rooms and ratings, have no proved sender or are
/// meant for many. They may tell of teams, events and offers; what the player owns and has reached changes
/// only by what surely comes from the server.
class WhatPushesMayChange {
public:
    static BaseApiResponse Of(BaseApiResponse pushed);
    /// For a record about the current player.
    static ServerUser Of(const ServerUser& record);

    /// Something for the player is more than news, so the server is asked whether it really has it.
    static bool HasMoreThan(const BaseApiResponse& pushed);
};
