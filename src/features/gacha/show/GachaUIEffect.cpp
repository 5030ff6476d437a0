#include "features/gacha/show/GachaUIEffect.h"

#include "features/gacha/draws/Prizes.h"
#include "features/gacha/show/GachaResultCards.h"
#include "features/gacha/show/OpenedBox.h"
#include "features/gacha/show/ShowSteps.h"
#include "game/Window.h"
#include "game/director/BattleDisplay.h"
#include "game/effects/EffectManager.h"
#include "game/effects/components/OrvaneUIEffect.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/sound/SoundManager.h"

COMPONENT(GachaUIEffect);

static constexpr int TouchText = 260120;

static void Sound(E_SOUND_PLAY_CONDITION condition) { SoundManager::Instance()->PlayUISE(condition); }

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
    f("opened", opened);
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

void GachaUIEffect::OnWake() {
    OrvaneUIControl::OnWake();
    steps.performanceHint = ProcessExecuter::UseDeltaTime;
    SkipButton->OnClick.Add(this, &GachaUIEffect::OnSkipButton);
}

// Input.

int GachaUIEffect::Entry::Grade() const {
    if (pet) return pet->m_nGrade;
    if (item) return item->m_nItemGrade;
    const FurniData* furniture = gift && gift->Kind() == E_GIFT_TYPE::FURNI_ITEM
                                     ? HousingDataManager::Instance()->GetFurniDataByID(gift->gift) : nullptr;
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
        if (const ItemGameData* item = ItemDataManager::Instance()->GetItemData(id)) entries.push_back({.item = item});
    SetPlayScene();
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
            if (const auto gift = GiftIn(*row.GetGSObject())) gifts.push_back(*gift);
    for (const GiftData& gift : gifts) {
        Entry& entry = entries.emplace_back(Entry{.gift = gift});
        if (gift.Kind() == E_GIFT_TYPE::PET) entry.pet = PetDataManager::Instance()->GetPetDataByID(gift.gift);
        if (gift.Kind() == E_GIFT_TYPE::ITEM) entry.item = ItemDataManager::Instance()->GetItemData(gift.gift);
    }
    if (entries.empty()) return Close();
    SetResultScene();
    if (type == eGachaType::PackageBox || forceSkip) OnSkipButton();
}

void GachaUIEffect::Close() {
    steps.StopProcess();
    for (const auto& card : std::exchange(gachaResultList, {}))
        if (card) card->Release();
    const Action afterWork = std::exchange(OnAfterWork, {});
    OrvaneUIControl::Close();
    if (afterWork) afterWork();
}

bool GachaUIEffect::OnClickBackBtn() {
    if (PlayScene->ActiveSelf() && !entries.empty()) return false;
    if (isTouchButton == eTouchButtonType::Skip || entries.empty()) Close();
    else if (isTouchButton == eTouchButtonType::None) OnSkipButton();
    return false;
}

/// Fades out and in again, repeatedly.
static std::function<float(float time)> Blink(float seconds) {
    return [=](float time) { return std::abs(1 - std::fmod(time / seconds, 2.f)); };
}

// Machine.

