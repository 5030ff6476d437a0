#pragma once
#include "engine/DateTime.h"
#include "engine/Signal.h"
#include "ground/core/PerHero.h"
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/shops/CashShopData.h"

struct SocialMotionData;

enum class E_SOCIAL_MOTION_CASHSHOP_TYPE : int { ALL = 0, SPECIAL = 1, DANCE = 2, DANCE_SECOND = 3 };

/// The products of all shops but those of NPCs, and the player's free draws.
class CashShopDataManager : public OrvaneDataMono<CashShopDataManager, eDataManagerType::CashShopDataManager> {
public:
    const Records<CashShopData>& CashShopDataList() const { return products.Rows(); }
    const CashShopData* GetCashShopData(int id) const { return products.Find(id); }
    auto GetCashShopDataList(int tabType) const { return byTab.All(tabType); }
    /// What the converter gives for each product, without the empty ones: an app store's ids.
    std::vector<std::string> Get(const std::function<std::string(const CashShopData&)>& converter) const;

    // The beauty shop's social motions. Both are empty until they have been grouped.
    using Products = std::vector<const CashShopData*>;
    std::map<E_SOCIAL_MOTION_CASHSHOP_TYPE, Products> g_SocialMotionCashShopDataList;
    const SocialMotionData* GetSocialMotionDataById(int nId) const; // by its product
    void CalcSocialMotionCashShopData();

    void ReadData(OrvaneDB& db) override;

    // The free draws (FreeDraws.cpp). Each is written as the milliseconds until it is ready and read as whole seconds:
    // at 0 or less it is. They follow the device's clock.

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

    Table<&CashShopData::id, Duplicates::FirstWins> products;
    Index<&CashShopData::shop_tab> byTab;
    PerAccount<DateTime> freeNormalPetLeftTimeDate;
};
