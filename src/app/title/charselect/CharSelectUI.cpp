#include "app/title/charselect/CharSelectUI.h"

#include "app/title/charselect/CreateStateUIView.h"
#include "app/title/charselect/CreateStateViewData.h"
#include "app/title/charselect/CreationChoices.h"
#include "app/title/charselect/CustomizeState.h"
#include "app/title/charselect/GameScene_Lobby.h"
#include "app/title/charselect/SelectStateUIView.h"
#include "app/title/charselect/SelectStateViewData.h"
#include "engine/BoxCollider.h"
#include "engine/Fields.h"
#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/character/model/preview/UICharacterBuildData.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/FeatureOptions.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/jobs/CommonUtilJobs.h"
#include "ground/data/texts/ClientText.h"
#include "ground/data/texts/cText.h"
#include "ground/net/AuthServerList.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/CustomInputText.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "user/account/AccountDataManager.h"
#include "user/character/CharacterNames.h"
#include "user/character/Lessons.h"
#include "user/records/DCharSimpleInfo.h"
#include "user/services/InAppTracker.h"

static constexpr int ChooseHeroText = 260979;
static constexpr int CreateHeroText = 260983;

COMPONENT(BgFxView);
COMPONENT(BgMaskView);
COMPONENT(CharSelectUI);

using enum uiViewType;

static AccountDataManager::Characters& Characters() { return AccountDataManager::Instance()->OwnCharterList(); }
static bool IsJapan() { return Project::currentType() == ProjectType::Halden_Japan; }
static void GoToTitle() { NetworkManager::Instance()->Execute_RestartApp(eNetworkConnectType::DEFAULT); }

// Behind and in front of the views.

void BgFxView::NameFields(Fields& f) { f("bgFX", bgFX); }

void BgFxView::Init(Subscriptions& dis) {
    base = bgFX->settings;
    dis.Add(SelectStateViewData::selData->Subscribe(this, [this](const auto& entry) {
        if (entry) ActivateEffect();
    }));
}

void BgFxView::ActivateEffect() {
    seq.Complete();
    seq = Tweens::Sequence(this)
              .AppendCallback([this] { SetBursting(true); })
              .AppendInterval(0.8f)
              .AppendCallback([this] { SetBursting(false); });
}

void BgFxView::SetBursting(bool on) {
    Object().SetLocalPosition({0, 0, on ? -100.f : 0.f});
    ParticleSystem::Settings& motes = bgFX->settings = base;
    if (!on) return;
    motes.rateOverTime *= 100;
    motes.lifetime *= 0.2f;
    motes.startSize *= 0.3f;
    motes.gravity = -9.81f;
    motes.velocityX *= 100;
    motes.velocityY *= 100;
}

void BgMaskView::NameFields(Fields& f) {
    f("maskImg", maskImg);
    f("maskCol", maskCol);
}

bool BgMaskView::IsOn() const { return maskCol->Enabled(); }

void BgMaskView::ActivateMask(std::function<void()> onStart, std::function<void()> onComplete) {
    maskCol->SetEnabled(true);
    Tweens::Sequence(this)
        .Append(Tweens::Fade(maskImg, 1, 0.3f))
        .AppendCallback([onStart] { onStart ? onStart() : void(); })
        .Append(Tweens::Fade(maskImg, 0, 1.2f))
        .AppendCallback([this, onComplete] {
            maskCol->SetEnabled(false);
            if (onComplete) onComplete();
        });
}

// Clips.

static bool IsJob(JobBaseType job) { return job > JobBaseType::ALL && job < JobBaseType::JOBEND; }
static char LetterOf(GenderType gender) { return gender == GenderType::MALE ? 'M' : 'W'; }
static int LineOf(JobBaseType job) { return static_cast<int>(CommonUtil::GetJobBaseType(job)) - 1; }

std::string CharSelectUI::GetIdleAnimString(JobBaseType job, GenderType gender) {
    if (!IsJob(job)) return Format("Std_Idle_{0}_G0", IsJapan() ? 'A' : LetterOf(gender));
    return Format("Std_Idle_{0}_G{1}", LetterOf(gender), std::array{3, 1, 4, 5}[LineOf(job)]);
}

std::string CharSelectUI::GetCreateAnimString(JobBaseType job, GenderType gender) {
    if (!IsJob(job)) return "Idle";
    return Format("CharSelect_{0}_0{1}", LetterOf(gender), std::array{2, 1, 3, 4}[LineOf(job)]);
}

// Opening and closing.

void CharSelectUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("titleTxt", titleTxt);
    f("backBtn", backBtn);
    f("selectUIView", selectUIView);
    f("createUIView", createUIView);
    f("customizeUIView", customizeUIView);
    f("bgFxView", bgFxView);
    f("bgMaskView", bgMaskView);
    f("charLandEffect", charLandEffect);
    f("scroll", dragArea);
}

bool CharSelectUI::isTutorialMode() { return Lessons::tutorialStep() == 0; }

void CharSelectUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIWindow::Init(data, bInitLocalPos);
    *isGameStart = isInited = false;
    AccountDataManager::Instance()->RequestCharList();
    OrvaneUIManager::Instance()->TurnOnNetworkLoadingUI(true); // the screen is empty until the reply comes
}

void CharSelectUI::AddEvents() {
    *scroll = dragArea;
    *bgFx = bgFxView;
    *landFx = charLandEffect;
    const auto account = AccountDataManager::Instance();
    account->OnChangedCharList.Add(this, &CharSelectUI::OnChangedCharList);
    account->OnChangedCharState.Add(this, &CharSelectUI::OnChangedCharState);
    account->OnResultCreateChar.Add(this, &CharSelectUI::OnResultCreateChar);
    Protocol::JOIN_GAME_MAP->AddEvent(this, [](bool isSuccess, const auto&, const ResultCode*) {
        if (!isSuccess) *isGameStart = false;
    });

    backBtn->Init(this, &CharSelectUI::BackBtnHandler);
    if (IsJapan()) orgBackBtnSpriteId = backBtn->m_spriteButton->SpriteId();
    createUIView->nextBtn->Init(this, &CharSelectUI::OnClickNextBtn);
    SoundManager::Instance()->Play(E_SOUND_PLAY_CONDITION::BGM_CHARACTER_SELECT, E_AUDIO_CLIP_GROUP::Stop, nullptr,
                                   false, "Default", 1);
}

void CharSelectUI::InitObservable() {
    // The previous window's selection no longer exists.
    SelectStateViewData::selData->SetValue(nullptr);
    CreateStateViewData::selectedType->SetValue({JobBaseType::ALL, GenderType::NONE});

    bgFxView->Init(dis);
    selectUIView->Init(dis);
    createUIView->Init(dis);
    *CreateStateViewData::modelTrans = createUIView->charModelTrans;
    CustomizeStateViewData::Choice().modelTrans = customizeUIView->charModelTrans;
    for (auto& [job, data] : CreateStateViewData::datas()) data.Init(dis);
    CustomizeStateViewData::Choice().Init(dis);
    customizeUIView->Init(dis);

    const auto changed = [this] {
        if (createUIView->Object().ActiveSelf()) CreateStateViewData::OnViewJobChanged();
    };
    dis.Add(JobBtnGroupView::selectedIndex->Subscribe(this, changed));
    dis.Add(ExJobBtnGroupView::selectedIndex->Subscribe(this, changed));
    dis.Add(GenderBtnGroupView::selectedGenderType->Subscribe(this, changed));
}

void CharSelectUI::ClearEvents() {
    dis.Dispose();
    for (auto& [job, data] : CreateStateViewData::datas()) data.ClearModel(true);
    if (const auto account = OrvaneDataManager::accountDataManager.Get()) {
        account->OnChangedCharList.RemoveOwner(this);
        account->OnChangedCharState.RemoveOwner(this);
        account->OnResultCreateChar.RemoveOwner(this);
    }
}

// The account's characters.

void CharSelectUI::OnChangedCharList() {
    ClearCharList();
    if (!isTutorialMode()) {
        // The player may have gone back to this view while a character was being created.
        if (state == SELECT && selectUIView->Object().ActiveSelf()) SwitchToSelectView(true);
        else ChangeUIView(SELECT);
    } else if (!Characters().empty()) {
        GameScene_Lobby::Current()->StartGameMap(*Characters().front(),
                                                 CustomConfig::ContentsActivationSetting()->OpenPrologueTutorial());
    } else {
        InAppTracker::EnterSelectCharacter();
        ChangeUIView(CREATE);
    }
    isInited = true;
}

void CharSelectUI::OnChangedCharState(int cid, CharacterSlotState newState) {
    for (const auto& entry : charDataList)
        if (entry->info && entry->info->cid == cid) return entry->ChangeState(newState);
}

void CharSelectUI::ClearCharList() {
    for (const auto& entry : std::exchange(charDataList, {})) entry->Clear();
}

static std::shared_ptr<DCharSimpleInfo> CharacterAt(size_t slot) {
    return slot < Characters().size() ? Characters()[slot] : nullptr;
}

bool CharSelectUI::CheckCharListNeedRefresh() const {
    if (charDataList.size() != SlotCount) return true;
    for (size_t i = 0; i < SlotCount; i++)
        if (charDataList[i]->info != CharacterAt(i)) return true;
    return false;
}

void CharSelectUI::CreateCharList() {
    ClearCharList();
    for (int i = 0; i < SlotCount; i++) {
        const auto info = CharacterAt(i);
        const auto slot = Instantiate(selectUIView->charSelectSlotTemplate, selectUIView->charSelectSlotTrans);
        slot->Object().SetLocalPosition({0, i * -16.f, 0});
        slot->Init(i);
        charDataList.push_back(slot->Object().Add<SelectStateViewData>());
        charDataList.back()->Init(info, slot, selectUIView->charSelectModelTrans, this,
                                  info && info->cid == AccountDataManager::Instance()->MainCharCID);
    }
}

