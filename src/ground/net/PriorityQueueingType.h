#pragma once
#include "ground/core/EnumBaseType.h"

#include <array>

/// Changes of map, scene or server, whose replies must be handled in a fixed order. A row: name, key of the request
/// that starts the change, the name as a text, keys of the replies in their order, starting with the reply to that
/// request.
#define PRIORITY_QUEUEING_TYPES(ROW)                                                                    \
    ROW(Join_Game, "16", "Join_Game", {"16", "303"})                                                    \
    ROW(Goto_Char_List, "775", "Goto_Char_List", {"775"})                                               \
    ROW(Move_FieldMap, "351", "Move_FieldMap", {"351", "303"})                                          \
    ROW(Return_Behimoth, "860", "Return_Behimoth", {"860", "303"})                                      \
    ROW(Complete_Collect, "416", "Complete_Collect", {"416", "861", "303"})                             \
    ROW(Fishing_End, "833", "Fishing_End", {"833"})                                                     \
    ROW(Recall_Town, "373", "Recall_Town", {"373", "303"})                                              \
    ROW(Enter_Field_Portal, "378", "Enter_Field_Portal", {"378", "303"})                                \
    ROW(Enter_Dungeon, "395", "Enter_Dungeon", {"395", "403"})                                          \
    ROW(Enter_AutoDungeon, "396", "Enter_AutoDungeon", {"396", "403"})                                  \
    ROW(Enter_InvitedDungeon, "148", "Enter_InvitedDungeon", {"148", "403"})                            \
    ROW(Out_Dungeon, "397", "Out_Dungeon", {"397", "303"})                                              \
    ROW(Enter_InvitedByPromotionDungeon, "780", "Enter_InvitedByPromotionDungeon", {"780", "403"})      \
    ROW(Out_LocalDungeon, "439", "Out_LocalDungeon", {"439", "303"})                                    \
    ROW(Enter_InfiniteTower, "441", "Enter_InfiniteTower", {"441"})                                     \
    ROW(Enter_DayDungeon, "443", "Enter_DayDungeon", {"443"})                                           \
    ROW(Enter_EventDungeon, "102", "Enter_EventDungeon", {"102"})                                       \
    ROW(Enter_EGDungeon, "800", "Enter_EGDungeon", {"800"})                                             \
    ROW(Enter_PVP, "510", "Enter_PVP", {"510", "525"})                                                  \
    ROW(Out_PVP, "518", "Out_PVP", {"518", "303"})                                                      \
    ROW(Enter_House, "447", "Enter_House", {"447", "602"})                                              \
    ROW(Out_House, "448", "Out_House", {"448", "303"})                                                  \
    ROW(Load_Farm_Info, "475", "Load_Farm_Info", {"475", "482"})                                        \
    ROW(House_Portal, "482", "House_Portal", {"482"})                                                   \
    ROW(Enter_WeddingHallAccept, "911", "Enter_WeddingHallAccept", {"911", "908"})                      \
    ROW(Open_WeddingHall, "905", "Open_WeddingHall", {"905", "908"})                                    \
    ROW(Exit_WeddingHall, "916", "Exit_WeddingHall", {"916", "303"})

struct PriorityQueueingType : EnumBaseTypeDic<PriorityQueueingType, std::string_view, std::string_view> {
    std::array<std::string_view, 3> rcvKeyArr; // unused ones are empty
    ENUM_ROWS(PriorityQueueingType, PRIORITY_QUEUEING_TYPES)

    /// The change that a request starts; null for other requests.
    static const PriorityQueueingType* GetPriorityQueueingType(std::string_view sendKey) {
        return ContainsKey(sendKey) ? GetBaseByKey(sendKey) : nullptr;
    }
};
