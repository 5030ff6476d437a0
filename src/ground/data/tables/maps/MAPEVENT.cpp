/*
 * Reads an event from a row by column names: first its int members, then the requirements, whose
 * columns are numbered from Require1_ to Require9_.
 */
#include "ground/data/tables/maps/MAPEVENT.h"

#include "engine/Format.h"
#include "ground/data/db/SQLHelper.h"

void MAPEVENT::Parse(const DataRow& row) {
    // Must come first, because the event's member list refers to elements 0 to 3. It also clears
    // the requirements of an earlier row.
    RequireDataList.assign(9, {});
    SQLHelper::EachMember(*this, [&]<class T>(const std::string& column, T& field) {
        if constexpr (std::is_same_v<T, int>) SQLHelper::Convert(row.Item(column), field);
    });
    for (int number = 1; MAPEVENT_REQUIRE & require : RequireDataList) {
        const std::string prefix = Format("Require{0}_", number++);
        int type;
        SQLHelper::Convert(row.Item(prefix + "Type"), type);
        require.Type = static_cast<eMapEventRequireType>(type);
        SQLHelper::Convert(row.Item(prefix + "ID"), require.Id);
        SQLHelper::Convert(row.Item(prefix + "Value1"), require.Value1);
        SQLHelper::Convert(row.Item(prefix + "Value2"), require.Value2);
    }
}
