/*
 * Shows the training steps of the player's job as a scrolling list in which main steps fold and
 * unfold the steps after them. SetScreen loads the job's rows, sorts them and finds the current
 * one; SetJobInf then fills the header, and SetDisplay the list. A tap runs from the slot's
 * OnClick through its stored callback to OnOpen, which flips the level's flag and calls SetDisplay
 * again. Slots are created when first shown and kept by job level, so folding hides them without
 * destroying them.
 */
#include "features/growth/job/AttackEnchantTreeUI.h"

#include "engine/BoxCollider.h"
#include "engine/Fields.h"
#include "features/growth/job/AttackBonus.h"
#include "game/Window.h"
#include "ground/core/util/ShareOf.h"
#include "ground/data/tables/jobs/CommonUtilJobs.h"
#include "ground/data/tables/jobs/JobBaseDataManager.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/ui/util/CommonUtilLayout.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "user/character/OwnData.h"

COMPONENT(AttackEnchantTreeSlot);
COMPONENT(AttackEnchantTreeUI);

static constexpr int JobLevelText = 262942, DamageText = 262944, AreaText = 262945, HitsText = 262946,
                     MoreFuryText = 262947, FeverText = 262948, ToSelfText = 260351, ToTargetText = 260352,
                     BuffText = 260353;
static constexpr char Closed[] = "arrow_down", Opened[] = "arrow_up";

void AttackEnchantTreeSlot::NameFields(Fields& f) {
    f("background", background);
    f.Optional("openButton", openButton);
    f.Optional("openButtonBackground", openButtonBackground);
    f.Optional("openButtonImg", openButtonImg);
    f.Optional("jobLevelTMesh", jobLevelTMesh);
    f("attackDetailGo", attackDetailGo);
    f("attackDetailTMesh", attackDetailTMesh);
}

std::string AttackEnchantTreeSlot::GetAttackEnchantOptionText(const AttackEnchant& data, int blow) {
    const AttackBonus bonus = AttackBonus::Of(data, blow);
    std::string text;
    // Each assignment replaces the text before it, so the order of these lines is a ranking: with
    // both damage and hits in the row, the hits text remains.
    if (bonus.damage)
        text =
            FilledText(DamageText, {{"{percent}", FormatNumber(GameObjectUtils::ToPermilFloat(bonus.damage), "f2")}});
    if (bonus.area) text = FilledText(AreaText, {{"{percent}", TextOf(bonus.area)}});
    if (bonus.hits) text = FilledText(HitsText, {{"{count}", TextOf(bonus.hits)}});
    if (bonus.fury) text = FilledText(MoreFuryText, {{"{fury}", TextOf(bonus.fury)}});
    if (bonus.fever) text = FilledText(FeverText, {{"{fever}", TextOf(bonus.fever)}});
    if (!bonus.buff) return text;
    const std::string chance = FormatNumber(GameObjectUtils::ToPermilFloat(bonus.buffChance), "0.##") + "%";
    const std::string line =
        Format(cText::GetText(BuffText), chance, cText::GetText(bonus.isForTarget ? ToTargetText : ToSelfText),
               BuffDataManager::Instance()->GetBuffDatas(bonus.buff)->name);
    // The first newline separates the buff from a bonus above it, and is left out when the buff
    // stands alone.
    return text + (text.empty() ? "" : "\n") + GameObjectUtils::ColorForm(line, HexColor::White) + "\n";
}

void AttackEnchantTreeSlot::Init(const AttackEnchant& step, OnOpen onOpen) {
    data = &step;
    if (openButton) {
        // Init can run again on the same slot, as it does for the current step, so the old handler
        // goes first; otherwise one tap would call OnClick twice. A slot without a callback gets
        // no handler, which is why OnClick can call open without a check.
        openButton->OnClick.RemoveOwner(this);
        if (onOpen) openButton->OnClick.Add(this, &AttackEnchantTreeSlot::OnClick);
    }
    open = std::move(onOpen);
    if (jobLevelTMesh) jobLevelTMesh->SetText(FilledText(JobLevelText, {{"{level}", TextOf(step.job_level)}}));
    // The two lists run in parallel, so there must be at least as many labels as texts; at()
    // throws otherwise. A hit without a bonus has its label hidden and its text emptied.
    for (int blow = 0; const auto& text : attackDetailTMesh) {
        const std::string gain = GetAttackEnchantOptionText(step, blow);
        text->SetText(gain);
        attackDetailGo.at(blow)->SetText(AttackBonus::TitleOf(blow));
        attackDetailGo[blow++]->Object().SetActive(!gain.empty());
    }
}

void AttackEnchantTreeSlot::SetBackgorund(bool isCurrent) {
    background->SetSprite(isCurrent ? "c_window_68" : "c_window_53");
}

void AttackEnchantTreeSlot::OnClick() {
    // The arrow's sprite is this slot's own record of being open. IsOpenDic keeps a separate one,
    // and a tap flips each once, so they agree as long as the slot starts with the closed arrow.
    const bool opens = openButtonImg->SpriteName() == Closed;
    openButtonBackground->SetSprite(opens ? "c_window_6" : "c_window_5");
    openButtonImg->SetSprite(opens ? Opened : Closed);
    open(*data);
}

void AttackEnchantTreeUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("scrollableArea", scrollableArea);
    f("myAttackEnchantTreeSlot", myAttackEnchantTreeSlot);
    f("attackEnchantTreeMainSlot", attackEnchantTreeMainSlot);
    f("attackEnchantTreeSubSlot", attackEnchantTreeSubSlot);
    f.Optional("jobIcon", jobIcon);
    f.Optional("jobLevelNameTMesh", jobLevelNameTMesh);
    f.Optional("jobExpTMesh", jobExpTMesh);
    f.Optional("jobExpProgressBar", jobExpProgressBar);
    f.Action("OnGuideTooltip", &AttackEnchantTreeUI::OnGuideTooltip);
}

void AttackEnchantTreeUI::SetScreen(const OpenRequest&) {
    const auto own = FindOwnData();
    if (!own) return;
    const auto jobs = JobBaseDataManager::Instance();
    AttackEnchantList.clear();
    for (const AttackEnchant& step : jobs->GetAttackEnchantList(own->Job())) AttackEnchantList.push_back(&step);
    // The order matters to both methods below: SetDisplay takes the steps after a main step as
    // belonging to it, and SetJobInf looks for the first step that is still out of reach.
    std::ranges::stable_sort(AttackEnchantList, {}, &AttackEnchant::job_level);
    MyAttackEnchantData = jobs->GetAttackEnchant(own->Job(), own->JobExp());
    SetJobInf();
    SetDisplay();
}

void AttackEnchantTreeUI::SetJobInf() {
    const UserCharacterData& own = OwnData();
    if (jobIcon) CommonUtil::SetJobIcon(*jobIcon, own.Job());
    if (jobExpProgressBar && jobExpTMesh) {
        // Ends as the experience needed for the next step, or for the last step when all are
        // reached. With steps at 0, 100 and 300, experience 150 shows 150/300, and 400 shows
        // 400/300.
        int target = 0;
        for (const AttackEnchant* step : AttackEnchantList) {
            target = step->job_exp;
            if (target > own.JobExp()) break;
        }
        jobExpProgressBar->SetValue(ShareOf(own.JobExp(), target));
        jobExpTMesh->SetText(Format("{0}/{1}", own.JobExp(), target));
    }
    if (jobLevelNameTMesh)
        jobLevelNameTMesh->SetText(Format("Job LV.{0} [ffffffff]{1}[/c]",
                                          MyAttackEnchantData ? MyAttackEnchantData->job_level : 1,
                                          CustomTextMesh::StripSymbols(own.Name())));
    myAttackEnchantTreeSlot->Object().SetActive(MyAttackEnchantData != nullptr);
    if (MyAttackEnchantData) myAttackEnchantTreeSlot->Init(*MyAttackEnchantData);
}

void AttackEnchantTreeUI::SetDisplay() {
    for (const auto& [level, slot] : AttackEnchantSlotDic) slot->Object().SetActive(false);
    // The old lengths and position must be read before the area is filled anew, because the new
    // scroll position is worked out from the values before and after.
    const float oldContent = scrollableArea->ContentLength(), oldVisible = scrollableArea->VisibleAreaLength(),
                oldValue = scrollableArea->Value();
    scrollableArea->InitializeNormalScrollArea();
    bool shows = false; // whether the steps after the last main step are open
    for (const AttackEnchant* step : AttackEnchantList) {
        // Main steps are levels 1, 10, 20 and so on. If 10 is open and 1 is closed, a list of
        // levels 1 to 12 shows 1, 10, 11 and 12.
        const bool isMain = step->job_level == 1 || step->job_level % 10 == 0;
        // Looking the level up with [] also adds it as closed on first sight, and OnOpen needs
        // that entry to exist.
        if (isMain) shows = IsOpenDic[step->job_level];
        if (isMain || shows) ShowStep(*step, isMain);
    }
    scrollableArea->SetValue(CommonUtil::GetContentLengthVisibleAreaLengthChange(
        oldContent, scrollableArea->ContentLength(), oldVisible, scrollableArea->VisibleAreaLength(), oldValue));
}

void AttackEnchantTreeUI::ShowStep(const AttackEnchant& step, bool isMain) {
    // This is a reference into the map, so the assignment below stores the new slot for later
    // calls.
    Ref<AttackEnchantTreeSlot>& slot = AttackEnchantSlotDic[step.job_level];
    if (!slot) {
        slot = Instantiate(isMain ? attackEnchantTreeMainSlot : attackEnchantTreeSubSlot,
                           scrollableArea->contentContainer);
        slot->Init(step,
                   isMain ? [this](const AttackEnchant& opened) { OnOpen(opened); } : AttackEnchantTreeSlot::OnOpen{});
        // The current step is recognised by address, so both table lookups must hand out the same
        // row objects.
        slot->SetBackgorund(&step == MyAttackEnchantData);
    }
    slot->Object().SetActive(true);
    slot->Object().SetLocalPosition({});
    // The slot's collider height is its length in the list, so both kinds of slot need a
    // BoxCollider.
    scrollableArea->AddScrollItem(&slot->Object(), Axes::YAxis, slot->Object().Get<BoxCollider>()->size.y, 1);
}

void AttackEnchantTreeUI::OnOpen(const AttackEnchant& step) {
    // Unlike [], find adds nothing, so a level that SetDisplay hasn't listed as a main step is
    // ignored.
    const auto found = IsOpenDic.find(step.job_level);
    if (found == IsOpenDic.end()) return;
    found->second = !found->second;
    SetDisplay();
}
