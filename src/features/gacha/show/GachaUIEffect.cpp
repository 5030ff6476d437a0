#include "features/gacha/show/GachaUIEffect.h"

#include "engine/Clock.h"
#include "features/gacha/show/GachaResultCards.h"
#include "features/tutorial/TutorialManager.h"
#include "game/Window.h"
#include "game/presentation/BattleDisplay.h"
#include "game/presentation/EffectManager.h"
#include "game/presentation/SoundManager.h"
#include "game/presentation/effects/components/OrvaneUIEffect.h"
#include "game/user/items/UserItemData.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"

COMPONENT(GachaUIEffect);

using enum E_SOUND_PLAY_CONDITION;
static constexpr int TouchText = 260120;

static void Sound(E_SOUND_PLAY_CONDITION condition) { SoundManager::Instance()->PlayUISE(condition); }
static void Run(GachaUIEffect* owner, Routine routine) { CoroutineManager::Instance()->AddCoroutine(owner, std::move(routine)); }

void GachaUIEffect::NameFields(Fields& f) {
    OrvaneUIControl::NameFields(f);
    f("PlayScene", PlayScene);
    f("ResultScene", ResultScene);
    f("TouchArea", TouchArea);
    f("ResultArea", ResultArea);
    f("Capsuls", Capsuls);
    f("Cards", Cards);
    f("LeverTrans", LeverTrans);
    f("LeverArrow", LeverArrow);
    f("LeverTouchTMesh", LeverTouchTMesh);
    f("TouchCapsul", TouchCapsul);
    f("TouchSprite", TouchSprite);
    f("spriteBackGround", spriteBackGround);
    f("BlackScreen", BlackScreen);
    f("LeverTouchArea", LeverTouchArea);
    f("TouchButton", TouchButton);
    f("SkipButton", SkipButton);
    f("TouchTMesh", TouchTMesh);
    f("CountTMesh", CountTMesh);
    f("GachaResult", GachaResult);
    f("TemplateInterval", TemplateInterval);
    f("LeverArrowAlphaDuration", LeverArrowAlphaDuration);
    f("LeverRotValue", LeverRotValue);
    f("LeverRotDuration", LeverRotDuration);
    f("CapsulInterval", CapsulInterval);
    f("FadeInDuration", FadeInDuration);
    f("TouchSpriteAlphaDuration", TouchSpriteAlphaDuration);
    f("DelayCapsulStrength", DelayCapsulStrength);
    f("DelayCapuslDuration", DelayCapuslDuration);
    f("CapsulShakeStrength", CapsulShakeStrength);
    f("CapsulShakeDuration", CapsulShakeDuration);
    f("RepeatDelay", RepeatDelay);
    f("LeverRotAnimCurve", LeverRotAnimCurve);
    f("DelayCapsulAnimeCurve", DelayCapsulAnimeCurve);
    f("CapsulShakeAnimeCurve", CapsulShakeAnimeCurve);
}

// What it shows.

int GachaUIEffect::Entry::Grade() const {
    if (pet) return pet->m_nGrade;
    if (item) return item->m_nItemGrade;
    const FurniData* furniture = gift && gift->Kind() == E_GIFT_TYPE::FURNI_ITEM
                                     ? OrvaneDataManager::housingDataManager->GetFurniDataByID(gift->gift) : nullptr;
    return furniture ? furniture->furni_grade : 0;
}

bool GachaUIEffect::IsHighGrade(const Entry& entry) const {
    constexpr int highItemGrade = 5, highGrade = 4;
    return entry.Grade() >= (g_type == eGachaType::Item ? highItemGrade : highGrade);
}

void GachaUIEffect::Init_Pet(const std::vector<int>& petIDs, int additionalPetID, Action afterWork) {
    OnAfterWork = std::move(afterWork);
    g_type = eGachaType::Pet;
    std::vector<int> ids = petIDs;
    if (additionalPetID > 0) ids.push_back(additionalPetID);
    for (const int id : ids)
        if (const PetGameData* pet = PetDataManager::Instance()->GetPetDataByID(id)) entries.push_back({.pet = pet});
    SetPlayScene();
}

