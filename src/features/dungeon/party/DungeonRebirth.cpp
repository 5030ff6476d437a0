#include "engine/Fields.h"
#include "engine/Format.h"
#include "features/dungeon/DungeonCommands.h"
#include "game/character/player/health/ReBirthPopup.h"
#include "game/character/player/health/RebirthPanel.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/net/Protocol.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

/// The revival window's panel for party dungeons.
class DungeonRebirth : public RebirthPanel {
public:
    void NameFields(Fields& f) override {
        RebirthPanel::NameFields(f);
        f("rebirthPrice", rebirthPrice);
        f("rebirthAllPrice", rebirthAllPrice);
        f.Action("Immediately", &DungeonRebirth::OnImmediatelyReBirthButton);
        f.Action("Party", &DungeonRebirth::OnPartyReBirthButton);
        f.Action("Village", &DungeonRebirth::OnVillageReBirthButton);
    }

private:
    static constexpr int LeavingInText = 262933, RevivePartyQuestion = 261511;
    static bool InDungeon() { return CurScene() == GameScene::MultiDungeon || CurScene() == GameScene::LocalDungeon; }
    static int Price(bool forAll) {
        return (forAll ? BasisType::DEFINE_DUNGEON_REBIRTH_ALL_PRICE : BasisType::DEFINE_DUNGEON_REBIRTH_PRICE)
            ->GetInt();
    }

    float Show() override {
        rebirthPrice->SetText(Format("{0:n0}", Price(false)));
        rebirthAllPrice->SetText(Format("{0:n0}", Price(true)));
        return UsualWait;
    }
    std::string WaitText(int seconds) const override { return WithSeconds(LeavingInText, seconds); }
    void OnTimeUp() override { Leave(); }

    void OnImmediatelyReBirthButton() {
        ConfirmDia(ReviveHereQuestion, Price(false), [this] { SendRebirthReq(false); });
    }
    void OnPartyReBirthButton() {
        ConfirmDia(RevivePartyQuestion, Price(true), [this] { SendRebirthReq(true); });
    }
    void OnVillageReBirthButton() {
        Confirm(ReturnToTownQuestion, [this] { Leave(); });
    }

    void Leave() {
        if (InDungeon()) DungeonCommands::ExitMultiDungeon();
        _root->CloseIfNotDestoried();
    }
    void SendRebirthReq(bool isAllRebirth) {
        if (!InDungeon()) return _root->Close();
        Request(Protocol::REQUEST_DUNGEON_REVIVAL_PLAYER, Choice(uint8_t{!isAllRebirth}), Price(isAllRebirth));
    }

    Ref<CustomTextMesh> rebirthPrice, rebirthAllPrice;
};

COMPONENT(DungeonRebirth);
