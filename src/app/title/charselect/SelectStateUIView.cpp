#include "app/title/charselect/SelectStateUIView.h"

#include "app/title/charselect/CharSelectUI.h"
#include "app/title/charselect/GameScene_Lobby.h"
#include "app/title/charselect/PopIn.h"
#include "app/title/charselect/SelectStateViewData.h"
#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/character/player/CharacterManager.h"
#include "ground/core/edition/Project.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/jobs/CharDataManager.h"
#include "ground/data/tables/jobs/CommonUtilJobs.h"
#include "ground/data/tables/jobs/JobBaseDataManager.h"
#include "ground/data/tables/maps/MapNames.h"
#include "ground/data/texts/ClientText.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "user/account/AccountDataManager.h"
#include "user/character/PlayerNames.h"
#include "user/records/DCharSimpleInfo.h"

static constexpr int NoneText = 260152;
static constexpr int LastSeenText = 261912;

COMPONENT(CharDetailView);
COMPONENT(SelectStateUIView);

using enum CharacterSlotState;

static Ref<SelectStateViewData> Selected() { return SelectStateViewData::selData->Value(); }
static CharacterSlotState SelectedState() { return Selected() ? Selected()->state : EMPTY; }

void SelectStateUIView::NameFields(Fields& f) {
    f("charSelectSlotTrans", charSelectSlotTrans);
    f("charSelectModelTrans", charSelectModelTrans);
    f("charSelectSlotTemplate", charSelectSlotTemplate);
    f("detailView", detailView);
    f("GameStartBtn", GameStartBtn);
    f("DeleteCharBtn", DeleteCharBtn);
    f("DeleteCancelBtn", DeleteCancelBtn);
}

void SelectStateUIView::Init(Subscriptions& dis) {
    GameStartBtn->Init(this, &SelectStateUIView::OnClickStart);
    DeleteCharBtn->Init(this, [] {
        if (SelectedState() == DELETABLE) Selected()->AskToCompleteDeletion();
    });
    DeleteCancelBtn->Init(this, [] {
        if (SelectedState() == LOCKED || SelectedState() == DELETABLE)
            AccountDataManager::Instance()->RequestCharDelete_Cancel(Selected()->info->cid);
    });
    dis.Add(SelectStateViewData::selData->Subscribe(this, [this](const Ref<SelectStateViewData>& entry) {
        ShowButtonsFor(SelectedState());
        if (entry && entry->info) detailView->Refresh(*entry->info);
        else detailView->Hide();
    }));
}

void SelectStateUIView::Show() {
    Object().SetActive(true);
    ShowButtonsFor(SelectedState());
}

void SelectStateUIView::Hide() {
    detailView->Hide();
    Object().SetActive(false);
}

void SelectStateUIView::ShowButtonsFor(CharacterSlotState state) {
    GameStartBtn->SetActive(state == PLAYABLE);
    DeleteCharBtn->SetActive(state == DELETABLE);
    DeleteCancelBtn->SetActive(state == LOCKED || state == DELETABLE);
}

void SelectStateUIView::OnClickStart() {
    if (SelectedState() != PLAYABLE) return;
    *CharSelectUI::isGameStart = true;
    GameScene_Lobby::Current()->StartGameMap(*Selected()->info, false);
}

// The details.

void CharDetailView::NameFields(Fields& f) {
    f("rootObj", rootObj);
    f("HaldenRoot", HaldenRoot);
    f("CastorRoot", CastorRoot);
    f("jobIcon", jobIcon);
    f("logoImg", logoImg);
    f("txtJobName", txtJobName);
    f("txtLv", txtLv);
    f("txtName", txtName);
    f("HaldenCID", HaldenCID);
    f("HaldenTextName", HaldenTextName);
    f("txtGuild", txtGuild);
    f("txtGuildName", txtGuildName);
    f("txtExp", txtExp);
    f("txtJobLv", txtJobLv);
    f("txtLatestMap", txtLatestMap);
    f("txtLatestMapName", txtLatestMapName);
    f("progressBarExp", progressBarExp);
    f("progressBarJobExp", progressBarJobExp);
}