void GachaUIEffect::Init_Item(const std::vector<int>& itemIDs, int additionalItemID, Action afterWork) {
    OnAfterWork = std::move(afterWork);
    g_type = eGachaType::Item;
    std::vector<int> ids = itemIDs;
    if (additionalItemID > 0) ids.push_back(additionalItemID);
    for (const int id : ids)
        if (const ItemGameData* item = OrvaneDataManager::itemDataManager->GetItemData(id)) entries.push_back({.item = item});
    SetPlayScene();
}

/// One that was mailed brings only its id.
std::optional<GiftData> GachaUIEffect::Found(const GSObject& row) {
    using enum E_GIFT_TYPE;
    const RecordReader read("goods", row);
    const auto kind = E_GIFT_TYPE{read.Get<uint8_t>("1")};
    const bool isMailed = read.Has("m");
    switch (kind) {
    case ITEM: {
        if (isMailed) return GiftData(kind, read.Get<int>("5"), 1);
        const UserItemData gained(read.Get<Record>("5"));
        const auto owned = OwnData().CharItemInfo.GetUserItemByTempKey(gained.m_nNo);
        return GiftData(kind, gained.m_nItemId(), owned ? owned->Increase : 1);
    }
    case PET: return GiftData(kind, read.Get<int>("2"), 1);
    case FURNI_ITEM:
        return GiftData(kind, isMailed ? read.Get<int>("8") : read.Get<Record>("8")->GetShort("3"), 1);
    case HP_POTION: return GiftData(kind, 0, read.Get<int16_t>("5"));
    case DIA:
    case BLUE_DIA:
    case MILEAGE:
    case GOLD:
    case BUDDY_POINT: return GiftData(kind, 0, read.Get<int>("6"));
    default: return {};
    }
}

void GachaUIEffect::Init_Treasure(int exp, int gold, const std::shared_ptr<GSArray>& data, int icon, eGachaType type,
                                  Action afterWork, bool forceSkip) {
    OnAfterWork = std::move(afterWork);
    customIcon = icon;
    g_type = type;
    std::vector<GiftData> gifts;
    if (data && exp > 0) gifts.push_back({E_GIFT_TYPE::EXP, 0, exp});
    if (data && gold > 0) gifts.push_back({E_GIFT_TYPE::GOLD, 0, gold});
    if (data)
        for (const GSDataWrapper& row : *data)
            if (const auto gift = Found(*row.GetGSObject())) gifts.push_back(*gift);
    for (const GiftData& gift : gifts) {
        Entry& entry = entries.emplace_back(Entry{.gift = gift});
        if (gift.Kind() == E_GIFT_TYPE::PET) entry.pet = PetDataManager::Instance()->GetPetDataByID(gift.gift);
        if (gift.Kind() == E_GIFT_TYPE::ITEM) entry.item = OrvaneDataManager::itemDataManager->GetItemData(gift.gift);
    }
    if (entries.empty()) return Close();
    SetResultScene();
    if (type == eGachaType::PackageBox || forceSkip) OnSkipButton();
}

void GachaUIEffect::Close() {
    StopAnimations();
    onTouch = nullptr;
    for (const auto& card : std::exchange(gachaResultList, {}))
        if (card) card->Release();
    const Action afterWork = std::exchange(OnAfterWork, {});
    OrvaneUIControl::Close();
    if (afterWork) afterWork();
}

bool GachaUIEffect::OnClickBackBtn() {
    if (PlayScene->ActiveSelf()) return false;
    if (isTouchButton == eTouchButtonType::Skip) Close();
    else if (isTouchButton == eTouchButtonType::None) OnSkipButton();
    return false;
}

void GachaUIEffect::StopAnimations() { CoroutineManager::Instance()->RemoveAllCoroutines(this); }

/// In and out, over and over.
Routine GachaUIEffect::Blink(std::vector<Ref<Kit2dSprite>> sprites, float duration) {
    for (float time = 0;; time += Clock::DeltaTime()) {
        const float tick = std::abs(1 - std::fmod(time / duration, 2.f));
        for (const auto& sprite : sprites) sprite->SetAlpha(tick);
        co_yield nullptr;
    }
}

// The machine.

void GachaUIEffect::SetPlayScene() {
    if (entries.empty()) return Close();
    PlayScene->SetActive(true);
    for (const auto& other : {ResultScene, TouchArea, ResultArea}) other->SetActive(false);
    for (const auto& capsule : Capsuls->GetAllInChildren<OrvaneUIEffect>(true)) capsule->Object().SetActive(false);
    LeverTouchArea->OnDown.Add(this, &GachaUIEffect::OnDownLever);
    Run(this, Blink({LeverArrow, LeverTouchTMesh}, LeverArrowAlphaDuration));
}

