#include "game/monster/display/FieldMonsterUI.h"

#include "engine/Clock.h"
#include "engine/Pixels.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/character/player/CharacterUI.h"
#include "game/character/player/health/ACharacterHealth.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/body/MonsterHealth.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/data/tables/constants/SpriteNames.h"
#include "ground/data/tables/monsters/MonsterGameData.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/MyUIProgressBar.h"

COMPONENT(FieldMonsterUI);

static constexpr float nameMargin = 0.09f;

void FieldMonsterUI::NameFields(Fields& f) {
    f("nameText", nameText);
    f("nameRoot", nameRoot);
    f("monsterAttribute", monsterAttribute);
    f("monsterNameBack", monsterNameBack);
    f.Optional("hpBar", hpBar);
    f.Optional("bossCasting", bossCasting);
}

void CharacterUI::Init(const Ref<MonsterAI>& monAI) {
    const auto plate = monsterFieldUI ? nullptr : MakePlate(Constants::monsterFieldUIResPath, Faction::Monster);
    if (plate) monsterFieldUI = plate->Get<FieldMonsterUI>();
    if (monsterFieldUI) monsterFieldUI->Init(monAI->monsterDatas.monsterData(), monAI->monsterHealth);
}

void FieldMonsterUI::Init(const MonsterGameData* monsterData, Ref<ACharacterHealth> health) {
    if (healthManager) healthManager->OnHPChange.RemoveOwner(this);
    healthManager = health;
    if (health) health->OnHPChange.Add(this, &FieldMonsterUI::UpdateHP);
    Object().SetActive(true);
    UpdateHP();

    nameText->SetText(monsterData->name);
    const float width = nameText->GetTextWidth() + 2 * nameMargin;
    monsterNameBack->SetDimensions(
        {width * PixelsPerUnit / monsterNameBack->Object().LocalScale().x, monsterNameBack->Dimensions().y});
    monsterAttribute->SetSprite(Constants::GetAttributeSpriteNameField(monsterData->attributeType));
    monsterAttribute->Object().SetLocalPosition({-width / 2 - 0.04f, 0, -0.02f});

    const float height = 1.25f * (health && health->hitArea ? health->HitAreaWorldCoord().height : 1);
    nameRoot->SetLocalPosition({0, height, -10});
    if (bossCasting) bossCasting->Object().SetLocalPosition({0, height + 0.2222f, -10});
}

void FieldMonsterUI::UpdateHP() {
    if (hpBar && healthManager) hpBar->SetValue(healthManager->HpPercent());
}

void FieldMonsterUI::StartCasting(float castingTime) {
    StopCasting();
    if (!bossCasting || !Object().ActiveInScene()) return;
    bossCasting->Object().SetActive(true);
    StartRoutine(FillCastingBar(castingTime));
}

void FieldMonsterUI::StopCasting() {
    StopAllRoutines();
    if (bossCasting) bossCasting->Object().SetActive(false);
}

Routine FieldMonsterUI::FillCastingBar(float castingTime) {
    for (float elapsed = 0; elapsed < castingTime; elapsed += Clock::DeltaTime()) {
        bossCasting->SetValue(elapsed / castingTime);
        co_yield nullptr;
    }
    bossCasting->SetValue(1);
    co_yield Yield{Yield::Until::RealSeconds, 2};
    bossCasting->Object().SetActive(false);
}
