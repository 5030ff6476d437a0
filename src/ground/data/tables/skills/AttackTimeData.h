#pragma once
#include "ground/data/db/Record.h"
#include "ground/data/tables/IReadable.h"

enum class AttackEventType : int {
    EffectStart = 0, CheckHit = 1, DoHit = 2, CheckAndDoHit = 3, AttackContinue = 4, SkillConnect = 5,
};

/// An event at a certain time in a skill's attack.
struct AttackTimeData {
    int id, skill_id;
    uint8_t event_type;
    int time; // milliseconds after the start of the attack, at attack speed 1
    ALL_COLUMNS(id, skill_id, event_type, time)

    AttackEventType eEventType() const { return AttackEventType{event_type}; }

    // For reading and writing comma-separated rows.
    std::vector<std::string> GetFieldNames() const { return {"id", "skill_id", "event_type", "time"}; }
    std::vector<std::string> GetColumns() const;
    std::vector<ReadableCommand> ReadByCsv() const;
    void ApplyReadableCommand(const std::vector<ReadableCommand>& datalist);
};

/// The events of one skill, in the order in which they were added.
struct AttackTimeDataGroup {
    AttackTimeDataGroup() = default;
    explicit AttackTimeDataGroup(const AttackTimeData* data) { Add(data); }

    std::vector<const AttackTimeData*> attackTimeDataList;
    int skill_id = 0; // skill of the first row added

    void Add(const AttackTimeData* data) {
        if (attackTimeDataList.empty()) skill_id = data->skill_id;
        attackTimeDataList.push_back(data);
    }
    void Remove(const AttackTimeData* data) { std::erase(attackTimeDataList, data); }
};
