#include "app/title/charselect/CreationChoices.h"

#include "app/title/charselect/PopIn.h"
#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"

COMPONENT(ChoiceButton);
COMPONENT(JobBtnGroupView);
COMPONENT(ExJobBtnGroupView);
COMPONENT(GenderBtnGroupView);

/// Calls `changed` for each new choice, as long as the group is visible.
static Subscription Follow(const Observable<int>& choice, Component& group, std::function<void(int)> changed) {
    return choice.Subscribe(&group, [&group, changed](int index) {
        if (group.Object().ActiveInScene()) changed(index);
    });
}

static void DimOthers(const std::vector<Ref<ChoiceButton>>& buttons, int chosen, float seconds) {
    for (int i = 0; i < std::ssize(buttons); i++)
        if (i != chosen) buttons[i]->Dim(seconds);
}

// A single button.

void ChoiceButton::NameFields(Fields& f) {
    f("button", button);
    f("bg", bg);
    f("img", img);
    f("mask", mask);
    f("caption", caption);
}

void ChoiceButton::Clear() {
    fading.Kill();
    for (const auto& sprite : {bg, img, mask}) sprite->SetColor({1, 1, 1, 0});
}

void ChoiceButton::FadeTo(float alpha, float seconds, float maskAlpha, float maskSeconds) {
    fading.Kill();
    fading = Tweens::Sequence(this)
                 .Append(Tweens::Fade(bg, alpha, seconds))
                 .Join(Tweens::Fade(img, alpha, seconds))
                 .Join(Tweens::Fade(mask, maskAlpha, maskSeconds));
}

// The base jobs.

void JobBtnGroupView::NameFields(Fields& f) { f("buttons", buttons); }

JobBaseType JobBtnGroupView::selectedJobBaseType() { return JobBaseType{std::max(selectedIndex->Value(), -1) + 1}; }

void JobBtnGroupView::Init(Subscriptions& dis) {
    for (int i = 0; i < std::ssize(buttons); i++) {
        buttons[i]->caption->SetText(Constants::GetItemJobText(i + 1));
        buttons[i]->button->Init(this, [this, i] {
            buttons[i]->Highlight(0.5f, 0.5f);
            selectedIndex->SetValue(i);
            ExJobBtnGroupView::selectedIndex->SetValue(ExJobBtnGroupView::None);
        });
    }
    dis.Add(Follow(*selectedIndex, *this, [this](int index) { DimOthers(buttons, index, 0.3f); }));
}

void JobBtnGroupView::Show() {
    showing.JumpToEnd();
    showing = Tweens::Sequence(this);
    for (int i = 0; i < std::ssize(buttons); i++) {
        ChoiceButton& each = *buttons[i];
        each.Clear();
        each.Object().SetLocalPosition(each.basePos + Vector3{0, 5, 0});
        showing.Insert(i * 0.1f, Tweens::Move(&each.Object(), each.basePos, 0.4f).SetEase(Ease::InSine));
    }
    buttons.front()->Highlight(0.5f, 0.5f);
    selectedIndex->SetValueAndNotify(0);
}

// The extra jobs.

void ExJobBtnGroupView::NameFields(Fields& f) {
    f("buttons", buttons);
    f("titleImg", titleImg);
    f("titleTxt", titleTxt);
}

JobBaseType ExJobBtnGroupView::ExtraJobOf(JobBaseType baseJob, int index) {
    if (index < 0 || baseJob < JobBaseType::WARRIOR || baseJob > JobBaseType::EXPLORER) return JobBaseType::ALL;
    return JobBaseType{2 * static_cast<int>(baseJob) + (index == 0 ? 3 : 4)};
}

JobBaseType ExJobBtnGroupView::selectedJobBaseType() {
    return ExtraJobOf(JobBtnGroupView::selectedJobBaseType(), selectedIndex->Value());
}

JobBaseType ExJobBtnGroupView::ShownJob() {
    const JobBaseType extra = selectedJobBaseType();
    return extra == JobBaseType::ALL ? JobBtnGroupView::selectedJobBaseType() : extra;
}

void ExJobBtnGroupView::Init(Subscriptions& dis) {
    for (int i = 0; i < std::ssize(buttons); i++)
        buttons[i]->button->Init(this, [this, i] {
            if (selectedIndex->Value() == i) return selectedIndex->SetValue(None);
            buttons[i]->Highlight(0.3f, 0.2f);
            selectedIndex->SetValue(i);
        });
    dis.Add(Follow(*selectedIndex, *this, [this](int index) {
        if (index != JustShown) DimOthers(buttons, index, 0.2f);
    }));
    dis.Add(Follow(*JobBtnGroupView::selectedIndex, *this, [this](int) { Show(); }));
}

