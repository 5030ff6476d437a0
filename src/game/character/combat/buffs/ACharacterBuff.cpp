#include "game/character/combat/buffs/ACharacterBuff.h"

#include "game/character/combat/CommonUtilCombat.h"
#include "game/character/combat/buffs/BuffEffect.h"
#include "game/character/combat/buffs/BuffIcon.h"
#include "game/character/combat/buffs/StatusEffect.h"
#include "game/character/player/health/ACharacterHealth.h"
#include "ground/data/tables/items/OptionType.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/character/BuffTimeData.h"

#include <ranges>

ACharacterBuff::Buff ACharacterBuff::FindBuff(int group) const {
    const auto found = std::ranges::find(*buffList, group, &BuffTimeData::BuffGroup);
    return found == buffList->end() ? nullptr : *found;
}

const BuffGameData* ACharacterBuff::GetLastActiveStatusEffect(const BuffTimeData* exceptData) const {
    constexpr OptionType statusEffectBuffs[] = {OptionType::STUN, OptionType::SLEEP, OptionType::MOVE_NON};
    for (const Buff& buff : *buffList | std::views::reverse)
        if (buff.get() != exceptData && !buff->BuffEnd() && std::ranges::count(statusEffectBuffs, buff->BuffOption()))
            return buff->buffReference;
    return nullptr;
}

int ACharacterBuff::GetBuffPositionGroup(OptionType optionType) {
    switch (optionType) {
        using enum OptionType;
    case STR: case INT: case DEX: case LUK: case MAX_HP: case DFN: case MAG_DFN: case MOVE_SPD_UP: return 1;
    case BAS_ATK: case ACR: case DODGE: case CRTCAL_PER: case FULL_IMMUNE: return 2;
    case GOLD_ADD: return 3;
    case STUN: case MOVE_NON: case SILENCE: case DOT: return 4;
    case EXP_ADD: return 6;
    case SLEEP: return 32;
    case SHIELD: return 33;
    default: return -1;
    }
}

// Adding and removing.

void ACharacterBuff::ShowBuff(const Buff& buff) {
    ApplyStatusEffect(*buff, healthManager);
    CreateBuffEffect(buff, usualScale);
    CreateDebuffIcon(buff);
}

void ACharacterBuff::AddBuff(int type, bool) {
    const Buff buff = FindBuff(type);
    if (!buff) return;
    ShowBuff(buff);
    SoundManager::Instance()->Play(buff->buffReference->soundId, SoundManager::Group::InGame, SoundManager::Channel::SE,
                                   SoundManager::Cache::Map, soundAnchor, false, "Buff", 1);
    OnApplyBuff(*buff);
}

void ACharacterBuff::RemoveBuff(int type, bool force) {
    const Buff buff = FindBuff(type);
    if (!buff) return;
    UndoStatusEffect(*buff);
    RemoveBuffEffect(buff, force);
    RemoveDebuffIcon(buff);
    OnRemoveBuff(*buff);
}

void ACharacterBuff::UpdateBuff() {
    std::vector<int> removeList;
    for (const Buff& buff : *buffList)
        if (buff->BuffEnd()) removeList.push_back(buff->BuffGroup());
    for (const int group : removeList) OnBuffTimeEnd(group);

    Buffs shownOnly;
    for (const auto& effect : effectList)
        if (effect && effect->buffData->BuffEnd()) shownOnly.push_back(effect->buffData);
    for (const Buff& buff : shownOnly) RemoveBuffEffect(buff, false);
}

void ACharacterBuff::Clear() {
    for (const auto& effect : std::exchange(effectList, {}))
        if (effect) effect->BuffEnd(true);
    for (const auto& [buff, icon] : std::exchange(debuffIconList, {}))
        if (icon) Destroy(Ref(&icon->Object()));
    for (const Buff& buff : std::exchange(*buffList, {})) UndoStatusEffect(*buff);
}

void ACharacterBuff::OnDestroy() {
    Clear();
    if (const auto sounds = SoundManager::Instance(); sounds && soundAnchor) sounds->StopAll(soundAnchor);
}

// Effects.

void ACharacterBuff::CreateBuffEffect(const Buff& buff, float scale) {
    const bool isOwn = healthManager && healthManager->faction() == Faction::Player;
    if (!effectAnchor || !(isOwn || buff->buffReference->isShareEffect)) return;
    effectList.push_back(SceneObject::Create(buff->buffReference->name, effectAnchor)->Add<BuffEffect>());
    effectList.back()->SetEffect(buff, scale);
    SetEffectPositions();
}

void ACharacterBuff::RemoveBuffEffect(const Buff& buff, bool force) {
    const auto found = std::ranges::find_if(effectList, [&](const auto& e) { return e && e->buffData == buff; });
    if (found == effectList.end()) return;
    (*found)->BuffEnd(force);
    effectList.erase(found);
    SetEffectPositions();
}

void ACharacterBuff::SetEffectPositions() {
    std::erase(effectList, nullptr);
    const Rect hitArea = healthManager ? healthManager->HitAreaWorldCoord() : Rect{};
    for (const auto& effect : effectList)
        if (const BuffGameData& record = *effect->buffData->buffReference; record.isOverlapEffect)
            effect->Object().SetLocalPosition(CommonUtil::GetBuffFXPosition(record.eBuffPosType, hitArea));
}

// Icons.

void ACharacterBuff::CreateDebuffIcon(const Buff& buff) {
    if (buff->BuffType() != BuffType::DEBUFF || !iconAnchor) return;
    const auto node = SceneObject::Create("BuffIcon", iconAnchor);
    node->layer = iconAnchor->layer;
    debuffIconList.emplace_back(buff, node->Add<BuffIcon>()).second->Init(buff);
    SetDebuffIconPositions();
}

void ACharacterBuff::RemoveDebuffIcon(const Buff& buff) {
    const auto found = std::ranges::find_if(debuffIconList, [&](const auto& each) { return each.first == buff; });
    if (found == debuffIconList.end()) return;
    if (found->second) Destroy(Ref(&found->second->Object()));
    debuffIconList.erase(found);
    SetDebuffIconPositions();
}

// Places the icons in a row below the anchor, centred on it.
void ACharacterBuff::SetDebuffIconPositions() {
    constexpr size_t mostIcons = 5;
    std::erase_if(debuffIconList, [](const auto& each) { return !each.second; });
    const size_t count = std::min(debuffIconList.size(), mostIcons);
    float x = count % 2 ? -debuffIconList[count / 2].second->IconHalfWidth() : 0;
    for (size_t i = 0; i < count / 2; i++) x -= 2 * debuffIconList[i].second->IconHalfWidth();
    for (size_t i = 0; i < count; i++) {
        const BuffIcon& icon = *debuffIconList[i].second;
        icon.Object().SetLocalPosition({x + icon.IconHalfWidth(), -icon.IconHalfHeight(), -10});
        icon.Object().name = std::to_string(i);
        x += 2 * icon.IconHalfWidth();
    }
}
