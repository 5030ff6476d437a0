#pragma once
#include "engine/net/GSObject.h"

struct GiftData;
struct MakeData;

namespace ShareRewards {
/// Takes what a reply gives, and tells of it in one notice.
void Gain(const Record& reply);
std::vector<GiftData> GiftsOf(const MakeData* row); // none without a row
} // namespace ShareRewards