void GachaUIEffect::OnDownLever() { Run(this, OnHold()); }

Routine GachaUIEffect::OnHold() {
    constexpr float pull = 20; // pixels of the screen, to the right
    const float from = LeverTouchArea->Touch().position.x;
    while (LeverTouchArea->IsPressed()) {
        co_yield CoroutineManager::Wait(0.05f);
        if (LeverTouchArea->Touch().position.x - from < pull) continue;
        RotateLever();
        co_return;
    }
}

void GachaUIEffect::RotateLever() {
    LeverTouchArea->OnDown.Remove(this, &GachaUIEffect::OnDownLever);
    StopAnimations();
    LeverArrow->Object().SetActive(false);
    LeverTouchTMesh->Object().SetActive(false);
    Run(this, LeverRotAnim());
}

/// Out and back again; the capsules come at the turn.
Routine GachaUIEffect::LeverRotAnim() {
    Sound(UI_LEVER_ROTATE);
    const auto turn = [this](float time) {
        LeverTrans->SetLocalRotation(Quaternion::Euler(0, 0, -LeverRotAnimCurve.Evaluate(time / LeverRotDuration) * LeverRotValue));
    };
    for (float time = 0; time <= LeverRotDuration; time += Clock::DeltaTime()) {
        turn(time);
        co_yield nullptr;
    }
    Run(this, CapsulAnim());
    for (float time = LeverRotDuration; time > 0; time -= Clock::DeltaTime()) {
        turn(time);
        co_yield nullptr;
    }
    LeverTrans->SetLocalRotation({});
}

Routine GachaUIEffect::CapsulAnim() {
    Sound(UI_CAPSULE_ROTATE);
    const auto capsules = Capsuls->GetAllInChildren<OrvaneUIEffect>(true);
    for (size_t i = 0; i < std::min(entries.size(), capsules.size()); i++) {
        capsules[i]->Object().SetActive(true);
        capsules[i]->Object().GetInChildren<Kit2dSprite>(true)->SetSprite(SpriteOf(entries[i]));
        capsules[i]->SetCurveAnimation();
        co_yield CoroutineManager::Wait(CapsulInterval);
    }
    const float pets = g_type == eGachaType::Pet ? static_cast<float>(entries.size()) : 0;
    co_yield CoroutineManager::Wait(std::max(capsules.front()->curAnimActiveTime - (pets - 1) * CapsulInterval, 0.f));
    BattleDisplay::Instance()->bd_FadeEffect.Play(BattleDisplay::eOrvaneCameraType::UI,
                                                  BattleDisplay::AnimCurveType::LINEAR, FadeInDuration,
                                                  Bound(this, [this] { SetResultScene(); }));
}

// The capsules.

std::string GachaUIEffect::SpriteOf(const Entry& entry) const {
    if (g_type == eGachaType::RandomBox && customIcon != -1) return std::to_string(customIcon);
    if (IsBox()) return "ItemBox_1";
    if (entry.item && entry.item->m_bIsSoul) return "ball_3";
    return IsHighGrade(entry) ? "ball_2" : "ball_1";
}

void GachaUIEffect::SetLeftCount(int count) {
    CountTMesh->Object().SetActive(count > 1);
    CountTMesh->SetText(std::to_string(count));
}

void GachaUIEffect::SetResultScene() {
    PlayScene->SetActive(false);
    ResultScene->SetActive(true);
    TouchArea->SetActive(true);
    ResultArea->SetActive(false);
    const bool hasBackground = g_type != eGachaType::RandomBox;
    spriteBackGround->Object().SetActive(hasBackground);
    SkipButton->Object().SetActive(hasBackground);
    SkipButton->OnClick.Add(this, &GachaUIEffect::OnSkipButton);
    TouchButton->OnClick.Add(this, [this] {
        if (const Action now = std::exchange(onTouch, {})) now();
    });
    onTouch = [this] { OnTouchCapsul(); };

    OriginCapsulPosition = TouchCapsul->Object().Position();
    TouchCapsul->SetSprite(SpriteOf(entries.front()));
    TouchTMesh->SetText(cText::GetText(TouchText));
    SetLeftCount(IsBox() ? static_cast<int>(entries.size()) : 0);
    Run(this, Blink({TouchSprite}, TouchSpriteAlphaDuration));
    Run(this, DelayCapsulAnim());
    Effect("UI_FX_Gacha_Capsul", &TouchCapsul->Object())->SetActive(true);
}

