/*
 * Runs the character creation view, where the player picks a gender and a job at the two sides and
 * then enters a name in a popup. One toggle links the two steps: SetAciveNamingPopup sets it, its
 * blending slides the sides, and the popup opens when the blending has finished. The details panel
 * isn't called with a job; it listens to both job selections and fills itself from
 * CreateStateViewData::datas(). Init has to run before Show, because it adds the handlers and
 * subscriptions that Show depends on.
 */
#include "app/title/charselect/CreateStateUIView.h"

#include "app/title/charselect/CharSelectUI.h"
#include "app/title/charselect/CreateStateViewData.h"
#include "app/title/charselect/CreationChoices.h"
#include "app/title/charselect/PopIn.h"
#include "engine/BoxCollider.h"
#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/skills/SkillData.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/layout/RectTransforms.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/CustomInputText.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "ground/ui/widgets/toolkit/MyUIBlendingModel.h"
#include "ground/ui/widgets/toolkit/MyUIToggle.h"
#include "user/character/CharacterNames.h"
#include "user/pets/CommonUtilPets.h"

COMPONENT(JobDetailView);
COMPONENT(CreateStateUIView);

void CreateStateUIView::NameFields(Fields& f) {
    f("nextBtn", nextBtn);
    f("inputTxt", inputTxt);
    f("charModelTrans", charModelTrans);
    f("nicknameInputPopupRoot", nicknameInputPopupRoot);
    f("leftSide", leftSide);
    f("rightSide", rightSide);
    f("closeNamingPopupBtn", closeNamingPopupBtn);
    f("randNameBtn", randNameBtn);
    f("toggle", toggle);
    f("genderBtnGroupView", genderBtnGroupView);
    f("jobBtnGroupView", jobBtnGroupView);
    f("exJobBtnGroupView", exJobBtnGroupView);
    f("jobDetailView", jobDetailView);
}

void CreateStateUIView::Init(Subscriptions& dis) {
    toggle->onAfterToggleFinish.Add(this, [this](auto) { OnAfterToggle(); });
    toggle->blendingModels.front()->floatBlendingEvent.Add(this, &CreateStateUIView::SlideChoices);
    closeNamingPopupBtn->Init(this, [this] { SetAciveNamingPopup(false, false); });
    randNameBtn->Init(this, &CreateStateUIView::OnClickRandNameBtn);
    // A random name is offered only where the player can't choose the gender. Without that button
    // the input field moves to x = 0 and keeps its height.
    randNameBtn->SetActive(!GenderBtnGroupView::PlayerChooses());
    if (!randNameBtn->activeSelf()) MoveLocally(inputTxt->Object(), {0, inputTxt->Object().LocalPosition().y});
    genderBtnGroupView->Init(dis);
    jobBtnGroupView->Init(dis);
    exJobBtnGroupView->Init(dis);
    jobDetailView->Init(dis);
}

void CreateStateUIView::Show() {
    Object().SetActive(true);
    SetAciveNamingPopup(false, true);
    if (GenderBtnGroupView::PlayerChooses()) genderBtnGroupView->Show(GenderType::MALE);
    jobBtnGroupView->Show(); // this also shows the extra jobs and the details
}

void CreateStateUIView::Hide() {
    // Done without blending, as the whole object is switched off just below.
    if (IsNamingStep) SetAciveNamingPopup(false, true);
    jobDetailView->Hide();
    Object().SetActive(false);
    (*CharSelectUI::landFx)->SetActive(false);
}

// The toggle holds the opposite of value: it is on for the choices and off for the name. Closing
// hides the popup at once, before the sides come back. Opening doesn't show it here: OnAfterToggle
// does that, once the sides are gone.
void CreateStateUIView::SetAciveNamingPopup(bool value, bool isInstant) {
    IsNamingStep = value;
    // Only needed without the random button. With it, OnAfterToggle replaces the old text by a
    // random name.
    if (value && !randNameBtn->activeSelf()) inputTxt->SetText("");
    inputTxt->SetFocus(value && !randNameBtn->activeSelf()); // focus it now, so that the first letters aren't lost
    if (!value) nicknameInputPopupRoot->SetActive(false);
    if (isInstant) toggle->SetValueWithoutBlending(!value);
    else toggle->SetValueWithBlending(!value);
}

// At 1 the sides are in place, at 0 they are 60 units out and switched off. For example, 0.25 puts
// the left side at x = -45 and the right one at 45.
void CreateStateUIView::SlideChoices(float shown) {
    for (const auto& [side, away] : {std::pair{leftSide, -60.f}, {rightSide, 60.f}}) {
        side->SetLocalPosition({(1 - shown) * away, 0, side->LocalPosition().z});
        side->SetActive(shown > 0);
    }
}

void CreateStateUIView::OnAfterToggle() {
    // The toggle also finishes when the choices return; the popup must stay hidden then.
    if (toggle->IsOn()) return;
    nicknameInputPopupRoot->SetActive(true);
    if (randNameBtn->activeSelf()) OnClickRandNameBtn();
}

void CreateStateUIView::OnClickRandNameBtn() { inputTxt->SetText(CharacterNames::Random()); }

// The details.