void GachaUIEffect::SetPlayScene() {
    if (entries.empty()) return Close();
    PlayScene->SetActive(true);
    for (const auto& other : {ResultScene, TouchArea, ResultArea}) other->SetActive(false);
    for (const auto& capsule : Capsuls->GetAllInChildren<OrvaneUIEffect>(true)) capsule->Object().SetActive(false);

    const auto pull = std::make_shared<ShowSteps::Pull>(LeverTouchArea);
    pull->prompts = {LeverArrow, LeverTouchTMesh};
    pull->pulse = Blink(LeverArrowAlphaDuration);
    // The lever turns and comes back; the capsules drop when it starts to come back.
    const auto turn = ShowSteps::TurnLever(LeverTrans, 2 * LeverRotDuration, [this](float time) {
        return LeverRotValue * LeverRotAnimCurve.Evaluate(1 - std::abs(1 - time / LeverRotDuration));
    });
    const Processes drop{std::make_shared<DelayProcess>(LeverRotDuration), DropCapsules()};
    steps.AddProcess(pull);
    steps.AddParallelProcesses({turn, std::make_shared<SequenceProcess>(drop)});
    steps.AddProcess(std::make_shared<ShowSteps::Call>([this] {
        BattleDisplay::Instance()->bd_FadeEffect.Play(BattleDisplay::eOrvaneCameraType::UI,
                                                      BattleDisplay::AnimCurveType::LINEAR, FadeInDuration,
                                                      Bound(this, [this] { SetResultScene(); }));
    }));
    steps.StartProcess(true);
}

GachaUIEffect::Step GachaUIEffect::DropCapsules() {
    const auto capsules = Capsuls->GetAllInChildren<OrvaneUIEffect>(true);
    const size_t count = std::min(entries.size(), capsules.size());
    const float pets = g_type == eGachaType::Pet ? static_cast<float>(entries.size()) : 0;
    const float falling = std::max(capsules.front()->curAnimActiveTime - (pets - 1) * CapsulInterval, 0.f);
    const float all = static_cast<float>(count) * CapsulInterval + falling;
    const auto step = std::make_shared<ShowSteps::Until>([=](float time) { return time >= all; });
    step->begin = [] { Sound(E_SOUND_PLAY_CONDITION::UI_CAPSULE_ROTATE); };
    step->update = [=, this, next = size_t{0}](float time) mutable {
        for (; next < count && time >= static_cast<float>(next) * CapsulInterval; next++) {
            capsules[next]->Object().SetActive(true);
            capsules[next]->Object().GetInChildren<Kit2dSprite>(true)->SetSprite(SpriteOf(entries[next]));
            capsules[next]->SetCurveAnimation();
        }
    };
    return step;
}

// Capsules.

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
    const bool hasSummary = g_type != eGachaType::RandomBox;
    spriteBackGround->Object().SetActive(hasSummary);
    TouchTMesh->SetText(cText::GetText(TouchText));
    OriginCapsulPosition = TouchCapsul->Object().Position();
    PlaceCapsule(0);
    SetLeftCount(0); // appears together with the picture of the box

    const auto add = [this](auto step) { steps.AddProcess(std::move(step)); };
    add(ShowSteps::PicturesLoaded());
    add(WaitTouch());
    for (size_t i = 0; i < entries.size(); i++) {
        if (i > 0) add(std::make_shared<ShowSteps::Touch>(TouchButton));
        add(OpenCapsule(i));
        add(std::make_shared<ShowSteps::Call>([this, i] { ShowCard(i); }));
    }
    if (hasSummary) {
        add(std::make_shared<ShowSteps::Touch>(TouchButton));
        add(std::make_shared<ShowSteps::Call>([this] { LastResultScreen(); }));
    }
    AddClosing();
    steps.StartProcess(true);
}

void GachaUIEffect::PlaceCapsule(size_t id) {
    HideEffects();
    if (id > 0) GetGachaResult(id - 1)->SetActive(false);
    TouchArea->SetActive(true);
    ResultArea->SetActive(false);
    SetLeftCount(IsBox() ? static_cast<int>(entries.size() - id) : 0);
    TouchCapsul->SetSprite(SpriteOf(entries[id]));
    TouchCapsul->Object().SetPosition(OriginCapsulPosition);
}

