#include "game/tutorial/FieldGuidance.h"

#include "engine/Clock.h"
#include "engine/Rects.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/models/ModelRenderer.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/CharacterUI.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/hud/BattleFieldUI.h"
#include "game/npc/NPCManager.h"
#include "game/travel/MapEventManager.h"
#include "game/tutorial/TutorialGameWorldUI.h"
#include "game/tutorial/TutorialManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/Resubscribe.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/data/tables/maps/cMap.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/character/OwnData.h"

// Frame updates and delayed events.

int FieldGuidance::AddFrameUpdate(Action update) {
    OnFrameUpdate.emplace_back(++lastNumber, std::move(update));
    return lastNumber;
}

void FieldGuidance::RemoveFrameUpdate(int number) {
    std::erase_if(OnFrameUpdate, [=](const auto& each) { return each.first == number; });
}

void FieldGuidance::ClearFrameUpdate() {
    OnFrameUpdate.clear();
    pushUpHint = 0;
    ClearDelayEvent();
}

void FieldGuidance::AddDelayEvent(float delayTime, Action delayEvent) {
    if (delayEventQueue.empty()) time = 0;
    delayEventQueue.push_back({delayTime, std::move(delayEvent)});
}

void FieldGuidance::OnFrame() {
    for (const auto& [number, update] : std::vector(OnFrameUpdate)) {
        const auto isKept = [number](const auto& each) { return each.first == number; };
        if (std::ranges::any_of(OnFrameUpdate, isKept)) update();
    }
    if (delayEventQueue.empty()) return;
    time += Clock::DeltaTime();
    if (time <= delayEventQueue.front().delay) return;
    const Action due = std::move(delayEventQueue.front().action);
    delayEventQueue.pop_front();
    time = 0;
    if (due) due();
}

// Walking.

void FieldGuidance::MoveToAreaByAuto(TutorialPosition destination, Action afterArrival) {
    const Vector3 place = cMap::MapToWorldCoord(destination.GetVec2(), 0);
    const int x = static_cast<int>(place.x / GameSettingsManager::tileWidth);
    const int y = static_cast<int>(-place.y / GameSettingsManager::tileHeight);
    if (afterArrival) {
        DestPostionX = x;
        DestPostionY = y;
    }
    StartWalk(x, y, std::move(afterArrival));
}

void FieldGuidance::MoveToAreaByAuto(int tileX, int tileY, Action afterArrival) {
    StartWalk(tileX, -tileY, std::move(afterArrival));
}

void FieldGuidance::StartWalk(int tileX, int tileY, Action afterArrival) {
    AfterArrival = std::move(afterArrival);
    const auto legs = OwnCharacter()->playerAI;
    legs->StartAutoMove(tileX, tileY);
    Resubscribe(legs->OnCompleteAutoMove, Ref(this), &FieldGuidance::AutoArrivalEvent);
}

void FieldGuidance::AutoArrivalEvent(eMAPEVENTType) {
    if (const auto me = OwnCharacter()) me->playerAI->OnCompleteAutoMove.Remove(this, &FieldGuidance::AutoArrivalEvent);
    if (const Action arrived = AfterArrival) arrived();
}

float FieldGuidance::GetMonsterSpawnPos(int monster_Key) const {
    const auto found = tutoMonsterPos.find(monster_Key);
    return found == tutoMonsterPos.end() ? 0 : found->second;
}

// Highlighting.

void FieldGuidance::HighlightObjByRenderQueue(bool isOn, Ref<SceneObject> obj) {
    Overlay()->ActivateFieldBlackScr(isOn);
    if (!obj) return;
    isOn ? Raise(obj) : PutBack(obj);
    HighlightHero(isOn);
}

void FieldGuidance::HighlightPlayer(bool isOn) {
    if (const auto overlay = Tutorial()->OpenTutorialUI()) overlay->ActivateFieldBlackScr(isOn);
    HighlightHero(isOn);
}

void FieldGuidance::HighlightHero(bool isOn) {
    const auto me = OwnCharacter();
    if (!me) return;
    for (const Ref<SceneObject> each : {me->CurrentModel(), Ref(&me->charUIManager->Object())})
        if (each) isOn ? Raise(each) : PutBack(each);
}

