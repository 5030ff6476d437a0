#include "features/gacha/info/ProbabilityDetailPopup.h"

#include "features/gacha/info/GachaBooks.h"
#include "game/Window.h"
#include "ground/data/tables/constants/SpriteNames.h"
#include "ground/data/tables/sets/Tier.h"
#include "ground/data/texts/CommonUtilText.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/CommonUtilRewards.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(ProbabilitySlotItem);
COMPONENT(ProbabilityDetailPopup);

using WeightInfo = GachaProbabilityInfo::WeightInfo;

void ProbabilitySlotItem::NameFields(Fields& f) {
    f("_backgroundSprite", _backgroundSprite);
    f("_itemName", _itemName);
    f("_percentText", _percentText);
    f("_tierSprite", _tierSprite);
    f("_slotRoot", _slotRoot);
}

void ProbabilitySlotItem::SetData(const ProbabilityRow& row) {
    SlotIn(slot, _slotRoot).Init(std::optional(row.gift), [gift = row.gift](Ref<CommonSlot>) {
        GachaBooks::Open(gift);
    });
    slot->SetSoulEffect(E_SOUL_EFFECT_OPTION::NONE);
    _itemName->SetText(row.ItemName);
    _percentText->SetText(row.PercentText);
    _tierSprite->Object().SetActive(!row.TierSpriteName.empty());
    if (!row.TierSpriteName.empty()) _tierSprite->SetSprite(row.TierSpriteName);
    _backgroundSprite->SetSprite(Constants::GetStripeSpriteName(row.index));
}

void ProbabilityDetailPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("_wrapContent", _wrapContent);
}

void ProbabilityDetailPopup::SetScreen(const OpenRequest& data) {
    const auto info =
        RequestAs<CreateData>(data).GetValue<std::shared_ptr<const GachaProbabilityInfo>>("GACHA_PROBABILITY_INFO");
    auto goods = info->WeightInfos;
    std::ranges::stable_sort(
        goods, {}, [](const WeightInfo& each) { return std::tuple(each.Group(), -each.Grade().Key, each.Weight); });
    std::vector<ProbabilityRow> rows;
    for (const WeightInfo& each : goods)
        rows.push_back({each.gift, CommonUtil::GetGiftDataToName(each.gift), each.Grade().SpriteName,
                        CommonUtil::GetPercentText(each.Weight, info->TotalWeight, "F3") + "%",
                        static_cast<int>(rows.size())});
    helper = _wrapContent->ToHelper<ProbabilitySlotItem, ProbabilityRow>();
    helper->SetData(std::move(rows), false);
}
