#include "features/dungeon/select/DungeonSuggestInfoTemplate.h"

#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/ValueSets.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/tables/dungeons/DungeonData.h"
#include "ground/data/tables/dungeons/LocalDungeonDatas.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(DungeonSuggestInfoTemplate);

static constexpr int PetText = 262963, PotionCountText = 262965, PetNameText = 261915;

void DungeonSuggestInfoTemplate::Init(int suggestAtk, AttributeType type, int potionLimit) {
    const bool hasElement = type != AttributeType::NONE;
    SuggestAtkTextMesh->SetText(
        FilledText(ValueTexts::SuggestedAttack, {{ReplacingValueType::VALUE, Format("{0:n0}", suggestAtk)}}));
    SuggestPetTextMesh->SetText(hasElement ? cText::GetText(PetText)
                                           : cText::GetText(PetNameText) + " " + cText::GetText(ThingTexts::None));
    SuggestPetTextMesh->ForceRebuild();
    SuggestPet1->Object().SetActive(hasElement);
    if (hasElement) {
        GameObjectUtils::SetAttrubuteIcon(SuggestPet1, type, 0);
        SuggestPetTextMesh->SetSprite(0, SuggestPet1);
    }
    PotionTextMesh->SetText(FilledText(PotionCountText, {{ReplacingValueType::COUNT, std::to_string(potionLimit)}}));
}

void DungeonSuggestInfoTemplate::Init(const LocalDungeonDatas& dungeon) { Init(*dungeon.stageData); }
void DungeonSuggestInfoTemplate::Init(const InfiniteTowerData& floor) {
    Init(floor.suggest_atk, AttributeType{floor.suggest_def}, floor.limit_potion);
}
void DungeonSuggestInfoTemplate::Init(const DungeonData& dungeon) {
    Init(dungeon.suggest_atk, AttributeType{dungeon.suggest_def}, dungeon.limit_potion);
}

void DungeonSuggestInfoTemplate::NameFields(Fields& f) {
    f("SuggestAtkTextMesh", SuggestAtkTextMesh);
    f("SuggestPetTextMesh", SuggestPetTextMesh);
    f("SuggestPet1", SuggestPet1);
    f("PotionTextMesh", PotionTextMesh);
}
