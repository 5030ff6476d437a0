#include "game/skills/SkillLevels.h"

#include "ground/net/wire/RecordReader.h"

SkillLevels SkillLevels::Read(const GSObject& record, const std::array<const char*, 3>& pageKeys) {
    const RecordReader read("skill levels", record);
    SkillLevels levels{};
    for (size_t page = 0; page < pageKeys.size(); page++) {
        if (!read.Has(pageKeys[page])) continue;
        auto next = read.Bytes(pageKeys[page]);
        for (size_t i = 0; i < D_SKILLTREE_MAX_NODE; i++) next(levels[page * D_SKILLTREE_MAX_NODE + i]);
    }
    return levels;
}

int SkillLevels::At(int page, int position) const {
    if (page < 1 || page > 3 || position < 0 || position >= D_SKILLTREE_MAX_NODE) return 0;
    return (*this)[(page - 1) * D_SKILLTREE_MAX_NODE + position];
}
