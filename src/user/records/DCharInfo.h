#pragma once
#include <memory>
#include <string>

class GSObject;
struct DCharSimpleInfo;

/// The playing character as the reply to joining a map tells it.
struct DCharInfo {
    /// A missing key gives 0; one of another type throws FormatError.
    explicit DCharInfo(const std::shared_ptr<GSObject>& obj);
    /// The same, but one whose job or gender there isn't, and whom nothing could show or move, throws too.
    static DCharInfo Playing(const std::shared_ptr<GSObject>& obj);
    /// For the tutorial, which has no server.
    DCharInfo(const DCharSimpleInfo& simpleInfo, int hp, int map_index, int map_x, int map_y);

    int cid = 0;
    std::string name;
    uint8_t job = 0, gender = 0;
    int16_t level = 0;
    int exp = 0, hp = 0, fv = 0;
    int map_index = 0, map_x = 0, map_y = 0;
    int gold = 0;
    int16_t inven_count = 0;                // bag slots beyond the basic ones
    int64_t inven_remain_milli = 0;         // until the next ones are free,
    double inven_remain_milli_rcv_time = 0; // from this real time
    uint8_t skill_tier = 0;
    int skill_select = 0, honor_point = 0;
    int face = 0, hair = 0;
    uint8_t hair_color = 0;
    int hp_potion = 0;
    int hp_leftTime = 0; // seconds until the next potion

    std::string ToString() const;
};
