#include "features/events/books/MonsterBook_DetailUI.h"

#include "engine/Pixels.h"
#include "engine/device/Preferences.h"
#include "engine/models/ModelRenderer.h"
#include "features/events/books/MonsterBookCounts.h"
#include "features/events/books/MonsterBookUI.h"
#include "features/growth/sheet/StatDescPopup.h"
#include "game/Window.h"
#include "game/character/player/CharacterManager.h"
#include "game/party/PartyManager.h"
#include "game/pets/PetManager.h"
#include "ground/core/config/OrvaneUISettings.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/tables/cResource.h"
#include "ground/data/tables/constants/OptionValues.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/maps/MapNames.h"
#include "ground/data/tables/monsters/MonsterBookDataManager.h"
#include "ground/data/tables/monsters/MonsterDataManager.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/data/texts/FilledText.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/popups/AskWithPrice.h"
#include "ground/ui/widgets/toolkit/Turntable.h"
#include "user/account/Balance.h"
#include "user/items/OwnBag.h"
#include "user/items/UserItemData.h"
#include "user/saved/SaveDataManager.h"

COMPONENT(MonsterBook_DetailUI);
static const bool hasMonsterBookSetting = OrvaneUISettings::Holds<MonsterBook_DetailUI::Setting>();

static constexpr int CountText = 262914, BonusText = 262915, NoBonusText = 260338, DiaQuestion = 260339,
                     CardQuestion = 262916, CompleteText = 260431, FewCardsText = 263015, SuccessTitle = 261504,
                     SuccessText = 261505, FailureTitle = 261506, FailureText = 261507, ReloadedText = 261508;

void MonsterBook_DetailUI::NameFields(Fields& f) {
    f("monsterModelHolder", monsterModelHolder);
    f("modelSlider", modelSlider);
    f("arrowGo", arrowGo);
    f("maxGO", maxGO);
    f("cashObjs", cashObjs);
    f("MonsterNameTMesh", MonsterNameTMesh);
    f("RegistCountTMesh", RegistCountTMesh);
    f("NeedItemNameTMesh", NeedItemNameTMesh);
    f("m_textMapName", m_textMapName);
    f("BeforeTMesh", BeforeTMesh);
    f("AfterTMesh", AfterTMesh);
    f("forceRegistPriceTMesh", forceRegistPriceTMesh);
    f("textRegistNormalPrice", textRegistNormalPrice);
    f("ownDiaTMesh", ownDiaTMesh);
    f("ownCardTMesh", ownCardTMesh);
    f.Action("RegisterWithCards", &MonsterBook_DetailUI::RegisterWithCards);
    f.Action("RegisterWithDia", &MonsterBook_DetailUI::RegisterWithDia);
    f.Action("ShowGuide", &MonsterBook_DetailUI::ShowGuide);
    f.Action("HideDetail", &MonsterBook_DetailUI::Hide);
}

void MonsterBook_DetailUI::OnWake() {
    const auto* setting = dynamic_cast<const Setting*>(OrvaneUIManager::GetUISetting(UISettingType::MonsterBook));
    for (const auto& each : cashObjs) each->SetActive(!setting || setting->showPremiums);
    const auto account = AccountDataManager::Instance();
    Follow(
        this, [=] { return std::pair(account->Dia(), OwnBagState()); }, &MonsterBook_DetailUI::SetDisplay);
}

void MonsterBook_DetailUI::Open(const MonsterBookData& entry) {
    bookData = &entry;
    Object().SetActive(true);
    CreateMonsterModel();
    SetDisplay();
}

void MonsterBook_DetailUI::Hide() { Object().SetActive(false); }

/// Scales large monsters down, to fit into the available height (in pixels).
static void FitStage(SceneObject& model) {
    constexpr float room = 150 / PixelsPerUnit;
    float top = 0;
    for (const auto& part : model.GetAllInChildren<ModelRenderer>(true))
        top = std::max(top, part->Bounds().Max().y - model.Position().y);
    const float height = top / model.Parent()->Parent()->WorldScale().y;
    if (height > room) model.SetLocalScale(model.LocalScale() * (room / height));
}

