#include "features/gacha/comet/ThirdGachaResultUI.h"

#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "engine/Tween.h"
#include "engine/particles/ParticleSystem.h"
#include "features/gacha/info/GachaBooks.h"
#include "features/gacha/show/GachaUIEffect.h"
#include "features/gacha/show/ShowSteps.h"
#include "features/items/use/CommonUtilRewards.h"
#include "features/shop/ShopCommands.h"
#include "game/Window.h"
#include "game/hud/NotificationUI.h"
#include "game/presentation/SoundManager.h"
#include "game/presentation/sound/AudioChannel.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/data/tables/sets/Tier.h"
#include "ground/ui/widgets/slots/CommonSlot.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(ThirdGachaResultUI);

using ShowSteps::Call, ShowSteps::Until;
using Step = std::shared_ptr<Process>;
using enum CometController::CometAnimation;

void ThirdGachaResultUI::NameFields(Fields& f) {
    OrvaneUIControl::NameFields(f);
    f("cometRoot", cometRoot);
    f("iris", iris);
    f("floor", floor);
    f("blackMask", blackMask);
    f("speaker", speaker);
    f("cometBurst", cometBurst);
    f("reveals", reveals);
    f("flashSprite", flashSprite);
    f("bg", bg);
    f("bgBottom", bgBottom);
    f("touchInducingObject", touchInducingObject);
    f("screenTouch", screenTouch);
    f("skipButton", skipButton);
    f("showAllButton", showAllButton);
    f("trail", trail);
    f("cometColors", cometColors);
    f("starParticles", starParticles);
    f("burstParticles", burstParticles);
    f("cometBurstParticles", cometBurstParticles);
    f("touchTemplate", touchTemplate);
    f("probability", probability);
    f("cometData", cometData);
    f("bgData", bgData);
    f("beltData", beltData);
    f("soundData", soundData);
    f("bgVolumeScale", bgVolumeScale);
}

void ThirdGachaResultUI::OnWake() {
    OrvaneUIControl::OnWake();
    for (const Ref<SceneObject>& hidden : {cometRoot, iris, floor, blackMask, touchTemplate}) hidden->SetActive(false);
    for (const auto& hidden : {screenTouch, showAllButton}) hidden->Object().SetActive(false);
    for (const auto* effects : {&starParticles, &burstParticles, &cometBurstParticles})
        for (const auto& effect : *effects) effect->SetActive(false);
    touchInducingObject->Object().SetActive(false);
    skipButton->OnClick.Add(this, &ThirdGachaResultUI::Skip);
    showAllButton->OnClick.Add(this, &ThirdGachaResultUI::RevealAll);
    LowerMusic(true);
}

void ThirdGachaResultUI::OnDestroy() {
    LowerMusic(false);
    OrvaneUIControl::OnDestroy();
}

void ThirdGachaResultUI::LowerMusic(bool on) {
    const auto sounds = SoundManager::Instance();
    if (!sounds) return;
    size_t i = 0;
    for (const auto kind : {SoundManager::Channel::BGM_Map, SoundManager::Channel::BGM_SPECIAL}) {
        const auto channel = sounds->GetAudioChannel(kind);
        if (!channel) continue;
        if (on) {
            volumes.push_back(channel->m_fVolume());
            channel->SetVolume(channel->m_fVolume() * bgVolumeScale);
        } else if (i < volumes.size()) channel->SetVolume(volumes[i++]);
    }
}

bool ThirdGachaResultUI::OnClickBackBtn() {
    constexpr int waitText = 264106;
    if (const auto notices = NotificationUI::OfField())
        notices->AddNotification({NotificationType::IMPORTANT, 0, 5, cText::GetText(waitText), {}, {}});
    return false;
}

void ThirdGachaResultUI::OnFrame() {
    const float dt = Clock::DeltaTime();
    if (cometColorController) cometColorController->Update(dt);
    if (bgController) bgController->Update(dt);
    if (beltController) beltController->Update(dt);
    if (trailController) trailController->Update(dt);
    if (audioController) audioController->Update(dt);
}

// ---- The prizes

