#pragma once
#include <string>
#include <vector>

struct ItemGameData;
struct OptionGameData;

/// A row in a list of options.
struct OptionDetailSlotData {
    const OptionGameData* optionGameData;
    bool isFixed; // one of those that a fixed line is drawn from

    std::string Name() const;
    std::string Min() const;
    std::string Max() const;
};

/// The options that items of a kind can get.
struct ObtainableOptions {
    explicit ObtainableOptions(const ItemGameData& item);

    std::vector<OptionDetailSlotData> optionList;
    int totalOptionCount = 0;      // lines that an item gets
    int fixedOptionCount = 0;      // of them with candidates of their own
    int fixedOptionTableCount = 0; // these candidates, of all such lines
    int randOptionCount() const { return totalOptionCount - fixedOptionCount; }
};
