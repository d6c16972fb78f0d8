#pragma once

/// The server deletes an account, and each device that has it follows: where the player asked for it at once,
/// any other when it next connects. Empties the device, and loads the game for a new player.
void ForgetDeletedAccount();
