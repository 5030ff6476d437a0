#pragma once
#include "user/goods/IOrvaneGoods.h"

/// Things that can be sold in bulk, and their prices.
namespace SaleCandidates {

using Goods = std::shared_ptr<IOrvaneGoods>; // an item or pet that the player owns
// neither worn nor locked; costumes last, each kind by grade (highest first)
std::vector<Goods> Items();
std::vector<Goods> Pets();
/// `inTown` adds the bonus that NPCs pay in towns.
int64_t PriceOf(const std::vector<Goods>& goods, bool inTown = false);
/// The serial numbers in the order that the shops use: the most valuable goods first.
std::vector<int64_t> InOrderOfSale(const std::vector<Goods>& goods);

} // namespace SaleCandidates
