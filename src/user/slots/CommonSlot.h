#pragma once
#include "ground/core/Hook.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/ui/widgets/lists/ISlot.h"
#include "user/slots/CommonSlotUIView.h"
#include "user/slots/ISlotShowableData.h"

class CommonSlot;
class IOrvaneGoods;
class UserItemData;
class UserPetData;
struct CashShopData;
struct FurniData;
struct GlobalMobData;
struct ItemGameData;
struct MonsterGameData;
struct PetGameData;

enum class E_SLOT_TYPE : int {
    NONE, ITEM, PET, GIFT, HOUSETHEME, HOUSEBG, MOB, CASHSHOP, ITEM_ADD, PET_ADD, FURNI_ADD, MAX_SLOT
};
enum class E_SOUL_EFFECT_OPTION : int { NONE, ACTIVE };

/// The template of all slots. Take slots from the pool, or create your own with Instantiate.
Ref<CommonSlot> CommonSlotTemplate();

/// Creates an effect by its name. It is returned to the SlotPoolManager later.
inline constinit Hook<Ref<SceneObject>(const std::string& name, Ref<SceneObject> parent)> CreateSlotEffect;

/// The contents of a slot, as kept by popups that show results.
struct CommonSlotData {
    explicit CommonSlotData(std::shared_ptr<UserItemData> item) : m_eSlotType(E_SLOT_TYPE::ITEM), m_Data_Item(item) {}
    explicit CommonSlotData(std::shared_ptr<UserPetData> pet) : m_eSlotType(E_SLOT_TYPE::PET), m_Data_Pet(pet) {}
    E_SLOT_TYPE m_eSlotType;
    std::shared_ptr<UserItemData> m_Data_Item;
    std::shared_ptr<UserPetData> m_Data_Pet;
    std::optional<GiftData> m_Data_Gift;
    const FurniData* m_Data_Furni = nullptr;
    const GlobalMobData* m_Data_Mob = nullptr;
    const CashShopData* m_Data_CashShop = nullptr;
};

/// The square that shows an item, a pet or a reward. Kit/Slot is 62 pixels wide.
///     const auto slot = SlotPoolManager::Instance()->GetInstance(CommonSlotTemplate());
///     slot->SetParent(grid);
///     slot->Init(item, Bound(this, [this](Ref<CommonSlot> touched) { Choose(touched); }));
class CommonSlot : public Component, public ISlot {
public:
    static constexpr float D_SLOT_WIDTH = 94, D_SLOT_HEIGHT = 94;
    enum class CheckEquipResult : int { Gender, Job, Level, CWeaponCondition, Equipable };
    using Item = std::shared_ptr<UserItemData>;
    using Pet = std::shared_ptr<UserPetData>;
    using Showable = std::shared_ptr<ISlotShowableData>;
    template <class T>
    using Callback = std::function<void(T)>;
    using OnSlot = Callback<Ref<CommonSlot>>;

    // These functions replace the contents and redraw the slot immediately. Null contents leave the slot empty.
    void Init(Item data, OnSlot OnClick = {});
    void Init(Pet data, OnSlot OnClick = {});
    void Init(Showable data, OnSlot OnClick = {});
    void Init(std::optional<GiftData> data, OnSlot OnClick = {});
    void Init(const CashShopData* data, OnSlot OnClick = {});
    void Init(const ItemGameData* data, OnSlot OnClick = {});
    void Init(const ItemGameData* data, int count, bool activateEventBuff, OnSlot OnClick = {});
    void Init(const PetGameData* data, OnSlot OnClick = {});
    void Init(const MonsterGameData* data, const std::string& item_name);
    Ref<CommonSlot> Init(std::shared_ptr<IOrvaneGoods> goods, OnSlot OnClick = {});
    void Init_OpenBook(const ItemGameData* data);
    void Init_TempSlot();
    void Init_AddSlot(E_SLOT_TYPE data, OnSlot OnClick); // shows the button for buying more slots, with a countdown

    /// Like the other Init functions, but the callback gets the contents instead of the slot. For a `Bound` callback,
    /// name the type: Callback<Item>(...).
    template <class Data, class F>
        requires(!std::is_convertible_v<F, OnSlot> && !std::is_convertible_v<F, std::string>)
    void Init(Data data, F OnClick) {
        Init(std::move(data));
        Listen(std::move(OnClick));
    }
    /// Also shows a name below the slot.
    template <class Data, class F = OnSlot>
    void Init(Data data, const std::string& name, F OnClick = {}) {
        Init(std::move(data), std::move(OnClick));
        ShowName(name);
    }

    void Show(Item data);
    void Show(Pet data);
    void Show(Showable data);
    void Show(const std::optional<GiftData>& data);
    void Show(const CashShopData* data);
    void Show(const MonsterGameData* data);
    void SetDefault();