/// What has no grade can't be shown, and is left out.
void ThirdGachaResultUI::AddItem(const Record& record) {
    const auto gift = record ? GachaUIEffect::Found(*record) : std::nullopt;
    if (!gift) return;
    const ::Tier* tier = ::Tier::N;
    if (gift->Kind() == E_GIFT_TYPE::ITEM) {
        const auto* item = OrvaneDataManager::itemDataManager->GetItemData(gift->gift);
        if (!item) return;
        tier = item->Tier;
        if (item->m_bIsSoul) *ShopCommands::GetReviewItem = true;
    } else if (gift->Kind() == E_GIFT_TYPE::PET) {
        const auto* pet = PetDataManager::Instance()->GetPetDataByID(gift->gift);
        if (!pet) return;
        tier = pet->Tier;
    }
    itemList.push_back({*gift, tier});
}

/// In even rows about the middle of the screen.
void ThirdGachaResultUI::PlaceItems() {
    constexpr float across = 16.5f, down = 19;
    const int count = static_cast<int>(itemList.size());
    const int most = std::max(static_cast<int>(Kit2dCamera::OfUI()->GetScreenRect(RectSize::NativeOnPortrait).width / across), 1);
    const int rows = (count + most - 1) / most, columns = (count + rows - 1) / rows;
    for (int i = 0; i < count; i++) {
        const int row = i / columns, inRow = std::min(columns, count - row * columns);
        itemList[i].place = {(static_cast<float>(i % columns) - static_cast<float>(inRow - 1) / 2) * across,
                             (static_cast<float>(rows - 1) / 2 - static_cast<float>(row)) * down, 0};
        itemList[i].star = Instantiate(starParticles.at(static_cast<size_t>(ColorOf(*itemList[i].Tier))), reveals);
        itemList[i].star->SetActive(false);
    }
}

// ---- The show

void ThirdGachaResultUI::ShowResult(const Prizes& prizes) {
    *ShopCommands::GetReviewItem = false;
    for (const Record& each : prizes.goods) AddItem(each);
    AddItem(prizes.additional);
    AddItem(prizes.bonus);
    if (itemList.empty()) return Close();
    PlaceItems();
    const ::Tier& best = *std::ranges::max(itemList, {}, [](const Item& item) { return item.Tier->Key; }).Tier;
    plan = GachaResultDirectingInfo::Make(best, probability, [] { return Random::Value(); });

    soundData.Init();
    audioController.emplace(soundData, speaker);
    cometColorController.emplace(cometData, cometRoot, cometRoot->Child(0), cometColors, cometBurst, *audioController);
    cometColorController->SetColor(plan.startStarColor);
    const Rect screen = Kit2dCamera::OfUI()->GetScreenRect(RectSize::NativeOnPortrait);
    beltController.emplace(beltData, screen.width, screen.height);
    bgController.emplace(bgData, bg, bgBottom);
    bgController->SetColor(0);
    trailController.emplace(trail);
    trailController->Stop();

    const auto call = [](std::function<void()> work) -> Step { return std::make_shared<Call>(std::move(work)); };
    const auto flash = [this](bool on) -> Step {
        constexpr float seconds = 0.3f;
        const auto step = std::make_shared<Until>([](float time) { return time >= seconds; });
        step->update = [this, on](float time) { flashSprite->SetAlpha(on ? time / seconds : 1 - time / seconds); };
        step->end = Bound(this, [this, on] { flashSprite->SetAlpha(on ? 1 : 0); });
        return step;
    };
    // What a controller has been told to do.
    const auto moving = [this](std::function<void()> begin) -> Step {
        const auto step = std::make_shared<Until>([this](float) { return !cometColorController->PlayingMovingAnim; });
        step->begin = std::move(begin);
        return step;
    };

    pe.AddProcess(std::make_shared<DelayProcess>(1.f));
    pe.AddProcess(flash(true));
    pe.AddParallelProcesses({flash(false), call([this] {
        cometRoot->SetActive(true);
        iris->SetActive(plan.showIris);
        if (plan.showIris) audioController->PlayAny(soundData.showIris);
    })});
    pe.AddProcess(WaitTouch([this] { cometColorController->Start(Floating); }));
    pe.AddProcess(moving([this] { cometColorController->StartReadyFlying(); }));
    pe.AddProcess(call([this] {
        trailController->Play();
        audioController->Play(soundData.startFlying);
    }));
    std::vector<StarColor> stops{plan.endStarColor};
    if (plan.doFake) stops.insert(stops.begin(), plan.fakeStarColor);
    for (const StarColor stop : stops) {
        const bool isFirst = stop == stops.front();
        pe.AddParallelProcesses({FlyingComet(stop), call([this, isFirst] {
            if (!isFirst) audioController->Play(soundData.startFlying);
            floor->SetActive(false);
            HideIris();
        })});
        const auto stopped = std::make_shared<Until>([this](float) {
            return !beltController->PlayingAnim && !trailController->PlayingAnim;
        });
        stopped->begin = [this] {
            beltController->StartChangeSpeed(-1);
            trailController->StartChangeEmission(false, 0.5f);
            audioController->Play(soundData.stopFlying);
        };
        pe.AddProcess(stopped);
        pe.AddProcess(moving([this] {
            cometColorController->Start(Falling);
            floor->SetActive(true);
        }));
        pe.AddProcess(WaitTouch());
        pe.AddProcess(moving([this] {
            cometColorController->Start(Charging);
            audioController->Play(soundData.boodleboodle);
        }));
    }
    pe.AddProcess(BurstComet());
    pe.AddProcess(call([this] { skipButton->Object().SetActive(false); }));
    pe.AddProcess(ShowItems());
    pe.AddProcess(WaitTouch());
    pe.AddProcess(CloseUI());
    pe.StartProcess(true);
}