/// The waiting capsule rocks.
Routine GachaUIEffect::DelayCapsulAnim() {
    Sound(IsBox() ? UI_BOX_SHAKE : UI_CAPSULE_SHAKE);
    for (float time = 0;; time += Clock::DeltaTime()) {
        const float phase = std::fmod(time / TouchSpriteAlphaDuration, 2.f), tick = std::abs(1 - phase);
        const float angle = DelayCapsulStrength * DelayCapsulAnimeCurve.Evaluate(std::min(tick / DelayCapuslDuration, 1.f));
        TouchCapsul->Object().SetLocalRotation(Quaternion::Euler(0, 0, phase < 1 ? angle : -angle));
        co_yield nullptr;
    }
}

void GachaUIEffect::OnTouchCapsul() {
    Sound(UI_WEAK_BOMB);
    StopAnimations();
    TouchSprite->Object().SetActive(false);
    TouchTMesh->Object().SetActive(false);
    TouchCapsul->Object().SetLocalRotation({});
    Effect("UI_FX_Gacha_Capsul", &TouchCapsul->Object())->SetActive(false);
    isTouchButton = eTouchButtonType::Capsul;
    BattleDisplay::Instance()->bd_ShakeObj.Play(&TouchCapsul->Object(), CapsulShakeStrength, CapsulShakeAnimeCurve,
                                                CapsulShakeDuration, Bound(this, [this] { ResultScreen(); }));
    SetCapsulOpenEffect(true);
    Run(this, TouchCapsulFadeInAnim());
}

Routine GachaUIEffect::TouchCapsulFadeInAnim() {
    for (float time = 0; time <= CapsulShakeDuration; time += Clock::DeltaTime()) {
        BlackScreen->SetColor({0, 0, 0, std::min(time / CapsulShakeDuration, 1.f)});
        co_yield nullptr;
    }
    BlackScreen->SetColor({1, 1, 1, 1});
    SetLeftCount(0);
}

void GachaUIEffect::ResultScreen() {
    if (isTouchButton == eTouchButtonType::Skip || isDestroyed()) return;
    TouchArea->SetActive(false);
    ResultArea->SetActive(true);
    GetGachaResult(id_cnt, true);
    IsResultAnimRepeat();
}

/// What the next touch does. A random box has no summary, and lets nobody close it by a touch too many.
void GachaUIEffect::IsResultAnimRepeat() {
    const bool isSummary = isTouchButton == eTouchButtonType::Skip;
    if (!isSummary && id_cnt + 1 < entries.size()) onTouch = [this] { OnTouchCapsulRepeat(); };
    else if (!isSummary && g_type != eGachaType::RandomBox) onTouch = [this] { LastResultScreen(); };
    else if (g_type != eGachaType::RandomBox) onTouch = [this] { Close(); };
    else Run(this, CloseLater());
}

Routine GachaUIEffect::CloseLater() {
    co_yield CoroutineManager::Wait(RepeatDelay);
    onTouch = [this] { Close(); };
}

void GachaUIEffect::OnTouchCapsulRepeat() {
    SetCapsulOpenEffect(false);
    SetPrintGradeEffect(false, false, false);
    GetGachaResult(id_cnt, false)->SetActive(false);
    id_cnt++;
    TouchArea->SetActive(true);
    ResultArea->SetActive(false);
    SetLeftCount(IsBox() ? static_cast<int>(entries.size() - id_cnt) : 0);
    TouchCapsul->SetSprite(SpriteOf(entries[id_cnt]));
    TouchCapsul->Object().SetPosition(OriginCapsulPosition);
    OnTouchCapsul();
}

void GachaUIEffect::OnSkipButton() {
    if (isTouchButton == eTouchButtonType::Skip) return;
    SkipButton->OnClick.Remove(this, &GachaUIEffect::OnSkipButton);
    SkipButton->Object().SetActive(false);
    StopAnimations();
    TouchCapsul->Object().SetLocalRotation({});
    Effect("UI_FX_Gacha_Capsul", &TouchCapsul->Object())->SetActive(false);
    if (isTouchButton == eTouchButtonType::Capsul) BattleDisplay::Instance()->bd_ShakeObj.Reset();
    StopAnimations(); // the shake's end may have begun some
    SetCapsulOpenEffect(false);
    SetLeftCount(0);
    LastResultScreen();
    BlackScreen->SetColor({1, 1, 1, 1});
}