void FieldGuidance::Raise(Ref<SceneObject> object) {
    if (std::ranges::count(highlightList, object, &Highlight::object)) return;
    for (const auto& text : object->GetAllInChildren<CustomTextMesh>(true))
        if (text->IsDirty()) text->ForceRebuild(); // rebuilding it later would undo the change below
    Highlight raised{object, {}};
    const auto lift = [&](const std::shared_ptr<Material>& material) {
        if (!material) return;
        raised.undo.push_back([material, queue = material->RenderQueue()] { material->SetRenderQueue(queue); });
        material->SetRenderQueue(HighlightRenderQueue);
    };
    for (const auto& each : object->GetAllInChildren<MeshRenderer>(true)) lift(each->OwnMaterial());
    for (const auto& each : object->GetAllInChildren<ModelRenderer>(true))
        for (const auto& material : each->OwnMaterials()) lift(material);
    highlightList.push_back(std::move(raised));
}

void FieldGuidance::PutBack(Ref<SceneObject> object) {
    const auto raised = std::ranges::find(highlightList, object, &Highlight::object);
    if (raised == highlightList.end()) return;
    for (const auto& undo : raised->undo) undo();
    highlightList.erase(raised);
}

void FieldGuidance::RemoveAllFieldHighlightByRenderQueue() {
    if (const auto overlay = Tutorial()->OpenTutorialUI()) overlay->ActivateFieldBlackScr(false);
    for (const Highlight& each : std::exchange(highlightList, {}))
        for (const auto& undo : each.undo) undo();
}

bool FieldGuidance::HighlightNPC(bool isOn, int no) {
    if (!isOn) {
        if (const auto overlay = Tutorial()->OpenTutorialUI(); overlay && targetNPC)
            overlay->HighlightNPC(false, targetNPC);
        targetNPC = nullptr;
        return true;
    }
    targetNPC = NPCManager::Instance()->GetNpcControl(no);
    if (targetNPC) Overlay()->HighlightNPC(true, targetNPC);
    return bool(targetNPC);
}

void FieldGuidance::PreventVerticalInputExceptQuestNPC(int npcID) {
    const auto tutorial = Tutorial();
    RemoveFrameUpdate(std::exchange(pushUpHint, 0));
    if (npcID < 0) {
        if (const auto overlay = tutorial->OpenTutorialUI()) overlay->ShowUpLeverAnimation(false);
        return ReleaseHighlightVPad();
    }
    const MAPEVENT* event = MapEventManager::Instance()->GetCurrMapEvent(
        [=](const MAPEVENT& each) { return each.eEventType() == eMAPEVENTType::NPC && each.EventTypeID == npcID; });
    if (!event) return;
    const VPad& pad = UIInputManager::Instance()->vPad;
    tutorial->TutorialUI()->HighlightGameUI(true, pad.PadSceneObject());
    tutorial->TutorialUI()->HighlightGameUI(true, pad.PadTouchAreaSceneObject());
    mapEventRect = event->CollisionWorldRect;
    pushUpHint = AddFrameUpdate([this] { PreventVerticalInputExceptSpecialRegion(); });
}

void FieldGuidance::PreventVerticalInputExceptSpecialRegion() {
    const auto me = OwnCharacter();
    if (!me) return;
    const Vector2 size = SizeOf(me->playerHealth->HitArea());
    const auto autoPlay = BattleFieldUI::Instance()->autoButtonUI;
    const bool isThere = cMap::RectCollision(mapEventRect, RectAround(me->Object().Position().XY(), size));
    const bool isFree = !UIInputManager::Instance()->vPad.isFloating() && !(autoPlay && autoPlay->IsAutoMode());
    Overlay()->ShowUpLeverAnimation(isThere && isFree);
}

void FieldGuidance::ReleaseHighlightVPad() {
    VPad& pad = UIInputManager::Instance()->vPad;
    pad.ForceTouchEnd();
    const auto overlay = Tutorial()->OpenTutorialUI();
    if (!overlay) return;
    overlay->HighlightGameUI(false, pad.PadSceneObject());
    overlay->HighlightGameUI(false, pad.PadTouchAreaSceneObject());
}

void FieldGuidance::MoveVPadPosToShow(bool show, bool setPos) {
    const auto controls = UIInputManager::Instance();
    if (!controls) return;
    controls->input.SetActive(true);
    show ? controls->vPad.SetOriginalPosShow() : controls->vPad.SetOriginalPosHide();
    if (setPos) controls->vPad.ButtonRelease();
}
