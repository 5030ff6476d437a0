#pragma once
#include "features/growth/sheet/CharacterInfo_InfoUI.h"
#include "features/marriage/service/MarryRingService.h"
#include "features/marriage/service/WeddingManager.h"

class CharacterDetailUI;
class CommonButton;
class CommonSlot;
class CustomTextMesh;
class CustomUIProgressBar;
struct PartyInviteMember;
class RingOptionList;

/// The board about the hero's engagement or marriage, a tab of the character sheet.
class WeddingBoard : public CharacterInfoBoard {
public:
    void InitBoard() override; // updates everything, with the current ring
    void OnWake() override;
    void OnStart() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    Routine Begin();
    void ShowPartner();
    void InitEngageBoard(const MarryRing& ring);
    void InitMarryBoard(const MarryRing& ring);
    void ShowRingName(int textId, const std::string& name, int level = 0);
    void ShowTimeLeft(TimeSpan left);
    void ShowTimes();
    void RingLevelUpClicked();
    void RingUpgradeClicked();
    void DivorceMarryClicked();

    Ref<SceneObject> engagementPanel, marryPanel, ringSlotHandle;
    Ref<CommonButton> openWeddingHallButton, selectDressButton, divorceEngagementButton;
    Ref<CommonButton> moveToSpouseButton, ringLevelUpButton, divorceMarryButton;
    Ref<CustomTextMesh> remainTimeText, anniversaryText, ringEXPText, ringNameText, ringDescText;
    Ref<CustomUIProgressBar> ringEXPProgressBar;
    Ref<RingOptionList> options;
    Ref<CharacterDetailUI> characterDetailUI;
    Ref<CommonSlot> ringSlot;

    MarryRingService marryRingService;
    std::optional<WeddingManager::MarryInfo> marryInfo; // empty until the server has replied
    std::shared_ptr<PartyInviteMember> tempPartyMember; // the spouse
};