void GachaUIEffect::LastResultScreen() {
    isTouchButton = eTouchButtonType::Skip;
    SkipButton->Object().SetActive(false);
    TouchArea->SetActive(false);
    ResultArea->SetActive(true);
    if (entries.size() > 1) GetLastGachaResult();
    else GetGachaResult(0, true);
    IsResultAnimRepeat();
}

/// Five cards, and the others below; fewer than six in one row.
void GachaUIEffect::GetLastGachaResult() {
    const int count = static_cast<int>(entries.size()), upper = count < 6 ? count : 5;
    const float raised = count < 6 ? 0 : TemplateInterval.y;
    const auto shift = [this](int cards) { return cards % 2 ? 0 : std::trunc(TemplateInterval.x / 2); };
    const int firstColumn = count < 6 ? -(count - 1) / 2 : -2;
    SetPrintGradeEffect(false, false, false);
    for (int i = 0; i < count; i++) {
        const auto card = GetGachaResult(i, false);
        const bool isUpper = i < upper;
        const float column = static_cast<float>(isUpper ? firstColumn + i : i - 7);
        card->Object().SetLocalPosition({column * TemplateInterval.x - shift(isUpper ? upper : count - upper),
                                         isUpper ? raised : -raised, card->Object().LocalPosition().z});
        constexpr float smaller = 0.75f;
        card->Object().SetLocalScale({smaller, smaller, smaller});
        if (IsBox()) continue;
        const char* name = IsHighGrade(entries[i]) ? "UI_FX_Gacha_Pet_Grade6_R" : "UI_FX_Gacha_Pet_Grade3_R";
        EffectManager::Instance()->CreateUIEffect(name, &card->Object(), false);
    }
}

Ref<GachaResultTemplate> GachaUIEffect::GetGachaResult(size_t id, bool isPrintGradeEffect) {
    while (gachaResultList.size() <= id) {
        const Entry& entry = entries[gachaResultList.size()];
        const auto card = gachaResultList.emplace_back(Instantiate(GachaResult, Cards));
        card->Object().SetLocalPosition({});
        if (entry.gift) card->Init(*entry.gift);
        else if (entry.item) card->Init(entry.item, 1);
        else card->Init(entry.pet);
        card->SetActive(false);
    }
    if (isPrintGradeEffect) SetPrintGradeEffect(true, IsHighGrade(entries[id]), entries[id].item != nullptr);
    gachaResultList[id]->SetActive(true);
    return gachaResultList[id];
}

// Effects.

Ref<SceneObject> GachaUIEffect::Effect(const std::string& name, Ref<SceneObject> parent) {
    Ref<SceneObject>& effect = effects[name];
    if (!effect) effect = EffectManager::Instance()->CreateUIEffect(name, parent, false);
    return effect;
}

void GachaUIEffect::SetCapsulOpenEffect(bool isOn) {
    const bool isHighGrade = IsHighGrade(entries[id_cnt]);
    const auto high = Effect("UI_FX_Gacha_Pet_Grade6_Start", &BlackScreen->Object());
    const auto low = Effect("UI_FX_Gacha_Pet_Grade3_Start", &BlackScreen->Object());
    for (const auto& effect : {high, low}) effect->SetPosition(OriginCapsulPosition);
    high->SetActive(isOn && isHighGrade);
    low->SetActive(isOn && !isHighGrade);
}

void GachaUIEffect::SetPrintGradeEffect(bool isOn, bool isHighGrade, bool isItem) {
    constexpr Vector3 overAnItem{0, 7.1f, 0};
    for (const bool high : {false, true})
        for (const char* part : {"_I", "_S"}) {
            const std::string name = (high ? "UI_FX_Gacha_Pet_Grade6" : "UI_FX_Gacha_Pet_Grade3") + std::string(part);
            if (!isOn && !effects.contains(name)) continue;
            if (isOn && high != isHighGrade) continue;
            const auto effect = Effect(name, Cards);
            effect->SetActive(isOn);
            if (isOn && isItem) effect->SetLocalPosition(overAnItem);
        }
}
