#pragma once
#include "user/goods/IOrvaneGoods.h"

/// What can be sold in bulk, and what it brings.
namespace SaleCandidates {

using Goods = std::shared_ptr<IOrvaneGoods>; // an owned item or pet
std::vector<Goods> Items();                  // neither worn nor locked; costumes last, each kind by falling grade
std::vector<Goods> Pets();
/// In a town NPCs pay a bonus.
int64_t PriceOf(const std::vector<Goods>& goods, bool inTown = false);
/// Their serial numbers as the shops sell them: what would be missed most comes first.
std::vector<int64_t> InOrderOfSale(const std::vector<Goods>& goods);

} // namespace SaleCandidates
