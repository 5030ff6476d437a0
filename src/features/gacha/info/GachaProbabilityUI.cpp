#include "features/gacha/info/GachaProbabilityUI.h"

#include "game/Window.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/jobs/CommonUtilJobs.h"
#include "ground/data/tables/sets/JobType.h"
#include "ground/data/tables/sets/Tier.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/OrvaneUIDropDownMenu.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"

COMPONENT(JobDropDownItem);
COMPONENT(ProbabilityListContentItem);
COMPONENT(ProbabilityListContent);
COMPONENT(GachaProbabilityUI);

static constexpr int NoOddsText = 269596, CostumesText = 262213;

// Parts of the window.

void JobDropDownItem::NameFields(Fields& f) {
    DropdownItem::NameFields(f);
    f("_title", _title);
}
void JobDropDownItem::OnAfterSetData() { _title->SetText(Constants::GetItemJobText(static_cast<int>(Data()))); }

void ProbabilityListContentItem::NameFields(Fields& f) {
    f("_sprite", _sprite);
    f("_text", _text);
}
void ProbabilityListContentItem::SetData(const std::pair<std::string, std::string>& row) {
    _sprite->SetSprite(row.first);
    _text->SetText(row.second);
}

void ProbabilityListContent::NameFields(Fields& f) {
    f("_totalProbabilityText", _totalProbabilityText);
    f.Optional("_wrapContent", _wrapContent);
}

static void Add(int64_t& sum, int64_t weight) {
    if (__builtin_add_overflow(sum, weight, &sum)) sum = INT64_MAX;
}

void ProbabilityListContent::Show(const GachaProbabilityInfo& info, GachaProbabilityInfo::WeightInfo::Kind kind) {
    int64_t total = 0;
    std::map<uint8_t, std::pair<const Tier*, int64_t>> grades; // by key, lowest grade first
    for (const auto& each : info.WeightInfos) {
        if (each.Group() != kind) continue;
        Add(total, each.Weight);
        auto& [grade, weight] = grades[each.Grade().Key];
        grade = &each.Grade();
        Add(weight, each.Weight);
    }
    _totalProbabilityText->SetText(info.WeightInfos.empty() ? "" : info.Percent(total));
    if (!_wrapContent) return;
    std::vector<std::pair<std::string, std::string>> rows;
    for (const auto& [key, grade] : grades) rows.emplace_back(grade.first->SpriteName, info.Percent(grade.second));
    if (!helper) helper = _wrapContent->ToHelper<ProbabilityListContentItem, std::pair<std::string, std::string>>();
    helper->SetData(std::move(rows), true);
}

// The window.

void GachaProbabilityUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("_jobDropDown", _jobDropDown);
    f("_selectedJobText", _selectedJobText);
    f("mainProbListLabelText", mainProbListLabelText);
    f("_equipProbabilityListContent", _equipProbabilityListContent);
    f("_petProbabilityListContent", _petProbabilityListContent);
    f("_etcProbabilityListContent", _etcProbabilityListContent);
    f("sideProbabilityListRoot", sideProbabilityListRoot);
    f("bonusButton", bonusButton);
    f("_bonusToggle", _bonusToggle);
    f.Action("Search", &GachaProbabilityUI::Search);
    f.Action("OnDetailButtonClicked", &GachaProbabilityUI::OnDetailButtonClicked);
}

/// Some draws are designed for advanced jobs. For a first job, these show the second job that it can advance to.
static JobBaseType JobToShow(const CashShopData& product) {
    const JobBaseType job = OwnData().Job();
    if (CommonUtil::GetJobTier(job) != 1 || product.icon != "1") return job;
    return JobType::GetJobType(job)->GetAdvanceJobs().at(1);
}

static bool GivesOnlyCostumes(const CashShopData& product) {
    constexpr int costumeTab = 81, costumeDraw = 37, elevenCostumes = 38;
    return product.shop_tab == costumeTab || product.goods_type == costumeDraw || product.goods_type == elevenCostumes;
}

