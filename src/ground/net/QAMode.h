#pragma once

namespace Project {

/// True except in live builds for the global and Japanese servers. Ads and tracking then use their test settings.
bool IsQAMode();

} // namespace Project
