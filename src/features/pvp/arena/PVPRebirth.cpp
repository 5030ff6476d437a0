#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Format.h"
#include "features/pvp/arena/GameScene_MultiBrawl.h"
#include "game/character/player/health/ReBirthPopup.h"
#include "game/character/player/health/RebirthPanel.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/net/Protocol.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/account/AccountDataManager.h"

/// The revival window's panel for the arena.
class PVPRebirth : public RebirthPanel {
public:
    void NameFields(Fields& f) override {
        RebirthPanel::NameFields(f);
        f("pvpForceRevivalPrice", pvpForceRevivalPrice);
        f("forceRevivalButton", forceRevivalButton);
        f.Action("Force", &PVPRebirth::OnClickForceRevive);
    }

private:
    static int Price() { return BasisType::DEFINE_PVP_REVIVAL_DIA->GetInt(); }

    float Show() override {
        pvpForceRevivalPrice->SetText(Format("{0:n0}", Price()));
        forceRevivalButton->SetActive(AccountDataManager::Instance()->Dia() >= Price());
        return static_cast<float>(GameScene_MultiBrawl::PVPSeasonInfo().revivalTime) / 1000;
    }
    float FrameTime() const override { return Clock::UnscaledDeltaTime(); }
    std::string WaitText(int seconds) const override { return WithSeconds(RevivingInText, seconds); }
    void OnTimeUp() override { SendRebirthReq(0); }

    void OnClickForceRevive() {
        if (CanPay(Price())) SendRebirthReq(Price());
    }
    // The price is deducted later, since it is in the reply.
    void SendRebirthReq(int dia) {
        if (CurScene() != GameScene::PVP) return _root->Close();
        Request(Protocol::REQUEST_PVP_REVIVAL_PLAYER, Choice(dia), 0);
    }

    Ref<CustomTextMesh> pvpForceRevivalPrice;
    Ref<SceneObject> forceRevivalButton;
};

COMPONENT(PVPRebirth);
