#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;
enum class AttributeType : int;
enum class MonsterType : int;
struct DungeonData;
struct InfiniteTowerData;

/// Compares the hero's stats with the stats recommended for a dungeon or a floor of the tower, and shows the boss's
/// weakness.
class DungeonSuggestStats : public OrvaneUIPopup {
public:
    static void Open(const DungeonData& dungeon);
    static void Open(const InfiniteTowerData& floor);
    static std::string AttackOf(const DungeonData& dungeon); // recommended attack, for the lists

    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    template <class Stage>
    void Show(const std::string& title, const Stage& stage);
    void SetStat(size_t row, int current, int suggested);
    void SetProperty(AttributeType boss);
    void SetType(MonsterType boss);

    Ref<CustomTextMesh> titleText, propertyText, typeText;
    std::vector<Ref<CustomTextMesh>> statsCurrentText, statsSuggestText;
    std::vector<Ref<Kit2dSlicedSprite>> statsBackSprite;
    Ref<SceneObject> goBonus, goNoneBonus;
    Ref<Kit2dSprite> propertyBossSprite, propertySuggestSprite, typeBossSprite, typeSuggesstSprite;
};
