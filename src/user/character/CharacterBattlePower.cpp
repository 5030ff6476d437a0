#include "user/character/CharacterBattlePower.h"

#include "engine/Numbers.h"
#include "ground/data/tables/items/OptionType.h"
#include "ground/data/tables/jobs/CommonUtilJobs.h"
#include "ground/data/tables/jobs/PowerValueDataManager.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"

namespace {

struct SourceRow {
    bool counts;
    const char* logName;
};
#define SOURCE(name, counts, logName) {counts, logName},
constexpr SourceRow g_BattlePowerCondition[] = {BATTLE_POWER_SOURCES(SOURCE)};

SourceRow PowerSource(E_BATTLE_POWER_CONDITION source) {
    const auto row = static_cast<size_t>(source);
    return row < std::size(g_BattlePowerCondition) ? g_BattlePowerCondition[row] : SourceRow{false, "알수없음"};
}

float RateOf(OptionType type) { return PowerValueDataManager::Instance()->GetRateByOptionType(type); }
float RateOf(E_POWER_VALUE_TYPE type) { return PowerValueDataManager::Instance()->GetRateByPowerType(type); }
int PowerOf(auto type, float value) { return GameObjectUtils::CeilToInt(RateOf(type) * value); }
bool IsSum(E_BATTLE_POWER_TYPE type) { return static_cast<unsigned>(type) < 2; }

} // namespace

void CharacterBattlePower::Reset() {
    m_nBattlePower.fill(0);
    m_fMultipler.fill(1);
}

bool CharacterBattlePower::AvaliableCondition(Source source) { return PowerSource(source).counts; }

int CharacterBattlePower::Add(int nPower, Type type, Source source) {
    if (nPower < 1 || !IsSum(type) || !AvaliableCondition(source)) return 0;
    m_nBattlePower[static_cast<int>(type)] += nPower;
    return nPower;
}

int CharacterBattlePower::Add(OptionType eType, float fValue, Source source) {
    return Add(PowerOf(eType, fValue), Type::ATTACK, source);
}

int CharacterBattlePower::Add(E_POWER_VALUE_TYPE eType, float fValue, Source source) {
    return Add(PowerOf(eType, fValue), Type::ATTACK, source);
}

void CharacterBattlePower::AddMultipler(float fPower, Type type) {
    if (IsSum(type)) m_fMultipler[static_cast<int>(type)] += fPower;
}

CharacterBattlePower& CharacterBattlePower::Combine(const CharacterBattlePower& B, int sign) {
    for (size_t i = 0; i < m_nBattlePower.size(); i++) {
        m_nBattlePower[i] += sign * B.m_nBattlePower[i];
        m_fMultipler[i] += static_cast<float>(sign) * (B.m_fMultipler[i] - 1);
    }
    return *this;
}

void CharacterBattlePower::CopyTo(const CharacterBattlePower& B) {
    m_nBattlePower = B.m_nBattlePower;
    m_fMultipler = B.m_fMultipler;
}

void CharacterBattlePower::Finish(bool bShow) { Finish(RoundToInt(Weighted(0) + Weighted(1)), bShow); }

void CharacterBattlePower::Finish(int nBattlePower, bool bShow) {
    m_nBattlePower[static_cast<int>(Type::FINAL)] = nBattlePower;
    m_nLastVar = nBattlePower - std::exchange(m_nLastBattlePower, nBattlePower);
    OnChangeBattlePower(*this, bShow && m_nLastVar != 0 && !IsLocked);
}

int CharacterBattlePower::GetBattlePower(Type eType) const {
    return IsSum(eType) || eType == Type::FINAL ? RoundToInt(Weighted(static_cast<int>(eType))) : -1;
}

bool CharacterBattlePower::IsMainStats(OptionType option) const {
    switch (CommonUtil::GetJobBaseType(m_eJobBaseType)) {
    case JobBaseType::WIZARD: return option == OptionType::INT;
    case JobBaseType::EXPLORER: return option == OptionType::DEX || option == OptionType::LUK;
    default: return option == OptionType::STR;
    }
}

BattlePowerLog::BattlePowerLog(E_BATTLE_POWER_CONDITION source, OptionType type, float value)
    : m_eBattlePowerCondition(source), m_eOptionType(type), m_fValue(value), IsOptionType(true),
      m_nPower(PowerOf(type, value)) {}

BattlePowerLog::BattlePowerLog(E_BATTLE_POWER_CONDITION source, E_POWER_VALUE_TYPE type, float value)
    : m_eBattlePowerCondition(source), m_ePowerValueType(type), m_fValue(value), IsOptionType(false),
      m_nPower(PowerOf(type, value)) {}

std::string BattlePowerLog::GetLogName(E_BATTLE_POWER_CONDITION source) { return PowerSource(source).logName; }

std::string BattlePowerLog::ToString() const {
    const auto line = [this](auto type) {
        return Format("[{0}]\t\t\t{1}({2})으로부터 {3}({4}x{5})증가", GetLogName(m_eBattlePowerCondition), type,
                      m_fValue, m_nPower, RateOf(type), m_fValue);
    };
    return IsOptionType ? line(m_eOptionType) : line(m_ePowerValueType);
}

std::string BattlePowerLogGroup::ToString() const {
    std::string lines;
    for (const BattlePowerLog& log : m_LogList) lines += log.ToString() + "\n";
    return lines;
}
