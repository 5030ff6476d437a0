// Pages with a picture and one or two buttons.
#include "features/events/EventActions.h"
#include "features/events/board/pages/EventBoardWindow.h"
#include "game/Window.h"
#include "game/events/EventManager.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/requests/GachaShopService.h"

namespace {

using Event = std::shared_ptr<EventData>;
constexpr int LinkText = 261817, GiftsReceivedText = 269419;

} // namespace

/// Opens a web page, or leads to an NPC on any map.
class EventBoardBasic : public EventBoardWindow {
public:
    void Init(const Event& event) override {
        EventBoardWindow::Init(event);
        linkOpenButton->SetActive(!event->link.empty());
        linkOpenButton->SetText(LinkText);
        autoMoveButton->SetActive(event->npc != 0);
        autoMoveButton->SetText(ButtonTexts::GoThere);
    }
    void OnWake() override {
        linkOpenButton->Init(this, [this] { EventActions::OpenLink(data->link); });
        autoMoveButton->Init(this, [this] {
            EventActions::WalkToNpc(data->npc, data->mapIdx);
            closeEvent();
        });
    }
    void NameFields(Fields& f) override {
        EventBoardWindow::NameFields(f);
        f("linkOpenButton", linkOpenButton);
        f("autoMoveButton", autoMoveButton);
    }

private:
    Ref<CommonButton> linkOpenButton, autoMoveButton;
};

/// Base class for pages with one button.
class EventBoardButtonPage : public EventBoardWindow {
public:
    void Init(const Event& event) override {
        EventBoardWindow::Init(event);
        autoButton->SetText(ButtonText());
        if (title) title->SetText(event->eventName);
    }
    void OnWake() override { autoButton->Init(this, [this] { OnButtonClicked(); }); }
    void NameFields(Fields& f) override {
        EventBoardWindow::NameFields(f);
        f("autoButton", autoButton);
        f.Optional("title", title);
    }

protected:
    virtual int ButtonText() const = 0;
    virtual void OnButtonClicked() = 0;
    Ref<CommonButton> autoButton;
    Ref<CustomTextMesh> title; // missing on most pages
};

/// Leads to an NPC on this map who crafts items for players.
class EventBoardMakeEvent : public EventBoardButtonPage {
    int ButtonText() const override { return ButtonTexts::GoThere; }
    void OnButtonClicked() override {
        EventActions::WalkToNpc(data->npcID);
        closeEvent();
    }
};

class EventBoardCafeLinkEvent : public EventBoardButtonPage {
    int ButtonText() const override { return LinkText; }
    void OnButtonClicked() override { EventActions::OpenLink(data->cafeLink); }
};

/// An event with additional prizes in the gacha shop.
class EventBoardDropEvent : public EventBoardButtonPage {
    int ButtonText() const override { return ThingTexts::Draws; }
    void OnButtonClicked() override { OrvaneUIManager::OpenUIControl(GachaShopService::GetCurrentGachaShopUIType()); }
};

class EventBoardAllocation : public EventBoardButtonPage {
    int ButtonText() const override { return AllocationText; }
    void OnButtonClicked() override { OrvaneUIManager::OpenUIControl(UIControlType::ALLOCATION_EVENT_POPUP); }
    static constexpr int AllocationText = 928066;
};

/// Shows how many gifts for daily logins the player has received. Currently, the event list contains no such event.
class EventBoardDailyReward : public EventBoardWindow {
public:
    void Init(const Event& event) override {
        EventBoardWindow::Init(event);
        rewardedText->SetText(
            FilledText(GiftsReceivedText, {{ReplacingValueType::COUNT, EventManager::Instance()->curRewardedStep}}));
    }
    void NameFields(Fields& f) override {
        EventBoardWindow::NameFields(f);
        f("rewardedText", rewardedText);
    }

private:
    Ref<CustomTextMesh> rewardedText;
};

COMPONENT(EventBoardBasic);
COMPONENT(EventBoardMakeEvent);
COMPONENT(EventBoardCafeLinkEvent);
COMPONENT(EventBoardDropEvent);
COMPONENT(EventBoardAllocation);
COMPONENT(EventBoardDailyReward);
