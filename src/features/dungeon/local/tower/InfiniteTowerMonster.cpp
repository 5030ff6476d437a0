/*
 * Shows a monster's icon and, on a click, its name. Show() must run before OnClick(), and the
 * monster must outlive this object because its address is kept.
 */
#include "features/dungeon/local/tower/InfiniteTowerMonster.h"

#include "game/Window.h"
#include "ground/data/tables/monsters/MonsterGameData.h"
#include "ground/ui/widgets/effects/DescribedUI.h"

COMPONENT(InfiniteTowerMonster);

void InfiniteTowerMonster::NameFields(Fields& f) {
    f("Icon", monsterIcon);
    f.Action("OnClick", &InfiniteTowerMonster::OnClick);
}

void InfiniteTowerMonster::Show(const MonsterGameData& monster) {
    mobData = &monster;
    const auto icons = OrvaneUIManager::Instance()->MobCollectionData();
    // If the icons are missing or the index isn't valid, the sprite keeps its earlier picture.
    if (icons && icons->IsValidSpriteId(monster.iconIndex)) monsterIcon->SetSprite(icons, monster.iconIndex);
}

void InfiniteTowerMonster::OnClick() {
    SimpleDescribedUI::Instance()->Show(mobData->name, Object().Position() + Vector3{0, 0, -10},
                                        SimpleDescribedUI::ShowingAnchor::UpperLeft, true);
}
