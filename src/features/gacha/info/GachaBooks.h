#pragma once

struct GiftData;

/// Opens the book at the page of an item or a pet; does nothing for other prizes.
namespace GachaBooks {
void Open(const GiftData& gift);
}
