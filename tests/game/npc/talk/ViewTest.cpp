#include "engine/BoxCollider.h"
#include "engine/Format.h"
#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/npc/talk/ITalkUI.h"
#include "game/npc/talk/TalkEffects.h"
#include "game/npc/talk/TalkStringParser.h"
#include "game/npc/talk/views/TalkUINpcCutIn.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/bundles/BundledConfig.h"
#include "ground/data/tables/npcs/NPCDataManager.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dSpriteFromTexture.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "tests/support/ground/ChangedWorld.h"
#include "tests/support/ground/Player.h"

#include <random>

class ViewTest : public Playing<ChangedWorld> {
protected:
    static constexpr int Short = 260949, Long = 919511;
    Ref<ITalkUI> view;
    std::vector<TalkUIEvent> events;
    ViewTest() { CustomConfig::Init(); }

    static ITalkUI::Setting& Setting() { return const_cast<ITalkUI::Setting&>(*ITalkUI::GetUISetting()); }
    /// The picture's number is that of the NPC, unless `picture` is given.
    static NpcTalkData Line(int talker, std::string tags = "", int picture = 0, int text = Short) {
        NpcTalkData line(107003, text);
        line.TalkerID = talker;
        line.CutInImage = picture ? picture : talker;
        line.Tags = tags;
        return line;
    }
    void Begin(bool onSide, std::vector<NpcTalkData> lines) {
        Setting().showTalkerOnSide = onSide;
        const auto original = BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicUI,
                                                                                         "LandscapeTalkUI");
        if (view) DestroyNow(&view->Object());
        view = Instantiate(original, OrvaneUIManager::Instance()->uiRoot)->Get<ITalkUI>();
        view->Init();
        view->AddEventListener(Life(), [this](TalkUIEvent event, const std::any&) { events.push_back(event); });
        view->SetConversation(std::move(lines), 0);
    }
    template <class T>
    Ref<T> Part(std::string_view name) {
        for (SceneObject* each : view->Object().Tree(false))
            if (each->name == name) return each->Get<T>();
        return nullptr;
    }
    std::string Text() { return Part<CustomTextMesh>("talkText")->Text(); }

    /// The pictures from left to right. "1@-25 2*@25" means two pictures, of which the second is highlighted.
    std::string Stage() {
        std::map<float, std::string> shown;
        for (SceneObject* each : view->Object().Tree(false)) {
            const auto cutIn = each->Get<TalkUINpcCutIn>();
            if (!cutIn) continue;
            const auto picture = cutIn->ShakeRoot()->Child(0)->Get<Kit2dSpriteFromTexture>();
            const Color color = picture->Sprite()->Color();
            if (color.a == 0 || !picture->texture) continue;
            const std::string& name = picture->texture->name;
            shown[cutIn->ShakeRoot()->Position().x] =
                Format("{0}{1}@{2}", name.substr(name.find_last_of('0') + 1), color.r == 1 ? "*" : "",
                       cutIn->CutXPos());
        }
        std::string all;
        for (const auto& [x, text] : shown) all += (all.empty() ? "" : " ") + text;
        return all;
    }
};

TEST_F(ViewTest, CharactersAppearTheSameWhetherPlayedOrSkipped) {
    struct Case {
        bool onSide;
        std::vector<std::pair<NpcTalkData, std::string>> lines; // lines, and the pictures after each of them
    };
    const Case cases[] = {
        {false, {{Line(1, "<init=1,9>"), "1*@0"},
                 {Line(2), "1@-25 2*@25"},
                 {Line(3), "1@-50 3*@0 2@50"},
                 {Line(3, "", 5), "1@-50 5*@0 2@50"},
                 {Line(4), "5@-50 4*@0 2@50"}, // replaces the picture of the NPC who hasn't spoken for the longest time
                 {Line(0, "<exit=3,0,2,8,t=0.5>"), "5@-50 4@0 2@50"},
                 {Line(4, "<exit=4>"), "4*@0"}}},
        {false, {{Line(1), "2@-50 1*@0 3@50"}, {Line(2), "1@-50 2*@0 3@50"}, {Line(3), "1@-50 3*@0 2@50"}}},
        {true, {{Line(1), "1*@0"}, {Line(1, "", 5), "1*@0"}, {Line(2, "<exit=2>"), "2*@0"},
                {Line(2, "<exit=7>"), "2*@0"}, {Line(0), ""}}},
    };
    for (const Case& each : cases) {
        std::vector<NpcTalkData> lines;
        for (const auto& [line, stage] : each.lines) lines.push_back(line);
        for (const bool cutShort : {false, true}) {
            Begin(each.onSide, lines);
            for (size_t i = 0; i < lines.size(); i++) {
                EXPECT_EQ(view->MoveNext(), i + 1 < lines.size());
                cutShort ? (Wait(0.05), view->FinishTalkAnim()) : Wait(1.6);
                EXPECT_FALSE(view->IsTalking);
                EXPECT_EQ(Stage(), each.lines[i].second) << "line " << i << ", cut short: " << cutShort;
            }
        }
        Begin(each.onSide, lines);
        view->MoveNext();
        view->Skip();
        EXPECT_EQ(Stage(), each.lines.back().second);
        EXPECT_FALSE(view->MoveNext());
    }
    Begin(false, {Line(3, "", 0, Long), Line(4), Line(5)});
    view->MoveNext();
    Wait(3);
    Picture("talk_stage");
}

