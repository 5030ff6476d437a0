#include "ground/core/util/Tuple.h"

#include <bit>
#include <span>

/// Combines the hashes in pairs, as a binary tree with its largest full subtree on the left.
static int Combine(std::span<const int> hashes) {
    if (hashes.size() == 1) return hashes[0];
    const size_t left = std::bit_floor(hashes.size() - 1);
    return Combine(hashes.first(left)) * 33 ^ Combine(hashes.subspan(left));
}

int Tuple<>::CombineHashCodes(std::initializer_list<int> hashes) { return hashes.size() ? Combine(hashes) : 0; }