/// The first capsule rocks until the player taps.
GachaUIEffect::Step GachaUIEffect::WaitTouch() {
    using enum E_SOUND_PLAY_CONDITION;
    const auto step = std::make_shared<ShowSteps::Touch>(TouchButton);
    step->prompts = {TouchSprite};
    step->pulse = Blink(TouchSpriteAlphaDuration);
    step->begin = [this] {
        PlaceCapsule(0);
        SkipButton->Object().SetActive(g_type != eGachaType::RandomBox);
        Sound(IsBox() ? UI_BOX_SHAKE : UI_CAPSULE_SHAKE);
        ShowEffect("UI_FX_Gacha_Capsul", &TouchCapsul->Object());
        TouchTMesh->Object().SetActive(true);
    };
    step->update = [this, blink = step->pulse](float time) {
        const float angle =
            DelayCapsulStrength * DelayCapsulAnimeCurve.Evaluate(std::min(blink(time) / DelayCapuslDuration, 1.f));
        const bool isGoingOut = std::fmod(time / TouchSpriteAlphaDuration, 2.f) < 1;
        TouchCapsul->Object().SetLocalRotation(Quaternion::Euler(0, 0, isGoingOut ? angle : -angle));
    };
    step->end = Bound(this, [this] {
        TouchTMesh->Object().SetActive(false);
        TouchCapsul->Object().SetLocalRotation({});
        HideEffects();
    });
    return step;
}

GachaUIEffect::Step GachaUIEffect::OpenCapsule(size_t id) {
    const auto step = std::make_shared<ShowSteps::Lasting>();
    step->begin = [=, this, weak = std::weak_ptr(step)] {
        PlaceCapsule(id);
        Sound(E_SOUND_PLAY_CONDITION::UI_WEAK_BOMB);
        isTouchButton = eTouchButtonType::Capsul;
        const char* burst = IsHighGrade(entries[id]) ? "UI_FX_Gacha_Pet_Grade6_Start" : "UI_FX_Gacha_Pet_Grade3_Start";
        ShowEffect(burst, &BlackScreen->Object())->SetPosition(OriginCapsulPosition);
        BattleDisplay::Instance()->bd_ShakeObj.Play(&TouchCapsul->Object(), CapsulShakeStrength, CapsulShakeAnimeCurve,
                                                    CapsulShakeDuration, [weak] {
                                                        if (const auto running = weak.lock()) running->End();
                                                    });
    };
    step->update = [this](float time) { BlackScreen->SetColor({0, 0, 0, std::min(time / CapsulShakeDuration, 1.f)}); };
    step->end = Bound(this, [this] {
        BlackScreen->SetColor({1, 1, 1, 1});
        SetLeftCount(0);
    });
    return step;
}

void GachaUIEffect::OnSkipButton() {
    if (isTouchButton == eTouchButtonType::Skip) return;
    steps.StopProcess();
    if (isTouchButton == eTouchButtonType::Capsul) BattleDisplay::Instance()->bd_ShakeObj.Reset();
    HideEffects();
    SetLeftCount(0);
    BlackScreen->SetColor({1, 1, 1, 1});
    isTouchButton = eTouchButtonType::Capsul; // until the summary is visible, the back key doesn't close it
    steps.AddProcess(ShowSteps::PicturesLoaded());
    steps.AddProcess(std::make_shared<ShowSteps::Call>([this] { LastResultScreen(); }));
    AddClosing();
    steps.StartProcess(true);
}

void GachaUIEffect::LastResultScreen() {
    isTouchButton = eTouchButtonType::Skip;
    SkipButton->Object().SetActive(false);
    HideEffects(); // a single prize shines once more
    if (entries.size() > 1) GetLastGachaResult();
    else ShowCard(0);
}

/// A random box has no summary, so a short delay keeps an extra tap from closing it by mistake.
void GachaUIEffect::AddClosing() {
    if (g_type == eGachaType::RandomBox) steps.AddProcess(std::make_shared<DelayProcess>(RepeatDelay));
    steps.AddProcess(std::make_shared<ShowSteps::Touch>(TouchButton));
    steps.AddProcess(std::make_shared<ShowSteps::Call>([this] { Close(); }));
}

// Cards.

