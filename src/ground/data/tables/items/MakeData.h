#pragma once
#include "ground/data/db/Record.h"

#include <array>
#include <vector>

class SQLDataBase;
struct GiftData;

enum class eMakeTimeType : int { NORMAL = 0, EVT_DATE = 1 };

/// A recipe. The same table also contains some rewards and the members of material groups.
struct MakeData {
    /// Values of make_type. Only type 0 can be crafted; the recipe for an item's upgrade may also have a type that
    /// isn't listed here.
    enum Kind : uint8_t {
        Recipe = 0, InviteReward = 3, ShareReward = 4, GroupMember = 5, DungeonReward = 7, FirstVisitReward = 8,
    };

    /// One of the five material columns, as stored in the table.
    struct RawMaterialColumnInfo {
        int itemID;       // or id of a group
        int size;         // or image id of a group
        int package_type; // for a reward, the gift type
        bool IsColumnValid() const { return itemID > 0; }
        bool UseGroupMaterialPool() const { return package_type == 1; }
    };

    /// One material for a recipe: either a certain item, or any item of a group.
    struct MaterialInfo {
        MaterialInfo(int itemID, int requiredCount, int nameID)
            : itemID(itemID), requiredCount(requiredCount), nameID(nameID) {}
        MaterialInfo(std::vector<int> itemIDs, int requiredCount, int groupImageID, int nameID)
            : IsGroup(true), itemIDs(std::move(itemIDs)), requiredCount(requiredCount), groupImageID(groupImageID),
              nameID(nameID) {}

        bool IsGroup = false;
        int itemID = 0;
        std::vector<int> itemIDs;
        int requiredCount, groupImageID = 0, nameID;
    };

    int make_id, make_name_id;
    uint8_t make_type;
    int16_t quest_complete_id; // for a group member: the id of the group
    int npc_id;                // for a first-visit reward: the map
    int16_t level_limit;
    uint8_t job_limit; // a JobBaseType
    uint8_t time_type;
    std::string start_time, end_time;
    int limit_count; // below 1: unlimited
    uint8_t limit_id;
    int consume_gold, consume_mileage;
    int item_id_0, item_size_0, item_id_1, item_size_1, item_id_2, item_size_2, item_id_3, item_size_3, item_id_4,
        item_size_4;
    uint8_t object_type; // the product: gift type, id and count
    int object_id, object_size;
    int tab, tab2;
    uint8_t deleted;
    uint8_t package_type_0, package_type_1, package_type_2, package_type_3, package_type_4;
    COLUMNS(make_id, make_name_id, make_type, quest_complete_id, npc_id, level_limit, job_limit, time_type, start_time,
            end_time, limit_count, limit_id, consume_gold, consume_mileage, item_id_0, item_size_0, item_id_1,
            item_size_1, item_id_2, item_size_2, item_id_3, item_size_3, item_id_4, item_size_4, object_type, object_id,
            object_size, tab, tab2, deleted, package_type_0, package_type_1, package_type_2, package_type_3,
            package_type_4)

    std::vector<MaterialInfo> materialInfos; // filled by MakeDataManager

    /// Reads all rows. In editions without direct crafting, the table has no column tab2, and tab is a byte.
    static Records<MakeData> Read(const SQLDataBase& db);

    eMakeTimeType eTimeType() const { return eMakeTimeType(time_type); }
    /// Whether the server's time is between start_time and end_time. Only EVT_DATE rows need to have these dates.
    bool RemainPeriod() const;
    std::array<RawMaterialColumnInfo, 5> GetMatColumnInfoEnumerator() const;
    /// Converts the columns of a reward to gifts.
    std::vector<GiftData> ToGiftDataList() const;
    /// Adds nothing if both itemID and itemSize are 0.
    static void AddGiftData(std::vector<GiftData>& list, int giftType, int itemID, int itemSize);
};
