// The revival window's panel for the field and the wedding hall.
#include "engine/Clock.h"
#include "engine/Fields.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/health/ReBirthPopup.h"
#include "game/character/player/health/RebirthPanel.h"
#include "game/hub/Channel.h"
#include "game/hud/notices/NoticeTurn.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/sets/PayType.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/TextReplacer.h"
#include "ground/net/AskAndTell.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/Protocol.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/Reading.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"
#include "ground/ui/widgets/popups/TellBriefly.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/items/UserItemData.h"

static constexpr int LeaveFieldText = 262548;
static constexpr int ReturnTownText = 262369;
static constexpr int LeaveFieldInText = 262549;
static constexpr int WakeInTownInText = 260456;
static constexpr int UseItemQuestion = 260485, LeaveFieldQuestion = 262565;
static constexpr int NoRevivalItemText = 260458;

class FieldRebirth : public RebirthPanel {
public:
    void NameFields(Fields& f) override {
        RebirthPanel::NameFields(f);
        f("rebirthPrice", rebirthPrice);
        f("freeTMesh", freeTMesh);
        f("townRebirthTMesh", townRebirthTMesh);
        f("purchaceGO", purchaceGO);
        f("VillageReBirthButton", villageButton);
        f.Action("Immediately", &FieldRebirth::OnImmediatelyReBirthButton);
        f.Action("Item", &FieldRebirth::OnItemReBirthButton);
        f.Action("Village", &FieldRebirth::OnVillageReBirthButton);
    }

private:
    /// Whether the hero is in the wedding hall. There is no way to a town from there, but the hero revives without
    /// help.
    static bool InHall() { return CurScene() == GameScene::Wedding; }
    static bool IsTimed() { return GameSettingsManager::Instance()->IsTimeLimitField; }
    static bool IsFree() {
        return FindOwnData() && FindOwnData()->Level() <= BasisType::NEW_USER_PROTECT_LEVEL->GetInt();
    }
    static int Price() { return IsFree() ? 0 : BasisType::DEFINE_REBIRTH_PRICE->GetInt(); }

    float Show() override {
        rebirthPrice->SetText(Format("{0:n0}", Price()));
        purchaceGO->SetActive(!IsFree());
        freeTMesh->Object().SetActive(IsFree());
        townRebirthTMesh->SetText(cText::GetText(IsTimed() ? LeaveFieldText : ReturnTownText));
        villageButton->SetActive(!InHall());
        return UsualWait;
    }
    std::string WaitText(int seconds) const override {
        if (InHall()) return WithSeconds(RevivingInText, seconds);
        return Format(cText::GetText(IsTimed() ? LeaveFieldInText : WakeInTownInText), seconds);
    }
    void OnTimeUp() override { SendRebirthReq(false); }

    void OnImmediatelyReBirthButton() {
        const auto revive = [this] { SendRebirthReq(true); };
        IsFree() ? Confirm(ReviveHereQuestion, revive) : ConfirmDia(ReviveHereQuestion, Price(), revive);
    }
    void OnVillageReBirthButton() {
        Confirm(IsTimed() ? LeaveFieldQuestion : ReturnToTownQuestion, [this] { SendRebirthReq(false); });
    }
    void OnItemReBirthButton() {
        if (isOnceRebirthReqSent) return;
        const auto items = RevivalItems();
        if (items.empty()) Tell(NoRevivalItemText);
        else Confirm(UseItemQuestion, 1, PayType::REVIVE_ITEM, [this, item = items.front()] { Use(item); });
    }

    // Uses an item. The revival comes as a separate message, which closes this window. The item is removed from the
    // bag, whichever message arrives first.
    void Use(const std::shared_ptr<UserItemData>& item) {
        if (std::exchange(isOnceRebirthReqSent, true)) return;
        const auto used = [item](const Record&) { FindOwnData()->CharItemInfo.UseConsumableItem(item, 1); };
        const auto answered = [self = Ref(this)](const RequestGuard::Answer& answer) {
            if (answer) return;
            if (self) self->isOnceRebirthReqSent = false;
            TellBriefly(RefusalTexts::NotUsed, 1);
        };
        static PerRun<RequestGuard> guard;
        AskAndTell(*guard, Protocol::REQUEST_USE_ITEM, Choice(item->m_nNo), used, answered);
    }