// States.

void CharSelectUI::ChangeUIView(uiViewType next) {
    if (next == NONE || (isTutorialMode() && state == CREATE && next == CREATE)) return GoToTitle();
    if (next == state || bgMaskView->IsOn()) return;
    state = next;
    bgMaskView->ActivateMask(Bound(this, [this] { SwitchView(); }), {});
}

void CharSelectUI::SwitchView() {
    if (IsJapan() && state == SELECT) backBtn->SetBackground("JPN_Title_btn");
    else if (IsJapan()) backBtn->m_spriteButton->SetSprite(orgBackBtnSpriteId);
    backBtn->SetActive(true);
    titleTxt->SetText(cText::GetText(state == SELECT ? ChooseHeroText : CreateHeroText));
    SwitchToSelectView(state == SELECT);
    SwitchToCreateView(state == CREATE);
    SwitchToCustomizeView(state == CUSTOMIZE);
    if (state == CREATE && !AuthServerList::ServerStatus->CanCreateCharacter())
        NetworkManager::Instance()->Execute_RestartApp(eNetworkConnectType::DEFAULT,
                                                       ClientTextExtensions::GetText(ClientText::TEXT_691));
}

void CharSelectUI::SwitchToSelectView(bool enable) {
    if (!enable) {
        selectUIView->Hide();
        for (const auto& entry : charDataList) entry->SetModelCharacterOnClick(false);
        return;
    }
    selectUIView->Show();
    if (CheckCharListNeedRefresh()) CreateCharList();
    if (Characters().empty()) return;

    auto chosen = charDataList.front();
    if (CustomizeStateViewData::Choice().newCharCreated) {
        chosen = charDataList.back();
        for (const auto& entry : charDataList)
            if (entry->state == CharacterSlotState::PLAYABLE) chosen = entry;
    }
    SelectStateViewData::selData->SetValueAndNotify(chosen);
}

void CharSelectUI::SwitchToCreateView(bool enable) {
    for (auto& [job, data] : CreateStateViewData::datas()) {
        data.ClearSeq();
        data.ClearModel(false);
    }
    enable ? createUIView->Show() : createUIView->Hide();
}

void CharSelectUI::SwitchToCustomizeView(bool enable) {
    CustomizeStateViewData& choice = CustomizeStateViewData::Choice();
    if (!enable) {
        choice.Clear();
        return customizeUIView->Hide();
    }
    customizeUIView->Show();
    choice.buildData->characterModel->SetActive(true);
    choice.buildData->PlayAnimation(GetIdleAnimString(JobBaseType::JOBEND, choice.genderType), 0, WrapMode::Loop);
}

bool CharSelectUI::OnClickBackBtn() {
    BackBtnHandler();
    return false;
}

void CharSelectUI::BackBtnHandler() {
    if (*isGameStart || !isInited) return;
    if (state == SELECT) ChangeUIView(NONE);
    else if (state == CREATE) ChangeUIView(Characters().empty() ? CREATE : SELECT);
    else if (state == CUSTOMIZE) ChangeUIView(CREATE);
}

// Creating a character.

bool CharSelectUI::IsCharNamingOnServer() {
    return CustomConfig::FeatureOptions()->ContainFeature(3769) && Characters().empty();
}

void CharSelectUI::OnClickNextBtn() {
    if (DoubleTap::IsSecondHalf()) return; // a double tap would also press the same button in the next step
    CustomizeStateViewData& choice = CustomizeStateViewData::Choice();
    const JobBaseType job = JobBtnGroupView::selectedJobBaseType();
    const GenderType gender = GenderBtnGroupView::selectedGenderType->Value();
    if (IsCharNamingOnServer()) {
        choice.SetData(job, gender);
        InitOnCompleteCharName("NoName");
    } else if (createUIView->IsNamingStep) {
        const std::string& name = createUIView->inputTxt->Text();
        if (const int refusal = CharacterNames::Refusal(name)) OrvaneUIManager::YesPopup(refusal);
        else InitOnCompleteCharName(name);
    } else if (job != JobBaseType::ALL && gender != GenderType::NONE) {
        choice.SetData(job, gender);
        if (CustomConfig::ContentsActivationSetting()->IgnoreNameSelect()) SkipNameingStep();
        else if (skipCustomize) createUIView->SetAciveNamingPopup(true, false);
        else ChangeUIView(CUSTOMIZE);
    }
}

void CharSelectUI::SkipNameingStep() { InitOnCompleteCharName(CharacterNames::Random()); }

void CharSelectUI::InitOnCompleteCharName(const std::string& nickName) {
    const auto request = CustomizeStateViewData::Choice().Request(nickName);
    if (IsCharNamingOnServer()) request->PutByte("e", 1);
    AccountDataManager::Instance()->RequestCharCreate(request);
}

void CharSelectUI::OnResultCreateChar(bool result) {
    CustomizeStateViewData::Choice().newCharCreated = result;
    customizeUIView->createBtn->SetBlock(false);
}
