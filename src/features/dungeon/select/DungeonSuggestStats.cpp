#include "features/dungeon/select/DungeonSuggestStats.h"

#include "game/Window.h"
#include "game/character/player/stats/MyCharacterStats.h"
#include "ground/core/ValueSets.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/tables/constants/SpriteNames.h"
#include "ground/data/tables/dungeons/DungeonData.h"
#include "ground/data/tables/dungeons/InfiniteTowerData.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/ui/framework/manager/UIControlType.h"

COMPONENT(DungeonSuggestStats);

static constexpr int TypeText = 264161, TypeBonusPercent = 50;
static constexpr const char* Key = "dungeonData";

template <class Stage>
static void OpenFor(const Stage* stage) {
    const auto request = std::make_shared<CreateData>(UIControlType::DUNGEON_SUGGEST_STATS_POPUP);
    request->Put(Key, stage);
    OrvaneUIManager::OpenUIControl(request);
}
void DungeonSuggestStats::Open(const DungeonData& dungeon) { OpenFor(&dungeon); }
void DungeonSuggestStats::Open(const InfiniteTowerData& floor) { OpenFor(&floor); }

std::string DungeonSuggestStats::AttackOf(const DungeonData& dungeon) {
    constexpr int attackText = 262898;
    return FilledText(attackText, {{ReplacingValueType::VALUE, Format("{0:n0}", dungeon.suggest_atk)}});
}

void DungeonSuggestStats::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<CreateData>(data);
    if (const auto dungeon = request.Get<const DungeonData*>(Key)) Show(dungeon->GetDungeonName(), *dungeon);
    if (const auto floor = request.Get<const InfiniteTowerData*>(Key))
        Show(std::to_string(floor->GetMonsterTowerFloor()), *floor);
}

template <class Stage>
void DungeonSuggestStats::Show(const std::string& title, const Stage& stage) {
    titleText->SetText(title);
    const CharacterStats& own = OwnStats();
    const std::pair<int, int> stats[] = {{own.hp, stage.recomm_hp}, {own.attack, stage.recomm_atk},
                                         {own.accuracy, stage.recomm_acc}, {own.physicalDefense, stage.recomm_def},
                                         {own.magicalDefense, stage.recomm_skill_def}};
    for (size_t row = 0; row < statsCurrentText.size(); row++) {
        const auto [current, suggested] = row < std::size(stats) ? stats[row] : std::pair{0, 0};
        SetStat(row, current, suggested);
    }
    SetProperty(AttributeType{stage.suggest_def});
    SetType(MonsterType{stage.recomm_boss_type});
}

void DungeonSuggestStats::SetStat(size_t row, int current, int suggested) {
    const bool tooLow = suggested > current;
    statsCurrentText[row]->SetText(Format(tooLow ? "[C33FC33F]{0:n0}[/c] [b]/" : "[263F263F]{0:n0}[/c] [b]/", current));
    statsSuggestText[row]->SetText(Format("{0:n0}", suggested));
    statsBackSprite[row]->SetSprite(tooLow ? "c_window_88" : "c_window_93");
}

static AttributeType WhatBeats(AttributeType boss) {
    using enum AttributeType;
    switch (boss) {
    case WATER: return EARTH;
    case FIRE: return WATER;
    case WIND: return FIRE;
    case EARTH: return WIND;
    default: return NONE;
    }
}

void DungeonSuggestStats::SetProperty(AttributeType boss) {
    const AttributeType better = WhatBeats(boss);
    goBonus->SetActive(better != AttributeType::NONE);
    goNoneBonus->SetActive(better == AttributeType::NONE);
    if (better == AttributeType::NONE) return;
    propertyBossSprite->SetSprite(Constants::GetSpriteNameByAttribute(boss));
    propertySuggestSprite->SetSprite(Constants::GetSpriteNameByAttribute(better));
    propertyText->SetText(FilledText(ValueTexts::StrongAgainst,
                                     {{ReplacingValueType::ATTRIBUTE_NAME, GameObjectUtils::GetFullName(boss)}}));
}

void DungeonSuggestStats::SetType(MonsterType boss) {
    const auto better = boss == MonsterType::HUMAN ? MonsterType::DEVIL : MonsterType(static_cast<int>(boss) - 1);
    GameObjectUtils::SetMonsterTypeIcon(typeBossSprite, boss);
    GameObjectUtils::SetMonsterTypeIcon(typeSuggesstSprite, better);
    typeText->SetText(FilledText(TypeText, {{ReplacingValueType::TYPE_NAME, GameObjectUtils::GetName(boss)},
                                            {ReplacingValueType::PERCENT, TypeBonusPercent}}));
}

void DungeonSuggestStats::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("titleText", titleText);
    f("statsCurrentText", statsCurrentText);
    f("statsSuggestText", statsSuggestText);
    f("statsBackSprite", statsBackSprite);
    f("goBonus", goBonus);
    f("goNoneBonus", goNoneBonus);
    f("propertyBossSprite", propertyBossSprite);
    f("propertySuggestSprite", propertySuggestSprite);
    f("propertyText", propertyText);
    f("typeBossSprite", typeBossSprite);
    f("typeSuggesstSprite", typeSuggesstSprite);
    f("typeText", typeText);
}
