#include "features/items/improve/CommonResultPopup.h"

#include "engine/BoxCollider.h"
#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/Numbers.h"
#include "engine/PerRun.h"
#include "engine/Rigidbody.h"
#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/items/bag/CommonOptionText.h"
#include "game/effects/EffectManager.h"
#include "ground/core/edition/Project.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/UIScreen.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/items/UserItemData.h"
#include "user/pets/CommonUtilPets.h"
#include "user/pets/UserPetData.h"
#include "user/slots/lists/SlotGrid.h"

static constexpr int GrindingText = 261049;
static constexpr int DurabilityText = 261048;
static constexpr int TicketUsedText = 263690;
static constexpr int TicketSavedItemText = 263691;
static constexpr int DestroyedText = 262069;
static constexpr int FedText = 106077; // shown instead of a level

COMPONENT(CommonResultPopup);

using enum E_COMMON_RESULT_TYPE;
using FloatType = CommonOptionText::eFloatType;

namespace {

constexpr const char *blue = "UI_FX_UpGrade_Result_Blue", *yellow = "UI_FX_UpGrade_Result_Yellow";
constexpr struct ResultLook {
    E_COMMON_RESULT_TYPE type;
    int success, failure;
    const char* glow;
} looks[] = {
    {Item_Enchant, 262761, 262762, blue},        {Item_Upgrade, 262765, 262766, yellow},
    {Item_Grinding, 262763, 262764, yellow},     {Item_Dyeing, 262767, 262768, nullptr},
    {Pet_LevelUp, 262769, 262770, blue},         {Pet_Enchant, 262761, 262762, blue},
    {Pet_Upgrade, 262771, 262772, yellow},       {Pet_SuperLevelUp, 262773, 262774, yellow},
    {Item_OptionChange, 263095, 263096, yellow}, {Item_Compose, 263088, 263088, yellow},
};

constexpr float D_SHAKE_TIME = 1;

std::string Tail(int before, int after) {
    const std::string tail = CommonUtil::GetEnchantCountTail(after);
    return before == after ? tail : GameObjectUtils::ColorForm(tail, HexColor::Green);
}

} // namespace

Game_Popup_CommonResult::Game_Popup_CommonResult(E_COMMON_RESULT_TYPE eResultType, CommonSlotData PrevData,
                                                 CommonSlotData NextData, bool bSuccess, bool isUseProtectTicket)
    : ScreenRequest(UIScreen::GAME_POPUP_COMMONRESULT), m_PrevData(PrevData), m_NextData(NextData),
      m_eResultType(eResultType), m_bSuccess(bSuccess), IsUseProtectTicket(isUseProtectTicket) {}

void CommonResultPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("m_spriteTitle", m_spriteTitle);
    f("m_textTitle", m_textTitle);
    f("m_Prev_Name", m_Prev_Name);
    f("descText", descText);
    f("m_trPrev_CommonSlotPos", m_trPrev_CommonSlotPos);
    f("m_OptionTextTemplate", m_OptionTextTemplate);
    f("m_effectHolder", m_effectHolder);
    f("m_fireworkHolder", m_fireworkHolder);
    f("m_Prev_ProgressBar", m_Prev_ProgressBar);
    f("BlockSlot", BlockSlot);
    f.Action("OK", &CommonResultPopup::OnClickOK);
}

void CommonResultPopup::SetScreen(const OpenRequest& data) {
    const auto& result = RequestAs<Request>(data);
    if (!slots.empty()) return;
    Repaint_Title(result);
    const auto type = result.m_eResultType;
    if (type == Item_Dyeing || type < Item_Enchant || type > Item_Compose)
        return m_Prev_Name->Object().Parent()->SetActive(false); // hides the background as well
    if (type >= Pet_LevelUp && type <= Pet_SuperLevelUp) PrintPetInfo(result);
    else if (type == Item_Grinding && result.m_NextData.m_Data_Item->m_bRemoved)
        ShowDestroyed(result.m_NextData.m_Data_Item);
    else PrintItemInfo(result);
}

void CommonResultPopup::Repaint_Title(const Request& result) {
    m_spriteTitle->SetSprite(result.m_bSuccess ? "c_tag_2" : "c_tag_1");
    const auto look = std::ranges::find(looks, result.m_eResultType, &ResultLook::type);
    if (look == std::end(looks)) return;
    const auto levelOf = [type = look->type](const CommonSlotData& shown) -> int {
        return type == Item_Enchant  ? shown.m_Data_Item->m_nEnchantCount
               : type == Pet_Enchant ? shown.m_Data_Pet->m_nSkillLevel()
                                     : shown.m_Data_Pet->m_nLevel();
    };
    const bool isOnlyFed = (look->type == Item_Enchant || look->type == Pet_Enchant || look->type == Pet_LevelUp) &&
                           levelOf(result.m_PrevData) == levelOf(result.m_NextData);
    m_textTitle->SetText(cText::GetText(!result.m_bSuccess ? look->failure : isOnlyFed ? FedText : look->success));
    if (!result.m_bSuccess || !look->glow) return;
    EffectManager::Instance()->CreateUIEffect(look->glow, m_effectHolder, false);
    EffectManager::Instance()->CreateUIEffect("UI_FX_UpGrade_Firework", m_fireworkHolder, false);
}

Ref<CommonSlot> CommonResultPopup::AddSlot(Ref<SceneObject> parent) {
    const auto slot = slots.emplace_back(TakeCommonSlot());
    slot->SetParent(parent);
    slot->Object().SetLocalPosition({});
    return slot;
}

