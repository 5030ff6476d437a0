#include "user/character/BuffTimeData.h"

#include "engine/Format.h"

std::string BuffTimeData::ToString() const {
    return Format("BuffType :{0} BuffTimeData :\n남은시간 : {1}", buffReference->name, buffDuration);
}
