#pragma once
#include "engine/Signal.h"
#include "ground/data/tables/sets/ItemBaseType.h"
#include "ground/net/RequestGuard.h"
#include "user/records/AppearanceValue.h"

enum class E_COSTUME_CHANGE_ORDER : uint8_t { UnEquip, Equip };

/// The costume book. Each window has its own CostumeBookService, which sends one request at a time, and only gets
/// events for its own requests. The account is updated before the window gets the reply.
///     bookService.RequestRegist(item->m_nNo, [this](const auto& answer) { if (answer) ShowRegistered(); });
class CostumeBookService {
public:
    using OnAnswer = std::function<void(const RequestGuard::Answer&)>;

    // While another request is waiting for its reply, these return false and don't call `onAnswer`.
    /// Keys of the reply: "1": the looks, "2": the score, "3": the last rewarded level. The account has its own list
    /// (AccountDataManager::GetRegisteredCostumeList).
    bool RequestBookList(OnAnswer onAnswer);
    bool RequestAnotherBookList(int uid, OnAnswer onAnswer);
    /// Keys of the reply: "1": the look's count and score, "2": those of each item with this look.
    bool RequestBookDetail(int16_t costumeAppearId, uint8_t costumeType, OnAnswer onAnswer);
    bool RequestBookDetailWithCount(int16_t costumeAppearId, uint8_t costumeType, OnAnswer onAnswer);
    bool RequestRegist(int64_t targetKey, OnAnswer onAnswer); // uses up the item
    bool RequestCostumeReward(OnAnswer onAnswer = {});
    bool RequestChangeCostume(int16_t costumeAppearId, uint8_t costumeType, E_COSTUME_CHANGE_ORDER orderType,
                              OnAnswer onAnswer);
    bool RequestDyeCostume(int16_t costumeAppearId, uint8_t costumeType, int64_t dyeKey, OnAnswer onAnswer);
    bool IsOpen() const { return guard.IsOpen(); }

    Signal<int16_t, int16_t, ItemBaseType> OnChangeCostume; // the look before and after; 0 is none

    // Looks for which the player wants to be notified, stored on the device.
    static bool IsListeningAlarmFromCostume(int16_t appearID, ItemBaseType itemType);
    void SetListeningCostumeAlarm(int16_t appearID, ItemBaseType itemType, bool value);
    Signal<int16_t, ItemBaseType, bool> OnChangeAlarm;

    static int16_t ExtractAppearId(int appearance) { return AppearanceValue::Of(appearance).code; }
    static int16_t ExtractColor(int appearance) { return AppearanceValue::Of(appearance).color; }
    /// The key under which a look is registered, and stored on the device.
    static int AppearKey(int16_t appearId, uint8_t itemType);

    static int CalculateBeautyLevel(int score); // 0 below the first level
    /// The glow for the first hundred ranks: 5 for the first place, down to 1; 0 is none.
    static int GetApplicatedEffectType(int rank);
    /// Takes the rewards for beauty levels from a reply.
    static void TakeRewards(const Record& reply, const char* key);

private:
    RequestGuard guard;
};