TEST_F(ViewTest, LineIsTypedAfterItsFadeAndReportsItsEnd) {
    Begin(true, {Line(1, "<fadeFX=2,t=0>", 0, Long), Line(1, "<fadeFX=2>"), Line(1, "", 0, Long), Line(1, "", 0, 0)});
    view->MoveNext();
    Wait(0.85); // 0.6 s for the fade and 0.3 s to highlight the picture
    EXPECT_EQ(Text(), "");
    Wait(0.65);
    EXPECT_NEAR(static_cast<double>(Text().size()), 28, 5);
    Wait(4);
    EXPECT_EQ(Text(), cText::GetText(Long));
    EXPECT_THAT(std::exchange(events, {}), testing::ElementsAre(TalkUIEvent::OnTalkAnimEnd));

    view->MoveNext();
    Wait(0.2);
    EXPECT_EQ(Text(), "Next");
    EXPECT_TRUE(view->IsTalking);
    view->MoveNext();
    Wait(0.1);
    view->FinishTalkAnim();
    Wait(4);
    EXPECT_EQ(Text(), cText::GetText(Long));
    EXPECT_TRUE(events.empty());
    view->MoveNext();
    Wait(0.4);
    EXPECT_EQ(Text(), "");
    EXPECT_FALSE(view->IsTalking);
}

TEST_F(ViewTest, ShakeMovesOnlyItsTargetAndRestoresIt) {
    Begin(true, {Line(1), Line(1, "<shakeNpc=0.5>"), Line(1, "<shake=0.5>")});
    view->MoveNext();
    Wait(1);
    const auto talker = view->Object().GetAllInChildren<TalkUINpcCutIn>().back()->ShakeRoot();
    const auto places = [&] { return std::pair(talker->LocalPosition(), view->Object().LocalPosition()); };
    const auto rest = places();
    for (const bool ofTalker : {true, false}) {
        view->MoveNext();
        Wait(0.1);
        EXPECT_EQ(places().first != rest.first, ofTalker);
        EXPECT_EQ(places().second != rest.second, !ofTalker);
        Wait(1);
        EXPECT_EQ(places(), rest);
    }
}

TEST_F(ViewTest, LongLineScrollsAndDraggingIsntATap) {
    Begin(true, {Line(1, "", 0, Long)});
    Part<CustomTextMesh>("talkText")->textArea.x /= 5;
    const auto scroll = Part<Kit2dUIScrollableArea>("talkScroll");
    view->MoveNext();
    Wait(5);
    EXPECT_EQ(scroll->Value(), 1);
    EXPECT_GT(Part<Kit2dSprite>("upArrow")->Color().a, 0.9);
    EXPECT_LT(Part<Kit2dSprite>("downArrow")->Color().a, 0.1);
    events.clear();
    Drag("talkScroll", {0, -25});
    Wait(1);
    EXPECT_GT(Part<Kit2dSprite>("downArrow")->Color().a, 0.9);
    EXPECT_TRUE(events.empty());
    Tap("talkScroll");
    EXPECT_THAT(events, testing::ElementsAre(TalkUIEvent::OnTouchBG));
}

