/*
 * Turns the server's house record into floor widths in tiles and, for the account's own house, the
 * state of its upgrade.
 */
#include "user/house/UserHouseData.h"

#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/net/wire/RecordReader.h"
#include "user/records/AccountState.h"

UserHouseData UserHouseData::Read(const GSObject& record) {
    const RecordReader read("a house", record);
    UserHouseData house;
    read("1", house.uid)("2", house.houseGrade)("3", house.skin)("4", house.bg)("l", house.likePoint);
    const char* widthKeys[] = {"5", "6", "7"};
    for (int floor = 0; floor < 3; floor++) {
        const int level = read.Get<uint8_t>(widthKeys[floor]);
        // Level 1 gives 40 tiles and level 3 gives 56. `floors` becomes the number of the highest
        // floor that exists.
        house.floorWidth[floor] = level > 0 ? 32 + 8 * level : 0;
        if (level > 0) house.floors = floor + 1;
    }
    if (house.uid != OwnAccount().UserID) return house;
    read("a", house.petSeq[0])("b", house.petSeq[1])("c", house.petSeq[2]);
    // The presence of the key marks a running upgrade, whatever its value.
    house.isUpgrading = read.Has("f");
    read("f", house.updateTime);
    return house;
}

const HouseThemeData* UserHouseData::GetHouseThemeData() const {
    return HousingDataManager::Instance()->GetHouseThemeDataByID(skin);
}