Ref<GachaResultTemplate> GachaUIEffect::GetGachaResult(size_t id) {
    while (gachaResultList.size() <= id) {
        const Entry& entry = entries[gachaResultList.size()];
        const auto card = gachaResultList.emplace_back(Instantiate(GachaResult, Cards));
        card->Object().SetLocalPosition({});
        if (entry.gift) card->Init(*entry.gift);
        else if (entry.item) card->Init(entry.item, 1);
        else card->Init(entry.pet);
        card->SetActive(false);
    }
    return gachaResultList[id];
}

void GachaUIEffect::ShowCard(size_t id) {
    constexpr Vector3 overAnItem{0, 2.6f, 0};
    if (TouchArea->ActiveSelf()) opened->Show(*TouchCapsul);
    TouchArea->SetActive(false);
    ResultArea->SetActive(true);
    GetGachaResult(id)->SetActive(true);
    const Entry& entry = entries[id];
    const std::string light = IsHighGrade(entry) ? "UI_FX_Gacha_Pet_Grade6" : "UI_FX_Gacha_Pet_Grade3";
    for (const char* part : {"_I", "_S"}) {
        const auto effect = ShowEffect(light + part, Cards);
        if (entry.item) effect->SetLocalPosition(overAnItem);
    }
}

/// In landscape, up to five cards are in one row; from six cards on, the first five are above the others.
void GachaUIEffect::GetLastGachaResult() {
    const int count = static_cast<int>(entries.size()), upper = count < 6 ? count : 5;
    const float raised = count < 6 ? 0 : TemplateInterval.y;
    const auto shift = [this](int cards) { return cards % 2 ? 0 : std::trunc(TemplateInterval.x / 2); };
    const int firstColumn = count < 6 ? -(count - 1) / 2 : -2;
    // A single row can be larger. It leaves room for the opened box below it, and so do two lines in portrait.
    const bool isUpright = !ScreenWrapper::UseLandscapeView(), isSingleRow = count <= (isUpright ? 4 : 5);
    const float room = isUpright ? 72 : 104, width = static_cast<float>(count) * TemplateInterval.x;
    opened->Show(*TouchCapsul, isSingleRow ? std::min(room / width, 1.5f) : 1);
    opened->Object().SetActive(isSingleRow || (isUpright && count <= 8));
    TouchArea->SetActive(false);
    ResultArea->SetActive(true);
    std::vector<Ref<SceneObject>> cards;
    for (int i = 0; i < count; i++) {
        const auto card = GetGachaResult(i);
        card->SetActive(true);
        const bool isUpper = i < upper;
        const float column = static_cast<float>(isUpper ? firstColumn + i : i - 7);
        card->Object().SetLocalPosition({column * TemplateInterval.x - shift(isUpper ? upper : count - upper),
                                         isUpper ? raised : -raised, card->Object().LocalPosition().z});
        cards.push_back(&card->Object());
        constexpr float smaller = 0.75f;
        card->Object().SetLocalScale({smaller, smaller, smaller});
        if (IsBox()) continue;
        const char* name = IsHighGrade(entries[i]) ? "UI_FX_Gacha_Pet_Grade6_R" : "UI_FX_Gacha_Pet_Grade3_R";
        EffectManager::Instance()->CreateUIEffect(name, &card->Object(), false);
    }
    if (isUpright) PlaceOnUprightLines(cards, {TemplateInterval.x, TemplateInterval.y * 2});
}

// Effects.

Ref<SceneObject> GachaUIEffect::ShowEffect(const std::string& name, Ref<SceneObject> parent) {
    Ref<SceneObject>& effect = effects[name];
    if (!effect) effect = EffectManager::Instance()->CreateUIEffect(name, parent, false);
    effect->SetActive(true);
    return effect;
}

void GachaUIEffect::HideEffects() {
    for (const auto& [name, effect] : effects) effect->SetActive(false);
}
