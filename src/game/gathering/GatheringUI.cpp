#include "game/gathering/GatheringUI.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "game/character/player/CharacterUI.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/gathering/GatheringKind.h"
#include "game/gathering/GatheringResource.h"
#include "game/gauges/FieldPlayerUI.h"
#include "game/world/GameSettingsManager.h"
#include "game/world/PlacesOnMap.h"
#include "ground/data/tables/events/CollectDatas.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/character/OwnData.h"

COMPONENT(GatheringUI);

static constexpr double NoticeSeconds = 5;
static constexpr Vector3 AboveNames{0, 0.3f, -3.5f};

void GatheringUI::NameFields(Fields& f) {
    f("fieldGathering", fieldGathering);
    f("notificationCancel", notificationCancel);
    f("fieldText", fieldText);
    f("cancel", cancel);
    f("gatherNotification", gatherNotification);
    f("progressBar", progressBar);
}

void GatheringUI::OnStart() {
    const auto gathering = GatheringManager::Instance();
    gathering->gatherStart.Add(this, &GatheringUI::GatheringStart);
    gathering->OnGatheringComplete.Add(this, &GatheringUI::GartheringComplete);
    gathering->CancelGatheringEvent.Add(this, &GatheringUI::GartheringCancel);
    gatherNotification->OnClick.Add(this, &GatheringUI::ReStartGatheringEvent);
    GameSettingsManager::Instance()->OnProcessAfterMapChangeComplete.Add(this, &GatheringUI::NotificationClear);
}

/// The position of the character's name, or of anything shown above it: a title, a guild, or the point's name.
static Vector3 TopOfNames(const PlayerCharacterInit& character, const GatheringResource& point) {
    constexpr float name = 1.2f; // above the ground
    Vector3 top = character.Object().Position() + Vector3{0, name};
    const auto plate = character.charUIManager ? character.charUIManager->playerFieldUI : nullptr;
    std::vector<Ref<CustomTextMesh>> rows;
    if (plate) rows = {plate->guildName, plate->callName};
    if (!point.IsFishing) rows.push_back(point.Object().GetInChildren<CustomTextMesh>());
    for (const auto& row : rows)
        if (row && row->Object().ActiveInScene() && !row->Text().empty()) top.y = std::max(top.y, row->Object().Position().y);
    return top;
}

void GatheringUI::GatheringStart(int key) {
    const auto point = GatheringManager::Instance()->Point(key);
    const auto own = OwnCharacter();
    if (!point || !own) return;
    collectData = point->Data;
    elapsed = 0;
    NotificationClear();
    fieldText->SetText(cText::GetText(GatheringKind::Of(collectData->gatherType).progressText));
    fieldGathering->SetActive(true);
    fieldGathering->SetLayerOfTree(own->Object().layer); // the bar is part of the field, so the field's camera draws it
    fieldGathering->SetPosition(TopOfNames(*own, *point) + AboveNames);
}

void GatheringUI::OnFrame() {
    if (noticeEnds != 0 && Clock::RealTime() >= noticeEnds) NotificationClear();
    if (!collectData || !GatheringManager::Instance()->isGathering || collectData->castTime <= 0) return;
    elapsed += Clock::DeltaTime();
    progressBar->SetValue(std::min(elapsed / collectData->castTime, 1.f));
}

void GatheringUI::GartheringComplete() {
    if (!collectData || collectData->gatherType != eGatherType::Fishing) fieldGathering->SetActive(false);
}

void GatheringUI::GartheringCancel(GatherCancelType type) {
    fieldGathering->SetActive(false);
    NotificationClear();
    if (type != GatherCancelType::BATTLE || !collectData) return;
    cancel->SetText(cText::GetText(GatheringKind::Of(collectData->gatherType).cancelText));
    notificationCancel->SetActive(true);
    noticeEnds = Clock::RealTime() + NoticeSeconds;
}

void GatheringUI::ReStartGatheringEvent() {
    if (GatheringManager::Instance()->HasJustStarted()) return; // keep the notice, so that it can be tapped again
    const auto own = OwnCharacter();
    NotificationClear();
    if (!own || own->CharacterState().movementState != MovementStates::Idle) return;
    if (own->CharacterState().isAttacking) return;
    const Vector2 at = own->playerMovement->PlayerPosition();
    const Rect hit = own->playerHealth->HitArea();
    ProcessMapEventDic({at.x - hit.width / 2, -at.y - hit.height / 2, hit.width, hit.height});
}
