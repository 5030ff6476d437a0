#include "game/autoplay/PlayerAutoSettings.h"

#include "engine/Format.h"
#include "engine/device/Preferences.h"
#include "game/character/combat/attacks/ACharacterAttack.h"
#include "game/hub/FieldEvents.h"
#include "game/skills/SkillTreeRequests.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/records/DCharSimpleInfo.h"

COMPONENT(PlayerAutoSettings);

// One slot.

static std::string HpKey(const SkillAutoSetting& of) {
    return Format("AutoSettings_H_{0}_{1}", of.m_nIndex, of.m_nCid);
}
static std::string PriorityKey(const SkillAutoSetting& of) {
    return Format("AutoSettings_C_{0}_{1}", of.m_nIndex, of.m_nCid);
}

void SkillAutoSetting::Init(int nIndex, int nCid) {
    m_nIndex = nIndex;
    m_nCid = nCid;
    m_nHpCondition = Always;
    FixPriority(nIndex + 1);
}

void SkillAutoSetting::SetPriority(int priority) {
    m_nLastPriority = std::exchange(m_nPriority, priority);
    OnChangePriority(*this);
}

void SkillAutoSetting::FixPriority(int priority) {
    m_nLastPriority = std::exchange(m_nPriority, priority);
    OnFixPriority(*this);
}

void SkillAutoSetting::SetHpCondition(int index) {
    m_nHpCondition = std::clamp(index, 0, Always);
    SaveHpCondition();
    OnChangeHpCondition(*this);
}

void SkillAutoSetting::SaveHpCondition() const { Preferences::SetInt(HpKey(*this), m_nHpCondition); }
void SkillAutoSetting::SavePriority() const { Preferences::SetInt(PriorityKey(*this), m_nPriority); }
void SkillAutoSetting::LoadHpCondition() { SetHpCondition(Preferences::GetInt(HpKey(*this), Always)); }
void SkillAutoSetting::LoadPriority() { FixPriority(Preferences::GetInt(PriorityKey(*this), m_nIndex + 1)); }

// One character.

SkillAutoSettings::SkillAutoSettings(int nCid) : m_nCid(nCid) {
    for (int index = 0; SkillAutoSetting & setting : m_AutoSettingList) {
        setting.Init(index++, nCid);
        setting.OnChangePriority.Add(this, &SkillAutoSettings::HandleOnChangePriority);
    }
}

SkillAutoSetting* SkillAutoSettings::FindSetting(int nPriority, int nIndex) {
    for (SkillAutoSetting& setting : m_AutoSettingList)
        if (setting.GetPriority() == nPriority && setting.m_nIndex != nIndex) return &setting;
    return nullptr;
}

void SkillAutoSettings::HandleOnChangePriority(SkillAutoSetting& changed) {
    if (const auto other = FindSetting(changed.GetPriority(), changed.m_nIndex))
        other->FixPriority(changed.m_nLastPriority);
    SavePriority();
}

void SkillAutoSettings::Rearrange(int changedPos) {
    if (changedPos < 0 || changedPos >= std::ssize(m_AutoSettingList)) return;
    const auto attack = ACharacterAttack::OfPlayer();
    const int filled = attack ? attack->GetAutoPriority() : 0;
    const int emptied = m_AutoSettingList[static_cast<size_t>(changedPos)].GetPriority();
    for (int place = std::max(emptied, 0); place <= filled; place++)
        if (const auto next = FindSettingByPriority(place + 1)) next->SetPriority(place);
    SavePriority();
}

void SkillAutoSettings::SavePriority() const {
    for (const SkillAutoSetting& setting : m_AutoSettingList) setting.SavePriority();
}

// The account.

void PlayerAutoSettings::LoadSettings() {
    m_AutoSettingList->clear();
    for (const auto& character : AccountDataManager::Instance()->OwnCharterList()) {
        const auto settings = std::make_shared<SkillAutoSettings>(character->cid);
        for (SkillAutoSetting& setting : settings->m_AutoSettingList) setting.LoadAll();
        (*m_AutoSettingList)[character->cid] = settings;
    }
    Signal<>& joined = InField().OnCurrCharDataLoaded;
    joined.Remove(this, &PlayerAutoSettings::InitSettings);
    joined.Add(this, &PlayerAutoSettings::InitSettings);
}

void PlayerAutoSettings::InitSettings() {
    const auto own = FindOwnData();
    m_CurrAutoSetting = own ? GetAutoSettings(own->CID) : nullptr;
}

void PlayerAutoSettings::FollowSlot(int slot, bool isFilled) {
    const auto settings = *m_CurrAutoSetting;
    const auto attack = ACharacterAttack::OfPlayer();
    if (!settings) return;
    if (!isFilled) settings->Rearrange(slot);
    else if (attack) settings->m_AutoSettingList.at(static_cast<size_t>(slot)).SetPriority(attack->GetAutoPriority());
}

static const bool loadsSettings = OnCharacterList.Add([] { PlayerAutoSettings::Instance()->LoadSettings(); });
static const bool followsJobSkills = OnChooseSkill.Add([](int slot, bool isFilled) {
    constexpr int petSlots = 3;
    PlayerAutoSettings::Instance()->FollowSlot(petSlots + slot, isFilled);
});

std::shared_ptr<SkillAutoSettings> PlayerAutoSettings::GetAutoSettings(int nCid) const {
    const auto found = m_AutoSettingList->find(nCid);
    return found == m_AutoSettingList->end() ? nullptr : found->second;
}
