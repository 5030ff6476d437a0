#include "features/social/friends/FriendDetailPopup.h"

#include "features/growth/sheet/DetailStatus.h"
#include "features/guild/windows/GuildMemberChangePosition.h"
#include "features/housing/scene/HouseCommands.h"
#include "features/looks/CostumeBookInvenSlot.h"
#include "features/looks/CostumeCatalogue.h"
#include "features/looks/FittingModel.h"
#include "game/Window.h"
#include "game/character/player/CharDetailData.h"
#include "game/character/player/stats/MyCharacterStats.h"
#include "game/character/player/stats/OtherCharacterStats.h"
#include "game/friends/FriendManager.h"
#include "game/guild/EmblemSlot.h"
#include "game/guild/GuildManager.h"
#include "game/travel/CommonUtilScene.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/BackKeyCloses.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "user/character/CostumePart.h"
#include "user/character/OwnData.h"
#include "user/character/PlayerNames.h"
#include "user/items/UserItemData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/requests/CostumeWindows.h"
#include "user/slots/UserItemSlot.h"

COMPONENT(FriendDetailPopup);

using enum ITEM_POS;

static constexpr float FigureHeight = 24, TooltipDepth = -20, ChangePositionDepth = -70; // in world units
// In the order of the slot holders.
static constexpr ITEM_POS Places[] = {HELMET, SHIELD, ARMOR, WEAPON, SHOES, EARRING, NECKLACE, RING, GLOVES,
                                      C_HELMET, C_ARMOR, C_PANTS, C_CAPE, C_WEAPON};

void FriendDetailPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("charName", charName);
    f("guildName", guildName);
    f("guildEmblem", guildEmblem);
    f("jobIcon", jobIcon);
    f("figure", figure);
    f("itemSlotHolders", itemSlotHolders);
    f("petSlotHolders", petSlotHolders);
    f("CostumeSkinLockGo", CostumeSkinLockGo);
    f("askFriendship", askFriendship);
    f("visitHouse", visitHouse);
    f("changePosition", changePosition);
    f("changeCharacter", changeCharacter);
    f("seeCostumeBookBtn", seeCostumeBookBtn);
    f("changePositionTemplate", changePositionTemplate);
    f("detailWindow", detailWindow);
    f("detailJobIcon", detailJobIcon);
    f("levelNameTMesh", levelNameTMesh);
    f("statusText", statusText);
    f.Action("OnAskFriendship", &FriendDetailPopup::OnAskFriendship);
    f.Action("OnVisitHouse", &FriendDetailPopup::OnVisitHouse);
    f.Action("OnChangeGuildPosition", &FriendDetailPopup::OnChangeGuildPosition);
    f.Action("OnChangeCharacter", &FriendDetailPopup::OnChangeCharacter);
    f.Action("OpenCostumeBook", &FriendDetailPopup::OpenCostumeBook);
    f.Action("ShowDetailWindow", &FriendDetailPopup::ShowDetailWindow);
    f.Action("HideDetailWindow", &FriendDetailPopup::HideDetailWindow);
}

void FriendDetailPopup::OnWake() {
    BackKeyCloses::AddTo(*detailWindow, [this] { HideDetailWindow(); });
}

// Opening. Another player is shown when the server has sent their data.

void FriendDetailPopup::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<Game_Popup_FriendDetail>(data);
    popupType = request.popupType;
    characterName = request.charName;
    cid = request.cid;
    ButtonActivate();
    askFriendship->SetActive(popupType != PopupType::CurrPlayerCharacter);
    HideDetailWindow();
    if (popupType == PopupType::CurrPlayerCharacter) {
        ucd = FindOwnData();
        InitDetailData(OwnStats());
        return;
    }
    AskForProfile();
    ShowWhetherFriend();
    FriendManager& friends = *FriendManager::Instance();
    friends.m_AllFriendList.OnUpdateTotalFriendCount.Add(this, &FriendDetailPopup::ShowWhetherFriend);
    friends.OnAsked.Add(this, [this] {
        if (FriendManager::Instance()->IsAsked(cid)) askFriendship->SetActive(false);
    });
}

void FriendDetailPopup::ShowWhetherFriend() {
    FriendManager::AskWhetherFriend(cid, Bound(this, [this](bool isFriend) {
        askFriendship->SetActive(!isFriend && !FriendManager::Instance()->IsAsked(cid));
    }));
}

void FriendDetailPopup::AskForProfile() {
    DeactivateIntentionally = true;
    SetVisible(false);
    profile = std::make_unique<RequestGuard>();
    profile->Ask(Protocol::FRIEND_INTO_BY_NAME, Keys({{"1", characterName}, {"2", cid}}), {},
                 [this](const RequestGuard::Answer& answer) {
                     if (!answer || !answer.reply->ContainsKey("1")) return Close();
                     const auto told = CharacterManager::CreateCharDetailData(*answer.reply->GetGSObject("1"));
                     ucd = told->ucd;
                     DeactivateIntentionally = false;
                     SetVisible(true);
                     InitDetailData(CharacterManager::CalculateStat(told)->RealStat());
                 });
}

void FriendDetailPopup::ButtonActivate() {
    using enum PopupType;
    const bool isOwn = popupType == CurrPlayerCharacter;
    const bool isLed = popupType == Guild && GuildManager::Instance()->g_bIsClientMaster();
    changeCharacter->SetActive(isOwn && GameSceneManager::Instance()->CurScene() == GameScene::Field);
    changePosition->SetActive(isLed);
    visitHouse->SetActive(!isOwn && !isLed);
    seeCostumeBookBtn->SetActive(CustomConfig::ContentsActivationSetting()->OpenCostumeBook());
}

