#pragma once
#include <memory>
#include <string>

class GSObject;
struct DCharSimpleInfo;

/// The hero's data from the reply to joining a map.
struct DCharInfo {
    /// A missing key gives 0. A value of the wrong type throws FormatError.
    explicit DCharInfo(const std::shared_ptr<GSObject>& obj);
    /// Like the constructor, but also throws if the job or gender doesn't exist, as such a hero couldn't be shown or
    /// moved.
    static DCharInfo Playing(const std::shared_ptr<GSObject>& obj);
    /// For the tutorial, which runs without a server.
    DCharInfo(const DCharSimpleInfo& simpleInfo, int hp, int map_index, int map_x, int map_y);

    int cid = 0;
    std::string name;
    uint8_t job = 0, gender = 0;
    int16_t level = 0;
    int exp = 0, hp = 0, fv = 0;
    int map_index = 0, map_x = 0, map_y = 0;
    int gold = 0;
    int16_t inven_count = 0;                // extra bag slots
    // how long after `inven_remain_milli_rcv_time` the next extra slots are free of charge
    int64_t inven_remain_milli = 0;
    double inven_remain_milli_rcv_time = 0; // real time at which `inven_remain_milli` was received
    uint8_t skill_tier = 0;
    int skill_select = 0, honor_point = 0;
    int face = 0, hair = 0;
    uint8_t hair_color = 0;
    int hp_potion = 0;
    int hp_leftTime = 0; // seconds until the next potion is refilled

    std::string ToString() const;
};
