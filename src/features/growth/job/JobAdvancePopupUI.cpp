/*
 * Lets the player choose among the jobs open to the current one, or watch a skill of each first.
 * One flag, isPreview, selects the view, and SetDisplay applies it, so methods that change the
 * flag call SetDisplay afterwards. Choosing a job leads through two questions to the request, and
 * its answer closes the popup. A preview builds a male and a female figure for the chosen job;
 * tapping a figure's button plays the skill with its effects, and isPlaying blocks closing and
 * further skills until EndSkill is done.
 */
#include "features/growth/job/JobAdvancePopupUI.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "features/growth/job/JobCommands.h"
#include "game/Window.h"
#include "game/character/model/preview/UICharacterBuildData.h"
#include "game/effects/EffectPlayer.h"
#include "game/skills/SkillTreeDataManager.h"
#include "game/skills/SkillTreePageList.h"
#include "ground/data/tables/CustomUtilsRules.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/constants/Limits.h"
#include "ground/data/tables/constants/ModelValues.h"
#include "ground/data/tables/monsters/GlobalMobData.h"
#include "ground/data/tables/monsters/GlobalMobDataManager.h"
#include "ground/data/tables/sets/JobType.h"
#include "ground/data/tables/skills/EffectGroupDataManager.h"
#include "ground/data/tables/skills/SkillData.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/CommonButton.h"

COMPONENT(JobAdvanceSelect);
COMPONENT(JobAdvancePopupUI);

using enum JobBaseType;

static constexpr int WeaponsText = 260114, AdvanceText = 262912, NoWayBackText = 260478;
static constexpr Vector3 InFront{0, 0, -20};   // in front of the figure, which is as deep as it is wide
static constexpr int FirstDescription = 99000; // the warlord's text; the other jobs have the next ids

static std::string JobName(JobBaseType job) { return Constants::GetItemJobText(static_cast<int>(job)); }

static std::string WeaponsOf(JobBaseType job) {
    const JobType* row = JobType::GetJobType(job);
    // A job without a row gets an empty text, without even the heading for weapons.
    if (!row) return {};
    std::string names;
    for (const WeaponType weapon : row->GetPrimaryWeaponTypes())
        names += (names.empty() ? "" : ", ") + Constants::GetItemTypeText(static_cast<int>(weapon));
    return cText::GetText(WeaponsText) + names;
}

void JobAdvanceSelect::NameFields(Fields& f) {
    f("nameTMesh", nameTMesh);
    f("descTMesh", descTMesh);
    f("weaponTMesh", weaponTMesh);
    f("image", image);
    f("advanceButton", advanceButton);
    f("previewButton", previewButton);
}

void JobAdvanceSelect::Show(JobBaseType job) {
    nameTMesh->SetText(JobName(job));
    image->SetSprite(Format("icon_job_{0}", static_cast<int>(job)));
    // The text id is the job's distance from WARLORD added to 99000, so a job two places later
    // gets 99002. This needs the jobs up to GUNSLINGER to be numbered in the order of their texts;
    // jobs outside the range get no description.
    descTMesh->SetText(job >= WARLORD && job <= GUNSLINGER
                           ? cText::GetText(FirstDescription + static_cast<int>(job) - static_cast<int>(WARLORD))
                           : "");
    weaponTMesh->SetText(WeaponsOf(job));
}

void JobAdvancePopupUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("closeButton", closeButton);
    f("jobAdvanceSelect", jobAdvanceSelect);
    f("select", select);
    f("jobAdvancePreview", jobAdvancePreview);
    f("maleButton", maleButton);
    f("femaleButton", femaleButton);
    f("maleModelHodler", maleModelHodler);
    f("femaleModelHodler", femaleModelHodler);
}

void JobAdvancePopupUI::OnWake() {
    closeButton->Init(this, &JobAdvancePopupUI::OnCloseButton);
    // Each handler captures its own copy of the position, not a job, because advanceList is filled
    // later, in SetScreen. The handlers look the job up when tapped.
    for (int choice = 0; const auto& each : jobAdvanceSelect) {
        each->advanceButton->Init(this, [this, choice] { OnAdvanceButton(choice); });
        each->previewButton->Init(this, [this, choice] { OnPreviewButton(choice); });
        choice++;
    }
    maleButton->Init(this, [this] { PlaySkill(Male); });
    femaleButton->Init(this, [this] { PlaySkill(Female); });
}

