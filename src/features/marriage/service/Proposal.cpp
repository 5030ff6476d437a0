// Proposals: the request, the scene that everyone nearby sees, and the answer.
#include "engine/Format.h"
#include "engine/PerRun.h"
#include "engine/models/Animation.h"
#include "features/marriage/MarriageTexts.h"
#include "features/marriage/service/WeddingManager.h"
#include "game/Window.h"
#include "game/character/model/CharacterAssemblyData.h"
#include "game/character/model/animation/PlayerAnimation.h"
#include "game/character/model/components/ChangeFace.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/CharacterUI.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerSocialMotion.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/field/fight/Fighters.h"
#include "game/gauges/FieldPlayerUI.h"
#include "game/hub/FieldPush.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/Debugs.h"
#include "ground/core/time/GlobalDispatchTimer.h"
#include "ground/core/time/ServerTime.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/maps/MapInfoType.h"
#include "ground/data/tables/sets/AnimationDefaultGroup.h"
#include "ground/data/texts/FilledText.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Protocol.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/popups/OneAnswer.h"
#include "user/badges/Notices.h"
#include "user/character/ChatText.h"
#include "user/character/OwnData.h"
#include "user/items/UserItemData.h"

using Character = std::shared_ptr<UserCharacterData>;

static constexpr float MaxDistance = 2, MaxWaiting = 30; // world units; seconds
static constexpr char ProposeClip[] = "social_Wedding_Propose", ThinkClip[] = "social_Wedding_Think";
static constexpr int NotInTownText = 263833, GoneText = 263834, PlayerBusyText = 263835, TooFarText = 263836,
                     UnknownText = 263840, NoText = 985137, SilenceText = 985138;

static Ref<PlayerCharacterInit> Seen(int cid) { return CharacterManager::Instance()->GetPlayerCharacterInit(cid); }
static Character Known(int cid) { return CharacterManager::Instance()->GetUserCharacterData(cid); }

// Proposing.

static int WhyNot(const UserCharacterData& target) {
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    const auto own = OwnCharacter(), other = Seen(target.CID);
    if (!map || map->eMapInfoType != MapInfoType::SAFETY_ZONE) return NotInTownText;
    if (!own || !other || !own->IsProposable() || !other->IsProposable()) return PlayerBusyText;
    return CurrentUserMarryInfo::CheckMarryable(OwnData()) && CurrentUserMarryInfo::CheckMarryable(target)
               ? 0
               : MarriageTexts::CantMarry;
}

/// The message after a refused proposal; 0: none.
static int TextOf(const ResultCode* code, const UserCharacterData& target, int64_t ring) {
    if (code == ResultCode::ALREADY_EXISTS) return 263839;
    if (code == ResultCode::INVITE_FAIL_NOT_FRIEND) return 263842;
    if (code == ResultCode::LEFT_COOL_TIME) return 263846;
    if (code == ResultCode::IMPOSSIBLE) return PlayerBusyText;
    if (code == ResultCode::LEVEL_CUT)
        return target.Level() >= BasisType::MARRY_LEVEL_LIMIT->GetInt() ? 263844 : 263845;
    if (code != ResultCode::NOT_EXISTS) return 0;
    if (!Known(target.CID)) return UnknownText;
    return OwnData().CharItemInfo.GetUserItemByTempKey(ring) ? 0 : 263841;
}

bool WeddingManager::RequestPropose(std::shared_ptr<UserItemData> ringItemData, Character targetUser,
                                    const std::string& message) {
    if (const int why = WhyNot(*targetUser)) {
        OrvaneUIManager::YesPopup(why);
        return false;
    }
    CommonUtil::CloseUIByType(UIControlType::GAME_POPUP_PLAYER_TOUCH);
    const int64_t ring = ringItemData->m_nNo;
    static PerRun<RequestGuard> guard;
    guard->Ask(Protocol::MARRY_PROPOSE,
               Keys({{"1", ring}, {"2", targetUser->UID}, {"3", targetUser->CID}, {"4", message}}), {},
               [targetUser, ring](const RequestGuard::Answer& answer) {
                   const int text = answer ? 0 : TextOf(answer.code, *targetUser, ring);
                   if (text) OrvaneUIManager::YesPopup(text);
               });
    return true;
}

// Scene.

namespace {
struct ProposalScene : Mortal {
    int from = 0, to = 0;
    Ref<SceneObject> effect;
    std::shared_ptr<TimerJob> end; // ends the scene if there is no answer
};
PerRun<std::map<int, std::shared_ptr<ProposalScene>>> scenes; // by the proposer's cid
} // namespace

