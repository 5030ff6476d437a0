#include "features/guild/shop/GuildShopUI.h"
#include "features/shop/cash/ItemListInfoPopup.h"
#include "game/Window.h"
#include "game/guild/GuildManager.h"
#include "game/guild/GuildTexts.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/ui/framework/manager/UIControlType.h"

COMPONENT(GuildShopSlotTemplate);

void GuildShopSlotTemplate::NameFields(Fields& f) {
    f("goodsName", goodsName);
    f("buyLimitationText", buyLimitationText);
    f("bonusText", bonusText);
    f("limitGuildLevelText", limitGuildLevelText);
    f("limitGuildSkillLevelText", limitGuildSkillLevelText);
    f("sprite", sprite);
    f("beside", beside);
    f("limitGuildSkillLevelIcon", limitGuildSkillLevelIcon);
    f("buyButton", buyButton);
    f("limitGuildLevel", limitGuildLevel);
    f("limitGuildSkillLevel", limitGuildSkillLevel);
    f.Action("OnClickBuyButton", &GuildShopSlotTemplate::OnClickBuyButton);
    f.Action("OnClickDetail", &GuildShopSlotTemplate::OnClickDetail);
}

void GuildShopSlotTemplate::Init(const GuildShopData* product, const AccountLimitInfo::Counts& counts,
                                 const OnBuy& onBuy) {
    static constexpr int periodTexts[] = {262453, 261035, 261036, 261037}; // in total, per day, per week, per month
    static constexpr int pointsText = 263427;
    shopData = product;
    onClickBuyButton = onBuy;
    goodsName->SetText(cText::GetText(product->name_id, "TEXT_ERROR"));
    sprite->SetSprite(product->iconName());
    buyButton->SetPrice(product->payType(), product->pay);
    bonusText->SetText( // "+5 points", in reading order
        product->guild_point >= 1 ? Format("+{0:n0} {1}", product->guild_point, cText::GetText(pointsText)) : "");

    const auto found = counts.find(static_cast<int16_t>(product->shop_id));
    const int bought = found == counts.end() ? 0 : found->second, limit = product->limit_count;
    const size_t period = std::min<size_t>(product->limit_day_type, std::size(periodTexts) - 1);
    buyLimitationText->SetText(limit ? Format("{0} {1}/{2}", cText::GetText(periodTexts[period]), bought, limit) : "");
    const bool isMet = IsConditionMet();
    canBuy = isMet && (limit == 0 || bought < limit);
    buyButton->SetBlock(!canBuy);
    beside->SetActive(!isMet || limit || product->guild_point >= 1);
}

bool GuildShopSlotTemplate::IsConditionMet() {
    enum Condition : uint8_t { GuildLevel = 1, FirstSkill = 2, LastSkill = 6, Position = 7 };
    enum Rank { ViceMaster = 1, Master = 2 };
    static constexpr int masterText = 260274, viceMasterText = 260275, skillText = 263425, orMoreText = 260043;
    static constexpr int skillNames[] = {263432, 263433, 263434, 263435, 263436}; // indexed by skill slot
    const auto show = [this](const Ref<SceneObject>& overlay) {
        limitGuildLevel->SetActive(overlay == limitGuildLevel);
        limitGuildSkillLevel->SetActive(overlay == limitGuildSkillLevel);
        return !overlay;
    };
    const int type = shopData->authority_type, value = shopData->authority_value;
    const std::string needed = cText::GetText(GuildTexts::Needed);
    if (type == GuildLevel && (!Guilds()->MyGuild() || Guilds()->MyGuild()->GuildInfo.level < value)) {
        limitGuildLevelText->SetText(
            Format("{0} LV.{1}\n[f00ff00f][f20]{2}[/f][/c]", cText::GetText(ThingTexts::Guild), value, needed));
        return show(limitGuildLevel);
    }
    if (type == Position &&
        ((value == ViceMaster && !Guilds()->IsAdmin()) || (value == Master && !Guilds()->g_bIsClientMaster()))) {
        limitGuildLevelText->SetText(Format("{0}\n[f00ff00f][f20]{1}[/f][/c]",
                                            cText::GetText(value == Master ? masterText : viceMasterText), needed));
        return show(limitGuildLevel);
    }
    if (type >= FirstSkill && type <= LastSkill) {
        const auto slot = static_cast<size_t>(type - FirstSkill);
        const auto skills =
            Guilds()->SkillList().empty() ? Guilds()->GetDefaultGuildSkillList() : Guilds()->SkillList();
        const GuildSkillData* skill = slot < skills.size() ? skills[slot] : nullptr;
        if (!skill || skill->guild_skill_level < value) {
            limitGuildSkillLevelText->SetText(Format("[f00ff00f]{0}[/c]({1})\nLV.{2} [f00ff00f]{3}",
                                                     cText::GetText(skillText), cText::GetText(skillNames[slot]), value,
                                                     cText::GetText(orMoreText)));
            if (skill) limitGuildSkillLevelIcon->SetSprite(Format("guild_icon_{0}", skill->icon));
            return show(limitGuildSkillLevel);
        }
    }
    return show(nullptr);
}

void GuildShopSlotTemplate::OnClickBuyButton() { onClickBuyButton(*shopData); }

void GuildShopSlotTemplate::OnClickDetail() {
    const auto info = std::make_shared<ItemListInfo>();
    info->title = cText::GetText(shopData->name_id, "TEXT_ERROR");
    info->description = shopData->description();
    info->showPrice = [product = shopData](PriceButton& button) { button.SetPrice(product->payType(), product->pay); };
    info->goods = shopData->GetGiftList();
    info->isBlocked = !canBuy;
    info->onBuy = [buy = onClickBuyButton, product = shopData] { buy(*product); };
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_GUILDSHOP_DETAIL_ITEM_LIST, info);
}
