#pragma once

namespace GatheringCommands {

void RequestExitBehemoth(); // leaves a field that has a time limit

} // namespace GatheringCommands
