/*
 * Fills a row with a title, an old and a new value, and colours the new one. Each Init goes
 * through Show, which selects one of two layouts, remembers it in currView and applies the
 * colours. Numbers and textType must be set before that, as the colours depend on them. The
 * numeric versions leave textType as it is, so an earlier type stays in force until SetTextType
 * changes it.
 */
#include "features/items/bag/CommonOptionText.h"

#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/SceneObject.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/text/StyleView.h"
#include "user/items/BasicOptionData.h"

COMPONENT(CommonOptionText);

void CommonOptionText::View::NameFields(Fields& f) {
    f("titleName", titleName);
    f("beforeOptionTMesh", beforeOptionTMesh);
    f("afterOptionTMesh", afterOptionTMesh);
    f.Optional("titleName2", titleName2);
    f.Optional("arrowGO", arrowGO);
}

void CommonOptionText::NameFields(Fields& f) {
    f("upgradeOptionColor", upgradeOptionColor);
    f("downgradeOptionColor", downgradeOptionColor);
    f("normalOptionColor", normalOptionColor);
    f("textType", textType);
    f("styleView", styleView);
    f("one", one);
    f("two", two);
}

void CommonOptionText::Show(View& view, const std::string& title, const std::string& before, const std::string& after) {
    styleView->Init();
    // The layout is recognised by its address, so callers must pass the member one or two and not
    // a copy.
    styleView->ChangeStyle(&view == &two);
    currView = &view;
    view.titleName->SetText(title);
    view.beforeOptionTMesh->SetText(before);
    view.afterOptionTMesh->SetText(after);
    SetTextColor();
}

void CommonOptionText::Init(const std::string& title, int option1, int option2, const std::string& optionEnding) {
    beforeNum = option1;
    afterNum = option2;
    Show(one, title, Format("{0:n0}", option1) + optionEnding, Format("{0:n0}", option2) + optionEnding);
}

void CommonOptionText::Init(const std::string& title, float option1, float option2, eFloatType type) {
    // Comparing hundredths hides tiny differences: 1.251 and 1.254 both become 125 and count as
    // equal.
    beforeNum = static_cast<int64_t>(option1 * 100);
    afterNum = static_cast<int64_t>(option2 * 100);
    // Decimals are dropped only if both values are whole: 3 and 5 show as 3 and 5, but 2 and 2.5
    // show as 2.0 and 2.5.
    if (type == eFloatType::Normal && beforeNum % 100 == 0 && afterNum % 100 == 0)
        return Init(title, static_cast<int>(beforeNum / 100), static_cast<int>(afterNum / 100));
    // The percent sign is outside the braces, so the value isn't multiplied: 12.5 reads 12.5%.
    const char* format = type == eFloatType::Pecent ? "{0:#,0.0#}%" : "{0:#,0.0#}";
    Show(one, title, Format(format, option1), Format(format, option2));
}

void CommonOptionText::Init(const std::string& title, const std::string& option) {
    // There is nothing to compare, and numbers left by an earlier Init must not decide the colour.
    textType = eTextType::Normal;
    Show(one, title, "", option);
    if (one.arrowGO) one.arrowGO->SetActive(false);
}

void CommonOptionText::Init(const BasicOptionData& prevOption, const BasicOptionData& nextOption) {
    textType = eTextType::OptionChanger;
    Show(two, prevOption.m_strOptionName(), prevOption.GetValueString(), nextOption.GetValueString());
    two.titleName2->SetText(nextOption.m_strOptionName());
}

void CommonOptionText::SetTextType(eTextType type) {
    textType = type;
    // This also works before the first Init, because currView starts at one.
    SetTextColor();
}

void CommonOptionText::SetTextColor() {
    CustomTextMesh& after = *currView->afterOptionTMesh;
    switch (textType) {
    case eTextType::None:
        if (beforeNum == afterNum) return after.SetColor(normalOptionColor);
        return after.SetColor(beforeNum < afterNum ? upgradeOptionColor : downgradeOptionColor);
    case eTextType::Upgrade: return after.SetColor(upgradeOptionColor);
    case eTextType::Downgrade: return after.SetColor(downgradeOptionColor);
    case eTextType::Normal: return after.SetColor(normalOptionColor);
    case eTextType::OptionChanger:
        currView->titleName->SetColor(normalOptionColor);
        currView->beforeOptionTMesh->SetColor(normalOptionColor);
        if (currView->titleName2) currView->titleName2->SetColor(upgradeOptionColor);
        return after.SetColor(upgradeOptionColor);
    }
}

void CommonOptionText::SetActive(bool on) { Object().SetActive(on); }

float CommonOptionText::GetHeight() {
    // The text is rebuilt first so that the height fits the current title. A height of 20 gives
    // 28.
    one.titleName->ForceRebuild();
    return one.titleName->GetColliderHeight() * 1.4f;
}
