/*
 * Shows the season's rewards in a panel with two tabs, and announces received rewards with a
 * sliding banner. For the panel, SetView merges the server's records into ranges for each type,
 * and a tab change only picks one of the two prepared lists. The banner works separately:
 * AddRewardInfo queues entries, and a single coroutine shows them one after another until the
 * queue is empty.
 */
#include "features/pvp/ui/PVPRewardUI.h"

#include "features/pvp/arena/SlideAcross.h"
#include "game/Window.h"
#include "game/hud/NotificationUI.h"
#include "game/hud/notices/WindowAnswers.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/constants/Gifts.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/ui/framework/windows/BackKeyCloses.h"

COMPONENT(PVPRewardUI);
COMPONENT(PVPRewardItemTemplate);
COMPONENT(PVPRewardPopupView);

using enum PVPRewardUI::RewardType;

// List.

PVPRewardUI::PVPRewardData PVPRewardUI::PVPRewardData::Read(const GSObject& record) {
    const RecordReader read("arena reward", record);
    PVPRewardData row;
    row.type = RewardType{read.Get<uint8_t>("1")};
    read("2", row.rankStart)("3", row.rankEnd)("4", row.rewardItemType)("5", row.rewardID)("6", row.count);
    return row;
}

void PVPRewardUI::NameFields(Fields& f) {
    f("tabToggle", tabToggle);
    f("emptyNotificationRoot", emptyNotificationRoot);
    list.NameFields(f, "scrollArea", "rewardTemplate");
    f.Action("HideUI", &PVPRewardUI::HideUI);
}

void PVPRewardUI::OnWake() {
    BackKeyCloses::AddTo(Object(), [this] { HideUI(); });
    tabToggle->OnChange.Add(this, [this](auto&& group) {
        // The index is used to access the rewards array, so a negative one, with no tab selected,
        // must be stopped here.
        if (group->SelectedIndex() >= 0) ShowRewardList(RewardType{group->SelectedIndex()});
    });
}

// The server sends one record per gift. Records for ranks 1 to 1, 2 to 5 and again 1 to 1 give two
// ranges, the first with two gifts.
std::vector<PVPRewardUI::RewardData> PVPRewardUI::Merged(const std::vector<PVPRewardData>& dataList, RewardType type) {
    std::vector<RewardData> bands;
    for (const PVPRewardData& row : dataList) {
        if (row.type != type) continue;
        auto band = std::ranges::find_if(bands, [&](const RewardData& each) {
            return each.rankStart == row.rankStart && each.rankEnd == row.rankEnd;
        });
        // Inserting can move the vector's elements, so the iterator has to be taken from the
        // result before a gift is added.
        if (band == bands.end()) band = bands.insert(band, {type, row.rankStart, row.rankEnd, {}});
        band->gifts.emplace_back(row.rewardItemType, row.rewardID, row.count);
    }
    // Ranks are sorted upwards and points downwards: starts of 100 and 500 points become -100 and
    // -500, so 500 comes first. Ranges with the same start keep the order in which they arrived.
    std::ranges::stable_sort(
        bands, {}, [type](const RewardData& band) { return type == Ranking ? band.rankStart : -band.rankStart; });
    return bands;
}

void PVPRewardUI::SetView(const std::vector<PVPRewardData>& dataList) {
    // Both lists must be ready before a tab is selected, because the tab's handler reads them.
    for (const RewardType type : {Ranking, RankPoint}) rewards[static_cast<size_t>(type)] = Merged(dataList, type);
    Show(true);
    // Selecting the current tab again would be no change, so its list is then shown directly.
    if (tabToggle->SelectedIndex() == static_cast<int>(Ranking)) ShowRewardList(Ranking);
    else tabToggle->SetSelectedIndex(static_cast<int>(Ranking));
}

void PVPRewardUI::Show(bool on) {
    Object().SetActive(on);
    // Whoever creates this panel must set covered before the first call of SetView.
    covered->SetActive(!on);
}

