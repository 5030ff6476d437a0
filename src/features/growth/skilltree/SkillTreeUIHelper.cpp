#include "features/growth/skilltree/SkillTreeUIHelper.h"

#include "engine/sprites/Kit2dSprite.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/sets/JobType.h"
#include "ground/data/tables/skills/BuffGameData.h"
#include "ground/data/tables/skills/SkillData.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/data/texts/TextReplacer.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

using enum EnergyPoolType;

namespace {

using Values = std::vector<std::string>;
using Buffs = std::vector<const BuffGameData*>;

constexpr char NoSkill[] = "Error 01", NoOption[] = "Error 02";
constexpr int AttackRateText = 269393, AggroText = 269394;
constexpr int AuraText = 502010, LessText = 502013, MoreText = 502014;
constexpr int ActiveTexts[] = {262994, 262993};                                        // indexed by the kind of energy
// indexed by the number of buffs, then by the kind of energy
constexpr int BuffTexts[][2] = {{502007, 502006}, {502003, 502002}, {502005, 502004}};
constexpr int AuraTexts[][2] = {{}, {502009, 502008}, {502012, 502011}};

EnergyPoolType OwnEnergy() {
    const auto own = OwnCharacter();
    return own && own->playerHealth ? own->playerHealth->energyType : Mana;
}

std::string Red(const std::string& value) { return GameObjectUtils::ColorForm(value, HexColor::Red); }
std::string Red(int value) { return Red(TextOf(value)); }
std::string Blue(const std::string& value) { return GameObjectUtils::ColorForm(value, HexColor::Blue); }

/// If the placeholders in the text don't match the values, returns the skill's own text unchanged.
std::string Fill(const std::string& text, const Values& values, const std::string& ownText) {
    const std::vector<FormatArgument> arguments(values.begin(), values.end());
    return TryFormatText(text, arguments).value_or(ownText);
}

std::string Fill(const std::string& text, const Values& values) { return Fill(text, values, text); }

std::string Replace(const std::string& text, const std::vector<std::pair<const char*, std::string>>& places) {
    TextReplacer replacer = TextLocalizerExtensions::GetReplacer(text);
    for (const auto& [place, value] : places) replacer.AddValue(place, value);
    return replacer.Replace();
}

bool Counts(const BuffGameData* buff) { return buff && !buff->isError; }

Buffs BuffsOf(const SkillData& skill) {
    Buffs buffs{skill.m_BuffData_1(), skill.m_BuffData_2()};
    std::erase_if(buffs, [](const BuffGameData* buff) { return !Counts(buff); });
    return buffs;
}

std::string DurationOf(const Buffs& buffs) {
    return TextOf(buffs.empty() ? 0.f : static_cast<float>(buffs.back()->duration));
}

// Short descriptions for slots.

std::string ShortAttack(const SkillData& skill, EnergyPoolType energy) {
    return Replace(cText::GetText(ActiveTexts[energy == Fury]),
                   {{"{value}", Red(skill.skill_dam_default)},
                    {energy == Fury ? "{fury}" : "{mana}", Blue(TextOf(skill.GetSkillCost(energy)))},
                    {"{count}", Red(skill.monster_limit)},
                    {"{cooldown}", Red(skill.cooldown_time)}});
}

std::string ShortBuff(const std::string& text, const SkillData& skill, EnergyPoolType energy) {
    const Buffs buffs = BuffsOf(skill);
    Values values;
    for (const BuffGameData* buff : buffs) values.push_back(buff->GetFormatValueString(true));
    values.insert(values.end(),
                  {Blue(TextOf(skill.GetSkillCost(energy))), Red(DurationOf(buffs)), Red(skill.cooldown_time)});
    return Fill(cText::GetText(BuffTexts[buffs.size()][energy == Fury]), values, text);
}

std::string ShortAura(const std::string& text, const SkillData& skill, EnergyPoolType energy) {
    const Buffs buffs = BuffsOf(skill);
    if (buffs.empty()) return {};
    Values values{Blue(cText::GetText(AuraText))};
    for (const BuffGameData* buff : buffs)
        values.insert(values.end(),
                      {buff->GetFormatValueString(true), cText::GetText(buff->isIncrease ? MoreText : LessText)});
    values.insert(values.end(), {Blue(TextOf(skill.GetSkillCost(energy))), Red(skill.cooldown_time)});
    return Fill(cText::GetText(AuraTexts[buffs.size()][energy == Fury]), values, text);
}

// Full descriptions.

/// Returns nullopt if the text has more placeholders than there are values.
std::optional<std::string> WhatItDoes(const std::string& text, const SkillData& skill, EnergyPoolType energy) {
    using enum OptionType;
    const BuffGameData* buff = skill.m_BuffData_1();
    const Values values{TextOf(skill.dul_target_count), TextOf(skill.skill_dam_default),
                        TextOf(skill.GetSkillCost(energy)), TextOf(skill.monster_limit), TextOf(skill.cooldown_time)};
    const auto isOf = [&](std::initializer_list<OptionType> types) {
        return Counts(buff) && std::ranges::count(types, buff->eBuffOptionType) > 0;
    };
    if (!isOf({STUN, SILENCE, SLEEP, MOVE_NON, DOT}))
        return TryFormatText(text, std::vector<FormatArgument>(values.begin(), values.end()));
    std::vector<std::pair<const char*, std::string>> places{
        {"{0}", values[0]}, {"{1}", values[1]}, {"{2}", values[2]},
        {"{3}", values[3]}, {"{4}", values[4]}, {"{buff_duration}", TextOf(buff->duration)}};
    if (isOf({DOT}))
        places.insert(places.end(), {{"{buff_value2}", TextOf(buff->value2)}, {"{buff_value1}", TextOf(buff->value1)}});
    return Replace(text, places);
}

std::string LongAttack(const std::string& text, const SkillData& skill, EnergyPoolType energy, bool appendLine) {
    const std::optional<std::string> deed = WhatItDoes(text, skill, energy);
    if (!deed) return text;
    std::string all = *deed;
    if (Project::currentType() >= ProjectType{1} && Project::currentType() <= ProjectType{4}) return all;
    const auto tenth = [](int value) { return static_cast<int>(static_cast<float>(value) * 0.1f); };
    all += appendLine ? "\n" : " ";
    all += Format(cText::GetText(AttackRateText), tenth(skill.skill_attack_rate));
    if (skill.HasAggro()) all += Format(cText::GetText(AggroText), tenth(skill.AbsAggro()));
    return all;
}

std::string HealOverTime(const std::string& text, const SkillData& skill, const BuffGameData& buff) {
    const bool takesMana = skill.consume_mana >= 1;
    if (!takesMana && skill.consume_fury < 1) return {};
    return Replace(text, {{"{duration}", TextOf(buff.duration)},
                          {"{value1}", TextOf(buff.value1)},
                          {takesMana ? "{consume_mana}" : "{consume_fury}",
                           TextOf(takesMana ? skill.consume_mana : skill.consume_fury)},
                          {"{cooldown_time}", TextOf(skill.cooldown_time)}});
}

std::string LongBuff(const std::string& text, const SkillData& skill, EnergyPoolType energy) {
    if (const BuffGameData* first = skill.m_BuffData_1();
        first && first->eBuffType == BuffType::BUFF && first->eBuffOptionType == OptionType::DOT)
        return HealOverTime(text, skill, *first);
    const Buffs buffs = BuffsOf(skill);
    Values values;
    for (const BuffGameData* buff : buffs) values.push_back(buff->GetValueString(true));
    values.insert(values.end(), {TextOf(skill.GetSkillCost(energy)), DurationOf(buffs), TextOf(skill.cooldown_time)});
    return Fill(text, values);
}

std::string LongAura(const std::string& text, const SkillData& skill, EnergyPoolType energy) {
    const auto value = [](const BuffGameData* buff) { return buff ? buff->GetValueString(true) : std::string(); };
    Values values{value(skill.m_BuffData_1())};
    if (BuffsOf(skill).size() == 2) values.push_back(value(skill.m_BuffData_2()));
    values.insert(values.end(), {TextOf(skill.GetSkillCost(energy)), TextOf(skill.cooldown_time)});
    return Fill(text, values);
}

} // namespace

