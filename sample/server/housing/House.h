#pragma once
#include "sample/server/User.h"

#include <array>
#include <span>

struct FurniData;
struct HouseGradeData;
struct OwnedPet;

/// What an account's house keeps: `House::Of(user)`. An account without one may own furniture all the same.
struct House {
    static constexpr int Floors = 3, BaseWidth = 40, WidthStep = 8;

    struct Work { // an upgrade under way
        long long endsAt = 0;
        std::array<int64_t, 3> pets{};
    };
    struct Furniture {
        int64_t serial = 0;
        int16_t id = 0, looksLike = 0;
        uint8_t tradable = 0;
        bool isPlaced = false;
        int16_t x = 0, y = 0; // the floor x 32 + the row
        uint8_t layer = 0;
        std::optional<Work> upgrade;

        bool HasRow() const;
        const FurniData& Kind() const;
        std::shared_ptr<GSObject> Record() const; // as a gain
    };
    struct Pet {
        int64_t serial = 0;
        uint8_t floor = 0, row = 0, column = 0;
        long long grownAt = 0;
    };

    int map = 0; // 0: none was bought
    int grade = 1;
    int16_t skin = 0, background = 0;
    std::vector<int16_t> skins, backgrounds; // bought ones
    std::array<int, Floors> widths{BaseWidth, 0, 0};
    std::list<Furniture> furniture;
    std::list<Pet> pets;
    std::optional<Work> upgrade;
    int extraSlots = 0;
    int likes = 0, highestDeco = 0;
    int& SeasonLikes(int season);       // that the house got in that season
    uint8_t& LikesGiven(long long now); // this week
    std::weak_ptr<class Room> room;     // while someone is there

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
    static void ShowGuests(User& owner); // how it is now, with his furniture and pets
    static Account* VisitedBy(User& user); // whose house he is in; null elsewhere
    int DecoPoints();
    int Option(); // that the points reach; 0 without a house
    LASTS(map, grade, skin, background, skins, backgrounds, widths, furniture, pets, upgrade, extraSlots, likes,
          highestDeco, room, likesGiven, likesWeek, seasonLikes, likesSeason)

private:
    uint8_t likesGiven = 0;
    long long likesWeek = 0;
    int seasonLikes = 0, likesSeason = 0; // season 0: not counted yet
};
