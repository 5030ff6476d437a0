// Name changes.
#include "game/character/player/CharacterManager.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/tables/sets/GiftType.h"
#include "ground/data/tables/sets/PayType.h"
#include "ground/data/texts/ClientText.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/net/Protocol.h"
#include "ground/net/RequestGuard.h"
#include "ground/net/ResultCode.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/account/AccountDataManager.h"
#include "user/account/Balance.h"
#include "user/character/CountedDeeds.h"
#include "user/character/PlayerNames.h"
#include "user/services/InAppTracker.h"

using ClientTextExtensions::GetText;

/// Some editions guide new players to their first name change.
static bool EndsGuideStep(const UserCharacterData& own) {
    if (Project::currentType() == ProjectType::Halden_Japan)
        return AccountDataManager::Instance()->TotalNameChangeCount == 0;
    return Project::currentType() == ProjectType::Castor_Global && own.LeftFreeNameChangeCnt() > 0 &&
           PlayerNames::IsNamedByUserCode(own);
}

static void OnRenamed(UserCharacterData& own, const std::string& newName, const PayType* payType, int payCost) {
    const auto account = AccountDataManager::Instance();
    if (EndsGuideStep(own)) CountedDeeds::OnGuidedNameChange();
    own.SetLeftNameChangeTime(BasisType::CHANGE_NAME_COOLTIME->GetInt());
    CharacterManager::Instance()->ChangeName(own.CID, newName);
    if (payCost != 0) DeductPrice(payType, payCost);
    own.nameChangeCnt++;
    account->TotalNameChangeCount++;
    OrvaneUIManager::YesPopup(GetText(ClientText::NAME_CHANGE_002));
    CountedDeeds::OnNameChange(account->TotalNameChangeCount);
    if (payCost != 0) return InAppTracker::PaidNameChange();
    InAppTracker::NameChangeComplete();
    InAppTracker::FreeNameChange();
}

bool CharacterManager::IsAvailableFreeNameChange() const {
    return FindOwnData() && FindOwnData()->LeftFreeNameChangeCnt() > 0;
}

void CharacterManager::RequestChangeCharName(const std::string& newName) {
    const GiftType* currency = GiftType::GetGiftType(BasisType::CHANGE_NAME_PAY_TYPE->GetInt());
    const PayType* payType = currency ? currency->ConvertToPayType() : PayType::NONE;
    const int price = BasisType::CHANGE_NAME_PAY->GetInt();
    if (price < 1) RequestChangeCharName(newName, payType, 0);
    else if (IsAvailableFreeNameChange())
        OrvaneUIManager::YesNoPopup(GetText(ClientText::NAME_CHANGE_003),
                                    Bound(this, [=, this] { RequestChangeCharName(newName, payType, 0); }));
    else if (IsBuyable(payType, price, true)) RequestChangeCharName(newName, payType, price);
}

void CharacterManager::RequestChangeCharName(const std::string& newName, const PayType* payType, int payCost) {
    const auto renamed = [=](const Record&) {
        if (const Data own = FindOwnData()) OnRenamed(*own, newName, payType, payCost);
    };
    const auto refused = [](const RequestGuard::Answer& answer) {
        const Data own = FindOwnData();
        if (answer.code == ResultCode::ALREADY_EXISTS) OrvaneUIManager::YesPopup(RefusalTexts::NameTaken);
        if (own && answer.code == ResultCode::LEFT_COOL_TIME && answer.reply->ContainsKey("1"))
            own->SetLeftNameChangeTime(answer.reply->GetLong("1"));
    };
    static PerRun<RequestGuard> guard;
    guard->Ask(Protocol::REQUEST_CHANGE_NAME, Keys({{"1", newName}}), Bound(this, renamed), Bound(this, refused));
}

void CharacterManager::ChangeName(int targetCid, const std::string& newName) {
    const Data data = GetPlayerCharacterData(targetCid);
    if (!data) return;
    data->SetName(newName);
    const auto account = AccountDataManager::Instance();
    if (targetCid == MyCid() && targetCid == account->MainCharCID) account->SetMainCharName(newName);
}
