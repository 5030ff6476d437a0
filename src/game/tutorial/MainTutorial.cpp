#include "game/Window.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/events/AchieveDataManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/quest/tracker/BattleFieldQuestUI.h"
#include "game/travel/MapEventManager.h"
#include "game/tutorial/FieldGuidance.h"
#include "game/tutorial/TutorialGameWorldUI.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/TutorialProgressBarUI.h"
#include "game/tutorial/TutorialScripts.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/Resubscribe.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/edition/Project.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Protocol.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"
#include "user/badges/InducingObject.h"
#include "user/items/UserItemData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"
#include "user/services/AppsFlyerPlugin.h"
#include "user/services/InAppTracker.h"
#include "user/services/TrackedEvents.h"

static constexpr float RestartDelay = 3;

MainTutorial::MainTutorial(TutorialManager& manager)
    : manager(manager), mainScript(MakeMainTutorialScript()), stepRequest(std::make_unique<RequestGuard>()),
      boxRequest(std::make_unique<RequestGuard>()) {}
MainTutorial::~MainTutorial() = default;

// The current step.

/// Returns how many steps come before `step`, in the order given by the quests.
static int PlaceOf(int step) {
    using enum eTutorialStep;
    const auto rows = QuestDataManager::Instance()->GetQuestDataList_ByQuestType({eQuestType::TUTORIAL});
    auto row = std::ranges::find(rows, 0, &QuestData::quest_title_count);
    for (int place = 0; row != rows.end() && place < MainTutorial::Finished; place++) {
        const int lesson = (*row)->quest_title_count;
        if (lesson == step) return place;
        const eTutorialStep taught{lesson};
        // these lessons have an extra step, in which the player goes back
        if (taught == ItemEnchant || taught == PetDraw || taught == PetEnchant)
            if (++place; lesson + 1 == step) return place;
        row = std::ranges::find(rows, (*row)->next_quest_id, &QuestData::quest_id);
    }
    return step;
}

void MainTutorial::SetTutorialStep(int value) {
    step = std::clamp(value, 0, Finished);
    hero->CashingQuest = nullptr;
    const auto contents = CustomConfig::ContentsActivationSetting();
    const auto widget = BattleFieldUI::Instance()->ObjectOf(HudWidget::TutorialProgress);
    const auto bar = widget ? widget->Get<TutorialProgressBarUI>() : nullptr;
    if (bar && contents && contents->UseTutorialProgressBar()) bar->ShowStep(PlaceOf(step), Finished);
    Kit2dUIManager::Instance()->SetUseMultiTouch(step == 0 || step == Finished);
}

bool MainTutorial::IsPlayingStepController() const { return mainScript->IsPlaying(); }

// Running the steps.

/// Starts the current step when the map is loaded, as the tutorial's messages and darkness would cover the loading
/// screen.
static Routine PlayOnceTheMapStands() {
    while (GameSettingsManager::Instance()->IsDuringMapProcess()) co_yield nullptr;
    const auto tutorial = Tutorial();
    if (tutorial->isPlayingMainTutorial() && !tutorial->IsPlayingStepController())
        tutorial->MainTutoStepController().Play(tutorial->etutorialStep());
}

void MainTutorial::InitInGameTutorial() {
    const Ref self(&manager);
    MapEventManager::Instance()->OnMapEventInitialized.Remove(&manager, &MainTutorial::InitInGameTutorial);
    GameSettingsManager::Instance()->OnStartGame.Remove(&manager, &MainTutorial::InitInGameTutorial);
    Resubscribe(NetworkManager::Instance()->OnRestartApp, self, &MainTutorial::OnResetAppTutoSetting);
    if (IsPlayingStepController()) return;

    OrvaneUIManager::Instance()->CloseAllUI();
    ReleaseTutorial();
    if (!isPlayingMainTutorial()) return;
    InitTutorialQuest(true);
    if (const auto tracker = BattleFieldUI::Instance()->questUI) tracker->InitQuestList();
    if (starting) CoroutineManager::Instance()->RemoveCoroutine(self, starting);
    starting = PlayOnceTheMapStands();
    CoroutineManager::Instance()->AddCoroutine(self, starting);
}

void MainTutorial::ReleaseTutorial() {
    const auto guidance = FieldGuidance::Instance();
    if (const auto overlay = manager.OpenTutorialUI()) {
        overlay->ActivateBattleFieldBlackScr(false);
        overlay->ActivateGameUIBlackScr(false);
        overlay->ActivateFieldBlackScr(false);
        overlay->ActivateInfoMsg(false);
        overlay->ActivateFloatingArrow(false);
        overlay->ClearHighlightUI();
    }
    guidance->ForgetArrival();
    UIInputManager::Instance()->vPad.ForceTouchEnd();
    guidance->ClearFrameUpdate();
    guidance->RemoveAllFieldHighlightByRenderQueue();
}