void JobAdvancePopupUI::SetScreen(const OpenRequest&) {
    // The popup object may be opened more than once, so what an earlier visit left in these flags
    // is cleared before anything is shown.
    waitingJobAdvanceRequest = isPreview = isPlaying = false;
    advanceListIndex = NoJob;
    advanceList = CustomUtils::GetJobAdvanceList(OwnData().Job());
    SetDisplay();
}

void JobAdvancePopupUI::SetDisplay() {
    select->SetActive(!isPreview);
    jobAdvancePreview->SetActive(isPreview);
    // Needs a valid advanceListIndex, since at() throws otherwise; OnPreviewButton sets it before
    // it turns the preview on.
    if (isPreview)
        for (const Figure figure : {Male, Female}) InitModel(figure, advanceList.at(advanceListIndex));
    for (size_t choice = 0; !isPreview && choice < jobAdvanceSelect.size(); choice++) {
        // Entries beyond the list are hidden: with two jobs and three entries, the third
        // disappears.
        jobAdvanceSelect[choice]->Object().SetActive(choice < advanceList.size());
        if (choice < advanceList.size()) jobAdvanceSelect[choice]->Show(advanceList[choice]);
    }
}

void JobAdvancePopupUI::OnCloseButton() {
    // A running skill holds the popup in place, because EndSkill will still animate the figure and
    // hide the effects.
    if (isPlaying) return;
    if (!isPreview) return Close();
    // Going back to the choice keeps the figures, so previewing the same job again needs no new
    // ones.
    isPreview = false;
    SetDisplay();
}

bool JobAdvancePopupUI::OnClickBackBtn() {
    // The back button takes the same route as the close button: from the preview to the choice,
    // and from there out.
    OnCloseButton();
    return false;
}

void JobAdvancePopupUI::Close() {
    ModelRemove();
    OrvaneUIControl::Close();
}

void JobAdvancePopupUI::OnDestroy() {
    // Covers destruction without a call to Close. After Close it finds nothing left to remove.
    ModelRemove();
    OrvaneUIPopup::OnDestroy();
}

// Choosing a job.

void JobAdvancePopupUI::OnAdvanceButton(int choice) {
    if (OwnData().Level() < Constants::SecondJobAdvanceLevel || waitingJobAdvanceRequest ||
        choice >= std::ssize(advanceList))
        return;
    // Raised before the first question opens, so another tap can't start a second round. Declining
    // either question lowers it again through giveUp.
    waitingJobAdvanceRequest = true;
    const JobBaseType job = advanceList[choice];
    const auto giveUp = Bound(this, [this] { waitingJobAdvanceRequest = false; });
    // The callbacks are built in reverse order of use: the first question, opened at the end of
    // this method, leads here, and only a yes here sends the request. The job is captured by
    // value, so the answers don't depend on the list any more.
    const auto askAgain = Bound(this, [this, job, giveUp] {
        OrvaneUIManager::OpenUIControl_Force(
            UIControlType::COMMON_POPUP_YESorNO_NORMAL,
            std::make_shared<CommonPopup_YesOrNo_Normal>(cText::GetText(NoWayBackText),
                                                         Bound(this, [this, job] { RequestJobAdvance(job); }), giveUp));
    });
    OrvaneUIManager::OpenUIControl(
        UIControlType::COMMON_POPUP_YESorNO_NORMAL,
        std::make_shared<CommonPopup_YesOrNo_Normal>(
            FilledText(AdvanceText, {{"{job_name}", JobName(OwnData().Job())}, {"{advanced_job_name}", JobName(job)}}),
            askAgain, giveUp));
}

void JobAdvancePopupUI::RequestJobAdvance(JobBaseType job) {
    // The waiting flag stays up while the request is under way, so the advance buttons do nothing
    // until the answer arrives.
    JobCommands::RequestJobAdvance(guard, job, [this](const RequestGuard::Answer&) {
        waitingJobAdvanceRequest = false;
        Close();
    });
}

// Preview.

void JobAdvancePopupUI::OnPreviewButton(int choice) {
    if (choice >= std::ssize(advanceList)) return;
    // The comparison must come before the index is overwritten. Figures of another job have to go,
    // because InitModel keeps any figure it finds.
    if (choice != advanceListIndex) ModelRemove();
    advanceListIndex = choice;
    isPreview = true;
    SetDisplay();
}