    void SendRebirthReq(bool isImmediately) {
        if (isOnceRebirthReqSent) return;
        const auto choice = Choice(uint8_t{isImmediately});
        const Protocol* command = Protocol::REQUEST_REVIVAL_PLAYER;
        if (isImmediately || InHall()) {
            if (Request(command, choice, isImmediately ? Price() : 0, OnRevived)) Await(command);
            return;
        }
        const MAPDATA* here = GameSettingsManager::Instance()->CurCurMapData();
        const MAPDATA* town = here ? MapDataManager::Instance()->GetMAPDataByMapIndex(here->ReturnMapIndex) : nullptr;
        if (!town || !OwnChannel().OnRequest()) return;
        NextMap() = RequestMapData(*town);
        const Protocol* room = Protocol::RESULT_FIELDMAP_ALL_CHARINFO;
        const auto stay = [room] {
            NetworkManager::Instance()->RemoveResponseCheck(room);
            OwnChannel().OnRefused();
        };
        if (Request(command, choice, 0, OnRevived, stay)) Await(room);
    }

    /// Checks that the server reacts. The protocol expects no reply to this command, so otherwise a silent server would
    /// go unnoticed.
    static void Await(const Protocol* answer) { NetworkManager::Instance()->AddResponseCheck(answer, true); }

    static void OnRevived(const GSObject& reply) {
        if (reply.ContainsKey("1") && reply.ContainsKey("2"))
            if (const auto character = CharacterManager::Instance()->GetPlayerCharacterInit(reply.GetInt("1")))
                character->playerHealth->Rebirth(reply.GetInt("2"));
        CoroutineManager::Instance()->AddGlobalCoroutine(ShowTipAfterTheFight(OwnData().CID));
    }

    /// Shows the tips for becoming stronger. The monsters that killed the hero may still be near, and a window would
    /// interrupt a fight. So outside of safe zones, waits until the hero has fought again and rested, with no other
    /// window open. Gives up if the hero leaves the map.
    static Routine ShowTipAfterTheFight(int cid) {
        while (IsOnTheWay()) co_yield nullptr;
        const MAPDATA* here = GameSettingsManager::Instance()->CurCurMapData();
        const auto isLate = [=] { // another hero is being played, or the hero is on another map
            return !FindOwnData() || OwnData().CID != cid || GameSettingsManager::Instance()->CurCurMapData() != here;
        };
        const bool isSafe = here && here->eMapInfoType != MapInfoType::FIELD;
        const float longEnough = isSafe ? 1 : 5;
        bool hasRisen = false, hasFought = isSafe;
        for (float calm = 0; calm < longEnough;) {
            co_yield nullptr;
            if (isLate()) co_return;
            const auto hero = OwnCharacter();
            const bool lies = !hero || hero->characterState->isDying;
            if (lies && hasRisen) co_return; // the hero is dead again: the next revival shows the tip
            hasRisen |= !lies;
            const bool fights = lies || hero->characterState->isBattleMode;
            hasFought |= hasRisen && fights;
            if (fights) calm = 0;
            else if (hasFought && !IsReading()) calm += Clock::DeltaTime();
        }
        const UIControlType* tip = UIControlType::GAME_POPUP_WALKTHROUGH_TIP;
        co_yield ShowInTurn(tip, [=] {
            if (!isLate()) OrvaneUIManager::OpenUIControl(tip);
        });
    }

    Ref<CustomTextMesh> rebirthPrice, freeTMesh, townRebirthTMesh;
    Ref<SceneObject> purchaceGO, villageButton;
};

COMPONENT(FieldRebirth);