void JobDetailView::NameFields(Fields& f) {
    f("rootObject", rootObject);
    f("jobNameTxt", jobNameTxt);
    f("JobDescTxt", JobDescTxt);
    f("exJobTitleTxt", exJobTitleTxt);
    f("exJobNameTxt", exJobNameTxt);
    f("skillNameTxt", skillNameTxt);
    f("skillDescTxt", skillDescTxt);
    f("atkProgress", atkProgress);
    f("defProgress", defProgress);
    f("healthProgress", healthProgress);
    f("skillBtn", skillBtn);
    f("skillImg", skillImg);
    f("maskImg", maskImg);
}

void JobDetailView::Init(Subscriptions& dis) {
    // The preview takes its job from CreateStateViewData::selectedType, not from curJobType; the
    // panel only lends its mask.
    skillBtn->Init(this, [this] { CreateStateViewData::PlaySkill(maskImg); });
    dis.Add(JobBtnGroupView::selectedIndex->Subscribe(this, &JobDetailView::OnChoiceChanged));
    dis.Add(ExJobBtnGroupView::selectedIndex->Subscribe(this, &JobDetailView::OnChoiceChanged));
}

void JobDetailView::OnChoiceChanged() {
    const JobBaseType job = ExJobBtnGroupView::ShownJob();
    // ALL stands for no job here, so there would be no entry to look up in datas().
    if (job == JobBaseType::ALL || !Object().ActiveInScene()) return Hide();
    // The bars start again from zero only when the job picked in JobBtnGroupView is shown and the
    // panel had another one. For an extra job they stay visible and go on from their present
    // values.
    if (job == JobBtnGroupView::selectedJobBaseType() && job != curJobType) ResetBars();
    Refresh(CreateStateViewData::datas().at(job));
}

void JobDetailView::Hide() {
    seq.Kill();
    ResetBars();
    // With ALL stored, the next basic job counts as a change, so its bars are reset even if it is
    // the same job as before.
    curJobType = JobBaseType::ALL;
    rootObject->SetActive(false);
}

void JobDetailView::ResetBars() {
    for (const auto& bar : {atkProgress, defProgress, healthProgress}) {
        bar->SetValue(0);
        bar->Object().SetActive(false);
    }
}

void JobDetailView::Refresh(const CreateStateViewData& data) {
    curJobType = data.jobType;
    rootObject->SetActive(true);
    jobNameTxt->SetText(Constants::GetItemJobText(static_cast<int>(data.jobType)));
    JobDescTxt->SetText(data.descId);
    std::string extraJobs;
    // Puts a comma between the names but not before the first one. An extra job has an empty list,
    // which clears the text.
    for (const JobBaseType job : data.exJobList())
        extraJobs += (extraJobs.empty() ? "" : ", ") + Constants::GetItemJobText(static_cast<int>(job));
    exJobNameTxt->SetText(extraJobs);

    const SkillData* skill = data.skillData();
    if (skill) CommonUtil::SetSkillSprite(skillImg, skill);
    skillNameTxt->SetText(skill ? cText::GetText(skill->name_id) : "");
    skillDescTxt->SetText(skill ? cText::GetText(skill->description_id) : "");
    Animate(data);
}

// Shrinks the texts and the button first, then brings them back at fixed times. The old sequence
// must be killed before that, or its remaining steps would enable the button too early and fill
// the bars with the previous job's values.
void JobDetailView::Animate(const CreateStateViewData& data) {
    seq.Kill();
    ShrinkAway(jobNameTxt, JobDescTxt, exJobTitleTxt, exJobNameTxt, skillNameTxt, skillDescTxt, skillBtn);
    skillImg->SetColor({1, 1, 1, 0});
    // The button can't be pressed until the last callback, 0.2 + 0.7 = 0.9 seconds after the
    // start.
    skillBtn->m_collButton->SetEnabled(false);

    // The ratings are copied, so the callback doesn't depend on the data reference when it runs
    // 0.2 seconds later. healthProgress displays the skill rating.
    const auto fillBars = [this, atk = data.atkValue, def = data.defValue, skill = data.skillValue] {
        for (const auto& [bar, value] : {std::pair{atkProgress, atk}, {defProgress, def}, {healthProgress, skill}}) {
            bar->Object().SetActive(true);
            if (bar->Object().ActiveInScene()) bar->SetValueWithAnimation(value, 0.5f);
            else bar->SetValue(value); // the panel is hidden, as the player is already choosing a name
        }
    };
    seq = Tweens::Sequence(this).AppendInterval(0.2f).AppendCallback(fillBars).AppendInterval(0.7f).AppendCallback(
        [this] { skillBtn->m_collButton->SetEnabled(true); });
    // Insert counts from the start of the sequence, so these run alongside the appended steps and
    // don't delay them.
    seq.Insert(0, PopIn(jobNameTxt)).Insert(0, PopIn(JobDescTxt)).Insert(0.6f, PopIn(exJobNameTxt));
    // Without extra jobs the title stays shrunk, as nothing else brings it back.
    if (!data.exJobList().empty()) seq.Insert(0.6f, PopIn(exJobTitleTxt));
    seq.Insert(0.3f, Tweens::Fade(skillImg, 1, 0.3f))
        .Insert(0.3f, PopIn(skillNameTxt))
        .Insert(0.3f, PopIn(skillDescTxt));
    seq.Insert(0, PopIn(skillBtn, 0.9f, Ease::OutElastic, 5));
}