    bool m_bSelect() const { return m_UIView->m_select->ActiveSelf(); }
    void SetSelect(bool bValue);
    void SetNewIcon(bool isNew);
    void SetMask(bool bMask) { m_UIView->m_mask->SetActive(bMask); }
    void SetBlock(bool bBlock);
    void SetArrow(int up_down);
    void SetUpArrow(bool set) { SetArrow(set ? 1 : 0); }
    void SetDownArrow(bool set) { SetArrow(set ? -1 : 0); }
    void SetItemCount(int count); // the count is only shown from 2 on
    void ShowSlotText(const std::vector<std::string>& text);
    void StartTimerText(const std::string& format, float remainTime, const std::string& endText);
    Ref<CommonSlot> SetupCancleEvent(OnSlot onClickCancle);
    void ShowToolTip(float fZ);

    static CheckEquipResult CheckIfEquipable(const UserItemData& data); // checks whether the hero can wear the item
    void ShowEquipAble(const Item& data);
    void ShowEquipAble() { ShowEquipAble(m_Data_Item); }

    void SetFxOutLine(E_OUTLINE_OPTION option);
    void SetFxOutLine(); // the current outline of the owned item or pet
    void SetSoulEffect(E_SOUL_EFFECT_OPTION option);
    static std::string GetFxPath(E_OUTLINE_OPTION option);
    static std::string GetSoulPath() { return "UI_FX_ItemSlot_Soul"; }

    void SetEnchant(bool setTier);
    void SetSuperLevelUp();
    void SetBasePetIcon();
    void SetTwoHandedSecondarySolt();
    void ShowEnhancedPetSkill();
    static void OpenItemBookUI(Ref<CommonSlot> Slot);

    void SetParent(Ref<SceneObject> trParent);
    void SetActive(bool bValue);
    Vector2 GetAddSize();
    void FitTo(float width); // in pixels; scales the slot until it is returned to the pool

    // A name or id that isn't in the sprite's collection changes nothing.
    static void SetSprite(Ref<Kit2dSprite> sprite, std::string_view name);
    static void SetSprite(Ref<Kit2dSprite> sprite, int id);
    static std::string GetGradeString(int nGrade) { return "slot_icon_" + std::to_string(nGrade); }
    static std::string GetBackgroundGradeString(int nGrade) { return "slot_window_" + std::to_string(nGrade + 5); }
    static std::string GetGiftTypeSpriteName(uint8_t gift_type);
    static int ConvertAppearanceCode(int type, int code);

    Ref<CommonSlotUIView> m_UIView;
    Ref<CommonButton> m_btnSlot;
    bool isActivePool = false;
    bool m_bAddSlot = false; // the countdown on the button for more slots is over
    E_SLOT_TYPE m_eSlotType = E_SLOT_TYPE::NONE;
    Showable m_ShowableData;
    Item m_Data_Item;
    Pet m_Data_Pet;
    std::optional<GiftData> m_Data_Gift;
    const MonsterGameData* m_Data_Mob = nullptr;
    const CashShopData* m_Data_CashShop = nullptr;
    E_OUTLINE_OPTION m_eOutLineOption = E_OUTLINE_OPTION::NONE;
    E_SOUL_EFFECT_OPTION m_eSoulEffectOption = E_SOUL_EFFECT_OPTION::NONE;

    void OnInitInPoolMng() override;
    void OnDestroyInPoolMng() override;
    std::vector<Ref<Kit2dUIItem>> GetPoolButtonList() override;
    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnDisable() override { ShowEventBuff(false); }

private:
    void Listen(Callback<Item> call) { m_OnClickItemSlot = std::move(call); }
    void Listen(Callback<Pet> call) { m_OnClickPetSlot = std::move(call); }
    void Listen(Callback<Showable> call) { m_OnClickShowableDataSlot = std::move(call); }
    void Listen(Callback<GiftData> call) { m_OnClickGiftSlot = std::move(call); }
    void Listen(Callback<const CashShopData*> call) { m_OnClickCashShopSlot = std::move(call); }
    bool Begin(bool hasContent, OnSlot OnClick);
    bool BeginDrawing(bool hasContent);
    void Forget();
    void OnClick();
    void ShowName(const std::string& name);
    void ShowFrame(std::string_view name);
    void ShowBadge(std::string_view name);
    void ShowIcon(const ISlotShowableData::Icon<int>& icon);
    void ShowIcon(const ISlotShowableData::Icon<std::string>& icon);
    void ShowCostumeGood(const ItemGameData& item);
    void ShowEventBuff(bool on);
    void ReleaseEffects();
    void Stop(Routine& routine);
    Routine TimerTextCoroutine(std::string format, float remainTime, std::string endText);
    Routine CoSetAddTMesh();

    OnSlot m_OnClickCommonSlot, m_OnClickCancle;
    Callback<Item> m_OnClickItemSlot;
    Callback<Pet> m_OnClickPetSlot;
    Callback<Showable> m_OnClickShowableDataSlot;
    Callback<GiftData> m_OnClickGiftSlot;
    Callback<const CashShopData*> m_OnClickCashShopSlot;
    Ref<SceneObject> m_fxOutline, m_SoulEffect;
    std::string fxOutlinePath; // the pool of the current outline, even if the option has changed since
    Routine _CoSetAddTMesh, timerCoroutine;
    Vector3 restScale{1, 1, 1}; // the scale that is restored for new contents
};
