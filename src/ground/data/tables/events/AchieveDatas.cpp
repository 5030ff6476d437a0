/*
 * Converts a stored achievement row to the form the game uses. The name text is fetched once, at
 * construction, while the content type is looked up on each call.
 */
#include "ground/data/tables/events/AchieveDatas.h"

#include "ground/data/tables/events/AchieveContentType.h"
#include "ground/data/tables/events/AchieveData.h"
#include "ground/data/texts/cText.h"

AchieveDatas::AchieveDatas(const AchieveData& row)
    : id(row.achieve_id), name_id(row.name_id), name(cText::GetText(row.name_id)),
      categoryType(eAchieveCategoryType(row.achieve_category)), contents_type(row.contents_type), groupId(row.group_id),
      groupSeq(row.group_seq), count(row.count), giftData(row.gift_type, row.gift, row.item_count), gift(row.gift) {}

// Can be dereferenced without a null check, since GetType replaces an unknown number with its
// fallback.
const AchieveContentType* AchieveDatas::contentType() const { return AchieveContentType::GetType(contents_type); }
int64_t AchieveDatas::CategoryAndGroup() const { return PairKey(static_cast<int>(categoryType), groupId); }
