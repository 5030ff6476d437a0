#pragma once
#include "engine/Signal.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "user/goods/IOrvaneGoods.h"
#include "user/items/BasicOptionData.h"
#include "user/items/ItemSockets.h"

class GSObject;
class ItemConsumer;
struct ItemRecord;

/// An item that a character owns, receives, or only sees in a window. It is held by std::shared_ptr: updates from the
/// server change it in place, and windows can still show it after it left the bag. Without m_Data all its stats are 0.
class UserItemData : public IOrvaneGoods, public Mortal {
public:
    static constexpr int D_MAX_OPTION = 4, MaxEnchantCount = 10;
    static constexpr float m_Enchant_Add_Percent = 0.1f; // added per enchant level, as a share of the base value

    UserItemData() = default;
    /// Reads an item as sent by the server: the constructor reads the packed format, SetUserItemData the one with keys.
    /// Invalid data throws FormatError and changes nothing.
    explicit UserItemData(const std::shared_ptr<GSObject>& obj);
    void SetUserItemData(const std::shared_ptr<GSObject>& gsObj);
    explicit UserItemData(const ItemGameData* data);       // from a table row, only for showing it
    UserItemData(const UserItemData& data, int newItemID); // a copy turned into another item
    UserItemData(const UserItemData&) = delete;
    std::shared_ptr<UserItemData> Clone() const { return std::make_shared<UserItemData>(*this, itemId); }

    /// Copies everything the server sends, and the lock. The marks and listeners stay.
    void Overwrite(const UserItemData& data) { Overwrite(data, data.itemId); }
    void Overwrite(const UserItemData& data, int newItemID);
    /// Updates everything that depends on the ids: the options' table rows, the enchant level and the consumer.
    void Init();

    // What it is.

    int64_t m_nNo = 0; // serial number; for an owned item, only SwapIdenticalItem changes it
    bool IsSame(const UserItemData& data) const { return m_nNo == data.m_nNo; }
    int m_nItemId() const { return itemId; }
    void SetItemId(int id);
    const ItemGameData* m_Data = nullptr; // null if the id isn't in the table
    int16_t m_nItemCount = 0; // for a costume, this is its dye: use Pieces() to count
    int16_t Pieces() const { return IsCostume() ? int16_t{1} : m_nItemCount; }
    int16_t m_nCostumeDyeingColor() const { return m_nItemCount; }
    ITEM_POS m_eItemEquipPos{};
    uint8_t m_nItemPos() const { return static_cast<uint8_t>(m_eItemEquipPos); }

    bool IsCostume() const { return m_Data && m_Data->IsCostume(); }
    bool IsEquipment() const { return m_Data && m_Data->IsEquipment(); }
    bool IsEquipable() const { return IsEquipment() || IsCostume(); }
    bool IsEquipped() const { return m_eItemEquipPos > ITEM_POS::COS_INVEN; }
    bool IsCountable() const { return m_Data && !IsCostume() && m_Data->m_nMaxCount > 1; }
    bool canTrade() const;
    int m_nEquipableLevel() const;
    int m_nLevelReduction = 0; // how much its options lower the required level
    bool HasLevelRedection() const { return m_nLevelReduction > 0; }

    std::shared_ptr<::ItemConsumer> ItemConsumer; // what happens when it is used
    void Remove();                                // removes it from the hero's items
    bool m_bRemoved = false;                      // set by Remove()

    /// Locks are stored on the device. Empty if nobody is playing.
    std::optional<bool> isLocked() const;
    void SetLocked(std::optional<bool> value);

    // Marks in slots and windows.
    bool m_bNew = false, IsSetOptionOn = false, ActivateEventBuff = false;

    // Options.

    std::array<BasicOptionData, D_MAX_OPTION> m_BasicOptionDataList; // call Init after changing an id or a roll
    int m_nValidOptionCount = 0;
    Signal<> OnOptionChange; // raise it after changing options or resetting the socket
    bool HasOption() const { return m_nValidOptionCount > 0; }
    bool HasChangableOption() const; // an option without a time limit
    std::string GetOptionString() const;
    std::string GetSpecificOptionString(int index) const;

    // Enchanting and upgrading.

    int16_t m_nItemExp() const { return itemExp; }
    void SetItemExp(int16_t nExp);
    /// The level for the item's enchant experience.
    static int GetEnchantCount(const UserItemData* data);
    int m_nEnchantCount = 0;
    float m_fExpPercent = 0; // progress to the next level, 0 to 1
    void UpdateEnchantCount();
    void UpdateExpPercent();
    bool IsMaterialRequiredUpgrade() const;
    std::vector<std::pair<const ItemGameData*, int>> GetUpgradeMaterialList() const;

