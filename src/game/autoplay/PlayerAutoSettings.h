#pragma once
#include "engine/Signal.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"

#include <array>
#include <map>

/// When auto hunting uses the skill in one slot. Stored in the preferences, by slot and character.
class SkillAutoSetting {
public:
    static constexpr std::array m_fHpConditionList{0.2f, 0.4f, 0.6f, 0.8f, 1.0f};
    static constexpr int Always = 4;

    int m_nIndex = 0, m_nCid = 0;
    int m_nLastPriority = 0;
    Signal<SkillAutoSetting&> OnChangePriority, OnFixPriority, OnChangeHpCondition;

    void Init(int nIndex, int nCid); // sets the defaults, without storing them

    // The lowest number is used first.
    int GetPriority() const { return m_nPriority; }
    void SetPriority(int priority); // if another slot has this priority, the two slots swap their priorities
    void FixPriority(int priority); // sets the priority without changing other slots

    // The skill is used when HP is at or below this share.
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

/// The settings of one character: the three pets' skills, then the three job skills.
class SkillAutoSettings : public Mortal {
public:
    explicit SkillAutoSettings(int nCid);

    std::array<SkillAutoSetting, 6> m_AutoSettingList;
    const int m_nCid;

    // Returns the first slot with this priority, or null.
    SkillAutoSetting* FindSettingByPriority(int nPriority) { return FindSetting(nPriority, -1); }
    SkillAutoSetting* FindSetting(int nPriority, int nIndex); // ignores slot nIndex

    /// Gives a slot that was just emptied a lower priority than all slots that still have a skill.
    void Rearrange(int changedPos);
    void SavePriority() const;

private:
    void HandleOnChangePriority(SkillAutoSetting& changed);
};

/// The settings of all characters of the account.
class PlayerAutoSettings : public SingletonGameObject<PlayerAutoSettings> {
public:
    PerHero<std::shared_ptr<SkillAutoSettings>> m_CurrAutoSetting; // null until a character has joined the field

    void LoadSettings();                      // loads the settings of all current characters
    void InitSettings();                      // selects the settings of the current character
    void FollowSlot(int slot, bool isFilled); // call after a skill was put into a slot or removed
    std::shared_ptr<SkillAutoSettings> GetAutoSettings(int nCid) const; // null if the character isn't listed

private:
    PerAccount<std::map<int, std::shared_ptr<SkillAutoSettings>>> m_AutoSettingList;
};
