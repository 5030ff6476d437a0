#pragma once
#include "engine/Vector.h"
#include "ground/core/EnumBaseType.h"
#include "ground/data/db/Record.h"

/// Name, key, sprite of the frame, colour.
#define TITLE_GRADES(ROW)                                      \
    ROW(NONE, 0, "c_window_190", Color32{255, 255, 255, 255})  \
    ROW(FIRST, 1, "c_window_190", Color32{255, 255, 200, 255}) \
    ROW(SECOND, 2, "c_window_191", Color32{180, 255, 80, 255}) \
    ROW(THIRD, 3, "c_window_192", Color32{80, 255, 255, 255})  \
    ROW(FOURTH, 4, "c_window_193", Color32{200, 80, 255, 255}) \
    ROW(FIFTH, 5, "c_window_229", Color32{255, 60, 55, 255})   \
    ROW(SIXTH, 6, "c_window_230", Color32{255, 255, 60, 255})  \
    ROW(SEVENTH, 7, "c_window_190", Color32{255, 143, 243, 255})

/// A title that a character can earn and show above its name.
struct TitleData {
    struct Grade : EnumBaseType<Grade> {
        Color TitleColor;
        ENUM_ROWS(Grade, TITLE_GRADES)

        static const Grade* GetTitleGrade(int key) { return ContainsKey(key) ? GetBaseByKey(key) : NONE; }
        std::string_view TemplateSpriteName() const { return Value; }
    };
    /// The meaning of title_limit_value, depending on title_type.
    enum class Condition : uint8_t {
        Level = 1, MainQuest = 2, FieldBossKills = 3, Granted = 4, DaysMarried = 6, NameChanges = 7,
    };

    int title_id, title_name_id, title_desc_id;
    uint8_t title_type;
    uint8_t title_mem_index; // the title's bit in the server's set of granted titles
    int title_limit_value;
    int title_option_type1, title_option_type2, title_option_type3; // 0: none
    uint8_t title_grade;
    COLUMNS(title_id, title_name_id, title_desc_id, title_type, title_mem_index, title_limit_value, title_option_type1,
            title_option_type2, title_option_type3, title_grade)

    const Grade* TitleGrade() const { return Grade::GetTitleGrade(title_grade); }
};