// Filling the slots.

void FriendDetailPopup::InitDetailData(const CharacterStats& stats) {
    const std::string name = PlayerNames::Shown(characterName, cid);
    for (const auto& icon : {jobIcon, detailJobIcon}) GameObjectUtils::SetJobIcon(icon, ucd->Job());
    for (const auto& line : {charName, levelNameTMesh})
        line->SetText(Format("LV.{0} [FFFFFFFF]{1}[/c]", ucd->Level(), name));
    SetGuild();
    figure->Show(*ucd, FigureHeight);
    SlotPoolManager::Instance()->RemoveInstanceList(slots);
    SetItemSlot();
    SetPetSlot();
    const JobType* job = JobType::GetJobType(ucd->Job());
    ShowStats(statusText, stats, job ? job->energyType : EnergyPoolType{});
}

void FriendDetailPopup::SetGuild() {
    const bool hasGuild = !ucd->GuildName.empty();
    guildEmblem->Object().SetActive(hasGuild);
    guildName->Object().SetActive(hasGuild);
    if (!hasGuild) return;
    guildEmblem->Init(ucd->Emblem);
    guildName->SetText("<" + CustomTextMesh::StripSymbols(ucd->GuildName) + ">");
}

template <class Content>
Ref<CommonSlot> FriendDetailPopup::Fill(size_t holder, const std::vector<Ref<SceneObject>>& holders,
                                        const Content& content) {
    if (holder >= holders.size()) return nullptr;
    const auto slot = slots.emplace_back(SlotPoolManager::Instance()->GetInstance(CommonSlotTemplate()));
    slot->SetParent(holders[holder]);
    slot->Object().SetLocalPosition({0, 0, -0.3f});
    slot->Object().SetLocalScale({1, 1, 1});
    slot->Init(content, CommonSlot::OnSlot([](Ref<CommonSlot> touched) { touched->ShowToolTip(TooltipDepth); }));
    slot->m_UIView->m_equip->Object().SetActive(false);
    SlotPoolManager::UpdateUIItem(slot->GetPoolButtonList());
    return slot;
}

void FriendDetailPopup::SetItemSlot() {
    for (const auto& item : ucd->CharItemInfo.UserItemList()) {
        const auto place = std::ranges::find(Places, item->m_eItemEquipPos);
        if (item->IsEquipped() && item->m_Data && place != std::end(Places))
            Fill(static_cast<size_t>(place - Places), itemSlotHolders, item);
    }
    const bool hasBook = CustomConfig::ContentsActivationSetting()->OpenCostumeBook();
    CostumeSkinLockGo->SetActive(!hasBook);
    if (!hasBook) return;
    const CostumeCatalogue catalogue;
    for (size_t i = 0; i < CostumePart::All().size(); i++) {
        const CostumePart& part = CostumePart::All()[i];
        const int16_t look = part.Chosen(*ucd).code;
        const auto& items = catalogue.GetItemByAppearId(look, part.type);
        if (look <= 0 || items.empty()) continue;
        if (const auto slot = Fill(std::size(Places) + i, itemSlotHolders, items[0]))
            slot->Show(std::make_shared<CostumeBookInvenSlot>(items[0], false)); // shown without a grade
    }
}

void FriendDetailPopup::SetPetSlot() {
    const auto& pets = IsOwnCharacter(ucd->CID)
                           ? AccountDataManager::Instance()->AccountPet().CurrentUserPetEquipDataList()
                           : ucd->UserPetList;
    for (size_t i = 0; i < pets.size(); i++)
        if (pets[i]) Fill(i, petSlotHolders, pets[i]);
}

// Buttons.

void FriendDetailPopup::OnAskFriendship() {
    FriendManager::Instance()->Request_RequestFriend(ucd->UID, ucd->CID, ucd->Name(), true);
}

void FriendDetailPopup::OnVisitHouse() { HouseCommands::EnterHouse(ucd->UID, ucd->CID, ucd->Name()); }

void FriendDetailPopup::OnChangeGuildPosition() {
    const GuildMember* member = GuildManager::Instance()->Members.Find(ucd->CID);
    if (!member) return;
    const auto panel = CreateChildUIObject(changePositionTemplate, Vector3{0, 0, ChangePositionDepth})
                           ->Get<GuildMemberChangePosition>();
    m_trPanel->SetActive(false);
    panel->OnEnd.Add(this, [this] {
        m_trPanel->SetActive(true);
        ButtonActivate(); // the player may no longer be the guild's master
    });
    panel->Init(std::make_shared<Game_Popup_GuildChangePosition>(characterName, ucd->UID, ucd->CID, member->position),
                false);
}

void FriendDetailPopup::OpenCostumeBook() {
    Window_NewCostumeBook::Open(ucd->UID, ucd->CID, characterName);
    Close();
}

void FriendDetailPopup::OnChangeCharacter() {
    Close();
    CommonUtil::GoToCharacterList();
}

// Closing.

bool FriendDetailPopup::OnClickBackBtn() {
    SimpleDescribedUI::Instance()->Hide();
    Close();
    return false;
}

void FriendDetailPopup::OnDestroy() {
    if (const auto pool = SlotPoolManager::Instance()) pool->RemoveInstanceList(slots);
    OrvaneUIPopup::OnDestroy();
}
