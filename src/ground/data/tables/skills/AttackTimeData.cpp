/*
 * Converts attack events to and from comma-separated rows, with the columns matched by position.
 */
#include "ground/data/tables/skills/AttackTimeData.h"

#include "engine/Format.h"

static_assert(IReadable<AttackTimeData>);

std::vector<std::string> AttackTimeData::GetColumns() const {
    return {TextOf(id), TextOf(skill_id), TextOf(event_type), TextOf(time)};
}

std::vector<ReadableCommand> AttackTimeData::ReadByCsv() const {
    using enum ReadableCommand::Type;
    return {{Int, "id"}, {Int, "skill_id"}, {Byte, "event_type"}, {Int, "time"}};
}

// Values are assigned in the order of the struct's fields, which ReadByCsv must share. Fewer than
// four values make at() throw.
void AttackTimeData::ApplyReadableCommand(const std::vector<ReadableCommand>& datalist) {
    *this = {datalist.at(0).valueInt, datalist.at(1).valueInt, datalist.at(2).valueByte, datalist.at(3).valueInt};
}
