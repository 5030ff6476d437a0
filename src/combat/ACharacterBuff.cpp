/*
 * Works on buffList, where a buff has to be before AddBuff is called: AddBuff finds it by group,
 * applies its status effect, plays its sound and signals OnApplyBuff. RemoveBuff is the
 * counterpart and ends with OnRemoveBuff. UpdateBuff hands the groups whose time is over to
 * OnBuffTimeEnd.
 */
#include "combat/ACharacterBuff.h"

#include "character/player/health/ACharacterHealth.h"
#include "combat/BuffEffect.h"
#include "combat/BuffTimeData.h"
#include "data/tables/items/OptionType.h"
#include "engine/Pending.h"
#include "presentation/SoundManager.h"

#include <ranges>

ACharacterBuff::Buff ACharacterBuff::FindBuff(int group) const {
    const auto found = std::ranges::find(*buffList, group, &BuffTimeData::BuffGroup);
    return found == buffList->end() ? nullptr : *found;
}

// Goes backwards, so of several running effects the one latest in the list wins. With exceptData a
// caller can ask what would be left without that buff.
const BuffGameData* ACharacterBuff::GetLastActiveStatusEffect(const BuffTimeData* exceptData) const {
    constexpr OptionType statusEffectBuffs[] = {OptionType::STUN, OptionType::SLEEP, OptionType::MOVE_NON};
    for (const Buff& buff : *buffList | std::views::reverse)
        if (buff.get() != exceptData && !buff->BuffEnd() && std::ranges::count(statusEffectBuffs, buff->BuffOption()))
            return buff->buffReference;
    return nullptr;
}

// STUN and DOT share group 4, for example, while SLEEP has 32 to itself. Options without a group
// give -1.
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

// Coming and going.

void ACharacterBuff::ShowBuff(const Buff& buff) {
    buff->ApplyStatusEffect(healthManager);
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

// Doesn't erase the buff from buffList. Listeners are told last, when the status effect is already
// undone.
void ACharacterBuff::RemoveBuff(int type, bool force) {
    const Buff buff = FindBuff(type);
    if (!buff) return;
    buff->UndoStatusEffect();
    RemoveBuffEffect(buff, force);
    RemoveDebuffIcon(buff);
    OnRemoveBuff(*buff);
}

void ACharacterBuff::UpdateBuff() {
    // Groups are collected first, so OnBuffTimeEnd is free to change the list.
    std::vector<int> removeList;
    for (const Buff& buff : *buffList)
        if (buff->BuffEnd()) removeList.push_back(buff->BuffGroup());
    for (const int group : removeList) OnBuffTimeEnd(group);

    // Goes by effectList, so an effect whose buff isn't in buffList is found as well.
    Buffs shownOnly;
    for (const auto& effect : effectList)
        if (effect && effect->buffData->BuffEnd()) shownOnly.push_back(effect->buffData);
    for (const Buff& buff : shownOnly) RemoveBuffEffect(buff, false);
}

void ACharacterBuff::Clear() {
    // The list is emptied before anything is undone: whoever looks for buffs meanwhile finds none.
    // OnRemoveBuff isn't called here.
    for (const Buff& buff : std::exchange(*buffList, {})) buff->UndoStatusEffect();
}

void ACharacterBuff::OnDestroy() {
    Clear();
    // During a teardown the sound manager may be gone before this component.
    if (const auto sounds = SoundManager::Instance(); sounds && soundAnchor) sounds->StopAll(soundAnchor);
}

void ACharacterBuff::CreateBuffEffect(const Buff&, float) { PENDING("effects of buffs"); }
void ACharacterBuff::RemoveBuffEffect(const Buff&, bool) { PENDING("effects of buffs"); }
void ACharacterBuff::CreateDebuffIcon(const Buff&) { PENDING("icons of debuffs"); }
void ACharacterBuff::RemoveDebuffIcon(const Buff&) { PENDING("icons of debuffs"); }