void PVPRewardUI::ShowRewardList(RewardType type) {
    const auto& bands = rewards[static_cast<size_t>(type)];
    emptyNotificationRoot->SetActive(bands.empty());
    list.Show(bands);
    list.scrollArea->SetValue(0);
}

// A row.

void PVPRewardItemTemplate::NameFields(Fields& f) {
    f("requirements", requirements);
    f("rewardIcons", rewardIcons);
    f("rewardText", rewardText);
}

void PVPRewardItemTemplate::Init(const PVPRewardUI::RewardData& data) {
    requirements->SetText(GetReqText(data.type, data.rankStart, data.rankEnd));
    // Goes over the slots and not the gifts, so that slots without a gift are switched off.
    for (size_t i = 0; i < rewardIcons.size(); i++) {
        const bool isUsed = i < data.gifts.size();
        rewardIcons[i]->Object().SetActive(isUsed);
        // There must be a text for each icon, or at() throws.
        rewardText.at(i)->Object().SetActive(isUsed);
        if (!isUsed) continue;
        rewardIcons[i]->Show({data.gifts[i]});
        rewardText[i]->SetText(Constants::GetGiftContents(data.gifts[i]));
    }
}

std::string PVPRewardItemTemplate::GetReqText(PVPRewardUI::RewardType type, int start, int end) {
    namespace R = ReplacingValueType;
    static constexpr int places = 263139, points = 263140, pointsBetween = 263141;
    // A range of one rank, such as 1 to 1, gets the text for a single rank, while 2 to 5 names
    // both ends. Points work the same way below.
    if (type == Ranking)
        return start == end ? FilledText(ValueTexts::Rank, {{R::RANK, start}})
                            : FilledText(places, {{R::START_RANK, start}, {R::END_RANK, end}});
    if (type == RankPoint)
        return start == end ? FilledText(points, {{R::POINT, start}})
                            : FilledText(pointsBetween, {{R::START_POINT, start}, {R::END_POINT, end}});
    return "";
}

// Banner.

void PVPRewardPopupView::NameFields(Fields& f) {
    f("popupGo", popupGo);
    f("titleTMesh", titleTMesh);
    f("subtitleTMesh", subtitleTMesh);
    f("rewardItemGo", rewardItemGo);
    f("distance", distance);
    f("duration", duration);
}

void PVPRewardPopupView::AddRewardInfo(const std::string& title, const std::string& point,
                                       std::vector<GiftData> gifts) {
    rewardQueue.push_back({title, point, std::move(gifts)});
    // The entry is queued before the coroutine starts, so the loop finds it. If one is already
    // running, it will pick up the new entry itself.
    if (!std::exchange(isRunCo, true)) CoroutineManager::Instance()->AddCoroutine(this, SlideAll());
}

Routine PVPRewardPopupView::SlideAll() {
    popupGo->SetActive(true);
    while (!rewardQueue.empty()) {
        SetDisplay(rewardQueue.front());
        // Removed before the slide starts, so OnDestroy finds only entries that haven't been on
        // the banner yet.
        rewardQueue.pop_front();
        co_yield SlideAcross(popupGo, distance.x, distance.y, duration);
    }
    // The queue is empty here, so the next AddRewardInfo has to start a new coroutine.
    isRunCo = false;
    popupGo->SetActive(false);
}

void PVPRewardPopupView::SetDisplay(const RewardInfo& entry) {
    titleTMesh->SetText(entry.title);
    subtitleTMesh->SetText(entry.point);
    rewardItemGo->Show(entry.gifts);
}

void PVPRewardPopupView::OnDestroy() {
    const auto routines = CoroutineManager::Instance();
    if (!routines) return; // the game is closing
    // The coroutine uses this object's fields, so it must not outlive it.
    routines->RemoveAllCoroutines(this);
    // If there are no notices, the loop below runs over an empty queue.
    const auto notices = NotificationUI::OfField();
    // the remaining rewards are announced in the field
    for (const RewardInfo& entry : notices ? rewardQueue : std::deque<RewardInfo>()) {
        for (const GiftData& gift : entry.gifts) notices->PutItem(gift);
        WindowAnswers::ShowItems(entry.point, 3);
    }
}
