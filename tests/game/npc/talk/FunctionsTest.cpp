#include "engine/Fields.h"
#include "game/quest/nightmare/NightmareQuestDescUI.h"
#include "game/quest/nightmare/NightmareQuestListUI.h"
#include "ground/data/tables/npcs/NPCDataManager.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"
#include "sample/files/SampleBundles.h"
#include "tests/game/npc/talk/TalkWorld.h"
#include "tests/support/ground/Popups.h"

#include <fstream>
#include <gmock/gmock.h>

using testing::ElementsAre, testing::IsEmpty;
using T = UIControlType;

namespace {

// Empty windows that replace those opened by a dialogue.
struct BareShop : OrvaneUIWindow {};
COMPONENT(BareShop);

/// A simulated season that records each request and replies immediately.
struct Season final : INightmareQuestService {
    NightmareType type = NightmareType::Black;
    std::vector<Progress> running;
    Answer answer{true, nullptr, nullptr, {}};
    Subject<> dayChange, seasonChange;
    std::vector<std::string> asked;

    NightmareType GetNightmareType() const override { return type; }
    DateTime GetNextPeriodTime() const override { return {}; }
    int GetMorpSeedCount() const override { return 0; }
    std::vector<Progress> GetProgressingInfo() const override { return running; }
    Observable<> GetDayChangeObservable() override { return dayChange; }
    Observable<> GetNMSeqChangeObservable() override { return seasonChange; }
    Observable<Answer> RequestGiveUpQuest(int questID) override { return Note("give up", questID); }
    Observable<Answer> RequestAcceptQuest(int, int questID) override { return Note("accept", questID); }
    Observable<Answer> RequestClearQuest(int questID) override { return Note("clear", questID); }
    Observable<bool> RequestNPCQuestList(int) override { return Observable<bool>::Return(answer.isSuccess); }
    std::vector<Offer> GetNPCQuestList() const override { return {}; }
    void ClearNPCQuestList() override {}

    Observable<Answer> Note(const std::string& what, int questID) {
        asked.push_back(what + " " + std::to_string(questID));
        return Observable<Answer>::Return(answer);
    }
};

class FunctionsTest : public TalkWorld {
protected:
    using ListEvent = NightmareQuestListUI::Event;
    using DescEvent = NightmareQuestDescUI::Event;
    Season season;

    /// Joins at a point of the story at which Harl and Mira have only their usual dialogues.
    void Arrive() {
        JoinInTown({.level = 2, .more = With({{MAIN, 8001}})});
        constexpr int sellsFurniture = 9;
        HarlsRow().EventType3 = sellsFurniture;
        HarlsRow().TypeID3 = HarlsRow().TypeID2;
        std::filesystem::create_directories(folder + "/bare");
        const auto write = [&](const T* type, const std::string& text) {
            std::ofstream(folder + "/bare/" + std::string(type->Value) + ".json") << text;
        };
        for (const T* type : {T::WINDOW_STORAGE, T::WINDOW_ITEM_CRAFT_EQUIP, T::GAME_POPUP_HOUSING_SHOP})
            write(type, R"({"BareShop": {}})");
        SampleBundles::MountFolder("Public/UI/WORLD", folder + "/bare");
    }
    static NpcData& HarlsRow() { return const_cast<NpcData&>(*NPCDataManager::Instance()->GetNpcData(Harl)); }
    void ArriveInSeason() {
        Arrive();
        HarlsRow().EventType2 = static_cast<int>(eNPCEventType::NIGHTMARE_QUEST_BLACK);
    }

