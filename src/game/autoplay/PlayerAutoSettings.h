#pragma once
#include "engine/Signal.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"

#include <array>
#include <map>

/// When auto hunting uses the skill of one slot. It is kept in the preferences, by slot and character.
class SkillAutoSetting {
public:
    static constexpr std::array m_fHpConditionList{0.2f, 0.4f, 0.6f, 0.8f, 1.0f};
    static constexpr int Always = 4;

    int m_nIndex = 0, m_nCid = 0;
    int m_nLastPriority = 0;
    Signal<SkillAutoSetting&> OnChangePriority, OnFixPriority, OnChangeHpCondition;

    void Init(int nIndex, int nCid); // the defaults, which aren't stored

    // The lowest number is used first.
    int GetPriority() const { return m_nPriority; }
    void SetPriority(int priority); // the slot that had that number gets this one's
    void FixPriority(int priority); // no other slot changes

    // The skill is used at or below that part of the HP.
    int GetHpCondition() const { return m_nHpCondition; }
    float GetHpConditionPercent() const { return m_fHpConditionList[static_cast<size_t>(m_nHpCondition)]; }
    void SetHpCondition(int index);
    void IncreaseHpCondition() { SetHpCondition(m_nHpCondition + 1); }
    void DecreaseHpCondition() { SetHpCondition(m_nHpCondition - 1); }

    void SaveHpCondition() const;
    void SavePriority() const;
    void LoadHpCondition();
    void LoadPriority();
    void LoadAll() {
        LoadHpCondition();
        LoadPriority();
    }

private:
    int m_nPriority = 0, m_nHpCondition = Always;
};

/// One character's: the three pets' skills, then the job's three.
class SkillAutoSettings : public Mortal {
public:
    explicit SkillAutoSettings(int nCid);

    std::array<SkillAutoSetting, 6> m_AutoSettingList;
    const int m_nCid;

    // The first with that number; null if there is none.
    SkillAutoSetting* FindSettingByPriority(int nPriority) { return FindSetting(nPriority, -1); }
    SkillAutoSetting* FindSetting(int nPriority, int nIndex); // in another slot than that

    /// Puts a slot that was just emptied behind those that still hold a skill.
    void Rearrange(int changedPos);
    void SavePriority() const;

private:
    void HandleOnChangePriority(SkillAutoSetting& changed);
};

/// Those of all the account's characters.
class PlayerAutoSettings : public SingletonGameObject<PlayerAutoSettings> {
public:
    PerHero<std::shared_ptr<SkillAutoSettings>> m_CurrAutoSetting; // none until a character has joined the field

    void LoadSettings();                                                // for the list of characters as it is now
    void InitSettings();                                                // selects the playing character's
    void FollowSlot(int slot, bool isFilled); // his skill there, as in m_AutoSettingList, has just come or gone
    std::shared_ptr<SkillAutoSettings> GetAutoSettings(int nCid) const; // none of one that wasn't listed

private:
    PerAccount<std::map<int, std::shared_ptr<SkillAutoSettings>>> m_AutoSettingList;
};
