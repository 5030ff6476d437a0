#include "sample/server/field/fight/Buffs.h"

#include "ground/data/tables/skills/BuffData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/field/Room.h"

Buffs::Active* Buffs::Add(long long now, int buffId, std::optional<long long> milliseconds) {
    const BuffData* row = SampleTable<&BuffData::buff_id>().Find(buffId);
    if (!row) return nullptr;
    const bool isAuras = milliseconds == UntilSwitchedOff;
    Active given{row, isAuras ? now : now + milliseconds.value_or(row->duration), row->value1, isAuras};
    const auto groupOf = [](const Active& each) { return each.row->buff_group; };
    const auto held = std::ranges::find(active, row->buff_group, groupOf);
    if (held != active.end()) {
        if (held->row == row && row->buff_iff == 0) {
            given.endsAt = std::max(given.endsAt, held->endsAt);
            given.isHeldUp |= held->isHeldUp;
        }
        active.erase(held);
    }
    return &active.emplace_back(given);
}

Buffs::Active* Buffs::Prolong(long long now, int buffId, long long milliseconds) {
    const auto running = std::ranges::find(active, buffId, [](const Active& each) { return each.row->buff_id; });
    const long long left = running == active.end() ? 0 : std::max(running->endsAt - now, 0LL);
    return Add(now, buffId, milliseconds + left);
}

void Buffs::SwitchOff(int buffId) {
    for (Active& each : active)
        if (each.row->buff_id == buffId) each.isHeldUp = false;
}

Buffs::Active* Buffs::Find(long long now, OptionType option) {
    for (Active& each : active)
        if (each.Runs(now) && OptionType{each.row->option_type} == option) return &each;
    return nullptr;
}

int Buffs::Raised(long long now, OptionType option, int stat) const {
    int raised = stat;
    for (const Active& each : active)
        if (each.Runs(now) && OptionType{each.row->option_type} == option)
            raised += each.row->value_unit ? stat * each.row->value1 / 1000 : each.value;
    return raised;
}

std::shared_ptr<ByteArray> Buffs::Record(long long now, Combatant bearer) const {
    const auto record = Packed(bearer.Head(AttackPacketType::Buff), bearer.id);
    const size_t head = record->Bytes.size();
    for (const Active& each : active)
        if (each.Runs(now))
            Append(*record, static_cast<int16_t>(each.row->buff_id), int64_t{each.Left(now)}, each.value);
    return record->Bytes.size() > head ? record : nullptr;
}

std::shared_ptr<ByteArray> Buffs::Lasting(long long now) const {
    const auto record = std::make_shared<ByteArray>();
    for (const Active& each : active)
        if (each.endsAt > now && each.row->buff_iff == 0 && OptionType{each.row->option_type} != OptionType::SHIELD)
            Append(*record, static_cast<int16_t>(each.row->buff_id), int64_t{each.endsAt - now});
    return record->Bytes.empty() ? nullptr : record;
}

ON_FIELD(Join, TellOfLastingBuffs) {
    if (const auto record = PlayedBy(user).Of<Buffs>().Lasting(user.world.Now())) message.PutByteArray("b", record);
}

ON_FIELD(Describe, TellOfBuffs) {
    OwnedCharacter& character = PlayedBy(user);
    if (const auto record = character.Of<Buffs>().Record(user.world.Now(), Combatant::Player(character.cid)))
        message.PutByteArray("b", record);
}