void ThirdGachaResultUI::Skip() {
    audioController->Stop();
    pe.StopProcess();
    skipButton->Object().SetActive(false);
    flashSprite->SetAlpha(0);
    for (const auto& gone : {iris, floor, cometRoot}) gone->SetActive(false);
    cometColorController->Start(None);
    bgController->SetColor(static_cast<int>(plan.endStarColor) + 1);
    beltController->StopAtBeltObjIndex(static_cast<int>(plan.endStarColor));
    trailController->Stop();
    for (const Item& item : itemList) {
        item.star->SetActive(true);
        item.star->SetLocalPosition(item.place);
    }
    pe.AddProcess(ShowItems());
    pe.AddProcess(WaitTouch());
    pe.AddProcess(CloseUI());
    pe.StartProcess(true);
}

Step ThirdGachaResultUI::CloseUI() {
    return std::make_shared<Call>([this] { Close(); });
}

Step ThirdGachaResultUI::WaitTouch(std::function<void()> begin) {
    const auto step = std::make_shared<ShowSteps::Touch>(screenTouch);
    step->begin = [this, begin] {
        screenTouch->Object().SetActive(true);
        touchInducingObject->Object().SetActive(true);
        if (begin) begin();
    };
    step->update = [this](float time) { touchInducingObject->SetAlpha(ShowSteps::Pulse(time)); };
    step->end = Bound(this, [this] {
        screenTouch->Object().SetActive(false);
        touchInducingObject->Object().SetActive(false);
    });
    return step;
}

/// It slides away below as the flight begins.
void ThirdGachaResultUI::HideIris() {
    constexpr float below = -60, seconds = 0.8f;
    if (iris->ActiveSelf())
        Tweens::MoveBy(iris, {0, below}, seconds).OnComplete(Bound(this, [this] { iris->SetActive(false); }));
}

/// Through one colour after another.
Step ThirdGachaResultUI::FlyingComet(StarColor target) {
    const auto nextColor = [this] {
        const int sky = bgController->CurColorIndex + 1, color = sky - 1;
        bgController->StartChangeColor(sky);
        beltController->StartChangeSpeed(color);
        beltController->SetShowingBeltObjIndex(color);
        if (static_cast<int>(cometColorController->CurColor) < color) cometColorController->SetColor(StarColor{color});
    };
    const int targetSky = static_cast<int>(target) + 1;
    const auto step = std::make_shared<Until>([=, this](float) {
        if (cometColorController->PlayingMovingAnim || bgController->PlayingAnim || beltController->PlayingAnim ||
            trailController->PlayingAnim)
            return false;
        if (bgController->CurColorIndex >= targetSky) return true;
        nextColor();
        return false;
    });
    step->begin = [=, this] {
        if (bgController->CurColorIndex < targetSky) nextColor();
        cometColorController->Start(Flying);
        trailController->StartChangeEmission(true, 1);
        audioController->StartPlayWhileFlying();
    };
    step->end = Bound(this, [this] { audioController->StopPlayWhileFlying(); });
    return step;
}