void MonsterBook_DetailUI::CreateMonsterModel() {
    DestroyNow(monsterModelGO);
    monsterModelGO = PetManager::loadMonsterPrefabOnUI(bookData->monster_id, monsterModelHolder, {25, 25, 25}, 150);
    modelSlider->Take(monsterModelGO);
    if (!monsterModelGO) return;
    FitStage(*monsterModelGO);
    CustomUtils::ChangeOutlineThickness(monsterModelGO, 0.3f);
}

// Display.

static std::string BonusOf(const MonsterBookData& row, int count) {
    return Constants::GetOptionValueText(row.StatOption(), row.Bonus(count));
}

static std::string BonusLine(const MonsterBookData& row, int count) {
    return FilledText(BonusText, {{"{option_name}", row.m_strOptionName()}, {"{value}", BonusOf(row, count)}});
}

void MonsterBook_DetailUI::SetDisplay() {
    const MonsterBookData& row = *bookData;
    const int count = MonsterBookCount(row);
    MonsterNameTMesh->SetText(MonsterDataManager::Instance()->GetMobData(row.monster_id)->name);
    RegistCountTMesh->SetText(FilledText(CountText, {{"{count}", count}, {"{max_count}", row.sucess_max}}));
    const ItemGameData* card = ItemDataManager::Instance()->GetItemData(row.need_item_id);
    NeedItemNameTMesh->SetText(card ? card->m_strName : "");
    m_textMapName->SetText(CommonUtil::MapNameOf(row.map_index));

    const bool isComplete = count >= row.sucess_max;
    maxGO->SetActive(isComplete);
    arrowGo->SetActive(!isComplete);
    AfterTMesh->Object().SetActive(!isComplete);
    BeforeTMesh->SetText(isComplete  ? row.m_strOptionName() + " " + BonusOf(row, count)
                         : count < 1 ? cText::GetText(NoBonusText)
                                     : BonusLine(row, count));
    if (!isComplete) AfterTMesh->SetText(BonusLine(row, count + 1));

    ownDiaTMesh->SetText(Format("{0:n0}", AccountDataManager::Instance()->Dia()));
    ownCardTMesh->SetText(Format("{0:n0}", OwnData().CharItemInfo.GetUserItemCount(row.need_item_id)));
    forceRegistPriceTMesh->SetText(Format("{0:n0}", row.Dia(count)));
    textRegistNormalPrice->SetText(Format("{0:n0}", row.Cards(count)));
}

void MonsterBook_DetailUI::Refresh() {
    SetDisplay();
    Object().GetInParents<MonsterBookUI>()->RefreshSlots();
}

void MonsterBook_DetailUI::ShowGuide() {
    StatShowable stats;
    for (const StatType* stat :
         {StatType::Attack, StatType::MaxAttack, StatType::SkillAttack, StatType::Defense, StatType::MagicDefense,
          StatType::CriticalPoint, StatType::CriticalDamage, StatType::Accuracy, StatType::HP, StatType::Strength,
          StatType::Inteligence, StatType::Agility, StatType::Luck})
        stats.AddStatData(stat);
    OrvaneUIManager::OpenUIControl(std::make_shared<StatDescPopupData>(stats));
}

// Registering.

static void PlayRefusal() { SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_BUTTON_CLICK_BACK); }

static void Refuse(const std::string& why) {
    OrvaneUIManager::YesPopup(why);
    PlayRefusal();
}

void MonsterBook_DetailUI::RegisterWithDia() {
    const int count = MonsterBookCount(*bookData), price = bookData->Dia(count);
    if (!HasEnough(PayType::DIA, price)) return PlayRefusal();
    if (count >= bookData->sucess_max) return Refuse(cText::GetText(CompleteText));
    AskWithPrice(DiaQuestion, price, PayType::DIA,
                 Bound(this, [this, price] { SendRegistMonsterBookReq(price, {}, 0); }));
}

