/*
 * Turns a dungeon row's ids and codes into text for display and logging. Texts are looked up on
 * each call, not stored in the row.
 */
#include "ground/data/tables/dungeons/DungeonData.h"

#include "engine/Format.h"
#include "ground/data/texts/ClientText.h"
#include "ground/data/texts/cText.h"

std::string DungeonData::GetDungeonName() const { return cText::GetText(name_id); }

std::string DungeonData::GetDungeonGradeText() const {
    using ClientTextExtensions::GetText;
    switch (DungeonGrade()) {
    case Grade::Easy: return GetText(ClientText::DUNGEON_GRADE_01);
    case Grade::Normal: return GetText(ClientText::DUNGEON_GRADE_02);
    case Grade::Hard: return GetText(ClientText::DUNGEON_GRADE_03);
    case Grade::Event: return GetText(ClientText::DUNGEON_GRADE_04);
    }
    // Grade is built from the raw column without a range check, so a value such as 4 matches no
    // case and ends here.
    return "";
}

std::string DungeonData::ToString() const {
    return Format("ID: {0}, GRAGE: {1}, TYPE: {2}, STAGE: {3}, MAPINDEX: {4}", dungeon_id, dungeon_grade, dungeon_type,
                  stage_count, map_index);
}
