#pragma once
#include "engine/DateTime.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"

/// When the player's free draws are ready. Each is written as the milliseconds until then and read as whole seconds: at
/// 0 or less it is.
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

    // The normal ones, of which there are some each day. That of items never waits.
    PerAccount<uint8_t> FreeNormalPetCnt = 0;
    PerHero<uint8_t> FreeNormalItemCnt = 0;
    int64_t FreeNormalPetLeftTime() const { return SecondsUntil(freeNormalPetLeftTimeDate); }
    void SetFreeNormalPetLeftTime(int64_t left) { freeNormalPetLeftTimeDate = After(left); }
    int64_t FreeNormalItemLeft() const { return SecondsUntil({}); }
    void SetFreeNormalItemLeft(int64_t) {}
    bool IsNormalPetGachaActive() const { return FreeNormalPetCnt != 0; }
    bool IsNormalPetGachaAvail() const { return FreeNormalPetCnt != 0 && FreeNormalPetLeftTime() <= 0; }
    void ResetNormalPet();     // a new day
    void ResetNormalPetTime(); // one was drawn

    void NoticeFreeGacha(); // the gacha's badge
    std::string GetPetLeftTime() const { return HoursText(FreePetTime()); }
    std::string GetItemLeftTime() const { return HoursText(FreeItemTime()); }
    std::string GetNormalPetLeftTime() const; // minutes and seconds

private:
    static int64_t SecondsUntil(DateTime ready);
    DateTime After(int64_t milliseconds);
    static std::string HoursText(int64_t seconds);

    PerAccount<DateTime> freeNormalPetLeftTimeDate;
};
