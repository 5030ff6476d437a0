#pragma once
#include "engine/Component.h"

class CustomTextMesh;
class DungeonSuggestInfoTemplate;
class GiftSlots;
class InfiniteTowerMonster;
class Kit2dUIScrollableArea;
struct InfiniteTowerData;

/// Shows the selected floor's monsters and rewards.
class InfiniteTowerStageInfo : public Component {
public:
    void Show(const InfiniteTowerData& stage);
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> StageInfoTitleText;
    Ref<Kit2dUIScrollableArea> monsters;
    Ref<DungeonSuggestInfoTemplate> dungeonSuggest;
    Ref<GiftSlots> reward;
    Ref<InfiniteTowerMonster> monsterTemplate;
};
