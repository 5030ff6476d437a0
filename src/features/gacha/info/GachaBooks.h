#pragma once

struct GiftData;

/// The page of the book on an item or a pet. Other prizes have none.
namespace GachaBooks {
void Open(const GiftData& gift);
}
