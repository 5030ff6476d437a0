#pragma once
#include <array>
#include <string>

class UserItemData;
struct ItemGameData;

/// Whether a socket has three options that can be enchanted. Else it gives the option of the piece in it.
bool UsesSocketEnchant();

/// How far one option of a socket is enchanted.
struct PuzzleEnchantInfo {
    int Level = 0;
    int Accumulation = 0; // the step from which its value is worked out

    std::string ToString() const;
    bool operator==(const PuzzleEnchantInfo&) const = default;
};

/// The odds, in percent, of enchanting an item's socket with a piece.
struct PuzzleProbabilities {
    PuzzleProbabilities(const UserItemData& targetItem, const ItemGameData& toUsePuzzle);

    std::array<std::string, 3> OptionTexts; // "Attack: 12.5"
    std::array<float, 3> OptionProbs{};
    std::string TotalProbText;
    float TotalProb = 0;
    bool NeedWarning = false; // an option is below the level that the piece is made for

    std::string GetOptionProbsText(int index) const { return index >= 0 && index < 3 ? OptionTexts[index] : ""; }
    const std::string& GetTotalProbsText() const { return TotalProbText; }
};