TEST_F(ViewTest, MasksOfSkippedLinesStay) {
    const std::pair<const char*, std::optional<Color>> colors[] = {
        {"F00F", Color{1, 0, 0, 1}}, {"88a9xx", Color{0.5f, 0.5f, 0.6875f, 0.5625f}}, {"G000", Color{0, 0, 0, 0}},
        {"F0", Color{0, 0, 0, 0}},   {"-1", std::nullopt},                            {"", std::nullopt}};
    for (const auto& [text, color] : colors) EXPECT_EQ(TalkEffects::MaskColor(text), color) << text;

    Begin(true, {Line(1), Line(1, "<midMask=F00F,t=7>"), Line(1)});
    const auto mask = Part<Kit2dSprite>("colorMask"), back = Part<Kit2dSprite>("background");
    const Color before = back->Color();
    view->Skip();
    EXPECT_EQ(mask->Color(), (Color{1, 0, 0, 1}));
    EXPECT_EQ(mask->Object().LocalPosition().z, -3);
    EXPECT_EQ(back->Color().a, 0);
    view->SetConversation({Line(1, "<frontMask=-1>")}, 0);
    view->MoveNext();
    view->FinishTalkAnim();
    EXPECT_EQ(mask->Color().a, 0);
    EXPECT_EQ(back->Color(), before);
}

TEST_F(ViewTest, SingleButtonIsLargerAndButtonsAreReused) {
    Begin(true, {Line(1)});
    view->SetActiveButton(view->AddButton(), true);
    const auto first = Part<BoxCollider>("item");
    const float alone = first->size.x;
    view->SetActiveButton(view->AddButton(), true);
    EXPECT_NEAR(alone - first->size.x, 20, 0.01);
    view->RemoveAllButtons();
    EXPECT_EQ(view->AddButton(), 0);
    view->SetButtonStyle(0, "Pay", TalkUIButtonStyle::Token, 9, 12345);
    view->SetActiveButton(0, true);
    Wait(0.1);
    EXPECT_EQ(Player::Read(first), "Pay 12,345");
}

TEST_F(ViewTest, RandomScriptsAlwaysEnd) {
    AllowError("Cannot find NpcTalkData");
    std::mt19937 random(18);
    const auto upTo = [&](size_t n) { return static_cast<int>(random() % n); };
    const char* values[] = {"1", "0.2", "-3", "1e30", "nan", "F00F", "", "2,t=0", "9e9,t=1",
                            "1,t=", "1,,2,t", "8201", "<"};
    const auto markup = [&] {
        std::string text;
        for (int n = upTo(5); n > 0; n--) {
            const int kind = upTo(20);
            text += kind < 16 ? CommonTalkTag::talkTagArr[kind].start_tag : kind < 18 ? "<exit=" : "<init=";
            text += std::string(values[upTo(std::size(values))]) + (upTo(12) ? ">" : "");
        }
        return text;
    };
    constexpr int lines = 60;
    std::string rows;
    for (int no = 1; no <= lines; no++) // some chains end at a missing line, and some never end
        rows += Format("{0}({1}, {2}, {3}, {4}, {5}, '{6}')", no > 1 ? "," : "", no, upTo(9) - 2, upTo(4) ? Short : 0,
                       upTo(3) ? upTo(lines + 6) : 0, upTo(7) - 1, markup());
    SetRows("NpcTalkData", "No, CutInImage, Message_id, EventTypeID1, TalkerId, Tags", rows);
    ChangedWorld::Read(NPCDataManager::Instance());

    const auto isOpen = [] { return OrvaneUIManager::CheckUIControl(UIControlType::COMMON_TALK_UI2); };
    int played = 0;
    for (int no = 1; no <= lines; no++) {
        Setting().showTalkerOnSide = no % 2;
        Setting().allowEntirelySkip = no % 3 == 0;
        const auto request = std::make_shared<CreateData>(UIControlType::COMMON_TALK_UI2);
        request->Put("START_TALK_ID", no);
        OrvaneUIManager::OpenUIControl(request);
        played += isOpen();
        for (int touches = 0; touches < 2 * lines && isOpen(); touches++) {
            Frame(0.2 * upTo(3));
            Frame(0.2);
            TapAt(upTo(6) ? Vector2{0, 60} : Vector2{-360, -198});
        }
        ASSERT_FALSE(isOpen()) << no;
    }
    EXPECT_GT(played, 10);
    EXPECT_LT(played, lines);
}
