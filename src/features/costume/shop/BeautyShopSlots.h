#pragma once
#include "engine/Component.h"

#include <functional>

class CommonButton;
class CommonSlot;
class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;
class Kit2dUIItem;
struct CashShopData;

/// Goods of the beauty shop in a common slot.
class BeautyShopNSlot : public Component {
public:
    using OnClick = std::function<void(const CashShopData& goods)>;

    void Init(const CashShopData* goods, OnClick click = {}); // null empties it
    const CashShopData* Data() const { return data; }
    virtual void SetDisplayData();

    void NameFields(Fields& f) override;
    void OnDestroy() override;

protected:
    void OnClickSlot();
    Ref<SceneObject> slotPos;
    float slotWidth = 52; // in pixels
    const CashShopData* data = nullptr;
    OnClick onClick;

private:
    Ref<CommonSlot> slot;
};

/// Where a tab keeps what is tried on.
class BeautyShopNEquipSlot : public BeautyShopNSlot {
public:
    void SetDisplayData() override;
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dUIItem> close; // a slot that only shows what is bought has none
};

/// A line of the list of goods.
class BeautyShopNListSlot : public BeautyShopNSlot {
public:
    /// What its buttons do; one without an event is hidden, or blocked.
    struct Buttons {
        OnClick view, set, info;
    };
    void InitBtnEvent(Buttons events);
    void SetSelect(bool on);
    void SetPreViewPlaying(bool on);
    bool isSelect() const { return selected; }
    bool isPreViewPlaying() const { return playing; }

    Ref<CommonButton> viewBtn;

    void SetDisplayData() override;
    void NameFields(Fields& f) override;

protected:
    // How the older shop differs.
    virtual void ShowTags();
    virtual std::string TimeLeft() const;
    virtual void SetViewBtn();
    void SetViewBtn(bool lit, int textId);
    Ref<SceneObject> hotTag, newTag, saleTag;
    Buttons buttons;

private:
    void ShowPrice();
    Ref<SceneObject> itemPriceBox, setOnlyObj, notForSale, ownedTag;
    Ref<CustomTextMesh> itemName, itemPrice, d_DayText;
    Ref<Kit2dSprite> itemPriceIcon;
    Ref<SceneObject> selectEdgeSprite;
    Ref<Kit2dSlicedSprite> selectBackSprite;
    Ref<CommonButton> setBtn, infoBtn;
    bool selected = false, playing = false;
};
