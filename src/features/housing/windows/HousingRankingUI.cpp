#include "features/housing/HousingIcons.h"
#include "features/housing/scene/GameScene_House.h"
#include "features/housing/scene/HouseCommands.h"
#include "features/housing/windows/HousingRankingList.h"
#include "game/Window.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/net/ResultCode.h"
#include "user/house/HousingTexts.h"

/// The rankings of houses by deco points and by likes, with buttons to visit them.
class HousingRankingUI : public OrvaneUIPopup {
public:
    void NameFields(Fields& f) override;
    void OnWake() override;
    void SetScreen(const OpenRequest&) override;

private:
    void OnTabChanged();
    void ShowPopularity();
    void BackToHotList();
    void LoadPage();
    void OnScrollChanged();
    void ShowOwn(int points, HousingRankingType type);

    Ref<Kit2dUIToggleButtonGroup> tab;
    Ref<HousingRankingList> list;
    Ref<Kit2dUIScrollableArea> scroll;
    Ref<Kit2dSprite> ownIcon;
    Ref<CustomTextMesh> ownValue, ownLabel;

    HousingRanking::Rows hotList;
    HousingRanking::LikePages liked;
    const LikeSeasonData* season = nullptr; // of `liked`
    int playerGoodPoint = 0;
    bool isAssertToIndex = false;
    HousingRankingType rankingType{};
    RequestGuard guard;
};

COMPONENT(HousingRankingUI);

static constexpr int OwnPointsText = 262166, OwnLikesText = 262167;

void HousingRankingUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("tab", tab);
    f("list", list);
    f("scroll", scroll);
    f("ownIcon", ownIcon);
    f("ownValue", ownValue);
    f("ownLabel", ownLabel);
}

void HousingRankingUI::OnWake() {
    tab->OnChange.Add(this, [this](auto&&) { OnTabChanged(); });
    scroll->OnScroll.Add(this, [this](auto&&) { OnScrollChanged(); });
    list->onEnterClicked = Bound(this, [this](int uid, int cid, const std::string& name) {
        Close();
        HouseCommands::EnterHouse(uid, cid, name);
    });
    DayResetAction().Add(this, [this] {
        if (rankingType == HousingRankingType::Popularity) ShowPopularity(); // the season may have ended
    });
}

static int OwnDecoPoints() { return OwnHouse().House_deco_point(); }

void HousingRankingUI::SetScreen(const OpenRequest&) {
    ShowOwn(OwnDecoPoints(), HousingRankingType::HotList);
    HouseCommands::OnRequestHouseHotList(guard, [this](const RequestGuard::Answer& answer) {
        if (!answer) return;
        hotList = HousingRanking::ReadHotList(answer.reply);
        list->Show(hotList);
    });
}

void HousingRankingUI::ShowOwn(int points, HousingRankingType type) {
    const bool isHot = type == HousingRankingType::HotList;
    const HouseOptionData* option =
        isHot ? HousingDataManager::Instance()->GetHouseOptionDataByDecoPoint(points) : nullptr;
    if (option) HousingIcons::ShowOption(*ownIcon, option->house_opt_id);
    else HousingIcons::ShowLikes(*ownIcon, points);
    ownValue->SetText(Format("{0:n0}", points));
    ownLabel->SetText(cText::GetText(isHot ? OwnPointsText : OwnLikesText));
}

/// The tab can't be changed while waiting for a reply.
void HousingRankingUI::OnTabChanged() {
    if (isAssertToIndex) return;
    if (!guard.IsOpen()) {
        isAssertToIndex = true;
        tab->SetSelectedIndex(1 - tab->SelectedIndex());
        isAssertToIndex = false;
        return;
    }
    if (tab->SelectedIndex() != 0) return ShowPopularity();
    rankingType = HousingRankingType::HotList;
    list->Show(hotList);
    ShowOwn(OwnDecoPoints(), rankingType);
}

void HousingRankingUI::BackToHotList() {
    tab->SetSelectedIndex(0);
    OrvaneUIManager::YesPopup(HousingTexts::NoSeason);
}

void HousingRankingUI::ShowPopularity() {
    const LikeSeasonData* current = HousingDataManager::Instance()->GetSeasonDataByDate(ServerTime());
    if (!current) return BackToHotList();
    if (std::exchange(season, current) != current) liked = {};
    rankingType = HousingRankingType::Popularity;
    list->Show(liked.houses);
    ShowOwn(playerGoodPoint, rankingType);
    if (liked.houses.empty() && !liked.isFinished) LoadPage();
}

void HousingRankingUI::OnScrollChanged() {
    if (rankingType == HousingRankingType::Popularity && scroll->Value() > 0.95f && !liked.isFinished && guard.IsOpen())
        LoadPage();
}

void HousingRankingUI::LoadPage() {
    const bool isFirst = liked.houses.empty();
    const auto answered = [this, isFirst](const RequestGuard::Answer& answer) {
        if (answer.code == ResultCode::NOT_LIKE_SEASON) return BackToHotList();
        if (!answer) return;
        liked.Take(answer.reply);
        if (!isFirst) return list->Show(liked.houses);
        HousingRanking::SortByLikes(liked.houses, HousingRanking::Ties::Last);
        if (answer.reply->ContainsKey("1")) playerGoodPoint = answer.reply->GetGSObject("1")->GetInt("ls");
        list->Show(liked.houses);
        ShowOwn(playerGoodPoint, rankingType);
    };
    HouseCommands::OnRequestLikeRankList(guard, liked.next, isFirst && OwnHouse().HasHouse(), answered);
}