void MainTutorial::OnResetTuto() {
    if (starting) CoroutineManager::Instance()->RemoveCoroutine(&manager, std::exchange(starting, nullptr));
    mainScript->Stop();
    FieldGuidance::Instance()->ClearFrameUpdate();
    FieldGuidance::Instance()->ClearMonsterPosDic();
    if (const auto controls = UIInputManager::Instance(); !controls->isEnabled) controls->SetInput(true);
    hero->CashingQuest = nullptr;
}

void MainTutorial::OnResetAppTutoSetting() {
    OnResetTuto();
    manager.CloseTutorialUI();
}

/// Restarts a step that couldn't be saved. Otherwise the tutorial's mask would block the player forever.
static Routine StartOver(int failed) {
    co_yield CoroutineManager::Wait(RestartDelay);
    if (Tutorial()->isFieldSceneTutorial() && Tutorial()->tutorialStep() == failed) Tutorial()->InitInGameTutorial();
}

void MainTutorial::RequestTutorialStep(int finished, Action AfterWork, Action onFailed) {
    if (!stepRequest->IsOpen()) return;
    InAppTracker::TutorialComplete(etutorialStep());
    const auto store = [finished](const Record& reply) {
        const auto tutorial = Tutorial();
        const RecordReader read("tutorial step", *reply);
        tutorial->SetTutorialStep(read.Get<uint8_t>("1"));
        const Record drop = read.Or<Record>("2", {});
        if (!drop) return;
        using enum ProjectType;
        const bool byMail =
            Project::ContainProjectType(Tessary_KR, Tessary_KR_OneStore, Pollworth_TW, Pollworth_TW_WebShop);
        if (!byMail && eTutorialStep{finished} == eTutorialStep::Gathering) tutorial->hero->completeReward = drop;
        GetDropItem(*drop);
    };
    stepRequest->Ask(Protocol::REQUEST_TUTORIAL_STEP, Keys({{"1", static_cast<uint8_t>(finished)}}), store,
                     [this, AfterWork, onFailed](const RequestGuard::Answer& answer) {
                         if (answer) return AfterWork ? AfterWork() : void();
                         mainScript->Stop();
                         if (onFailed) onFailed();
                         CoroutineManager::Instance()->AddCoroutine(&manager, StartOver(step));
                     });
}

/// Adds a step's reward. The record only has the keys for one kind of reward, but can always include gold and
/// experience.
void MainTutorial::GetDropItem(const GSObject& drop) {
    const RecordReader read("gift of the tutorial", drop);
    UserCharacterData& own = OwnData();
    switch (E_GIFT_TYPE{read.Get<uint8_t>("1")}) {
    case E_GIFT_TYPE::ITEM:
        if (const Record record = read.Or<Record>("5", {})) {
            const auto item = std::make_shared<UserItemData>(record);
            own.CharItemInfo.GainItem(item); // also marks it as new
            if (item->IsEquipped()) own.CharItemInfo.EquipItem(item);
        }
        break;
    case E_GIFT_TYPE::PET: {
        if (!read.Has("2")) break;
        const int id = read.Get<int>("2");
        const auto tutorial = Tutorial();
        if (tutorial->etutorialStep() == eTutorialStep::AfterPetDraw) {
            tutorial->tutoPetID = id;
            AchieveDataManager::Instance()->IncreasePetGachaAchieveCount(1);
        }
        const auto pet = std::make_shared<UserPetData>(0, id, read.Get<int64_t>("3"), read.Get<uint8_t>("4"));
        pet->IsNew = true;
        AccountDataManager::Instance()->AccountPet().AddNewUserPetData(pet, true);
        break;
    }
    case E_GIFT_TYPE::HP_POTION:
        own.hp_potion = read.Get<int>("h1");
        own.hp_leftTime = static_cast<float>(read.Get<int>("4"));
        break;
    case E_GIFT_TYPE::PET_TICKET: InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::MAIL); break;
    default: break;
    }
    TakeGains(std::make_shared<GSObject>(drop), {.gold = "g", .exp = "e"});
}

void MainTutorial::Tracking() {
    const eTutorialStep now = etutorialStep();
    InAppTracker::Tutorial(now);
    const char* event = now == eTutorialStep::Control          ? "TutorialNpcTalk"
                        : now == eTutorialStep::TutorialFinish ? "TutorialComplete"
                                                               : nullptr;
    if (event) AppsFlyerPlugin::TutorialStart(event);
}

void MainTutorial::ShowNPCTalk(PrologStep talk, Action afterTalk) { mainScript->Play(talk, std::move(afterTalk)); }

void MainTutorial::StopAuto() { StopAutoPlay(); }
