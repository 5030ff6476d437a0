#include "features/housing/windows/HousingRanking.h"

#include "features/housing/HousingIcons.h"
#include "features/housing/windows/HousingSlots.h"
#include "features/pvp/ranking/RankMark.h"
#include "game/Window.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "user/chat/ChatData.h"
#include "user/house/HousingTexts.h"
#include "user/slots/SkinProfileSlot.h"

COMPONENT(HousingRankingTemplate);

// Reading.

HousingRanking::Rows HousingRanking::ReadHotList(const Record& reply) {
    constexpr int recordSize = 28;
    Rows rows;
    if (!reply->ContainsKey("1")) return rows;
    for (const auto& each : *reply->GetGSArray("1")) {
        const Record entry = each.GetGSObject();
        HousingRankingData row{.rankingType = HousingRankingType::HotList};
        const auto bytes = entry->GetByteArray("1");
        while (bytes->BytesAvailable() >= recordSize) { // if there are several records, uses the last one
            row.uid = bytes->ReadInt();
            row.houseSkinID = bytes->ReadShort();
            row.bgSkinID = bytes->ReadShort();
            bytes->ReadInt();
            bytes->ReadInt();
            row.value = bytes->ReadInt();
            bytes->ReadInt();
            bytes->ReadInt();
        }
        row.url = entry->GetString("2");
        row.name = entry->GetString("3");
        row.cid = entry->GetInt("ci");
        rows.push_back(std::move(row));
    }
    std::ranges::stable_sort(rows, std::greater(), &HousingRankingData::value);
    return rows;
}

static HousingRanking::Rows ReadLikePage(const Record& reply) {
    HousingRanking::Rows rows;
    if (!reply->ContainsKey("a")) return rows;
    for (const auto& each : *reply->GetGSArray("a")) {
        const Record entry = each.GetGSObject();
        const RecordReader reader("a house in the ranking", *entry);
        rows.push_back({.rankingType = HousingRankingType::Popularity,
                        .ranking = entry->GetShort("3"),
                        .value = entry->GetInt("2"),
                        .name = entry->GetString("4"),
                        .uid = entry->GetInt("1"),
                        .cid = entry->GetInt("ci"),
                        .houseSkinID = reader.Get<int16_t>("s"),
                        .bgSkinID = reader.Get<int16_t>("b")});
    }
    return rows;
}

void HousingRanking::LikePages::Take(const Record& reply) {
    const Rows page = ReadLikePage(reply);
    isFinished = std::ssize(page) < PageSize || next == MostPages;
    next++;
    houses.insert(houses.end(), page.begin(), page.end());
}

void HousingRanking::SortByLikes(Rows& rows, Ties ties) {
    std::ranges::stable_sort(rows, std::greater(), &HousingRankingData::value);
    const int count = static_cast<int>(rows.size());
    const auto rank = [&](int i, int neighbour) {
        const bool ties = neighbour >= 0 && neighbour < count && rows[neighbour].value == rows[i].value;
        rows[i].ranking = ties ? rows[neighbour].ranking : i + 1;
    };
    if (ties == Ties::First)
        for (int i = 0; i < count; i++) rank(i, i - 1);
    else
        for (int i = count - 1; i >= 0; i--) rank(i, i + 1);
}

// A row.

void HousingRankingTemplate::NameFields(Fields& f) {
    f("noHouseNotificationRoot", noHouseNotificationRoot);
    f("rankingInfoRoot", rankingInfoRoot);
    f("rankShower", rankShower);
    f("gradeIcon", gradeIcon);
    f("nameText", nameText);
    f("value", value);
    f("houseSkinSlotPos", houseSkinSlotPos);
    f("bgSkinSlotPos", bgSkinSlotPos);
    f.Action("Enter", &HousingRankingTemplate::OnEnterButtonClicked);
    f.Action("BuyHouse", &HousingRankingTemplate::BuyHouseButtonClicked);
}

static void ShowRankedLook(Ref<CommonSlot>& slot, const Ref<SceneObject>& place, const auto* look) {
    if (!slot) slot = SlotAt(place);
    slot->SetActive(look != nullptr);
    if (look) slot->Init(std::make_shared<SkinProfileSlot>(std::make_shared<SkinListSlot>(*look)));
    slot->FitTo(40);
}

void HousingRankingTemplate::SetData(const HousingRankingData& data) {
    rankingData = data;
    const bool hasHouse = !data.isMyRanking || data.hasMyRoom, isHot = data.rankingType == HousingRankingType::HotList;
    noHouseNotificationRoot->SetActive(!hasHouse);
    rankingInfoRoot->SetActive(hasHouse);
    const auto tables = HousingDataManager::Instance();
    if (!hasHouse || isHot || data.isMyRanking) rankShower->ShowOwn(RankMark::Unknown);
    else rankShower->Show(data.ranking);
    rankShower->Object().SetActive(hasHouse && !isHot);
    if (!hasHouse) return;
    nameText->SetText(ChatText::ShownName(data.name));
    value->SetText(FilledText(isHot ? ValueTexts::Points : ValueTexts::CountInBrackets,
                              {{isHot ? ReplacingValueType::POINT : ReplacingValueType::COUNT, data.value}}));
    const HouseOptionData* option = isHot ? tables->GetHouseOptionDataByDecoPoint(data.value) : nullptr;
    if (option) HousingIcons::ShowOption(*gradeIcon, option->house_opt_id);
    else HousingIcons::ShowLikes(*gradeIcon, data.value); // the icon shows that the number is likes
    ShowRankedLook(houseSkinSlot, houseSkinSlotPos, tables->GetHouseThemeDataByID(data.houseSkinID));
    ShowRankedLook(bgSkinSlot, bgSkinSlotPos, tables->GetHouseBGDataByID(data.bgSkinID));
}

void HousingRankingTemplate::OnEnterButtonClicked() {
    if (const auto enter = onEnterClicked) enter(rankingData.uid, rankingData.cid, rankingData.name);
}

void HousingRankingTemplate::BuyHouseButtonClicked() { OrvaneUIManager::YesPopup(HousingTexts::WalkToSeller); }