std::string SkillTreeUIHelper::GetDescription(const SkillTreeData& baseData, VIEW_TYPE viewType, const SkillData* skill,
                                              const OptionGameData* option, bool appendLine) {
    using enum SKILL_UI_TYPE;
    const SKILL_UI_TYPE type = baseData.GetSkillUIType();
    const bool isShort = viewType == VIEW_TYPE::SLOT;
    const std::string text = baseData.m_strDesc();
    if (type == Passive) {
        if (isShort) return {};
        if (!option || option->isError) return NoOption;
        return Fill(text, {option->desc, option->desc, option->GetValueString(0)});
    }
    if (!skill) return NoSkill;
    const EnergyPoolType energy = OwnEnergy();
    if (type == Active) return isShort ? ShortAttack(*skill, energy) : LongAttack(text, *skill, energy, appendLine);
    if (type == Buff) return isShort ? ShortBuff(text, *skill, energy) : LongBuff(text, *skill, energy);
    return isShort ? ShortAura(text, *skill, energy) : LongAura(text, *skill, energy);
}

std::string SkillTreeUIHelper::GetDescription(const SkillTreeData& row, VIEW_TYPE viewType) {
    return GetDescription(row, viewType, row.m_SkillData(), row.m_OptionData(), false);
}

std::string SkillTreeUIHelper::GetDescriptionCurr(const SkillTreeNode& node, VIEW_TYPE viewType, bool appendLine) {
    const SkillTreeData& row = *node.m_CurrData();
    return GetDescription(row, viewType, node.m_FinalSkillData(), row.m_OptionData(), appendLine);
}

std::string SkillTreeUIHelper::GetDescriptionNext(const SkillTreeNode& node, VIEW_TYPE viewType, bool appendLine) {
    if (node.m_FirstData()->GetSkillUIType() == SKILL_UI_TYPE::Passive) {
        const SkillTreeData& next = *node.m_NextData();
        return GetDescription(next, viewType, node.m_FinalSkillData(), next.m_OptionData(), appendLine);
    }
    const SkillTreeData& row = *node.m_CurrData();
    return GetDescription(row, viewType, node.m_NextSkillData(), row.m_OptionData(), appendLine);
}

void SkillTreeUIHelper::ShowIcon(const SkillTreeData& row, const SkillData* skill, const Ref<Kit2dSprite>& icon,
                                 const Ref<Kit2dSprite>& elemental) {
    icon->SetSprite(OrvaneUIManager::Instance()->SkillIconCollectionData(), row.m_nIconId);
    const bool isAttack = row.m_eApplyFlag() == E_APPLY_FLAG::E_ACTIVE && skill;
    elemental->Object().SetActive(isAttack);
    if (isAttack) GameObjectUtils::SetAttrubuteIcon(elemental, skill->eAttributeType(), 1);
}
