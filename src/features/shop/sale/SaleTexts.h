#pragma once

/// Ids of texts that several selling windows share.
namespace SaleTexts {

inline constexpr int Bag = 261042, Sure = 260412, NothingMarked = 261535, ArmedPetMarked = 262617, SoulMarked = 263782,
                     SellOne = 943001;
inline constexpr int FineItem = 262102, HasPuzzle = 262103, FinePet = 262104,
                     ArmedPet = 262105; // warnings before a sale

} // namespace SaleTexts
