#pragma once
#include <array>
#include <string>

class UserItemData;
struct ItemGameData;

/// Whether sockets have three options that can be enchanted. If not, a socket gives the option of the piece in it.
bool UsesSocketEnchant();

/// The enchantment of one of a socket's options.
struct PuzzleEnchantInfo {
    int Level = 0;
    int Accumulation = 0; // the step that determines its value

    std::string ToString() const;
    bool operator==(const PuzzleEnchantInfo&) const = default;
};

/// The chances, in percent, of enchanting an item's socket with a piece.
struct PuzzleProbabilities {
    PuzzleProbabilities(const UserItemData& targetItem, const ItemGameData& toUsePuzzle);

    std::array<std::string, 3> OptionTexts; // "Attack: 12.5"
    std::array<float, 3> OptionProbs{};
    std::string TotalProbText;
    float TotalProb = 0;
    bool NeedWarning = false; // the piece is meant for a higher level than that of an option

    std::string GetOptionProbsText(int index) const { return index >= 0 && index < 3 ? OptionTexts[index] : ""; }
    const std::string& GetTotalProbsText() const { return TotalProbText; }
};
