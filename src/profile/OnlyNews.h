#pragma once

struct BaseApiResponse;
struct ServerUser;

/// Pushes, and the lists of players in rooms and ratings, come unasked or are meant for many. They may tell
/// of teams, events and offers; what the player owns and has reached changes only by the answer to a request.
class OnlyNews {
public:
    static BaseApiResponse Of(BaseApiResponse pushed);
    /// For a record about the current player.
    static ServerUser Of(const ServerUser& record);
};