    // Grinding.

    uint8_t m_nGrindingCount = 0;
    uint8_t m_nGrinding_Durability = 0; // how much of the grinding's durability is used up
    uint8_t m_nGrindingDurability_Max() const {
        return m_Data ? static_cast<uint8_t>(m_Data->m_nGrindingDurability) : 0;
    }
    uint8_t m_nGrindingDurability_Cur() const {
        return m_Data ? m_nGrindingDurability_Max() - m_nGrinding_Durability : 0;
    }
    int m_nGrindingDamage() const { return m_Data ? m_Data->m_nGrindingAdd * m_nGrindingCount : 0; }
    bool m_bShowGrindingInfo() const { return m_Data && m_Data->m_nItemGrade > 2; }
    bool CanGrinding() const;
    bool CanDestroyGrinding() const { return m_nGrindingDurability_Cur() == 0; }
    bool m_bCanResetGrinding() const { return m_nGrindingDurability_Max() != 0 && CanDestroyGrinding(); }

    // Current damage or defence, including enchanting and grinding. Only weapons have a range.

    static float GetMinValue(const ItemGameData* data, int nEnchantCount, int nGrindingCount);
    static float GetMaxValue(const ItemGameData* data, int nEnchantCount, int nGrindingCount);
    static float GetAverValue(const ItemGameData* data, int nEnchantCount, int nGrindingCount);
    float GetMinValue() const { return GetMinValue(m_Data, m_nEnchantCount, m_nGrindingCount); }
    float GetMaxValue() const { return GetMaxValue(m_Data, m_nEnchantCount, m_nGrindingCount); }
    float GetAverValue() const { return GetAverValue(m_Data, m_nEnchantCount, m_nGrindingCount); }
#define FIGURE(Name, Value)                     \
    float m_f##Name() const { return Value(); } \
    int m_n##Name() const { return static_cast<int>(Value()); }
    FIGURE(MinDamage, GetMinValue)
    FIGURE(MaxDamage, GetMaxValue)
    FIGURE(Defence, GetMinValue)
    FIGURE(DamageOrDefence, GetMaxValue)
    FIGURE(AverageDamageOrDefence, GetAverValue)
#undef FIGURE
    std::string m_strAbilityName() const; // the name of this value

    // The socket.

    int16_t m_PuzzleGroupId() const { return puzzleGroupId; } // of the piece in the socket; 0: empty
    void SetPuzzleGroupId(int16_t groupId);
    const ItemGameData* m_Puzzle = nullptr; // the piece in the socket, but null if UsesSocketEnchant()
    void SetPuzzle();
    std::array<PuzzleEnchantInfo, 3> PuzzleEnchantInfos;
    void UpdatePuzzleInfo(int index, int level, int value);
    PuzzleProbabilities GetPuzzleProbabilities(const ItemGameData& toUsePuzzle) const { return {*this, toUsePuzzle}; }

    // IOrvaneGoods (UserItemDataGoods.cpp).

    int Increase = 1; // how much the count changed when the item was last received or updated
    E_GIFT_TYPE GetOrvaneGoodsType() const override { return E_GIFT_TYPE::ITEM; }
    int64_t GetSequence() const override { return m_nNo; }
    std::string GetName() const override { return m_Data ? m_Data->m_strName : ""; }
    int GetIcon() const override { return m_Data ? m_Data->m_nIconSpriteId : 0; }
    std::optional<GiftData> ToGiftData() const override { return GiftData(E_GIFT_TYPE::ITEM, itemId, Increase); }
    std::string GetLog() const override;
    void OnGain(bool isNew) override;
    /// Soul items come last, then by grade (highest first), then by serial number. Items that aren't in the table are
    /// at the end.
    int CompareTo(const IOrvaneGoods* other) const override;
    Goods ShowBottomNotification(bool forced) override;
    Goods CreateGachaEffect() override;
    Goods SetNewIcon(bool showNewIcon) override;
    Goods ReplaceGainedItem() override;

    std::string ToString() const;

private:
    void Take(const ItemRecord& record);
    void InitConsumeType();

    int itemId = 0, gainedItemCount = 0;
    int16_t itemExp = 0, puzzleGroupId = 0;
    uint8_t tradable = 0;
    mutable std::optional<bool> locked;
};