void JobAdvancePopupUI::InitModel(Figure figure, JobBaseType job) {
    // A reference to the figure's place in the array, so the assignment below stores the new model
    // there. If one is present, SetDisplay can call this again at no cost.
    Model& model = characterAssemblyData[figure];
    if (model) return;
    // The figure is built from the job and gender alone, not from the player's own character.
    const auto look = std::make_shared<UserCharacterData>(job, figure == Male ? GenderType::MALE : GenderType::FEMALE);
    model = CharacterGenerator::CreateUICharacter(look, figure == Male ? maleModelHodler : femaleModelHodler, {},
                                                  Constants::uiCharBuildScale_BeautyShop_CosmeticInventory, 0.5f);
    model->SetUseStencil(false);
}

void JobAdvancePopupUI::ModelRemove() {
    for (Model& each : characterAssemblyData) {
        // Emptying the place first makes repeated calls harmless, and InitModel will then build a
        // new figure. The change event is removed before the scene object is destroyed, so that it
        // can't reach a destroyed model.
        const Model model = std::exchange(each, nullptr);
        if (!model) continue;
        model->RemoveChangeEvent();
        if (model->characterModel) Destroy(model->characterModel);
    }
}

const SkillData* JobAdvancePopupUI::PreviewSkill() const {
    const auto tree = SkillTreeDataManager::Instance()->GetSkillTreePageList(advanceList.at(advanceListIndex));
    // The preview uses the first active skill on page 1 of the job's skill tree; without that page
    // or an active node there is none.
    const SkillTreePage* page = tree->GetPage(1);
    return page && !page->m_ActiveNodeList.empty() ? page->m_ActiveNodeList.front()->m_FirstData()->m_SkillData()
                                                   : nullptr;
}

void JobAdvancePopupUI::PlaySkill(Figure figure) {
    // Nothing starts during another skill or outside the preview. The skill, its animation data
    // and the figure must all be found before isPlaying is raised; otherwise no routine would run
    // to lower it.
    const SkillData* skill = isPlaying || !isPreview ? nullptr : PreviewSkill();
    const GlobalMobData* look = skill ? GlobalMobDataManager::Instance()->GetMobDataByNo(skill->resource) : nullptr;
    const Model& model = characterAssemblyData[figure];
    if (!look || !model) return;
    isPlaying = true;
    model->PlayAnimation(look->Sequence, 0, WrapMode::Once);
    ShowEffects(*skill, figure);
    // The duration is in milliseconds: 1500 becomes 1.5 seconds.
    StartRoutine(EndSkill(static_cast<float>(skill->duration) * 0.001f, model));
}

void JobAdvancePopupUI::ShowEffects(const SkillData& skill, Figure figure) {
    constexpr float sizeInWindow = 0.14f;
    const Ref<SceneObject>& holder = figure == Male ? maleModelHodler : femaleModelHodler;
    for (const EffectGroupData& row : EffectGroupDataManager::Instance()->GetEffectGroupList(skill.effect_group_id)) {
        // Players are kept by resource name and reused for both figures, which is why position,
        // scale and layer are set on each play. Rows with the same name share one player, so the
        // later row's scale wins. A failed creation leaves a null entry and is tried again next
        // time.
        Ref<EffectPlayer>& effect = effectPlayerList[row.resource_name];
        if (!effect) effect = EffectPlayer::CreateEffectPlayer(row.resource_name, jobAdvancePreview);
        if (!effect) continue;
        // A row with scale 2 gets 2 * 0.14 = 0.28.
        const float scale = static_cast<float>(row.scale) * sizeInWindow;
        effect->Object().SetActive(true);
        effect->Object().SetPosition(holder->Position() + InFront);
        effect->Object().SetLocalScale(Vector3{1, 1, 1} *
                                       scale); // scales the positions of its parts; Play scales their sizes
        effect->Object().SetLayerOfTree(holder->layer);
        effect->PlayEffect(1, scale, 0);
    }
}

void JobAdvancePopupUI::HideEffects() {
    for (const auto& [name, effect] : effectPlayerList)
        if (effect) effect->Object().SetActive(false);
}

Routine JobAdvancePopupUI::EndSkill(float seconds, Model model) {
    // Yields once a frame until the frame times add up to the duration. A duration of 0 skips the
    // loop and goes straight to the idle animation.
    for (float elapsed = 0; elapsed < seconds; elapsed += Clock::DeltaTime()) co_yield nullptr;
    model->CrossFade(UICharacterBuildData::IdleAnimationKey, 0.3f, true);
    // The effects stay and the buttons remain blocked for another half second while the figure
    // returns to idle, so a skill of 1.5 seconds occupies the popup for about 2.
    co_yield Yield{RoutineWait::Until::RealSeconds, 0.5f};
    HideEffects();
    isPlaying = false;
}
