#pragma once
#include "game/character/player/CharacterManager.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/OptionDataManager.h"
#include "tests/support/ground/ChangedWorld.h"
#include "user/items/UserItemData.h"

/// A warrior as the current character, with some items and options that have round values.
class PlayingCharacter : public ChangedWorld {
protected:
    enum : int { Sword = 9001, Greatsword, Shield, Mail, Ore, SwordSkin, Hat, Piece, SoulSword, Box };
    enum : int16_t { LowerLevel = 9001, Critical, Strength, WithSword };
    using Item = CharacterItemInfo::Item;

    PlayingCharacter() {
        Change(OrvaneDataManager::optionDataManager,
               Insert("OptionData", "option_id, desc_id, option_type, option_default_value, option_value_rate, "
                                    "option_unit, option_value_extra",
                      "(9001, 101001, 35, 5, 1, 0, 0), (9002, 101001, 15, 10, 5, 1, 0), "
                      "(9003, 101001, 1, 1200, 0, 0, 0), (9004, 101001, 51, 9003, 0, 0, 1)"));
        Change(OrvaneDataManager::itemDataManager,
               Insert("ItemData", "item_id, name_id, description_id, item_type, item_appear, item_grade, level, "
                                  "max_count, item_value_min, item_value_max, upgrade_exp, grinding_add, is_soul",
                      "(9001, 101001, 101501, 1, 901, 3, 30, 1, 100, 150, 100, 5, 0), "
                      "(9002, 101001, 101501, 4, 902, 5, 1, 1, 90, 90, 100, 0, 0), "
                      "(9003, 101001, 101501, 13, 903, 1, 1, 1, 0, 0, 0, 0, 0), "
                      "(9004, 101001, 101501, 16, 0, 1, 1, 1, 80, 999, 100, 7, 0), "
                      "(9005, 101001, 101501, 29, 0, 1, 1, 99, 0, 0, 0, 0, 0), "
                      "(9006, 101001, 101501, 26, 906, 1, 1, 1, 0, 0, 0, 0, 0), "
                      "(9007, 101001, 101501, 24, 907, 1, 1, 1, 0, 0, 0, 0, 0), "
                      "(9008, 101001, 101501, 27, 0, 1, 1, 1, 2, 5, 0, 0, 0), "
                      "(9009, 101001, 101501, 1, 0, 5, 1, 1, 0, 0, 0, 0, 1), "
                      "(9010, 101001, 101501, 30, 0, 1, 1, 99, 0, 0, 0, 0, 0)"));
        CharacterManager::Instance()->SetCurrentUserCharacterData(me);
    }

    static const ItemGameData* Row(int id) { return ItemDataManager::Instance()->GetItemData(id); }
    static Item Make(int id, int64_t serial, int16_t count = 1) {
        const Item item = std::make_shared<UserItemData>(Row(id));
        item->m_nNo = serial;
        item->m_nItemCount = count;
        return item;
    }
    Item Own(int id, int16_t count = 1) {
        const Item item = Make(id, ++serials, count);
        bag.TakeItem(item);
        return item;
    }
    Item Wear(int id, int16_t color = 1) {
        const Item item = Own(id, color);
        bag.EquipItem(item);
        return item;
    }
    static std::shared_ptr<ByteArray> Bytes(std::vector<uint8_t> bytes) { return std::make_shared<ByteArray>(bytes); }

    /// Records the name and the arguments of each event.
    template <class... Args>
    void Hear(Signal<Args...>& event, std::string name) {
        event.Add(nullptr, [this, name](Args... args) { heard.push_back((name + ... + (" " + TextOf(args)))); });
    }
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }

    const std::shared_ptr<UserCharacterData> me = std::make_shared<UserCharacterData>();
    CharacterItemInfo& bag = me->CharItemInfo;
    std::vector<std::string> heard;
    int64_t serials = 0;
};
