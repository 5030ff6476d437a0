#pragma once
#include "engine/DateTime.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"

/// When the player's free gacha draws are ready. The setters take the milliseconds until then, the getters return whole
/// seconds; 0 or less means that the draw is ready now.
class FreeDrawTimers : public SingletonGameObject<FreeDrawTimers> {
public:
    PerAccount<DateTime> freePetTimeDate, freeBlueDiaPetTimeDate;
    PerHero<DateTime> freeItemDate, freeBlueDiaItemTimeDate;
    int64_t FreePetTime() const { return SecondsUntil(freePetTimeDate); }
    int64_t FreeItemTime() const { return SecondsUntil(freeItemDate); }
    int64_t FreeBlueDiaPetTime() const { return SecondsUntil(freeBlueDiaPetTimeDate); }
    int64_t FreeBlueDiaItemTimeDate() const { return SecondsUntil(freeBlueDiaItemTimeDate); }
    void SetFreePetTime(int64_t left) { freePetTimeDate = After(left); }
    void SetFreeItemTime(int64_t left) { freeItemDate = After(left); }
    void SetFreeBlueDiaPetTime(int64_t left) { freeBlueDiaPetTimeDate = After(left); }
    void SetFreeBlueDiaItemTimeDate(int64_t left) { freeBlueDiaItemTimeDate = After(left); }
    bool IsPetGachaActive() const { return FreePetTime() <= 0; }
    bool IsItemGachaActive() const { return FreeItemTime() <= 0; }
    bool IsBlueDiaPetGachaActive() const { return FreeBlueDiaPetTime() <= 0; }
    bool IsBlueDiaItemGachaActive() const { return FreeBlueDiaItemTimeDate() <= 0; }

    // Normal draws: a certain number is free each day. For items, there is no waiting time.
    PerAccount<uint8_t> FreeNormalPetCnt = 0;
    PerHero<uint8_t> FreeNormalItemCnt = 0;
    int64_t FreeNormalPetLeftTime() const { return SecondsUntil(freeNormalPetLeftTimeDate); }
    void SetFreeNormalPetLeftTime(int64_t left) { freeNormalPetLeftTimeDate = After(left); }
    int64_t FreeNormalItemLeft() const { return SecondsUntil({}); }
    void SetFreeNormalItemLeft(int64_t) {}
    bool IsNormalPetGachaActive() const { return FreeNormalPetCnt != 0; }
    bool IsNormalPetGachaAvail() const { return FreeNormalPetCnt != 0 && FreeNormalPetLeftTime() <= 0; }
    void ResetNormalPet();     // call on a new day
    void ResetNormalPetTime(); // call after a draw

    void NoticeFreeGacha(); // updates the gacha badge
    std::string GetPetLeftTime() const { return HoursText(FreePetTime()); }
    std::string GetItemLeftTime() const { return HoursText(FreeItemTime()); }
    std::string GetNormalPetLeftTime() const; // in minutes and seconds

private:
    static int64_t SecondsUntil(DateTime ready);
    DateTime After(int64_t milliseconds);
    static std::string HoursText(int64_t seconds);

    PerAccount<DateTime> freeNormalPetLeftTimeDate;
};
