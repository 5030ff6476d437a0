#pragma once
#include <cstdint>
#include <functional>

/// The requests for social motions. They go through the server, so that all players on the map see the same.
namespace MotionCommands {

void Send_SNS_MOTION(int16_t motionId);
void Send_DUO_SNS_MOTION(int16_t motionId, int casterCid);
/// Calls `then` when the client knows which motions the player owns: immediately, or after the server's reply. If that
/// request fails, `then` is never called.
void WithOwnedMotions(std::function<void()> then);

} // namespace MotionCommands
