#pragma once
#include <string>
#include <vector>

struct ItemGameData;
struct OptionGameData;

/// A row in a list of options.
struct OptionDetailSlotData {
    const OptionGameData* optionGameData;
    bool isFixed; // a candidate for a fixed line

    std::string Name() const;
    std::string Min() const;
    std::string Max() const;
};

/// The options that a kind of item can get.
struct ObtainableOptions {
    explicit ObtainableOptions(const ItemGameData& item);

    std::vector<OptionDetailSlotData> optionList;
    int totalOptionCount = 0;      // number of option lines per item
    int fixedOptionCount = 0;      // number of fixed lines, which have their own candidates
    int fixedOptionTableCount = 0; // number of candidates for all fixed lines
    int randOptionCount() const { return totalOptionCount - fixedOptionCount; }
};
