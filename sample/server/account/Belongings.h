#pragma once
#include "ground/data/tables/sets/ItemBaseType.h"
#include "sample/server/World.h"

#include <array>

struct CharStatusData;
struct ItemData_DB;

/// What the server keeps for a user: `Belongings::Of(user)`. Records.h writes it as the client reads it.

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
    int16_t count = 1; // as it travels: of a costume its dye. Whoever counts or paints asks these:
    int Pieces() const;
    int16_t Dye() const; // 0: none
    ITEM_POS position = ITEM_POS::INVEN;
    std::array<Option, 4> options;
    int16_t enchantExp = 0, puzzleGroup = 0;
    std::array<Socket, 3> sockets;
    uint8_t grinding = 0, grindingUsed = 0, tradable = 0;
    bool HasRow() const;
};
const ItemData_DB& KindOf(const OwnedItem& item); // its row

struct OwnedPet {
    int64_t serial = 0;
    int16_t id = 0, exp = 0, skill = 0, skillExp = 0;
    uint8_t attribute = 0, skillGrade = 0, tradable = 0;
    int cid = 0;          // who has it equipped ...
    uint8_t position = 0; // ... and where, 1 to 3
    int16_t weapon = 0, weaponAttack = 0, weaponOption = 0;
    uint8_t weaponRoll = 0;
    bool HasRow() const;
};

/// Features keep what else they know of a character with `Of<T>()`.
struct OwnedCharacter {
    int cid = 0;
    std::string name;
    uint8_t job = 1, gender = 1, hairColor = 0;
    uint8_t face = 0, hair = 0; // the models 600 + face and 300 + hair
    int16_t level = 1, openedSlots = 0;
    int exp = 0, jobExp = 0, hp = 1, gold = 0, potions = 5;
    int map = 101, x = 0, y = 0;
    long long madeAt = 0;
    std::optional<long long> deletableAt;
    std::list<OwnedItem> items;
    LastingMemory memory;
    template <class T> T& Of() { return memory.Of<T>(); }
    template <class T> const T* Kept() const { return memory.Kept<T>(); }

    const CharStatusData& Status() const; // of its job and level; refuses with NOT_VALUE where there is no such row
    int MaxHp() const;                    // growth/Figures.cpp
    int MaxMp() const;
    void PlaceAtBase(int mapIndex); // where that map is entered; refuses an unknown one with NOT_EXISTS

    const OwnedItem* Worn(ITEM_POS position) const;
    OwnedItem& Item(int64_t serial); // refuses with NOT_EXISTS
    /// Onto a stack with room for all of it, else as a new item; a costume comes undyed. Refuses an unknown id with
    /// NOT_EXISTS.
    OwnedItem& Give(World& world, int itemId, int16_t count = 1);
    /// The same for what is bought, won or found: it has the options that its kind comes with.
    OwnedItem& Gain(World& world, int itemId, int16_t count = 1);
    /// The one way to take pieces: the stack goes with its last one. Refuses more than it holds with NOT_ENOUGHT_COUNT.
    void UseUp(OwnedItem& stack, int pieces = 1);
};

struct Belongings {
    static Belongings& Of(User& user);

    int uid = 0, mainCid = 0;
    uint8_t slots = 3;
    int freeDia = 0, paidDia = 0, mileage = 0;
    int64_t blueDia = 0;
    int16_t petSlots = 20;
    int firstVisits = 0; // a bit for each town that has given its gift
    std::list<OwnedCharacter> characters;
    std::list<OwnedPet> pets;

    void SpendDia(int price); // the free ones first; refuses with NOT_ENOUGHT_DIA

    // Each refuses what isn't there with NOT_EXISTS.
    OwnedCharacter& Character(int cid);
    OwnedPet& Pet(int64_t serial);
    OwnedPet& GivePet(World& world, int petId);
    /// With the looks and the equipment that its job begins with. Refuses a job without such a row with NOT_VALUE.
    OwnedCharacter& AddCharacter(World& world, std::string name, uint8_t job, uint8_t gender);
};
