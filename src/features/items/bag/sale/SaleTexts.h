#pragma once

/// The ids of what both windows for bulk sales tell the player.
namespace SaleTexts {

inline constexpr int Bag = 261042, Pets = 260129, Sure = 260412, NothingMarked = 261535, BusyPet = 240120;
inline constexpr int FineItem = 262102, HasPuzzle = 262103, FinePet = 262104,
                     ArmedPet = 262105; // why one might keep it

} // namespace SaleTexts
