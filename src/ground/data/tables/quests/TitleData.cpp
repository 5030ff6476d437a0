#include "ground/data/tables/quests/TitleData.h"

DEFINE_ENUM(TitleData::Grade, TITLE_GRADES)