void MonsterBook_DetailUI::RegisterWithCards() {
    const int count = MonsterBookCount(*bookData), cards = bookData->Cards(count), card = bookData->need_item_id;
    const CharacterItemInfo& bag = OwnData().CharItemInfo;
    if (const int held = bag.GetUserItemCount(card); held < cards)
        return Refuse(FilledText(FewCardsText, {{"{item_count}", held}}));
    if (count >= bookData->sucess_max) return Refuse(cText::GetText(CompleteText));
    const auto onYes = [this, card, cards, count] {
        std::vector<int64_t> stacks;
        for (const auto& stack : OwnData().CharItemInfo.GetUserItem(card, cards)) stacks.push_back(stack->m_nNo);
        if (!stacks.empty()) SendRegistMonsterBookReq(0, std::move(stacks), count);
    };
    AskWithPrice(FilledText(CardQuestion, {{"{percent}", TextOf(static_cast<float>(bookData->Chance(count)) / 10)}}),
                 cards, PayType::MONSTER_CARD, Bound(this, onYes));
}

/// Updates the account after an attempt: the price, and the result.
static void TakeAttempt(const RecordReader& reply, bool withCards) {
    const auto& rows = MonsterBookDataManager::Instance()->MonsterBookDataList();
    const auto row = std::ranges::find(rows, reply.Get<int>("4"), &MonsterBookData::book_id);
    if (!reply.Has("4") || row == std::ranges::end(rows)) return;
    const auto book = SaveDataManager::Instance();
    UserCharacterData& own = OwnData();
    const int countBefore = MonsterBookCount(*row);
    if (reply.Get<bool>("1")) (*book->monsterBookDic)[(*row).book_id]++;
    DeductPrice(PayType::DIA, reply.Get<int>("ud"));
    if (reply.Has("u")) {
        reply("u", own.monsterBookUpdateKey);
        book->SaveMonsterPookData(own.CID);
    }
    if (withCards)
        own.CharItemInfo.RemoveUserItemData((*row).need_item_id, static_cast<int16_t>((*row).Cards(countBefore)));
    CharacterManager::Instance()->UpdateMonsterBookStat();
    if (const auto member = PartyManager::Instance()->FindPartyMember(own.CID)) member->ChangeMaxHp(own.MaxHP());
}

void MonsterBook_DetailUI::SendRegistMonsterBookReq(int price, std::vector<int64_t> cards, int count) {
    const bool withCards = !cards.empty();
    const auto payload = Keys({{"1", bookData->book_id}});
    if (withCards) payload->PutLongArray("2", std::move(cards));
    payload->PutInt("3", count);
    payload->PutInt("4", price);
    const auto onAnswer = [this](const RequestGuard::Answer& answer) {
        if (!answer) return answer.outcome == RequestGuard::Outcome::NotSent ? void() : Reload();
        if (!answer.reply->ContainsKey("4")) return; // the reply has no result
        const bool success = RecordReader("a registration", *answer.reply).Get<bool>("1");
        constexpr float seconds = 2;
        OrvaneUIManager::OpenUIControl(UIControlType::COMMON_POPUP_INFOR_DOUBLELINE_POPUP,
                                       std::make_shared<CommonPopup_Infor_DoubleLine>(
                                           cText::GetText(success ? SuccessTitle : FailureTitle),
                                           cText::GetText(success ? SuccessText : FailureText), seconds));
        if (success) SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_CONGRATULATION);
        Refresh();
    };
    guard.Ask(Protocol::REQUEST_GET_MONSTER_BOOK, payload,
              [withCards](const Record& reply) { TakeAttempt({"a registration", *reply}, withCards); }, onAnswer);
}

void MonsterBook_DetailUI::Reload() {
    const auto book = SaveDataManager::Instance();
    const int cid = OwnData().CID;
    book->OnLoadMonsterData.RemoveOwner(this);
    book->OnLoadMonsterData.Add(this, [this](int) {
        SaveDataManager::Instance()->OnLoadMonsterData.RemoveOwner(this);
        Refresh();
        OrvaneUIManager::YesPopup(ReloadedText);
    });
    Preferences::SetInt(cResource::MonsterBookUpdateKey + std::to_string(cid), -1);
    book->LoadMonsterBookData(cid);
}
