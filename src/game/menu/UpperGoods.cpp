/*
 * Fills the balance cells below a widget and reads them all again whenever one of several managers
 * reports a change. OnStart subscribes to account, friend, guild and skill signals, collects the
 * cells and fits them to the edition. FollowCharacter then moves the gold subscription to the
 * current hero and triggers the first ShowValues. GetValue is static and holds the mapping from a
 * kind of goods to its source, so it also works without a widget.
 */
#include "game/menu/UpperGoods.h"

#include "engine/sprites/Kit2dSprite.h"
#include "game/character/player/CharacterManager.h"
#include "game/friends/FriendManager.h"
#include "game/guild/GuildManager.h"
#include "game/skills/SkillTreeManager.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/requests/CashShopService.h"
#include "user/slots/CommonUtilRewards.h"

COMPONENT(GoodsCell);
COMPONENT(UpperGoods);

using enum GoodsCell::Kind;
using enum ProjectType;

void GoodsCell::OnStart() {
    if (shopBtn) shopBtn->OnClick.Add(this, &GoodsCell::ClickShopBtn);
}

void GoodsCell::ClickShopBtn() {
    if (type == Elly) CashShopService::Open(ShopTabType::CashShop_Gold);
    if (type == Dia) CashShopService::Open(ShopTabType::CashShop_Dia);
    // In the Castor_Global edition, a tap on the blue diamond cell does nothing. Kinds without a
    // branch here, such as GuildCoin, don't react in any edition.
    if (type == BlueDia && !Project::ContainProjectType(Castor_Global))
        CashShopService::Open(ShopTabType::CashShop_BluDia);
    if (type == BuddyPoint && TutorialManager::Instance()->GetOpenContents(eGuideTutorial::Friend, true))
        OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_FRIEND);
}

void GoodsCell::NameFields(Fields& f) {
    f("type", type);
    f("value", value);
    f.Optional("icon", icon);
    f.Optional("shopBtn", shopBtn);
}

void UpperGoods::NameFields(Fields& f) { f("takesMileage", takesMileage); }

void UpperGoods::FitToEdition(GoodsCell& cell) const {
    const ProjectType edition = Project::currentType();
    constexpr auto common = IconCollectionType::Common;
    if (cell.type == Mileage && edition == Halden_Japan && !takesMileage) cell.Object().SetActive(false);
    if (cell.type == Dia && cell.icon) cell.icon->SetSprite(CommonUtil::GetDiaSpriteName(common, edition));
    if (cell.type != BlueDia) return;
    if (cell.icon) cell.icon->SetSprite(CommonUtil::GetBlueDiaSpriteName(common, edition));
    // A positive market level limit also implies blue diamonds. In an edition that isn't listed, a
    // limit of 0 or -1 therefore hides the cell, while 30 leaves it as it is.
    const bool hasBlueDia =
        Project::ContainProjectType(Tessary_JPN, Marlowe_TH, Marlowe_SEA, Castor_Global, Halden_Japan) ||
        BasisType::MARKET_LEVEL_LIMIT->GetInt() > 0;
    // where blue diamonds exist, the window decides whether to show them
    if (!hasBlueDia) cell.Object().SetActive(false);
}

void UpperGoods::OnStart() {
    const auto skills = SkillTreeManager::Instance();
    // All of these share one handler that rereads every cell, so it doesn't matter which balance
    // changed.
    for (Signal<>* changed :
         {&AccountDataManager::Instance()->OnChangeGoods, &FriendManager::Instance()->OnUpdateFriendPoint,
          &GuildManager::Instance()->OnGuildCoinGain, &skills->OnChangeSkillPoint, &skills->OnChangeSkillEnchantPoint})
        changed->Add(this, &UpperGoods::ShowValues);
    // This widget may outlive a hero; a new hero's gold is only known once the character is created.
    CharacterManager::Instance()->OnUpdateCurrUCD.Add(this, &UpperGoods::FollowCharacter);
    CharacterManager::Instance()->OnCreatePlayerCharacter.Add(this, &UpperGoods::FollowCharacter);
    // The cells must be collected before FollowCharacter runs, since its ShowValues walks this
    // list.
    goods = Object().GetAllInChildren<GoodsCell>(true);
    for (const auto& cell : goods) FitToEdition(*cell);
    FollowCharacter();
}

void UpperGoods::FollowCharacter() {
    // Unsubscribes first, even if the hero turns out to be the same one: otherwise ShowValues
    // would be added a second time, or an earlier hero's gold would keep triggering it. Without a
    // hero, the cells are still refreshed and show 0.
    if (character) character->OnGoldChanged.RemoveOwner(this);
    character = FindOwnData().get();
    if (character) character->OnGoldChanged.Add(this, &UpperGoods::ShowValues);
    ShowValues();
}

void UpperGoods::ShowValues() {
    for (const auto& cell : goods) cell->value->SetText(Format("{0:n0}", GetValue(cell->type)));
}

int64_t UpperGoods::GetValue(GoodsCell::Kind goodsType) {
    const auto own = FindOwnData();
    // Applies to the account's balances too: without a hero, even Dia reads as 0.
    if (!own) return 0;
    const auto account = AccountDataManager::Instance();
    const auto guild = GuildManager::Instance();
    switch (goodsType) {
    case Elly: return own->Gold();
    case Dia: return account->Dia();
    case BuddyPoint: return FriendManager::Instance()->FriendPoint();
    case GuildCoin: return guild->g_ClientHasGuild() ? guild->GuildCoin() : 0;
    case Mileage: return account->Mileage();
    case SkillPoint: return Skills().SkillPoint();
    case SkillEnchantPoint: return Skills().SkillEnchantPoint();
    case BlueDia: return account->BlueDia();
    case GuildPoint: return guild->MyGuild() ? guild->MyGuild()->GuildChar.DonatePoint : 0;
    }
    // Reached only by a value outside the enum, as the switch covers each kind.
    return 0;
}