Ref<CommonOptionText> CommonResultPopup::AddLine() {
    const auto line = Instantiate(m_OptionTextTemplate, m_OptionTextTemplate->Object().Parent());
    line->SetActive(true);
    return line;
}

void CommonResultPopup::PrintItemInfo(const Request& result) {
    const UserItemData &before = *result.m_PrevData.m_Data_Item, &after = *result.m_NextData.m_Data_Item;
    const auto type = result.m_eResultType;
    const auto slot = AddSlot(m_trPrev_CommonSlotPos);
    slot->Init(result.m_NextData.m_Data_Item);
    if (type == Item_Compose) slot->SetEnchant(Project::currentType() != ProjectType::Halden_Japan);
    m_Prev_Name->SetText(after.GetName() + Tail(before.m_nEnchantCount, after.m_nEnchantCount));
    m_Prev_ProgressBar->Object().SetActive(type != Item_Compose);
    m_Prev_ProgressBar->SetValue(after.m_nEnchantCount < UserItemData::MaxEnchantCount ? after.m_fExpPercent : 1);

    if (type == Item_Grinding) {
        AddLine()->Init(cText::GetText(GrindingText), before.m_nGrindingCount, after.m_nGrindingCount,
                        cText::GetText(ThingTexts::Times));
        AddLine()->Init(cText::GetText(DurabilityText), before.m_nGrindingDurability_Cur(),
                        after.m_nGrindingDurability_Cur(), "/" + std::to_string(after.m_nGrindingDurability_Max()));
        if (result.IsUseProtectTicket && (result.m_bSuccess || before.m_nGrindingCount > after.m_nGrindingCount)) {
            descText->SetText(cText::GetText(result.m_bSuccess ? TicketUsedText : TicketSavedItemText));
            descText->Object().SetActive(true);
        }
    }
    if (type != Item_OptionChange && type != Item_Compose)
        AddLine()->Init(after.m_strAbilityName(), before.m_nAverageDamageOrDefence(),
                        after.m_nAverageDamageOrDefence());
    for (size_t i = 0; i < after.m_BasicOptionDataList.size(); ++i) {
        const BasicOptionData &was = before.m_BasicOptionDataList[i], &now = after.m_BasicOptionDataList[i];
        if (!now.IsValidOption() || !now.IsOptionTimeValid()) continue;
        if (type == Item_Upgrade)
            AddLine()->Init(now.m_strOptionName(), was.m_nOptionValue(), now.m_nOptionValue(), FloatType::Normal);
        if (type == Item_Compose) AddLine()->Init(now.m_strOptionName(), now.GetValueString());
        if (type == Item_OptionChange) AddLine()->Init(was, now);
    }
}

void CommonResultPopup::PrintPetInfo(const Request& result) {
    const UserPetData &before = *result.m_PrevData.m_Data_Pet, &after = *result.m_NextData.m_Data_Pet;
    const auto type = result.m_eResultType;
    AddSlot(m_trPrev_CommonSlotPos)->Init(result.m_NextData.m_Data_Pet);
    m_Prev_Name->SetText(GameObjectUtils::ColorForm(Format("LV.{0} ", after.m_nLevel()), HexColor::Yellow) +
                         after.GetName() + Tail(before.m_nSkillLevel(), after.m_nSkillLevel()));
    m_Prev_ProgressBar->Object().SetActive(true);
    m_Prev_ProgressBar->SetValue(type == Pet_Enchant ? after.m_fSkillExpPercent() : after.m_fLevelExpPercent());
    if (type == Pet_SuperLevelUp) return AddLine()->Init("MAX LV", before.m_nMaxLevel(), after.m_nMaxLevel());
    if (type != Pet_Enchant)
        return AddLine()->Init(cText::GetText(ThingTexts::Attack), before.m_nTotalDamage(), after.m_nTotalDamage());

    std::string name;
    int was = 0, now = 0;
    CommonUtil::MakePetSKillInfoValue(after, name, now);
    CommonUtil::MakePetSKillInfoValue(before, name, was);
    if (!CommonUtil::IsPercentValueInPetSkillOption(before)) return AddLine()->Init(name, was, now);
    AddLine()->Init(name, was * 0.1f, now * 0.1f, FloatType::Pecent);
}

void CommonResultPopup::ShowDestroyed(CommonSlot::Item item) {
    item->m_bNew = false;
    AddSlot(m_trPrev_CommonSlotPos)->Init(item);
    m_Prev_Name->SetText(GameObjectUtils::ColorForm(cText::GetText(DestroyedText), HexColor::Red));
    StartRoutine(ShakeItemSlot(D_SHAKE_TIME, item));
}

Routine CommonResultPopup::ShakeItemSlot(float time, CommonSlot::Item item) {
    for (; time > 0; time -= Clock::DeltaTime()) {
        slots[0]->Object().SetLocalPosition({Random::Range(-0.5f, 0.5f), Random::Range(-0.5f, 0.5f), 0});
        co_yield nullptr;
    }
    m_trPrev_CommonSlotPos->SetActive(false);
    for (const auto& block : BlockSlot) {
        AddSlot(block->Object().Find("Piece"))->Init(item);
        block->Object().SetActive(true);
        const Vector3 centre = block->Object().Get<BoxCollider>()->center;
        block->AddForce(Vector2{centre.x, centre.y} * 350);
        block->AddTorque(-centre.x * 140);
    }
}

void CommonResultPopup::OnDestroy() {
    ReleaseSlots(slots);
    OrvaneUIPopup::OnDestroy();
}
