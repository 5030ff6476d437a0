#pragma once
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "user/requests/Game_Popup_FriendDetail.h"

#include <string>

class CharacterStats;
class CommonSlot;
class CustomTextMesh;
class DetailStatus;
class EmblemSlot;
class FittingModel;
class UserCharacterData;

/// Public details of any player: looks, equipment and stats.
class FriendDetailPopup : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    bool OnClickBackBtn() override;
    void OnWake() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    void ButtonActivate();
    void AskForProfile();
    void ShowWhetherFriend();
    void InitDetailData(const CharacterStats& stats);
    void SetGuild();
    void SetItemSlot();
    void SetPetSlot();
    template <class Content>
    Ref<CommonSlot> Fill(size_t holder, const std::vector<Ref<SceneObject>>& holders, const Content& content);

    void OnAskFriendship();
    void OnVisitHouse();
    void OnChangeGuildPosition();
    void OnChangeCharacter();
    void OpenCostumeBook();
    void ShowDetailWindow() { detailWindow->SetActive(true); }
    void HideDetailWindow() { detailWindow->SetActive(false); }

    using PopupType = Game_Popup_FriendDetail::PopupType;
    PopupType popupType{};
    std::string characterName;
    int cid = 0;
    std::shared_ptr<UserCharacterData> ucd; // null until the server has replied
    std::unique_ptr<RequestGuard> profile;  // request for the player to show

    Ref<CustomTextMesh> charName, levelNameTMesh, guildName; // levelNameTMesh is the title of the stats
    Ref<EmblemSlot> guildEmblem;
    Ref<class Kit2dSprite> jobIcon, detailJobIcon;
    Ref<FittingModel> figure;
    // Equipment, costumes, and looks from the costume book. The look for a costume is five places after it.
    std::vector<Ref<SceneObject>> itemSlotHolders, petSlotHolders;
    std::vector<Ref<CommonSlot>> slots;
    Ref<SceneObject> CostumeSkinLockGo; // covers the looks if there is no costume book
    Ref<SceneObject> askFriendship, visitHouse, changePosition, changeCharacter, seeCostumeBookBtn;
    Ref<SceneObject> detailWindow, changePositionTemplate;
    std::vector<Ref<DetailStatus>> statusText;
};
