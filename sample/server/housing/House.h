#pragma once
#include "sample/server/User.h"

#include <array>
#include <span>

struct FurniData;
struct HouseGradeData;
struct OwnedPet;

/// The data of an account's house: `House::Of(user)`. Accounts without a house can own furniture too.
struct House {
    static constexpr int Floors = 3, BaseWidth = 40, WidthStep = 8;

    struct Work { // an upgrade in progress
        long long endsAt = 0;
        std::array<int64_t, 3> pets{};
    };
    struct Furniture {
        int64_t serial = 0;
        int16_t id = 0, looksLike = 0;
        uint8_t tradable = 0;
        bool isPlaced = false;
        int16_t x = 0, y = 0; // y: floor * 32 + row
        uint8_t layer = 0;
        std::optional<Work> upgrade;

        bool HasRow() const;
        const FurniData& Kind() const;
        std::shared_ptr<GSObject> Record() const; // in the format of a gain
    };
    struct Pet {
        int64_t serial = 0;
        uint8_t floor = 0, row = 0, column = 0;
        long long grownAt = 0;
    };

    int map = 0; // 0: no house yet
    int grade = 1;
    int16_t skin = 0, background = 0;
    std::vector<int16_t> skins, backgrounds; // the skins and backgrounds that were bought
    std::array<int, Floors> widths{BaseWidth, 0, 0};
    std::list<Furniture> furniture;
    std::list<Pet> pets;
    std::optional<Work> upgrade;
    int extraSlots = 0;
    int likes = 0, highestDeco = 0;
    int& SeasonLikes(int season);       // likes that the house got in that season
    uint8_t& LikesGiven(long long now); // likes given to other houses in the current week
    std::weak_ptr<class Room> room;     // while someone is in it

    static House& Of(User& user);
    bool IsBought() const { return map != 0; }
    void Buy(int mapIndex) { map = mapIndex; }
    Furniture& Piece(int64_t serial); // refuses with NOT_EXISTS
    Furniture& Give(World& world, int id);
    struct Spot {
        int id, x, y, layer;
    };
    void Furnish(World& world, std::span<const Spot> pieces);
    int FreeSlots() const;
    const HouseGradeData& Grade() const;
    int FloorCount() const {
        return static_cast<int>(std::ranges::count_if(widths, [](int width) { return width > 0; }));
    }
    static void ShowGuests(User& owner); // sends the owner's guests the house's current state, with furniture and pets
    static Account* VisitedBy(User& user); // the owner of the house that the user is in; null elsewhere
    int DecoPoints();
    int Option(); // the id of the bonus earned with deco points; 0 without a house
    SAVED_FIELDS(map, grade, skin, background, skins, backgrounds, widths, furniture, pets, upgrade, extraSlots, likes,
                 highestDeco, room, likesGiven, likesWeek, seasonLikes, likesSeason)

private:
    uint8_t likesGiven = 0;
    long long likesWeek = 0;
    int seasonLikes = 0, likesSeason = 0; // likesSeason: 0 until likes are counted by season
};
