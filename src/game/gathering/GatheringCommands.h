#pragma once

namespace GatheringCommands {

void RequestExitBehemoth(); // from a field with a time limit

} // namespace GatheringCommands
