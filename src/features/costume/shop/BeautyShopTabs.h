#pragma once
#include "features/costume/shop/BeautyShopNWindow.h"
#include "features/costume/shop/WearingBought.h"

struct CostumePart;
struct ItemGameData;

// The three tabs of the beauty shop.

/// Costumes, tried on over the hero's clothes. Several can be bought together, and put on immediately.
class BeautyShopNCostumeWindow : public BeautyShopNWindow {
protected:
    Pose PoseOfFigure() const override;
    void InitData() override;
    int GetEquipSlotIndex(const CashShopData& goods) const override;
    bool IsSame(const CashShopData& a, const CashShopData& b) const override;
    void SetCharacterData(int slot) override;
    virtual void PutOn(const CostumePart& part, const ItemGameData& costume);
    BeautyShopNListSlot::Buttons GetButtons() override;
    bool SoundsWhenTouched() const override { return true; }
    void BuyEvent(const BeautyGoods& goods, const BeautyTotal& total) override;

    void Buy(const BeautyGoods& goods, const BeautyTotal& total);
    void SplitByPart(const BeautyGoods& goods);
    void OnClickItemSetBtn(const CashShopData& goods);
    WearingBought wearing;
};

/// Faces, hair and hair colours.
class BeautyShopNCosmeticWindow : public BeautyShopNWindow {
public:
    enum class eCosmeticType : int { FACE = 1, HAIR = 2, HAIR_COLOR = 3 }; // values of the goods' drop_list_id

    void ShowWindow() override;
    void HideWindow() override;

protected:
    Pose PoseOfFigure() const override;
    void InitData() override;
    int GetEquipSlotIndex(const CashShopData& goods) const override;
    bool IsOwnLook(const CashShopData& goods) const override;
    void SetCharacterData(int slot) override;
    BeautyShopNListSlot::Buttons GetButtons() override;
    void BuyEvent(const BeautyGoods& goods, const BeautyTotal& total) override;
};

/// Social motions that the player doesn't have yet. The slots are a basket; the figure can preview each motion.
class BeautyShopNSocialWindow : public BeautyShopNWindow {
public:
    void ShowWindow() override;
    void HideWindow() override;

protected:
    Pose PoseOfFigure() const override;
    void InitData() override;
    int GetEquipSlotIndex(const CashShopData& goods) const override;
    BeautyShopNListSlot::Buttons GetButtons() override;
    void BuyEvent(const BeautyGoods& goods, const BeautyTotal& total) override;
    void BuyEndEvent(const BeautyGoods& paid) override;
    void OnClickReset() override;
    /// Called when the motions that the player has are known.
    virtual void UpdateSocialMotionData();
    static bool IsForSale(const CashShopData& goods);

private:
    void OnClickPreview(const CashShopData& goods);
    void StopPreview();
    void SetPlaying(const CashShopData* goods);
    void PlayBaseMotion();
    Routine SocialMotionRoutine();
    Routine WaitSocialMotionListReq();
    const CashShopData* playing = nullptr;
};
