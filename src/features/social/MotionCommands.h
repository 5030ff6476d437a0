#pragma once
#include <cstdint>

/// Social motions go through the server, so that all on the map see the same.
namespace MotionCommands {

void Send_SNS_MOTION(int16_t motionId);
void Send_DUO_SNS_MOTION(int16_t motionId, int casterCid);

} // namespace MotionCommands
