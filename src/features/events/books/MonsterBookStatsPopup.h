#pragma once
#include "engine/Component.h"
#include "ground/data/tables/items/OptionType.h"
#include "ground/ui/widgets/lists/ISlot.h"

#include <vector>

class CustomTextMesh;
class Kit2dUIScrollableArea;

/// An option and its value.
class StatTemplate : public Component, public ISlot {
public:
    void Init(OptionType option, int value);
    void OnInitInPoolMng() override;
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> m_optionName, m_optionValue;
};

/// What all registered monsters together give the character.
class MonsterBookStatsPopup : public Component {
public:
    void Activate();
    void DeActivate();
    void OnDestroy() override;
    void NameFields(Fields& f) override;

    /// In the order of the book.
    static std::vector<std::pair<OptionType, int>> CalculateMonsterBook();

private:
    std::vector<Ref<StatTemplate>> m_statList;
    Ref<StatTemplate> m_statTemplate;
    Ref<Kit2dUIScrollableArea> m_scrollArea;
    Ref<CustomTextMesh> emptyTMesh;
};
