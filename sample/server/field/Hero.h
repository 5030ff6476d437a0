#pragma once
#include "ground/core/ValueSets.h"
#include "ground/data/tables/sets/ItemBaseType.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

class Server;
class User;
struct OwnedCharacter;

/// A character to order, for tests and bots. It begins with its job's equipment, and in full health.
///     Hero{.job = 2, .level = 10, .map = 102, .items = {{3001, 5}}}
struct Hero {
    struct Item {
        int id;
        int16_t count = 1;                   // of a costume its dye, from 2 on
        ITEM_POS position = ITEM_POS::INVEN; // what is worn there goes into the bag
    };
    std::string name = "Arin";
    uint8_t job = 1, gender = 1;
    int16_t level = 1;
    int map = 101;
    std::optional<int> x, y; // in map pixels; else the map's base point
    int gold = 0;
    std::vector<Item> items;
    bool firstVisits = false;                         // true: the towns still have their gifts for the account
    bool dailyGifts = false;                          // true: the day's first join opens the windows of its gifts
    std::function<void(User&, OwnedCharacter&)> more; // all else; it runs on the server's thread
    bool isResident = false;                          // of the world itself: it comes back in the next run as who it was

    /// Gives it to the account of a connection, and tells its cid.
    int AddTo(Server& server, const std::string& sessionToken) const;
    int AddTo(User& user) const; // on the server's thread; refuses what the world lacks
};
