#include "game/character/combat/buffs/PlayerBuff.h"

#include "game/character/combat/buffs/BuffIconUIManager.h"
#include "game/character/combat/hits/CombatPacketData.h"
#include "game/character/player/CharacterUI.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerSound.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/stats/ACharacterStats.h"
#include "game/hub/FightResults.h"
#include "game/hud/BattleFieldUI.h"
#include "game/skills/SkillTreeManager.h"
#include "ground/data/tables/skills/SkillDataManager.h"
#include "user/character/BuffTimeData.h"

COMPONENT(PlayerBuff);

void PlayerBuff::SetupEvents(const Ref<PlayerCharacterInit>& root) {
    playerInit = root;
    healthManager = root->playerHealth;
}

void PlayerBuff::SetData() {
    Init(playerInit->userCharacterData);
    if (ucd && playerInit->IsPlayer()) ApplyAura();
}

void PlayerBuff::Init(std::shared_ptr<UserCharacterData> data) {
    IsAuraRequesting = false;
    if (!data) return;
    data == ucd ? Unsubscribe() : Clear();
    ucd = std::move(data);
    buffList = {ucd, &ucd->BuffList};
    ucd->OnBuffAdd.Add(this, &PlayerBuff::AddBuff);
    ucd->OnBuffRemove.Add(this, &PlayerBuff::RemoveBuff);
    ucd->OnChangeBuffs.Add(this, [this] {
        if (playerInit->playerStats) playerInit->playerStats->UpdateBuffStat();
    });

    iconAnchor = playerInit->charUIManager->uiholder;
    effectAnchor = playerInit->uiRoot;
    soundAnchor = playerInit->playerSound->SFXRoot;
    if (const auto row = BattleFieldUI::Instance()->BuffIconUI; row && playerInit->IsPlayer()) row->Init(ucd);
}

void PlayerBuff::Unsubscribe() {
    if (!ucd) return;
    ucd->OnBuffAdd.RemoveOwner(this);
    ucd->OnBuffRemove.RemoveOwner(this);
    ucd->OnChangeBuffs.RemoveOwner(this);
}

void PlayerBuff::OnBuffTimeEnd(int buffGroup) { ucd->RemoveBuff(buffGroup); }

void PlayerBuff::Clear() {
    Unsubscribe();
    ACharacterBuff::Clear();
}

// Auras.

static const SkillData* Skill(int id) { return SkillDataManager::Instance()->GetData_SkillData(id); }

static std::vector<const BuffGameData*> BuffsOf(const SkillData& aura) {
    std::vector buffs{aura.m_BuffData_1(), aura.m_BuffData_2()};
    std::erase_if(buffs, [](const BuffGameData* buff) { return !buff || buff->isError; });
    return buffs;
}

bool PlayerBuff::HasSameAura(int skillGroup) const { return currAura && currAura->skill_group == skillGroup; }

void PlayerBuff::AuraOn(int nSkill_Id, bool bAddBuff) {
    constexpr int64_t untilSwitchedOff = 9'999'999'999;
    const SkillData* aura = Skill(nSkill_Id);
    if (!aura) return;
    currAura = aura;
    if (!bAddBuff) return;
    for (const BuffGameData* buff : BuffsOf(*aura))
        ucd->AddBuff(std::make_shared<BuffTimeData>(buff, untilSwitchedOff));
}

void PlayerBuff::AuraOff(int nSkill_Id) {
    const SkillData* aura = Skill(nSkill_Id);
    if (!aura) return HasAura() ? ClearAura() : void();
    for (const BuffGameData* buff : BuffsOf(*aura)) ucd->RemoveBuff(buff->buff_group);
    currAura = nullptr;
}

void PlayerBuff::ClearAura() {
    if (currAura) AuraOff(currAura->skill_id);
    IsAuraRequesting = false;
}

void PlayerBuff::ApplyAura() {
    if (const auto saved = Skills().LoadAuraPacketData()) FightResults::ProcessAuraOn(*saved);
    else ClearAura();
}
