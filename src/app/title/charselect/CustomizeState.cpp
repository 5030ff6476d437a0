#include "app/title/charselect/CustomizeState.h"

#include "app/title/charselect/CreationChoices.h"
#include "engine/Fields.h"
#include "engine/Template.h"
#include "engine/net/GSObject.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/character/model/preview/UICharacterBuildData.h"
#include "ground/data/tables/constants/ModelValues.h"
#include "ground/data/tables/jobs/JobBaseDataManager.h"
#include "ground/data/tables/monsters/GlobalMobDataManager.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/CustomInputText.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "user/account/AccountDataManager.h"
#include "user/character/CharacterNames.h"
#include "user/character/Lessons.h"
#include "user/character/UserCharacterData.h"
#include "user/saved/PlayerPrefsManager.h"
#include "user/slots/CommonSlot.h"

COMPONENT(StyleArea);
COMPONENT(CustomizeStateView);

static constexpr int BeautyShop_Face = 31; // the shop's tab with faces and hairstyles
static constexpr int VisibleStyles = 3;

static PerRun<CustomizeStateViewData> choice;
CustomizeStateViewData& CustomizeStateViewData::Choice() { return *choice; }

static int OwnStyle(eCosmeticType type, JobBaseType job, GenderType gender) {
    const auto jobs = JobBaseDataManager::Instance();
    return type == eCosmeticType::FACE ? jobs->GetDefaultFaceID(job, gender) : jobs->GetDefaultHairID(job, gender);
}

void CustomizeStateViewData::Init(Subscriptions& dis) {
    newCharCreated = false;
    buildData = nullptr; // belonged to the previous window
    defaultFaceDataList = InitStyleList(eCosmeticType::FACE);
    defaultHairDataList = InitStyleList(eCosmeticType::HAIR);
    dis.Add(faceType.Subscribe(nullptr, [this](uint8_t face) {
        if (face != 0 && buildData) buildData->m_UCD->SetFace(face);
    }));
    dis.Add(hairType.Subscribe(nullptr, [this](uint8_t hair) {
        if (hair != 0 && buildData) buildData->m_UCD->SetHair(hair);
    }));
}

CustomizeStateViewData::Styles CustomizeStateViewData::InitStyleList(eCosmeticType type) {
    using enum JobBaseType;
    Styles styles{{GenderType::MALE, {}}, {GenderType::FEMALE, {}}};
    for (auto& [gender, rows] : styles)
        for (const JobBaseType job : {WARRIOR, KNIGHT, WIZARD, EXPLORER})
            for (const CashShopData& row : CashShopDataManager::Instance()->GetCashShopDataList(BeautyShop_Face))
                if (row.drop_list_id == static_cast<int>(type) && row.drop_value == OwnStyle(type, job, gender)) {
                    rows.push_back(&row);
                    break;
                }
    return styles;
}

void CustomizeStateViewData::SetData(JobBaseType job, GenderType gender) {
    Clear();
    jobType = job;
    genderType = gender;
    faceType.SetValue(static_cast<uint8_t>(OwnStyle(eCosmeticType::FACE, job, gender)));
    hairType.SetValue(static_cast<uint8_t>(OwnStyle(eCosmeticType::HAIR, job, gender)));
    buildData = CharacterGenerator::CreateUICharacter(std::make_shared<UserCharacterData>(job, gender), modelTrans, {},
                                                      Constants::uiCharBuildScale_CharacterSelectWindow,
                                                      Constants::CharacterSelectValues::D_MODEL_OUTLINE_THICKNESS);
    buildData->AddChangeEvent();
    buildData->characterModel->SetActive(false);
}

void CustomizeStateViewData::Clear() {
    if (buildData) Destroy(std::exchange(buildData, nullptr)->characterModel);
    jobType = JobBaseType::ALL;
    genderType = GenderType::NONE;
    faceType.SetValueAndNotify(0);
    hairType.SetValueAndNotify(0);
}