    void TalkToHarl() {
        const auto request = std::make_shared<CreateData>(T::COMMON_TALK_UI2);
        request->Put("NPC_ID", Harl);
        request->Put("NIGHTMARE_SERVICE", static_cast<INightmareQuestService*>(&season));
        OrvaneUIManager::OpenUIControl(request, Harl);
    }
    /// Taps through the lines until this window is open.
    template <class Window>
    Ref<Window> ReadOnToThe(const T* type) {
        for (int i = 0; i < 12; i++) {
            const auto window = As<Window>(OrvaneUIManager::FindUIControlByUIView(type));
            if (window && !CanTap("Next")) {
                Wait(0.2);
                return window;
            }
            CanTap("Next") ? Tap("Next") : Wait(0.2);
        }
        return nullptr;
    }
    Ref<NightmareQuestListUI> OpenTheList() {
        TalkToHarl();
        ReadOnTo("Close");
        Tap("Nightmare");
        return ReadOnToThe<NightmareQuestListUI>(T::GAME_POPUP_NIGHTMARE_LIST);
    }
    void Describe(DescEvent event) {
        ReadOnToThe<NightmareQuestDescUI>(T::GAME_POPUP_NIGHTMARE_DESC)->UIEventHandler(event);
    }
    template <class Kind = NPCNMQuestData>
    static std::shared_ptr<Kind> Offer(int questID) {
        const auto quest = std::make_shared<Kind>();
        quest->questID = questID;
        quest->questData = Row(questID);
        return quest;
    }
    std::vector<std::string> Asked() { return std::exchange(season.asked, {}); }
};

TEST_F(FunctionsTest, EachFunctionOpensItsWindowAndEndsTheDialogue) {
    Arrive();
    const struct {
        int npc;
        Target button;
        const T* window;
    } cases[] = {{Mira, "Buy", T::WINDOW_BUY_SHOP},
                 {Mira, "Sell", T::WINDOW_SELL_SHOP},
                 {Mira, "Storage", T::WINDOW_STORAGE},
                 {Mira, "Craft", T::WINDOW_ITEM_CRAFT_EQUIP},
                 {Harl, Target("Buy").Nth(1), T::GAME_POPUP_HOUSING_SHOP}};
    for (const auto& each : cases) {
        Npc(each.npc)->OnTouchNpc();
        ReadOnTo("Close");
        Tap(each.button);
        const auto window = ReadOnToThe<OrvaneUIWindow>(each.window);
        EXPECT_EQ(window->NpcNo, each.npc);
        EXPECT_FALSE(Talking()) << each.window->Value;
        Back();
        ExpectTheField();
    }
}

TEST_F(FunctionsTest, CraftButtonIsMarkedIfAQuestNeedsOneOfItsRecipes) {
    Arrive();
    auto& quest = const_cast<QuestData&>(*Row(8001));
    quest.quest_complete_type_02 = static_cast<int>(eQuestCompleteType::MAKE);
    for (const auto [recipe, marks] : {std::pair{1, 0}, {2, 1}}) { // recipes of Mira and of Harl
        quest.quest_complete_type_id_02 = recipe;
        Tap(Npc(Harl));
        ReadOnTo("Close");
        const auto parts = OrvaneUIManager::FindUIControlByUIView(T::COMMON_TALK_UI2)->Object().Tree(false);
        EXPECT_EQ(std::ranges::count(parts, "questIconGO", &SceneObject::name), marks);
        Tap("Close");
        ExpectTheField();
    }
}

TEST_F(FunctionsTest, NightmareQuestIsOfferedInItsSeasonRefusedOrAccepted) {
    ArriveInSeason();
    season.type = NightmareType::White;
    TalkToHarl();
    ReadOnTo("Close");
    EXPECT_EQ(Read("Answers"), "Close Buy Talk Quests");
    Tap("Close");
    ExpectTheField();

    season.type = NightmareType::Black;
    const auto list = OpenTheList();
    season.running = {{8101}, {8201}};
    list->UIEventHandler(ListEvent::OnClickOK, Offer(8051));
    EXPECT_THAT(PopupMessages(), ElementsAre(cText::GetText(269458)));
    Tap("OK");
    Wait(0.5);
    season.running.clear();
    list->UIEventHandler(ListEvent::OnClickOK, Offer(8111));
    EXPECT_THAT(PopupMessages(), ElementsAre(cText::GetText(260481)));
    Tap("OK");
    Wait(0.5);
    list->UIEventHandler(ListEvent::OnClickOK, Offer(8051));
    Wait(0.5);
    Describe(DescEvent::OnClickOk);
    ExpectTheField();
    EXPECT_THAT(Asked(), ElementsAre("accept 8051"));

    OpenTheList()->UIEventHandler(ListEvent::OnClickOK, Offer<ProgressingNMQuestData>(8051));
    Tap("OK");
    ExpectTheField();
    EXPECT_THAT(Asked(), ElementsAre("give up 8051"));
}

TEST_F(FunctionsTest, CompletedNightmareQuestIsHandedInImmediately) {
    ArriveInSeason();
    season.running = {{8003}, {8051, 4, 0, true}};
    season.answer.next = {8004};
    TalkToHarl();
    Describe(DescEvent::OnClickOk);
    Wait(0.5);
    Describe(DescEvent::OnClickOk);
    ExpectTheField(); // without a dialogue, as the next quest has already started
    EXPECT_THAT(Asked(), ElementsAre("clear 8051"));

    season.answer.next.reset();
    TalkToHarl();
    Describe(DescEvent::OnClickOk);
    ReadOnTo("Nightmare");
    Tap("Close");
    ExpectTheField();
    season.answer.isSuccess = false;
    TalkToHarl();
    Describe(DescEvent::OnClickOk);
    ExpectTheField();
}

TEST_F(FunctionsTest, NewSeasonOrRefusedListEndsTheDialogue) {
    ArriveInSeason();
    OpenTheList();
    season.seasonChange.Next();
    EXPECT_THAT(PopupMessages(), ElementsAre(cText::GetText(269449)));
    Tap("OK");
    ExpectTheField();

    OpenTheList()->UIEventHandler(ListEvent::OnClickBackBtn, nullptr);
    ExpectTheField();
    season.answer.isSuccess = false;
    OpenTheList();
    ExpectTheField();
    EXPECT_THAT(Asked(), IsEmpty());
}

} // namespace
