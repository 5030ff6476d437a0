#pragma once
#include "engine/Component.h"
#include "ground/data/tables/items/OptionType.h"
#include "ground/ui/widgets/lists/RowList.h"

class CustomTextMesh;

/// A stat and its value.
class StatTemplate : public Component {
public:
    void Init(OptionType option, int value);
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> m_optionName, m_optionValue;
};

/// The total bonus from all registered monsters.
class MonsterBookStatsPopup : public Component {
public:
    void Activate();
    void DeActivate();
    void NameFields(Fields& f) override;

    /// In the order of the book.
    static std::vector<std::pair<OptionType, int>> CalculateMonsterBook();

private:
    RowList<StatTemplate> stats;
    Ref<CustomTextMesh> emptyTMesh;
};
