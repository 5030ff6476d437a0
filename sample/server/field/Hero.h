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

/// Describes a character for tests and bots. It starts with its job's equipment and full health.
///     Hero{.job = 2, .level = 10, .map = 102, .items = {{3001, 5}}}
struct Hero {
    struct Item {
        int id;
        int16_t count = 1;                   // for a costume: its dye, if above 1
        ITEM_POS position = ITEM_POS::INVEN; // an item already there goes into the bag
    };
    std::string name = "Arin";
    uint8_t job = 1, gender = 1;
    int16_t level = 1;
    int map = 101;
    std::optional<int> x, y; // in map pixels; default: the map's entrance
    int gold = 0;
    std::vector<Item> items;
    bool firstVisits = false;                         // true: the account can still get the towns' gifts
    bool dailyGifts = false;                          // true: the first join of a day opens the gift windows
    std::function<void(User&, OwnedCharacter&)> more; // anything else; runs on the server's thread
    bool isResident = false;                          // a simulated player, saved with the world

    /// Adds the character to the account of a connection, and returns its cid.
    int AddTo(Server& server, const std::string& sessionToken) const;
    int AddTo(User& user) const; // call this on the server's thread; refuses values that the world doesn't have
};