void CharDetailView::Hide() {
    seq.Kill();
    ShrinkAway(logoImg, jobIcon, txtJobName, txtLv, HaldenCID, txtName, HaldenTextName, txtGuild, txtGuildName, txtExp,
               txtJobLv, txtLatestMap, txtLatestMapName);
    ShowBars(false);
    rootObj->SetActive(false);
}

void CharDetailView::ShowBars(bool show) {
    for (const auto& bar : {progressBarExp, progressBarJobExp}) {
        bar->SetValue(0);
        bar->Object().SetActive(show);
    }
}

void CharDetailView::Refresh(const DCharSimpleInfo& data) {
    Hide();
    const bool isJapan = Project::currentType() == ProjectType::Halden_Japan;
    rootObj->SetActive(true);
    HaldenRoot->SetActive(isJapan);
    CastorRoot->SetActive(!isJapan);
    SetTexts(data);
    Animate(data);
}

void CharDetailView::SetTexts(const DCharSimpleInfo& data) {
    CommonUtil::SetJobIcon(*jobIcon, data.m_eJobBaseType());
    txtLv->SetTextFormat("LV.{0}", data.level);
    txtJobLv->SetText(GameObjectUtils::ColorForm(Format("JOB LV.{0}", data.m_nJobLevel), HexColor::JobExp_Green));
    txtJobName->SetText(Constants::GetItemJobText(data.job));

    const bool isHidden = SelectStateViewData::HidesNames();
    const std::string userCode = PlayerNames::Code(data.cid);
    const std::string name = isHidden ? ClientTextExtensions::GetText(ClientText::UNKNOWN_PLAYER_NAME_001)
                                      : PlayerNames::Full(data.name, data.cid);
    txtName->SetText(name);
    HaldenTextName->SetTextFormat("{0}{1} [FFFFFFFF]{2}[/c]", "LV.", data.level, name);
    HaldenCID->SetText(isHidden ? "" : "[FD0FFD0F]CID: [/c] " + userCode);

    txtGuild->SetText(ThingTexts::Guild);
    txtGuildName->SetText(data.m_bOnGuild() ? data.guild_name : cText::GetText(NoneText));
    txtExp->SetText(ThingTexts::Experience);
    txtLatestMap->SetText(LastSeenText);
    txtLatestMapName->SetText(CommonUtil::MapNameOf(data.map_index));
}

void CharDetailView::Animate(const DCharSimpleInfo& data) {
    const JobBaseType job = data.m_eJobBaseType();
    const float exp = CharDataManager::Instance()->GetExpPercent(job, data.level, data.exp);
    const float jobExp = JobBaseDataManager::Instance()->GetJobExpPercent(job, data.m_nJobLevel, data.job_exp);
    seq = Tweens::Sequence(this).AppendInterval(0.8f).AppendCallback([=, this] {
        ShowBars(true);
        progressBarExp->SetValueWithAnimation(exp, 0.3f);
        progressBarJobExp->SetValueWithAnimation(jobExp, 0.3f);
    });
    seq.Insert(0.2f, PopIn(jobIcon, 0.2f, Ease::InElastic, DefaultOvershoot))
        .Insert(0, PopIn(logoImg, 0.8f, Ease::InOutElastic, DefaultOvershoot))
        .Insert(0.5f, PopIn(txtLatestMap))
        .Insert(0, PopIn(txtLatestMapName));
    for (const auto& text : {txtJobName, txtLv, HaldenCID, txtName, HaldenTextName, txtGuild, txtGuildName})
        seq.Insert(0.35f, PopIn(text));
    for (const auto& text : {txtExp, txtJobLv}) seq.Insert(0.3f, PopIn(text));
}