// ---- The stars

/// One after another they fly off, bent to alternate sides.
Step ThirdGachaResultUI::BurstComet() {
    constexpr float arrivingTime = 0.55f, interval = 0.09f, shootAngle = 80, shootSpeedFactor = 0.7f;
    const auto bends = std::make_shared<std::vector<Vector3>>();
    const float all = arrivingTime + interval * static_cast<float>(itemList.size());
    const auto step = std::make_shared<Until>([all](float time) { return time >= all; });
    step->begin = [=, this] {
        cometRoot->Child(0)->SetActive(false);
        const bool isGreat = plan.endStarColor >= StarColor::Pink;
        cometBurstParticles.at(isGreat)->SetActive(true);
        audioController->Play(itemList.size() == 1 ? soundData.resultSingle : soundData.resultMulti);
        const Vector3 from = cometRoot->LocalPosition();
        float side = Random::Value() < 0.5f ? 1.f : -1.f;
        for (const Item& item : itemList) {
            const float angle = side * Random::Value() * shootAngle / 2;
            side = -side;
            bends->push_back(from + Quaternion::AngleAxis(angle, {0, 0, 1}) * (item.place - from) * shootSpeedFactor);
        }
    };
    step->update = [=, this](float time) {
        const Vector3 from = cometRoot->LocalPosition();
        for (size_t i = 0; i < itemList.size(); i++) {
            const float part = Clamp01((time - interval * static_cast<float>(i)) / arrivingTime);
            if (part <= 0) continue;
            itemList[i].star->SetActive(true);
            const Vector3 bend = (*bends)[i];
            itemList[i].star->SetLocalPosition(Lerp(Lerp(from, bend, part), Lerp(bend, itemList[i].place, part), part));
        }
    };
    step->end = Bound(this, [this] {
        for (const Item& item : itemList) {
            item.star->SetActive(true);
            item.star->SetLocalPosition(item.place);
        }
    });
    return step;
}

Step ThirdGachaResultUI::ShowItems() {
    const auto step = std::make_shared<Until>([this](float) { return showCount == itemList.size(); });
    step->begin = [this] {
        blackMask->SetActive(true);
        showAllButton->Object().SetActive(true);
        for (size_t i = 0; i < itemList.size(); i++) {
            Item& item = itemList[i];
            item.touch = Instantiate(touchTemplate, reveals);
            item.touch->SetLocalPosition(item.place + Vector3(0, 0, -2));
            item.touch->SetActive(true);
            item.touch->Get<Kit2dUIItem>()->OnClick.Add(this, [this, i] { Reveal(i); });
            const auto holder = SceneObject::Create("Prize", reveals);
            holder->SetLocalPosition(item.place);
            holder->SetLocalScale({1.5f, 1.5f, 1});
            item.slot = Instantiate(OrvaneUIManager::Instance()->CommonSlotTemplate(), holder);
            item.slot->Object().SetLocalPosition({});
            holder->SetLayerOfTree(reveals->layer);
            item.slot->Init(std::optional(item.gift), CommonUtil::GetGiftDataToName(item.gift),
                            CommonSlot::OnSlot([gift = item.gift](Ref<CommonSlot>) { GachaBooks::Open(gift); }));
            const auto burst = Instantiate(burstParticles.at(static_cast<size_t>(ColorOf(*item.Tier))), &item.slot->Object());
            burst->SetLocalPosition({});
            burst->SetActive(true);
            item.slot->Object().SetActive(false);
        }
    };
    return step;
}

void ThirdGachaResultUI::Uncover(const Item& item) {
    item.slot->Object().SetActive(true); // from now on it is what a touch meets
    item.touch->SetActive(false);
    item.star->SetActive(false);
}

void ThirdGachaResultUI::Reveal(size_t index) {
    Uncover(itemList.at(index));
    audioController->Play(soundData.revealSingle);
    if (++showCount == itemList.size()) showAllButton->Object().SetActive(false);
}

void ThirdGachaResultUI::RevealAll() {
    for (const Item& item : itemList) Uncover(item);
    showCount = itemList.size();
    showAllButton->Object().SetActive(false);
    audioController->Play(soundData.revealAll);
}