static void StopClip(int cid, const char* clip) {
    const auto character = Seen(cid);
    const auto player =
        character && character->charAssemblyData ? character->charAssemblyData->characterAnimation : nullptr;
    if (!player || !player->IsPlaying(clip)) return;
    player->Stop(clip);
    if (character->playerFace) character->playerFace->ResetExpression();
    character->playerAnimation->isPlayingMotion = false;
    character->playerAnimation->PlayIdleAnimation(1);
    character->playerMovement->SetRotation();
    character->playerAnimation->ShowWeapons(true);
    Destroy(std::exchange(character->charAssemblyData->fakePrimaryWeapon, nullptr));
}

/// Lets the player's hero move again.
static void ProposeEnd() {
    if (!OwnChannel().isWaitingMapLoad) UIInputManager::Instance()->SetInput(true);
    if (const auto own = OwnCharacter()) own->characterState->IsProposing = false;
}

static void EndScene(int from) {
    const auto found = scenes->extract(from);
    if (!found) return;
    const ProposalScene& scene = *found.mapped();
    scene.end->Dispose();
    Destroy(scene.effect);
    StopClip(scene.from, ProposeClip);
    StopClip(scene.to, ThinkClip);
    if (IsOwnCharacter(scene.to)) CommonUtil::CloseUIByType(UIControlType::GAME_POPUP_PROPOSE_REQUEST);
    if (IsOwnCharacter(scene.from) || IsOwnCharacter(scene.to)) ProposeEnd();
}

static void EndWithoutAnswer(int from, int to) {
    EndScene(from);
    if (!IsOwnCharacter(from) && !IsOwnCharacter(to)) return;
    OrvaneUIManager::YesPopup(GoneText);
}

/// Tells the proposer why there is no engagement.
static void TellProposer(int from, int to, int textId) {
    if (!IsOwnCharacter(from)) return;
    if (const Character asked = Known(to))
        TellInField(FilledText(textId, {{"{user_name}", CustomTextMesh::StripSymbols(asked->Name())}}));
}

static void ProposeStart() {
    const auto own = OwnCharacter();
    own->playerAI->StopAuto();
    UIInputManager::Instance()->SetInput(false);
    own->characterState->IsProposing = true;
}

static void Ask(const Character& proposer, const UserCharacterData& own, int ring, const std::string& message) {
    constexpr int proposalText = 263872;
    const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_PROPOSE_REQUEST);
    const ItemGameData* item = ItemDataManager::Instance()->GetItemData(ring);
    const OneAnswer answer([proposer](bool isYes) {
        if (scenes->contains(proposer->CID)) WeddingManager::Instance()->RequestProposeAccept(proposer, isYes);
    });
    request->Put("PROPOSE_MESSAGE",
                 FilledText(proposalText, {{"{user_name1}", CustomTextMesh::StripSymbols(proposer->Name())},
                                           {"{user_name2}", CustomTextMesh::StripSymbols(own.Name())},
                                           {ReplacingValueType::VALUE, message}}));
    request->Put("RING_NAME", item ? item->m_strName : std::string());
    request->Put("LIMIT_TIME", static_cast<int>(MaxWaiting));
    request->Put("ON_ACCEPT", std::function<void()>([=] { answer(true); }));
    request->Put("ON_REJECT", std::function<void()>([=] { answer(false); }));
    answer.EndsWith(OrvaneUIManager::OpenUIControl(request));
}

static void Act(ProposalScene& scene, PlayerCharacterInit& character, const char* clip, int direction) {
    character.playerMovement->SetRotation(static_cast<float>(direction), 0, 0, true);
    if (!character.CurrentModel()) return; // the character has only just arrived
    character.playerAnimation->isPlayingMotion = true;
    character.SetAnimation(clip, AssetBundleSubName::PublicAnimation::SOCIAL, AnimationLayers::ExtraAnimationLayer,
                           WrapMode::Loop);
    if (const auto player = character.charAssemblyData->characterAnimation) player->CrossFade(clip, 0.5f);
    character.playerSocialMotion->SetupStopEvents();
    character.playerSocialMotion->m_OnCheckStopMotion.Add(
        &scene, [cid = character.characterState->characterID, clip] { StopClip(cid, clip); });
    character.playerAnimation->ShowWeapons(false);
}

static void GiveBouquet(PlayerCharacterInit& character) {
    const auto bouquet = BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(
        AssetBundleGroupName::PublicPlayerWeapon, "Etc_Bouquet");
    if (bouquet && character.CurrentModel())
        character.charAssemblyData->fakePrimaryWeapon = CustomUtils::CreateChildObjectAtName(
            bouquet, character.CurrentModel(), Constants::rightHandParentName, {}, Quaternion::Euler(-90, 0, 0));
}

static Ref<SceneObject> ShowEffect(Vector3 from, Vector3 to) {
    const auto effect = Instantiate(BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(
        AssetBundleGroupName::PublicEffect, "FX_Wedding_Propose"));
    if (!effect) return nullptr;
    effect->SetPosition({(from.x + to.x) / 2, (from.y + to.y) / 2, to.z + 1});
    effect->SetActive(true);
    return effect;
}

