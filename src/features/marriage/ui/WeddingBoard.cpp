#include "features/marriage/ui/WeddingBoard.h"

#include "engine/Format.h"
#include "features/growth/sheet/CharacterDetailUI.h"
#include "features/marriage/service/RingEXPInfo.h"
#include "features/marriage/ui/LinkedBagList.h"
#include "features/marriage/ui/RingOptionSlot.h"
#include "game/Window.h"
#include "game/character/player/CharDetailData.h"
#include "game/character/player/CharacterManager.h"
#include "game/party/PartyInviteMember.h"
#include "game/party/PartyManager.h"
#include "ground/core/Debugs.h"
#include "ground/core/time/ServerTime.h"
#include "ground/core/time/Times.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "user/character/OwnData.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(WeddingBoard);

using Step = WeddingManager::MarryStep;

static constexpr int EngagementLeftText = 950005, RingText = 950007, LeveledRingText = 263797, AnniversaryText = 950017,
                     LevelUpText = 950023, UpgradeText = 263903, NotYetText = 263904, BreakOffText = 985176;

static const MarryRing& OwnRing() { return OwnData().CurrentUserMarryInfo.MarryRing; }

void WeddingBoard::NameFields(Fields& f) {
    f("engagementPanel", engagementPanel);
    f("marryPanel", marryPanel);
    f("ringSlotHandle", ringSlotHandle);
    f("openWeddingHallButton", openWeddingHallButton);
    f("selectDressButton", selectDressButton);
    f("divorceEngagementButton", divorceEngagementButton);
    f("moveToSpouseButton", moveToSpouseButton);
    f("ringLevelUpButton", ringLevelUpButton);
    f("divorceMarryButton", divorceMarryButton);
    f("remainTimeText", remainTimeText);
    f("anniversaryText", anniversaryText);
    f("ringEXPText", ringEXPText);
    f("ringNameText", ringNameText);
    f("ringDescText", ringDescText);
    f("ringEXPProgressBar", ringEXPProgressBar);
    f("options", options);
    f("characterDetailUI", characterDetailUI);
}

/// The ring is kept up to date, since the partner can feed and upgrade it too.
void WeddingBoard::OnWake() {
    Follow(this, [] { return std::pair(OwnRing().Item, OwnRing().EXP); }, &WeddingBoard::InitBoard);
    Follow(this, [] { return ServerTime().Ticks() / TimeSpan::PerMinute; }, &WeddingBoard::ShowTimes);
}

void WeddingBoard::OnStart() {
    for (Signal<>* changed : {&marryRingService.OnUpgraded, &marryRingService.OnRingSynced})
        changed->Add(this, &WeddingBoard::InitBoard);
    StartRoutine(Begin());
}

Routine WeddingBoard::Begin() {
    ShowTimeLeft({});
    SlotIn(ringSlot, ringSlotHandle).Init_TempSlot();
    ShowRingName(RingText, "");
    ringDescText->SetText("");

    const auto answer = WeddingManager::Instance()->RequestMarryInfo();
    co_yield answer;
    if (!answer.IsSuccess()) co_return;
    marryInfo.emplace(*answer.Response());
    engagementPanel->SetActive(marryInfo->Step == Step::Engagement);
    marryPanel->SetActive(marryInfo->Step == Step::Marry);
    InitBoard();
    if (marryInfo->Step == Step::Marry) ShowPartner();
}

void WeddingBoard::ShowPartner() {
    const bool proposed = IsOwnCharacter(marryInfo->FromCharacterID);
    const int uid = proposed ? marryInfo->ToUserID : marryInfo->FromUserID;
    const int cid = proposed ? marryInfo->ToCharacterID : marryInfo->FromCharacterID;
    const std::string& name = proposed ? marryInfo->ToUserName : marryInfo->FromUserName;
    CharacterManager::GetCharacterInfo(
        name, cid, Bound(this, [this](std::shared_ptr<CharDetailData> partner) { characterDetailUI->Init(*partner); }));
    tempPartyMember = PartyManager::Instance()->Search_PartyInviteSendList(cid);
    if (!tempPartyMember) tempPartyMember = std::make_shared<PartyInviteMember>(uid, cid);
    tempPartyMember->m_strName = name;
    tempPartyMember->SetCurrBtn(moveToSpouseButton);
}

void WeddingBoard::InitBoard() {
    const MarryRing& ring = OwnRing();
    if (!ring.Item || !ringSlot) return;
    ringSlot->Init(ring.Item);
    ringDescText->SetText(ring.Item->m_strDescription);
    if (!marryInfo) return;
    if (marryInfo->Step == Step::Marry) InitMarryBoard(ring);
    if (marryInfo->Step == Step::Engagement) InitEngageBoard(ring);
    ShowTimes();
}

