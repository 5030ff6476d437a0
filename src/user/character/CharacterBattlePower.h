#pragma once
#include "engine/Signal.h"
#include "ground/core/ValueSets.h"

#include <array>

enum class E_POWER_VALUE_TYPE : int;
enum class OptionType : int;

enum class E_BATTLE_POWER_TYPE : int { ATTACK = 0, DEFENCE = 1, FINAL = 2, MAX = 3 };

/// The sources of battle power, starting with 0: name, whether it counts, name in the log.
#define BATTLE_POWER_SOURCES(ROW)                          \
    ROW(NONE, false, "DB수치")                             \
    ROW(ITEM_BASE, true, "아이템DB고유값")                 \
    ROW(ITEM_MAIN, true, "아이템수치(공격력,방어력)")      \
    ROW(ITEM_RAND_OPTION, true, "아이템옵션")              \
    ROW(ITEM_PUZZLE, true, "아이템퍼즐")                   \
    ROW(ITEM_SET, false, "아이템세트효과")                 \
    ROW(CHARSTATUS_BASE, true, "캐릭터기본스탯DB고유값")   \
    ROW(PET_BASE, true, "펫DB고유값")                      \
    ROW(PET_MAIN, true, "펫수치(공격력,방어력)")           \
    ROW(PET_ITEM, true, "펫장착아이템")                    \
    ROW(PET_SKILL_PASSIVE, false, "펫스킬패시브")          \
    ROW(PET_SKILL_BASE, true, "펫스킬DB고유값")            \
    ROW(PET_SKILL_DAMAGE, true, "펫스킬의스킬데미지")      \
    ROW(PET_SET, false, "펫의세트효과")                    \
    ROW(PET_WEAPON_BONUS, true, "알수없음")                \
    ROW(ACCOUNTBOARD, true, "계정보드")                    \
    ROW(MONSTERBOOK, true, "몬스터도감")                   \
    ROW(GUILDSKILL, false, "길드스킬")                     \
    ROW(BUFF, false, "버프")                               \
    ROW(PREFIX_NAME, true, "칭호")                         \
    ROW(SKILLTREE, true, "특성")                           \
    ROW(HOUSING, true, "하우징")                           \
    ROW(PET_OPTION, true, "알수없음")                      \
    ROW(HEALTH, true, "건강")                              \
    ROW(MARRY_RING, false, "결혼반지")                     \
    ROW(COSTUME_BOOK, true, "코스튬 도감")                 \
    ROW(MAX, true, "알수없음")

#define SOURCE(name, ...) name,
enum class E_BATTLE_POWER_CONDITION : int { BATTLE_POWER_SOURCES(SOURCE) };
#undef SOURCE

/// A single number for how strong a character is. Call Reset, then Add for each source, then Finish.
class CharacterBattlePower {
public:
    using Type = E_BATTLE_POWER_TYPE;
    using Source = E_BATTLE_POWER_CONDITION;

    void Init(JobBaseType eJobBaseType) { m_eJobBaseType = eJobBaseType; }
    void Reset();

    /// These return the added battle power: 0 if it is below 1 or the source doesn't count.
    int Add(int nPower, Type eBattlePowerType, Source eBattlePowerCondition);
    /// Adds a value with its rating from the table. It always counts towards the attack sum.
    int Add(OptionType eType, float fValue, Source eBattlePowerCondition);
    int Add(E_POWER_VALUE_TYPE eType, float fValue, Source eBattlePowerCondition);
    void AddMultipler(float fPower, Type eBattlePowerType);
    static bool AvaliableCondition(Source source);

    /// Adds the sums, and the part of each multiplier that exceeds 1.
    CharacterBattlePower& operator+=(const CharacterBattlePower& B) { return Combine(B, 1); }
    CharacterBattlePower& operator-=(const CharacterBattlePower& B) { return Combine(B, -1); }
    void CopyTo(const CharacterBattlePower& B); // takes over B's sums and multipliers

    void Finish(bool bShow);
    void Finish(int nBattlePower, bool bShow); // takes the server's value instead of adding up the sources
    /// Fires at every Finish; true if the player should see the change.
    Signal<const CharacterBattlePower&, bool> OnChangeBattlePower;
    bool IsLocked = false; // hides changes from the player
    void Lock() { IsLocked = true; }
    void UnLock() { IsLocked = false; }

    int m_nFinalBattlePower() const { return m_nBattlePower[2]; }
    int m_nLastBattlePower = 0, m_nLastVar = 0; // value and change at the last Finish
    int GetBattlePower(Type eType) const;       // sum times multiplier; -1 for MAX
    bool IsMainStats(OptionType option) const;

private:
    CharacterBattlePower& Combine(const CharacterBattlePower& B, int sign);
    float Weighted(int type) const { return static_cast<float>(m_nBattlePower[type]) * m_fMultipler[type]; }

    std::array<int, 3> m_nBattlePower{}; // indexed by Type
    std::array<float, 3> m_fMultipler{};
    JobBaseType m_eJobBaseType{};
};

/// The battle power from one value, for developers.
struct BattlePowerLog {
    BattlePowerLog(E_BATTLE_POWER_CONDITION source, OptionType type, float value);
    BattlePowerLog(E_BATTLE_POWER_CONDITION source, E_POWER_VALUE_TYPE type, float value);

    E_BATTLE_POWER_CONDITION m_eBattlePowerCondition;
    E_POWER_VALUE_TYPE m_ePowerValueType{};
    OptionType m_eOptionType{};
    float m_fValue;
    bool IsOptionType;
    int m_nPower;

    static std::string GetLogName(E_BATTLE_POWER_CONDITION source);
    std::string ToString() const;
};

struct BattlePowerLogGroup {
    std::vector<BattlePowerLog> m_LogList;

    void Clear() { m_LogList.clear(); }
    void AddLog(const BattlePowerLog& log) { m_LogList.push_back(log); }
    std::string ToString() const;
};
