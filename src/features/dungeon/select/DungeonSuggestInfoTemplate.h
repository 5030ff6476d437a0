#pragma once
#include "engine/Component.h"

class CustomTextMesh;
class Kit2dSprite;
enum class AttributeType : int;
struct DungeonData;
struct InfiniteTowerData;
struct LocalDungeonDatas;

/// A small panel (Dungeon/SuggestInfo) with a dungeon's requirements: attack, recommended element, and potions.
class DungeonSuggestInfoTemplate : public Component {
public:
    void Init(int suggestAtk, AttributeType type, int potionLimit);
    void Init(const LocalDungeonDatas& dungeon);
    void Init(const InfiniteTowerData& floor);
    void Init(const DungeonData& dungeon);
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> SuggestAtkTextMesh, SuggestPetTextMesh, PotionTextMesh;
    Ref<Kit2dSprite> SuggestPet1;
};