void ExJobBtnGroupView::Show() {
    const JobBaseType baseJob = std::max(JobBtnGroupView::selectedJobBaseType(), JobBaseType::WARRIOR);
    showing.Kill();
    titleImg->SetAlpha(0);
    ShrinkAway(titleTxt);
    showing = Tweens::Sequence(this).AppendInterval(1.1f).AppendCallback(
        [this] { DimOthers(buttons, selectedIndex->Value(), 0.5f); });
    showing.Insert(0.8f, Tweens::Fade(titleImg, 1, 0.3f)).Insert(0.8f, PopIn(titleTxt, 0.3f, Ease::OutQuad));
    for (int i = 0; i < std::ssize(buttons); i++) {
        ChoiceButton& each = *buttons[i];
        each.Clear();
        each.img->SetSprite(Format("{0:d}_{1}_{2}", baseJob, 1, i + 1));
        each.caption->SetText(Constants::GetItemJobText(static_cast<int>(ExtraJobOf(baseJob, i))));
        each.Object().SetLocalPosition({each.basePos.x, titleImg->Object().LocalPosition().y - 2, each.basePos.z});
        each.Object().SetLocalScale({1, 0, 1});
        showing.Insert(1.1f, Tweens::Move(&each.Object(), each.basePos, 0.2f).SetEase(Ease::InSine))
            .Insert(1.1f, PopIn(buttons[i], 0.2f, Ease::InSine));
    }
    selectedIndex->SetValueAndNotify(JustShown);
}

// The gender.

void GenderBtnGroupView::NameFields(Fields& f) {
    f("maleBtn", maleBtn);
    f("femaleBtn", femaleBtn);
    f("maleOn", maleOn);
    f("maleOff", maleOff);
    f("femaleOn", femaleOn);
    f("femaleOff", femaleOff);
}

bool GenderBtnGroupView::PlayerChooses() { return Project::currentType() == ProjectType::Castor_Global; }

void GenderBtnGroupView::Init(Subscriptions& dis) {
    using enum GenderType;
    maleBtn->SetActive(PlayerChooses());
    femaleBtn->SetActive(PlayerChooses());
    if (!PlayerChooses())
        return dis.Add(Follow(*JobBtnGroupView::selectedIndex, *this, [](int index) {
            selectedGenderType->SetValue(index < 0 ? NONE : std::array{MALE, FEMALE, FEMALE, MALE}[index]);
        }));

    maleBtn->Init(this, [this] { Choose(MALE); });
    femaleBtn->Init(this, [this] { Choose(FEMALE); });
    const auto replay = [this](int) { Show(selectedGenderType->Value()); };
    dis.Add(Follow(*JobBtnGroupView::selectedIndex, *this, replay));
    dis.Add(Follow(*ExJobBtnGroupView::selectedIndex, *this, replay));
}

void GenderBtnGroupView::Show(GenderType gender) {
    seq.JumpToEnd();
    for (const auto& sprite : {maleOn, maleOff, femaleOn, femaleOff}) {
        sprite->SetAlpha(0);
        ShrinkAway(sprite);
    }
    const bool isMale = gender == GenderType::MALE;
    seq = Tweens::Sequence(this);
    for (const auto& [sprite, at] : {std::pair{isMale ? maleOn : femaleOn, 0.5f}, {isMale ? femaleOff : maleOff, 0.7f}})
        seq.Insert(at, PopIn(sprite, 0.7f, Ease::OutElastic, DefaultOvershoot))
            .Insert(at, Tweens::Fade(sprite, 1, 0.3f));
    selectedGenderType->SetValueAndNotify(gender);
}

void GenderBtnGroupView::Choose(GenderType gender) {
    seq.JumpToEnd();
    const bool isMale = gender == GenderType::MALE;
    seq = Tweens::Sequence(this);
    for (const auto& [sprite, on] :
         {std::pair{maleOn, isMale}, {maleOff, !isMale}, {femaleOn, !isMale}, {femaleOff, isMale}})
        seq.Insert(0, Tweens::Fade(sprite, on, on ? 0.3f : 0.45f)).Insert(0, PopIn(sprite, 0.1f, Ease::OutQuad));
    selectedGenderType->SetValue(gender);
}
