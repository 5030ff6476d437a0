#pragma once
#include "ground/data/tables/items/GiftData.h"
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/effects/UIAnimations.h"

class GiftSlots;
class GameScene_PlayLocal;
enum class eLocalGameType : int;
struct InfiniteTowerData;

struct Window_EventDungeonResult : UICreateData {
    Window_EventDungeonResult(bool isSuccess, std::vector<GiftData> gifts)
        : IsSuccess(isSuccess), Gifts(std::move(gifts)) {}
    bool IsSuccess;
    std::vector<GiftData> Gifts;
};

/// The result of a stage in the day, experience or elly dungeon, and the choice of where to go next.
class EventPortalDungeonResultUI : public OrvaneUIPopup, public IUIAnimMessageListner {
public:
    void SetScreen(const OpenRequest& data) override;
    bool OnClickBackBtn() override;
    void SendAnimationMessage(const std::string& animationName, const std::string& message) override;
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    static std::string Description(eLocalGameType type, const InfiniteTowerData& stage);
    void OnClickMainBtn(); // opens the dungeon's main window
    void OnClickRetry();
    void OnClickCloseBtn();

    Ref<GameScene_PlayLocal> scene;
    Ref<CustomTextMesh> title, rewardDescription, mainCaption;
    Ref<SceneObject> titleRoot, cheer, retryButton;
    Ref<GiftSlots> gifts;
    Ref<IUIAnimationComponent> entrance;
};
