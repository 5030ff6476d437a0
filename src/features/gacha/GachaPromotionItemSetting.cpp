#include "features/gacha/GachaPromotionItemSetting.h"

#include "engine/Fields.h"
#include "engine/Json.h"
#include "ground/data/bundles/BundledConfig.h"

using Setting = GachaPromotionItemSetting;

Ref<Setting> Setting::Instance() {
    return CustomConfig::LoadFromBundles<Setting>("GachaPromotionSetting");
}

void Setting::Element::NameFields(Fields& f) {
    f("elementType", ElementType);
    f("elementId", ElementId);
    f("elementCount", ElementCount);
}
void Setting::PromotionElementPerJob::NameFields(Fields& f) {
    f("job", Job);
    f("shopType", ShopType);
    f("mainItemList", MainItemList);
    f("subItemList", SubItemList);
    f("endDateTimeStamp", endDateTimeStamp);
}
void Setting::NameFields(Fields& f) { f("promotionItems", promotionItems); }

const Setting::PromotionElementPerJob* Setting::Get(JobBaseType job, int shopTab) const {
    for (const auto& entry : promotionItems)
        if (entry.Job == job && static_cast<int>(entry.ShopType) == shopTab) return &entry;
    return nullptr;
}

static Json Listed(const std::vector<Setting::Element>& elements) {
    Json::List all;
    for (const auto& [type, id, count] : elements)
        all.push_back(Json::Map{{"elementType", static_cast<int>(type)}, {"elementId", id}, {"elementCount", count}});
    return all;
}
std::string Setting::ToString() const {
    std::string all;
    for (const auto& entry : promotionItems)
        all += (all.empty() ? "" : ", ") +
               Json(Json::Map{{"job", static_cast<int>(entry.Job)}, {"shopType", static_cast<int>(entry.ShopType)},
                              {"mainItemList", Listed(entry.MainItemList)}, {"subItemList", Listed(entry.SubItemList)},
                              {"endDateTimeStamp", static_cast<double>(entry.endDateTimeStamp)}}).Dump();
    return "[" + all + "]";
}
