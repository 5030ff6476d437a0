/*
 * Decides by a feature switch which kind of sockets is in use, and works out the chances of
 * enchanting one with a piece. The option's current level selects a row of the piece's chance
 * list, and the weights are summed as integers before they become percentages.
 */
#include "user/items/ItemSockets.h"

#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/FeatureOptions.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/texts/ClientText.h"
#include "ground/data/texts/TextReplacer.h"
#include "user/items/CommonUtilItems.h"
#include "user/items/UserItemData.h"

bool UsesSocketEnchant() {
    const auto features = CustomConfig::FeatureOptions();
    // Counts as off while there is no feature configuration.
    return features && features->ContainFeature(3037);
}

std::string PuzzleEnchantInfo::ToString() const {
    return Format("{{\"Level\" : {0}, \"Accumulation\" : {1}}}", Level, Accumulation);
}

PuzzleProbabilities::PuzzleProbabilities(const UserItemData& targetItem, const ItemGameData& toUsePuzzle) {
    const auto items = ItemDataManager::Instance();
    const PuzzleData* board = items->PuzzleData.Find(toUsePuzzle.m_PuzzleGroupId);
    // Weights are in hundredths of a percent. Integers avoid rounding errors in the shown values.
    int total = 0;
    for (size_t i = 0; i < OptionProbs.size(); i++) {
        const int level = targetItem.PuzzleEnchantInfos[i].Level;
        const auto chances = items->ItemProbData.All(toUsePuzzle.m_PuzzleProbIDs[i]);
        // The level is also the index into the chances, so it needs a row there and must be below
        // the piece's maximum. Otherwise the chance is 0. A weight of 1250 is shown as 12.5.
        const bool works = level >= 0 && level < toUsePuzzle.m_nMaxValue && level < std::ssize(chances);
        const int weight = works ? chances[level].Weight : 0;
        total += weight;
        // One option below the piece's minimum level is enough for the warning.
        NeedWarning |= level < toUsePuzzle.m_nMinValue;
        OptionProbs[i] = static_cast<float>(weight) / 100;
        const std::string name = board ? CommonUtil::GetOptionName(board->OptionInfos[i].OptionIndex) : "";
        OptionTexts[i] = Format("{0}: {1}", name, OptionProbs[i]);
    }
    // Limited to 100 percent: weights of 5000, 4000 and 3000 add up to 12000, which becomes 10000
    // and then 100.
    TotalProb = static_cast<float>(std::clamp(total, 0, 10000)) / 100;
    TotalProbText = TextLocalizerExtensions::GetReplacer(ClientText::PUZZLE_001)
                        .AddValue(ReplacingValueType::VALUE, FormatNumber(TotalProb, "N"))
                        .Replace();
}
