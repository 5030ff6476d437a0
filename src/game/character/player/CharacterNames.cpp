// Changes of name, and the code that stands for a character's id.
#include "engine/Errors.h"
#include "engine/Numbers.h"
#include "game/character/player/CharacterManager.h"
#include "game/events/AccountGuideAchieveInfo.h"
#include "game/events/AchieveDataManager.h"
#include "game/party/PartyManager.h"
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
#include "user/character/PlayerNames.h"
#include "user/chat/ChatData.h"
#include "user/services/InAppTracker.h"

#include <charconv>

using ClientTextExtensions::GetText;

bool PlayerNames::IsNamedByUserCode(const UserCharacterData& character) {
    const std::string code = character.UserCode();
    const auto upper = [](unsigned char c) { return std::toupper(c); };
    return character.CID == AccountDataManager::Instance()->MainCharCID &&
           std::ranges::equal(character.Name().substr(0, code.size()), code, {}, upper);
}

/// Some editions guide a new player to a first change of name.
static bool EndsGuideStep(const UserCharacterData& own) {
    if (Project::currentType() == ProjectType::Halden_Japan)
        return AccountDataManager::Instance()->TotalNameChangeCount == 0;
    return Project::currentType() == ProjectType::Castor_Global && own.LeftFreeNameChangeCnt() > 0 &&
           PlayerNames::IsNamedByUserCode(own);
}

static void ClearGuideStep() {
    constexpr int changeYourName = 610;
    AccountGuideAchieveInfo& guide = *AccountDataManager::Instance()->GuideAchieveInfo;
    for (const auto& goal : guide.GetUserGQInfoList()) {
        if (goal->Data->request_desc_start_id != changeYourName) continue;
        if (!goal->IsCleared) guide.ClearGuideQuest({static_cast<uint8_t>(goal->Index())});
        return;
    }
}

static void OnRenamed(UserCharacterData& own, const std::string& newName, const PayType* payType, int payCost) {
    const auto account = AccountDataManager::Instance();
    if (EndsGuideStep(own)) ClearGuideStep();
    own.SetLeftNameChangeTime(BasisType::CHANGE_NAME_COOLTIME->GetInt());
    CharacterManager::Instance()->ChangeName(own.CID, newName);
    if (payCost != 0) DeductPrice(payType, payCost);
    own.nameChangeCnt++;
    account->TotalNameChangeCount++;
    OrvaneUIManager::YesPopup(GetText(ClientText::NAME_CHANGE_002));
    AchieveDataManager::Instance()->NameChangeCheck(account->TotalNameChangeCount);
    if (payCost != 0) return InAppTracker::PaidNameChange();
    InAppTracker::NameChangeComplete();
    InAppTracker::FreeNameChange();
}

bool CharacterManager::IsAvailableFreeNameChange() const {
    return *_curUserCharacterData && (*_curUserCharacterData)->LeftFreeNameChangeCnt() > 0;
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
    const auto renamed = [=, this](const Record&) {
        if (const Data own = _curUserCharacterData) OnRenamed(*own, newName, payType, payCost);
    };
    const auto refused = [this](const RequestGuard::Answer& answer) {
        const Data own = _curUserCharacterData;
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
    if (targetCid != MyCid() || targetCid != account->MainCharCID) return;
    account->SetMainCharName(newName);
    PartyManager::Instance()->ChangeNameOfPartyMember(targetCid, newName);
}

// The user code.

static constexpr uint32_t CodeOffset = 0x2A5C91E7;
static constexpr int CodeBits = 31;
static constexpr int Scattered(int bit) { return (bit * 12 + 5) % CodeBits; } // 31 is prime: no two meet

int CharacterManager::EncodeCID(int cid) {
    const uint32_t sum = static_cast<uint32_t>(cid) + CodeOffset;
    uint32_t code = 0;
    for (int bit = 0; bit < CodeBits; bit++) code |= (sum >> bit & 1) << Scattered(bit);
    return static_cast<int>(code);
}

int CharacterManager::DecodeCID(int encodedCid) {
    uint32_t sum = 0;
    for (int bit = 0; bit < CodeBits; bit++) sum |= (static_cast<uint32_t>(encodedCid) >> Scattered(bit) & 1) << bit;
    return static_cast<int>(sum - CodeOffset);
}

std::string PlayerNames::Code(int cid) {
    return CharacterManager::EncodedCIDToString(CharacterManager::EncodeCID(cid));
}
std::string PlayerNames::Full(const std::string& name, int cid) {
    return CharacterManager::GetUserNameFormat(name, Code(cid));
}
std::string PlayerNames::Shown(const std::string& name, int cid) { return ChatText::ShownName(Full(name, cid)); }

static std::string ReverseString(std::string_view s) { return {s.rbegin(), s.rend()}; }

std::string CharacterManager::EncodedCIDToString(int encodedCid) {
    return ReverseString(FormatNumber(encodedCid, "X8"));
}

int CharacterManager::StringToEncodedCID(std::string_view userCode) {
    const std::string digits = ReverseString(userCode);
    uint32_t code = 0;
    const auto [end, fault] = std::from_chars(digits.data(), digits.data() + digits.size(), code, 16);
    if (fault != std::errc() || end != digits.data() + digits.size()) throw FormatError("Malformed user code");
    return static_cast<int>(code);
}
