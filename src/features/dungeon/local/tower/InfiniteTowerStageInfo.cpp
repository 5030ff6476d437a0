#include "features/dungeon/local/tower/InfiniteTowerStageInfo.h"

#include "features/dungeon/local/tower/InfiniteTowerMonster.h"
#include "features/dungeon/select/DungeonSuggestInfoTemplate.h"
#include "game/Window.h"
#include "ground/data/tables/dungeons/InfiniteTowerDataManager.h"
#include "ground/data/tables/monsters/MonsterDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/ui/util/UIInteractionExtensions.h"

COMPONENT(InfiniteTowerStageInfo);

void InfiniteTowerStageInfo::NameFields(Fields& f) {
    f("StageInfoTitleText", StageInfoTitleText);
    f("AppearScrollArea1", monsters);
    f("monsterTemplate", monsterTemplate);
    f("dungeonSuggest", dungeonSuggest);
    f("reward", reward);
}

void InfiniteTowerStageInfo::Show(const InfiniteTowerData& stage) {
    StageInfoTitleText->SetText(
        FilledText(ValueTexts::Floor, {{ReplacingValueType::FLOOR, stage.GetMonsterTowerFloor()}}));
    dungeonSuggest->Init(stage);
    reward->Show(stage.GetGifts());

    UIInteractionExtensions::DestroyChildren(monsters->contentContainer);
    for (const InfiniteSpawnData& wave : InfiniteTowerDataManager::Instance()->GetSpawnDataList(stage.floor_seq))
        Instantiate(monsterTemplate, monsters->contentContainer)
            ->Show(*MonsterDataManager::Instance()->GetMobData(wave.mob_id));
    monsters->SetValue(0);
}