void WeddingBoard::ShowRingName(int textId, const std::string& name, int level) {
    ringNameText->SetText(FilledText(textId, {{"{item_name}", name}, {ReplacingValueType::VALUE, level}}));
}

void WeddingBoard::ShowTimeLeft(TimeSpan left) { remainTimeText->SetText(TimeWords::Filled(EngagementLeftText, left)); }

/// Shows the remaining time of the engagement, or the duration of the marriage.
void WeddingBoard::ShowTimes() {
    if (!marryInfo || marryInfo->IsOver()) return;
    if (marryInfo->Step == Step::Engagement)
        return ShowTimeLeft(std::max(marryInfo->RemainDate - ServerTime(), TimeSpan()));
    const int days = std::max(0, (ServerTime() - marryInfo->WeddingDate).Days());
    const DateTime since = Times::OnDevice(marryInfo->WeddingDate);
    const auto twoDigits = [](int number) { return Format("{0:D2}", number); };
    anniversaryText->SetText(FilledText(AnniversaryText, {{ReplacingValueType::START_YEAR, since.Year()},
                                                          {ReplacingValueType::START_MONTH, twoDigits(since.Month())},
                                                          {ReplacingValueType::START_DAY, twoDigits(since.Day())},
                                                          {ReplacingValueType::DAY, days + 1}}));
}

// Engaged.

void WeddingBoard::InitEngageBoard(const MarryRing& ring) {
    openWeddingHallButton->Init(this, [] { WeddingManager::Instance()->RequestOpenWeddinHall(); });
    selectDressButton->Init(this, [] { OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_WEDDING_DRESS_UI); });
    divorceEngagementButton->Init(this, [] {
        OrvaneUIManager::YesNoPopup(cText::GetText(BreakOffText),
                                    [] { WeddingManager::Instance()->RequestDivorceEngagement(); });
    });
    ShowRingName(RingText, ring.Item->m_strName);
}

// Married.

void WeddingBoard::InitMarryBoard(const MarryRing& ring) {
    const RingEXPInfo info = CommonUtil::GetMarryRingLevel(*ring.Item, ring.EXP);
    moveToSpouseButton->Init(this, [this] {
        if (tempPartyMember) PartyManager::Instance()->Request_InviteParty(tempPartyMember);
    });
    divorceMarryButton->Init(this, &WeddingBoard::DivorceMarryClicked);
    ringLevelUpButton->Object().SetActive(!info.IsTop() || ring.Item->m_nItemUpgradeId != 0);
    ringLevelUpButton->Init(this, info.IsTop() ? &WeddingBoard::RingUpgradeClicked : &WeddingBoard::RingLevelUpClicked);
    ringLevelUpButton->SetText(info.IsTop() ? UpgradeText : LevelUpText);

    ShowRingName(LeveledRingText, ring.Item->m_strName, info.Level);
    const float percent = info.IsTop() ? 100 : info.Percent();
    ringEXPText->SetText(CommonUtil::GetPercentText(percent, info.IsTop()));
    ringEXPProgressBar->SetValue(percent * 0.01f);
    options->Show(*ring.Item, info.Level);
}

void WeddingBoard::RingLevelUpClicked() {
    if (!OwnRing().Item) return Debugs::Log("결혼상태아니에요");
    const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_RING_LEVEL_UP);
    request->Put("RING_DATA", &OwnRing());
    request->Put("SHOW_ITEMS", LinkedBagList::IdsOfType(static_cast<int>(ItemBaseType::MARRY_LOVE_POTION)));
    OrvaneUIManager::OpenUIControl(request);
}

void WeddingBoard::RingUpgradeClicked() {
    const MarryRing& ring = OwnRing();
    if (marryInfo->Step != Step::Marry || !ring.Item || !CommonUtil::GetMarryRingLevel(*ring.Item, ring.EXP).IsTop()) {
        OrvaneUIManager::YesPopup(NotYetText);
        return InitBoard();
    }
    const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_RING_UPGRADE);
    request->Put("MARRY_RING_SERVICE", static_cast<IMarryRingService*>(&marryRingService));
    const auto window = OrvaneUIManager::OpenUIControl(request);
    if (window) window->AddTo(&Object()); // closes the window with the board, whose service it uses
}

void WeddingBoard::DivorceMarryClicked() {
    const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_MARRY_DIVORCE);
    request->Put("MARRAY_SERVICE", static_cast<IMarryService*>(WeddingManager::Instance().Get()));
    request->Put("USER_INFO_SERVICE", static_cast<IUserInfoService*>(CharacterManager::Instance().Get()));
    OrvaneUIManager::OpenUIControl(request);
}

void WeddingBoard::OnDestroy() { ReleaseSlot(ringSlot); }