void GachaProbabilityUI::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<CreateData>(data);
    _requestItemID = request.GetValue<int>("REQUEST_ITEM_ID");
    const CashShopData* product = CashShopDataManager::Instance()->GetCashShopData(_requestItemID);
    if (!product) {
        OrvaneUIManager::DebugBreakPopup(Format("There is no product {0} to show the odds of", _requestItemID));
        return Close();
    }
    const bool hasBonus = product->drop_value != 0;
    _isBonus = hasBonus && request.GetBool("IS_BONUS", false);
    for (const JobType& job : JobType::GetAll())
        if (job.Key != JobBaseType::ALL) _jobs.push_back(job.Key);
    _selectedJobType = JobToShow(*product);
    const bool hasCostumes = GivesOnlyCostumes(*product);
    mainProbListLabelText->SetText(cText::GetText(hasCostumes ? CostumesText : ThingTexts::Equipment));
    sideProbabilityListRoot->SetActive(!hasCostumes);
    bonusButton->SetActive(hasBonus);
    _bonusToggle->SetToggleState(_isBonus);
    _bonusToggle->OnToggle.Add(this, [this](auto toggle) { OnBonusToggle(toggle->IsOn()); });
    const int index = static_cast<int>(std::ranges::find(_jobs, _selectedJobType) - _jobs.begin());
    _jobDropDown->InitializeWithIndex(index, _jobs, Bound(this, [this](int chosen) { OnDropdownSelected(chosen); }));
    Search();
}

void GachaProbabilityUI::OnDropdownSelected(int index) {
    const JobBaseType former = std::exchange(_selectedJobType, _jobs.at(static_cast<size_t>(index)));
    _selectedJobText->SetText(Constants::GetItemJobText(static_cast<int>(_selectedJobType)));
    if (former != _selectedJobType) Search();
}

void GachaProbabilityUI::OnBonusToggle(bool value) {
    _isBonus = value;
    Search();
}

void GachaProbabilityUI::Search() {
    ResponseGachaProbabilityInfo({}); // the previous odds don't apply to the new selection
    _currentProbabilityInfo = nullptr;
    isOutdated = !guard.IsOpen();
    if (isOutdated) return;
    isLoading = true;
    uiManager->StartLoading();
    const UserCharacterData& own = OwnData();
    const Record question = Keys({{"1", _requestItemID}, {"2", static_cast<uint8_t>(_selectedJobType)},
                                  {"3", static_cast<uint8_t>(own.Gender)}, {"4", static_cast<int16_t>(own.Level())},
                                  {"5", _isBonus}});
    guard.Ask(Protocol::CASH_SHOP_WEIGHT, question, {}, [this](const RequestGuard::Answer& answer) {
        EndLoading();
        if (std::exchange(isOutdated, false)) return Search();
        if (!answer) return OrvaneUIManager::YesPopup(NoOddsText);
        try {
            ResponseGachaProbabilityInfo(GachaProbabilityInfo::Of(answer.reply));
        } catch (const FormatError& error) {
            Debugs::LogException(error);
            OrvaneUIManager::YesPopup(NoOddsText);
        }
    });
}

void GachaProbabilityUI::ResponseGachaProbabilityInfo(GachaProbabilityInfo info) {
    using enum GachaProbabilityInfo::WeightInfo::Kind;
    _equipProbabilityListContent->Show(info, Item);
    _petProbabilityListContent->Show(info, Pet);
    _etcProbabilityListContent->Show(info, Other);
    _currentProbabilityInfo = std::make_shared<const GachaProbabilityInfo>(std::move(info));
}

void GachaProbabilityUI::OnDetailButtonClicked() {
    if (!_currentProbabilityInfo) return Debugs::Log("아직 GachaProbabilityInfo를 얻어오지 못하였습니다.");
    const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_PROBABILITY_DETAIL_POPUP);
    request->Put("GACHA_PROBABILITY_INFO", _currentProbabilityInfo);
    OrvaneUIManager::OpenUIControl(request);
}

void GachaProbabilityUI::EndLoading() {
    if (std::exchange(isLoading, false)) uiManager->EndLoading();
}
void GachaProbabilityUI::Close() {
    EndLoading();
    OrvaneUIPopup::Close();
}
