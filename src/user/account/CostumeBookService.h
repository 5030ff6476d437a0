#pragma once
#include "engine/Signal.h"
#include "ground/data/tables/sets/ItemBaseType.h"
#include "ground/net/RequestGuard.h"
#include "user/records/AppearanceValue.h"

enum class E_COSTUME_CHANGE_ORDER : uint8_t { UnEquip, Equip };

/// The costume book. A window has one of its own, which asks for one thing at a time; its events tell only what was
/// asked through it. The account has taken a reply before the window hears of it.
///     bookService.RequestRegist(item->m_nNo, [this](const auto& answer) { if (answer) ShowRegistered(); });
class CostumeBookService {
public:
    using OnAnswer = std::function<void(const RequestGuard::Answer&)>;

    // Each gives false, and calls nobody, while another one is under way.
    /// "1": the looks, "2": the score, "3": the last rewarded level. The account keeps its own list
    /// (AccountDataManager::GetRegisteredCostumeList).
    bool RequestBookList(OnAnswer onAnswer);
    bool RequestAnotherBookList(int uid, OnAnswer onAnswer);
    /// "1": the look's count and score, "2": those of each item that has the look.
    bool RequestBookDetail(int16_t costumeAppearId, uint8_t costumeType, OnAnswer onAnswer);
    bool RequestBookDetailWithCount(int16_t costumeAppearId, uint8_t costumeType, OnAnswer onAnswer);
    bool RequestRegist(int64_t targetKey, OnAnswer onAnswer); // the item is used up
    bool RequestCostumeReward(OnAnswer onAnswer = {});
    bool RequestChangeCostume(int16_t costumeAppearId, uint8_t costumeType, E_COSTUME_CHANGE_ORDER orderType,
                              OnAnswer onAnswer);
    bool RequestDyeCostume(int16_t costumeAppearId, uint8_t costumeType, int64_t dyeKey, OnAnswer onAnswer);
    bool IsOpen() const { return guard.IsOpen(); }

    Signal<int16_t, int16_t, ItemBaseType> OnChangeCostume; // the look before and after, 0 being none

    // Looks that the player wants to be told of, kept on the device.
    static bool IsListeningAlarmFromCostume(int16_t appearID, ItemBaseType itemType);
    void SetListeningCostumeAlarm(int16_t appearID, ItemBaseType itemType, bool value);
    Signal<int16_t, ItemBaseType, bool> OnChangeAlarm;

    static int16_t ExtractAppearId(int appearance) { return AppearanceValue::Of(appearance).code; }
    static int16_t ExtractColor(int appearance) { return AppearanceValue::Of(appearance).color; }
    /// What a look is registered under, also on the device.
    static int AppearKey(int16_t appearId, uint8_t itemType);

    static int CalculateBeautyLevel(int score); // 0: none yet
    /// The glow of the first hundred: 5 for the first place, down to 1; 0 is none.
    static int GetApplicatedEffectType(int rank);
    /// The gifts of beauty levels.
    static void TakeRewards(const Record& reply, const char* key);

private:
    RequestGuard guard;
};
