#pragma once
#include "engine/Component.h"
#include "ground/core/NamedEnum.h"

class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;
class UserCharacterData;

/// One balance, and perhaps a button that leads to where there is more of it.
class GoodsCell : public Component {
public:
    NAMED_MEMBER_ENUM(Kind, int, Elly, Dia, BuddyPoint, GuildCoin, Mileage, SkillPoint, SkillEnchantPoint, BlueDia,
                      GuildPoint, )
    Kind type{};
    Ref<CustomTextMesh> value;
    Ref<Kit2dSprite> icon; // these two may be absent
    Ref<Kit2dUIItem> shopBtn;

    void ClickShopBtn();
    void NameFields(Fields& f) override;
    void OnStart() override;
};

/// Keeps the cells below it (Kit/Goods) up to date. Those that the edition lacks are hidden.
class UpperGoods : public Component {
public:
    static int64_t GetValue(GoodsCell::Kind goodsType); // 0 while no character plays
    bool takesMileage = false; // where it is spent it shows in every edition
    void ShowValues();
    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    void FitToEdition(GoodsCell& cell) const;
    void FollowCharacter();

    std::vector<Ref<GoodsCell>> goods;
    Ref<UserCharacterData> character;
};
