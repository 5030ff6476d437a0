#pragma once

namespace Project {

/// True for all builds except the live ones for the global and Japanese servers. Such builds test ads and tracking.
bool IsQAMode();

} // namespace Project
