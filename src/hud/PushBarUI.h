/*
 * Describes an order to the bar of notices as a kind and an index that belongs to it; AddOrder
 * takes both in one struct.
 */
#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

enum class E_PUSHBAR_ORDER_TYPE : int {
    ITEM, PET, ACHIEVEMENT, QUEST, JOBLVUP, CALLNAME, PARTY, BLUETHOOTH, GUILD_JOIN_REQUEST, GUILD_QUEST_CLEAR,
    HOUSING_UPDATE, EXCHANGE, GUILD_HARVEST,
};

struct OrderData_PushBar {
    int m_nIndex = 0;
};

// The kind has no default, unlike the index, so whoever creates an order must set it.
struct OrderType_PushBar {
    E_PUSHBAR_ORDER_TYPE m_eOrderType;
    OrderData_PushBar m_OrderData;
};

/// The bar of notices over the field.
class PushBarUI : public Component {
public:
    void AddOrder(const OrderType_PushBar& order) { PENDING("the bar of notices"); }
};
