#include "game/gauges/CharacterStateUI.h"

#include "engine/Lerp.h"
#include "engine/Numbers.h"
#include "engine/Pixels.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerFever.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/stats/MyCharacterStats.h"
#include "game/effects/EffectManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/util/ShareOf.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/tables/constants/Limits.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/MyUIBlendingModel.h"
#include "user/badges/InducingObject.h"
#include "user/character/JobProgress.h"
#include "user/character/OwnData.h"
#include "user/requests/Window_Character_Info.h"

COMPONENT(CharacterStateUI);

static constexpr const char* SparkNames[] = {"UI_FX_Fever_GaugeBar_Spark", "UI_FX_Fever_GaugeBar_Spark_02"};

void CharacterStateUI::Init(Ref<CustomTextMesh> xpText) {
    xpTMesh = xpText;
    const auto characters = CharacterManager::Instance();
    characters->OnCreatePlayerCharacter.Add(this, [this] { InformTarget(OwnCharacter()); });
    characters->OnLevelUp.Add(this, [] { InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::STATS); });
    characters->OnJobLevelUp.Add(this, [] {
        InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::STATS);
        JobProgress::hasRisen = true;
    });
    statButton->OnClick.Add(this, [] {
        if (GameSceneManager::Instance()->CurScene() == GameScene::Field) Window_Character_Info::Open(0, true);
    });
    m_BattlePowerFader->floatBlendingEvent.Add(
        this, [this](float power) { powerTMesh->SetText(Format("{0:n0}", RoundToInt(power))); });
}

void CharacterStateUI::BeforeDestroy() {
    binding.reset();
    const auto characters = CharacterManager::Instance();
    for (Signal<>* each : {&characters->OnCreatePlayerCharacter, &characters->OnLevelUp, &characters->OnJobLevelUp})
        each->RemoveOwner(this);
}

void CharacterStateUI::InformTarget(const Ref<PlayerCharacterInit>& playerInit) {
    character = playerInit;
    const Mortal* bound = &binding.emplace();
    const auto characters = CharacterManager::Instance();
    PlayerHealth& health = *character->playerHealth;
    health.OnCharDestroy.Add(bound, [this] {
        binding.reset();
        character = nullptr;
    });
    for (Signal<>* each : {&health.OnHPChange, &health.OnMPChange, &health.OnFPChange})
        each->Add(bound, [this] { UpdateGauges(); });
    character->playerFever->OnChangeFvGauge.Add(bound, [this] { UpdateFeverGauge(); });
    character->userCharacterData->OnGainEXP.Add(bound, [this] { UpdateXP(); });
    for (Signal<>* each : std::array<Signal<>*, 3>{&characters->OnLevelUp, &characters->OnJobLevelUp,
                                                   &GameSettingsManager::Instance()->OnCompletedMapChange})
        each->Add(bound, [this] { UpdateStatusUI(); });

    CharacterBattlePower& power = OwnStats().m_BattlePower;
    power.OnChangeBattlePower.Add(bound, [this](const CharacterBattlePower& now, bool bShow) {
        if (bShow) BlendBattlePower(now.m_nFinalBattlePower(), 0.5f);
    });

    mp.bar->Object().SetActive(health.energyType == EnergyPoolType::Mana);
    fp.bar->Object().SetActive(health.energyType == EnergyPoolType::Fury);
    health.ResetEnergyRegeneration();
    SetJobFace(character->userCharacterData->Job());
    UpdateFeverGauge();
    UpdateStatusUI();
    BlendBattlePower(power.m_nFinalBattlePower(), 0.01f);
}

void CharacterStateUI::SetJobFace(JobBaseType job) { GameObjectUtils::SetJobIcon(characterJobIcon, job); }

void CharacterStateUI::UpdateStatusUI() {
    if (character) {
        UpdateGauges();
        UpdateXP();
        UpdateMainInfo();
    }
}

void CharacterStateUI::Gauge::Show(int value, int max) const {
    bar->SetValue(ShareOf(value, max));
    text->SetText(Format("{0:n0}/{1:n0}", value, max));
}

void CharacterStateUI::UpdateGauges() {
    const PlayerHealth& health = *character->playerHealth;
    hp.Show(health.HP(), health.MaxHP());
    if (health.energyType == EnergyPoolType::Fury) fp.Show(health.FP(), health.MaxFP());
    else mp.Show(health.MP(), health.MaxMP());
}

void CharacterStateUI::UpdateXP() {
    const auto characters = CharacterManager::Instance();
    const UserCharacterData& ucd = *character->userCharacterData;
    const int cur = characters->GetMyCurrentLevelEXP(), next = characters->GetMyNextLevelEXP();
    xpTMesh->SetText(
        ucd.Level() >= Constants::MaxLevel() ? "EXP 100%"
        : next == 0                          ? "EXP 0%"
                    : Format("EXP {0:F2}%", CommonUtil::Floor(Clamp01(ShareOf(ucd.EXP() - cur, next - cur)) * 100, 2)));
}

void CharacterStateUI::UpdateMainInfo() {
    const UserCharacterData& ucd = *character->userCharacterData;
    const int jobLevel = JobProgress::LevelOf(ucd);
    levelNameTMesh->SetText(Format("[FFFFFFFF]LV.{0} [f24][JOB LV.{1}][/f]\n{2}[/c]", ucd.Level(), jobLevel,
                                   cText::GetText(ThingTexts::BattlePower)));
}

void CharacterStateUI::UpdateFeverGauge() {
    const PlayerFever& fever = *character->playerFever;
    m_FeverGauge->SetValue(ShareOf(fever.DisPlayFvGauge(), character->playerHealth->maxFv));
    for (const bool during : {false, true}) {
        Ref<SceneObject>& spark = sparks[during];
        if (!spark)
            spark = EffectManager::Instance()->CreateUIEffect(SparkNames[during], &m_FeverSprite->Object(), false);
        if (!spark) continue;
        spark->SetActive(fever.IsFeverMode() == during);
        spark->SetLocalPosition({m_FeverSprite->Dimensions().x / PixelsPerUnit, 0, -1}); // the end of the filled part
    }
}

void CharacterStateUI::BlendBattlePower(int power, float seconds) {
    m_BattlePowerFader->StartBlendingFromNow(MyUIBlendingData{static_cast<float>(power), true}, seconds);
}

void CharacterStateUI::NameFields(Fields& f) {
    f("statButton", statButton);
    f("characterJobIcon", characterJobIcon);
    f("levelNameTMesh", levelNameTMesh);
    f("powerTMesh", powerTMesh);
    f("hpGauge", hp.bar);
    f("hpTMesh", hp.text);
    f("mpGauge", mp.bar);
    f("mpTMesh", mp.text);
    f("fpGauge", fp.bar);
    f("fpTMesh", fp.text);
    f("m_FeverGauge", m_FeverGauge);
    f("m_FeverSprite", m_FeverSprite);
    f("m_BattlePowerFader", m_BattlePowerFader);
}
