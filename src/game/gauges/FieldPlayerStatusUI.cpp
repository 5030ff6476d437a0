#include "game/gauges/FieldPlayerStatusUI.h"

#include "engine/sprites/Kit2dSprite.h"
#include "game/character/player/health/PlayerHealth.h"
#include "ground/core/util/ShareOf.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/MyUIProgressBar.h"
#include "user/badges/InducingObject.h"
#include "user/character/JobProgress.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/requests/Window_Character_Info.h"

COMPONENT(FieldPlayerStatusUI);

void FieldPlayerStatusUI::Init() {
    OwnCharacterWidget::Init();
    CharacterManager::Instance()->OnJobLevelUp.Add(this, &FieldPlayerStatusUI::OnCharacterJobLevelUp);
    jobButton->OnClick.Add(this, [] {
        if (GameSceneManager::Instance()->CurScene() != GameScene::Wedding) Window_Character_Info::Open(0, true);
    });
}

void FieldPlayerStatusUI::BeforePlacementDestroy() {
    OwnCharacterWidget::BeforePlacementDestroy();
    CharacterManager::Instance()->OnJobLevelUp.RemoveOwner(this);
}

void FieldPlayerStatusUI::Bind() {
    // the lambdas can use `health`, as they end with its events
    PlayerHealth& health = *character->playerHealth;
    Watch(FindOwnData()->OnJobAdvance, [this] { JobChange(); });
    Watch(health.OnHPChange, [this] { UpdateHP(); });
    const bool fury = health.energyType == EnergyPoolType::Fury;
    mpBarLabel->SetText(cText::GetText(fury ? ThingTexts::Fury : ThingTexts::Mana));
    if (fury) Watch(health.OnFPChange, [this, &health] { UpdateEnergy(health.FP(), health.MaxFP()); });
    else Watch(health.OnMPChange, [this, &health] { UpdateEnergy(health.MP(), health.MaxMP()); });
}

void FieldPlayerStatusUI::JobChange() {
    const JobBaseType job = FindOwnData()->Job();
    GameObjectUtils::SetJobIcon(jobSprite, job);
}

void FieldPlayerStatusUI::UpdateHP() {
    const PlayerHealth& health = *character->playerHealth;
    hpBar->SetValue(health.HpPercent());
    hpBarValueText->SetText(Format("{0:n0} / {1:n0}", health.HP(), health.MaxHP()));
}

void FieldPlayerStatusUI::UpdateEnergy(int value, int max) {
    energyBar->SetValue(ShareOf(value, max));
    energyBarValueText->SetText(Format("{0:n0}/{1:n0}", value, max));
}

void FieldPlayerStatusUI::OnCharacterJobLevelUp() {
    InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::STATS);
    JobProgress::hasRisen = true;
}

void FieldPlayerStatusUI::NameFields(Fields& f) {
    f("hpBar", hpBar);
    f("energyBar", energyBar);
    f("hpBarValueText", hpBarValueText);
    f("energyBarValueText", energyBarValueText);
    f("mpBarLabel", mpBarLabel);
    f("jobSprite", jobSprite);
    f("jobButton", jobButton);
}
