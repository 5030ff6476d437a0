#pragma once
#include "ground/data/tables/sets/ItemBaseType.h"
#include "sample/server/World.h"

#include <array>

struct CharStatusData;
struct ItemData_DB;

/// The items, pets and characters of a user: `Belongings::Of(user)`. Records.h writes them in the client's format.

struct OwnedItem {
    struct Option {
        int16_t id = 0;
        uint8_t roll = 0;
    };
    struct Socket {
        uint8_t level = 0;
        int accumulation = 0;
    };
    int64_t serial = 0;
    int id = 0;
    // in the client's format, where this is the dye if the item is a costume. Use Pieces and Dye instead:
    int16_t count = 1;
    int Pieces() const;
    int16_t Dye() const; // 0: none
    ITEM_POS position = ITEM_POS::INVEN;
    std::array<Option, 4> options;
    int16_t enchantExp = 0, puzzleGroup = 0;
    std::array<Socket, 3> sockets;
    uint8_t grinding = 0, grindingUsed = 0, tradable = 0;
    bool HasRow() const;
};
const ItemData_DB& KindOf(const OwnedItem& item); // the item's table row

struct OwnedPet {
    int64_t serial = 0;
    int16_t id = 0, exp = 0, skill = 0, skillExp = 0;
    uint8_t attribute = 0, skillGrade = 0, tradable = 0;
    int cid = 0;          // the hero who has it equipped ...
    uint8_t position = 0; // ... and the slot, 1 to 3
    int16_t weapon = 0, weaponAttack = 0, weaponOption = 0;
    uint8_t weaponRoll = 0;
    bool HasRow() const;
};

/// Features store other data of a character with `Of<T>()`.
struct OwnedCharacter {
    int cid = 0;
    std::string name;
    uint8_t job = 1, gender = 1, hairColor = 0;
    uint8_t face = 0, hair = 0; // the model ids are 600 + face and 300 + hair
    int16_t level = 1, openedSlots = 0;
    int exp = 0, jobExp = 0, hp = 1, gold = 0, potions = 5;
    int map = 101, x = 0, y = 0;
    long long madeAt = 0;
    std::optional<long long> deletableAt;
    std::list<OwnedItem> items;
    PersistentMemory memory;
    template <class T> T& Of() { return memory.Of<T>(); }
    template <class T> const T* Kept() const { return memory.Kept<T>(); }

    // the table row for this job and level; refuses with NOT_VALUE if there is none
    const CharStatusData& Status() const;
    int MaxHp() const;                    // defined in growth/Figures.cpp
    int MaxMp() const;
    void PlaceAtBase(int mapIndex); // the map's entrance; refuses an unknown map with NOT_EXISTS

    const OwnedItem* Worn(ITEM_POS position) const;
    OwnedItem& Item(int64_t serial); // refuses with NOT_EXISTS
    /// Adds to a stack that has room for all of them, or else creates a new item. Costumes come undyed. Refuses an
    /// unknown id with NOT_EXISTS.
    OwnedItem& Give(World& world, int itemId, int16_t count = 1);
    /// Like Give, but adds the options of the item's kind. For items that are bought, won or found.
    OwnedItem& Gain(World& world, int itemId, int16_t count = 1);
    /// The only way to take pieces. An empty stack is removed. Refuses with NOT_ENOUGHT_COUNT if there are too few.
    void UseUp(OwnedItem& stack, int pieces = 1);
};

struct Belongings {
    static Belongings& Of(User& user);

    int uid = 0, mainCid = 0;
    uint8_t slots = 3;
    int freeDia = 0, paidDia = 0, mileage = 0;
    int64_t blueDia = 0;
    int16_t petSlots = 20;
    int firstVisits = 0; // one bit per town whose gift for the first visit was given
    std::list<OwnedCharacter> characters;
    std::list<OwnedPet> pets;

    // These functions refuse unknown ids with NOT_EXISTS.
    OwnedCharacter& Character(int cid);
    OwnedPet& Pet(int64_t serial);
    OwnedPet& GivePet(World& world, int petId);
    /// Creates a character with its job's initial looks and equipment. Refuses an unknown job with NOT_VALUE.
    OwnedCharacter& AddCharacter(World& world, std::string name, uint8_t job, uint8_t gender);
};
