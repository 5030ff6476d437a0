#pragma once
#include <cstdint>
#include <functional>

/// Social motions go through the server, so that all on the map see the same.
namespace MotionCommands {

void Send_SNS_MOTION(int16_t motionId);
void Send_DUO_SNS_MOTION(int16_t motionId, int casterCid);
/// Runs it once the client knows which motions the player has: now, or after the server's answer. If that fails, never.
void WithOwnedMotions(std::function<void()> then);

} // namespace MotionCommands