std::shared_ptr<GSObject> CustomizeStateViewData::Request(const std::string& name) const {
    const auto request = std::make_shared<GSObject>();
    request->PutString("1", name);
    request->PutByte("2", static_cast<uint8_t>(jobType));
    request->PutByte("3", static_cast<uint8_t>(genderType));
    request->PutByte("4", faceType.Value());
    request->PutByte("5", hairType.Value());
    if (Lessons::isPlayingMainTutorial()) request->PutInt("6", PlayerPrefsManager::GetMinigameScore());
    return request;
}

// A row of styles.

void StyleArea::NameFields(Fields& f) {
    f("type", type);
    f("scroll", scroll);
    f("leftBtn", leftBtn);
    f("rightBtn", rightBtn);
    f("slotTemplate", slotTemplate);
}

ReactiveProperty<uint8_t>& StyleArea::Chosen() const {
    return type == eCosmeticType::FACE ? choice->faceType : choice->hairType;
}

void StyleArea::Init(Subscriptions& dis) {
    leftBtn->Init(this, [this] { Scroll(-1); });
    rightBtn->Init(this, [this] { Scroll(1); });
    dis.Add(Chosen().Subscribe(this, &StyleArea::MarkChosen));
}

void StyleArea::Scroll(int direction) {
    const int hidden = static_cast<int>(slotList.size()) - VisibleStyles;
    if (hidden > 0) scroll->SetValue(scroll->Value() + static_cast<float>(direction * VisibleStyles) / hidden);
}

void StyleArea::SetData() {
    for (const auto& [slot, style] : std::exchange(slotList, {})) DestroyNow(&slot->Object());
    auto& styles = type == eCosmeticType::FACE ? choice->defaultFaceDataList : choice->defaultHairDataList;
    for (const CashShopData* row : styles[choice->genderType]) {
        const auto slot = Instantiate(slotTemplate, scroll->contentContainer);
        const int look = CommonSlot::ConvertAppearanceCode(row->drop_list_id, row->drop_value);
        if (const GlobalMobData* model = GlobalMobDataManager::Instance()->GetMobDataByNo(look))
            slot->img->SetSprite(OrvaneUIManager::Instance()->BeautifulCollectionData(), model->IconIndex);
        slot->caption->SetText(row->desc_id);
        slot->button->Init(this, [this, row] { Chosen().SetValueAndNotify(static_cast<uint8_t>(row->drop_value)); });
        slotList.emplace_back(slot, row->drop_value);
    }
    MarkChosen();
}

void StyleArea::MarkChosen() {
    for (const auto& [slot, style] : slotList)
        style == Chosen().Value() ? slot->Highlight(0.1f, 0.1f) : slot->Dim(0.1f);
}

// The view.

void CustomizeStateView::NameFields(Fields& f) {
    f("createBtn", createBtn);
    f("charModelTrans", charModelTrans);
    f("inputTxt", inputTxt);
    f("faceTypeArea", faceTypeArea);
    f("hairTypeArea", hairTypeArea);
}

void CustomizeStateView::Init(Subscriptions& dis) {
    createBtn->Init(this, &CustomizeStateView::OnClickCreateCharacterButton);
    faceTypeArea->Init(dis);
    hairTypeArea->Init(dis);
}

void CustomizeStateView::Show() {
    Object().SetActive(true);
    inputTxt->SetText("");
    createBtn->SetBlock(false);
    faceTypeArea->SetData();
    hairTypeArea->SetData();
}

void CustomizeStateView::OnClickCreateCharacterButton() {
    createBtn->SetBlock(true); // blocked until the player has closed the message, or the reply has come
    const int refusal = CharacterNames::Refusal(inputTxt->Text());
    if (refusal) OrvaneUIManager::YesPopup(refusal, Bound(this, [this] { createBtn->SetBlock(false); }));
    else AccountDataManager::Instance()->RequestCharCreate(choice->Request(inputTxt->Text()));
}
