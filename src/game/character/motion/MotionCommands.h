#pragma once
#include <cstdint>
#include <functional>

/// Social motions go through the server, so that everybody on the map sees the same.
namespace MotionCommands {

void Send_SNS_MOTION(int16_t motionId);
void Send_DUO_SNS_MOTION(int16_t motionId, int casterCid);
/// Runs `then` once the client knows which motions the player owns: now, or after the server's answer. Never if that
/// request fails.
void WithOwnedMotions(std::function<void()> then);

} // namespace MotionCommands
