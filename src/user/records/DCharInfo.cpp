#include "user/records/DCharInfo.h"

#include "engine/Clock.h"
#include "engine/Errors.h"
#include "engine/Format.h"
#include "ground/data/tables/sets/JobType.h"
#include "ground/net/wire/GSObjectUtil.h"
#include "ground/net/wire/RecordReader.h"
#include "user/records/DCharSimpleInfo.h"

/// Key, member, and label in the log.
#define CHAR_INFO_FIELDS(ROW)                           \
    ROW("1", cid, "cid")                                \
    ROW("2", name, "name")                              \
    ROW("3", job, "job")                                \
    ROW("4", gender, "gender")                          \
    ROW("5", level, "level")                            \
    ROW("6", exp, "exppoint")                           \
    ROW("7", hp, "hp")                                  \
    ROW("8", fv, "mp")                                  \
    ROW("9", map_index, "map_index")                    \
    ROW("10", map_x, "map_x")                           \
    ROW("11", map_y, "map_y")                           \
    ROW("12", gold, "gold")                             \
    ROW("13", inven_count, "inven_count")               \
    ROW("14", inven_remain_milli, "inven_remain_milli") \
    ROW("15", skill_tier, "skill_tier")                 \
    ROW("16", skill_select, "skill_select")             \
    ROW("17", honor_point, "honor_point")               \
    ROW("18", face, "face")                             \
    ROW("19", hair, "hair")                             \
    ROW("20", hair_color, "hair_color")                 \
    ROW("21", hp_potion, "hp_potion")                   \
    ROW("22", hp_leftTime, "hp_leftTime")

DCharInfo::DCharInfo(const std::shared_ptr<GSObject>& obj) : inven_remain_milli_rcv_time(Clock::RealTime()) {
    if (!obj) return;
#define READ(key, member, label) member = GSObjectUtil::GetOrDefault<decltype(member)>(obj, key);
    ReadRecord("DCharInfo", obj, [&] { CHAR_INFO_FIELDS(READ) });
}

DCharInfo DCharInfo::Playing(const std::shared_ptr<GSObject>& obj) {
    DCharInfo info(obj);
    const JobBaseType job{info.job};
    const bool exists = job != JobBaseType::ALL && std::ranges::count(JobType::GetAll(), job, &JobType::Key);
    if (!exists || info.gender < 1 || info.gender > 2)
        throw FormatError(Format("No character can have job {0} and gender {1}", info.job, info.gender));
    return info;
}

DCharInfo::DCharInfo(const DCharSimpleInfo& simpleInfo, int hp, int map_index, int map_x, int map_y)
    : cid(simpleInfo.cid), name(simpleInfo.name), job(simpleInfo.job), gender(simpleInfo.gender),
      level(simpleInfo.level), exp(simpleInfo.exp), hp(hp), map_index(map_index), map_x(map_x), map_y(map_y),
      inven_remain_milli_rcv_time(Clock::RealTime()), face(simpleInfo.face), hair(simpleInfo.hair),
      hair_color(simpleInfo.hair_color), hp_potion(5) {}

std::string DCharInfo::ToString() const {
    std::string text;
#define WRITE(key, member, label) text += " " label " : " + TextOf(member);
    CHAR_INFO_FIELDS(WRITE)
    return text;
}
