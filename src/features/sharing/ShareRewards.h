#pragma once
#include "engine/net/GSObject.h"

struct GiftData;
struct MakeData;

namespace ShareRewards {
/// Adds the gifts of a reply to the account, and shows them in one notice.
void Gain(const Record& reply);
std::vector<GiftData> GiftsOf(const MakeData* row); // empty if row is null
} // namespace ShareRewards