FIELD_PUSH(MARRY_PROPOSE, ResponsePropose) {
    const int from = push->GetInt("2"), to = push->GetInt("4"), ring = push->GetInt("5");
    const std::string message = ChatText::Shown(push->GetString("6"));
    const Character proposer = Known(from), target = Known(to);
    const auto giver = Seen(from), taker = Seen(to);
    if (!proposer || !target || !giver || !taker) {
        Debugs::Log(Format("해당 캐릭터가 존재하지 않습니다. FromUser : {0}, ToUser {1}", from, to));
        if (IsOwnCharacter(from) || IsOwnCharacter(to)) OrvaneUIManager::YesPopup(GoneText);
        return;
    }
    const Vector3 place = giver->modelRoot->Position(), other = taker->modelRoot->Position();
    if ((place - other).XY().Length() > MaxDistance) {
        if (IsOwnCharacter(from)) OrvaneUIManager::YesPopup(TooFarText);
        return;
    }
    EndScene(from);
    if (IsOwnCharacter(from) || IsOwnCharacter(to)) ProposeStart();
    const int direction = taker->characterState->nextX < giver->characterState->nextX ? -1 : 1;
    const auto scene = (*scenes)[from] = std::make_shared<ProposalScene>();
    scene->from = from;
    scene->to = to;
    scene->end = GlobalDispatchTimer::Instance()->PushTimerJob(
        [from, to] {
            EndScene(from);
            TellProposer(from, to, SilenceText);
        },
        MaxWaiting);
    if (IsOwnCharacter(to)) Ask(proposer, *target, ring, message);
    InField().OnOtherPlayerExit.Add(scene.get(), [from, to](int cid) {
        if (cid == from || cid == to) EndWithoutAnswer(from, to);
    });
    // The server sends no message if the player leaves or the connection is lost, so end the scene here.
    GameSettingsManager::Instance()->OnStartMapChange.Add(scene.get(), [from] { EndScene(from); });
    NetworkManager::Instance()->OnPlayStops.Add(scene.get(), [from] { EndScene(from); });
    Act(*scene, *giver, ProposeClip, direction);
    Act(*scene, *taker, ThinkClip, -direction);
    GiveBouquet(*giver);
    scene->effect = ShowEffect(place, other);
    if (giver->charUIManager && giver->charUIManager->playerFieldUI)
        giver->charUIManager->playerFieldUI->CreateCattingBallonForLocal(message);
}

// Answer.

void WeddingManager::RequestProposeAccept(Character proposeUser, bool isAccepted) {
    Protocol::MARRY_PROPOSE_RESPONSE->Send(
        Keys({{"1", proposeUser->UID}, {"2", proposeUser->CID}, {"3", isAccepted}}),
        [cid = proposeUser->CID](bool, const Record&, const ResultCode* code) {
            if (code == ResultCode::NOT_IN_PROGRESS)
                OrvaneUIManager::YesPopup(Known(cid) ? MarriageTexts::TooLate : UnknownText);
        });
}

FIELD_PUSH(MARRY_PROPOSE_RESPONSE, ResponseProposeAccept) {
    constexpr int marriedText = 950100;
    const RecordReader read("answer to a proposal", *push);
    if (!read.Has("2") || !read.Has("4")) return;
    const int from = read.Get<int>("2"), to = read.Get<int>("4");
    const bool isAccepted = read.Get<bool>("5"), concernsUs = IsOwnCharacter(from) || IsOwnCharacter(to);
    const auto coolTime = read.Get<int64_t>("6"), ring = read.Get<int64_t>("7");
    EndScene(from);
    if (!isAccepted) {
        TellProposer(from, to, NoText);
        if (IsOwnCharacter(from)) OwnData().CurrentUserMarryInfo.ProposeCoolTime = CommonUtil::LongToDateTime(coolTime);
        return;
    }
    const Character proposer = Known(from), target = Known(to);
    for (const Character& each : {proposer, target})
        if (each) each->IsAlreadyMarry = true;
    if (IsOwnCharacter(from)) OwnData().CharItemInfo.RemoveUserItemData(ring);
    if (!concernsUs) return;
    CommonUtil::CloseUIByType(UIControlType::GAME_POPUP_PROPOSE); // the other player was faster
    if (proposer && target)
        OrvaneUIManager::YesPopup(
            FilledText(marriedText, {{"{user_name1}", CustomTextMesh::StripSymbols(proposer->Name())},
                                     {"{user_name2}", CustomTextMesh::StripSymbols(target->Name())}}));
    WeddingManager::Instance()->RequestMarryInfoForRefreash();
}
