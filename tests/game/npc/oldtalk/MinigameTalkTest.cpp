#include "engine/Resources.h"
#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/npc/talk/ITalkUI.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "tests/support/ground/Player.h"

/// The dialogue view of the minigame, with lines that the minigame itself doesn't use.
class MinigameTalkTest : public Playing<SampleWorld> {
protected:
    MinigameTalkTest() {
        const auto original = Resources::Load<SceneObject>("Minigame/View")->Find("minigameTalkUI");
        view = Instantiate(original, OrvaneUIManager::Instance()->uiRoot)->Get<ITalkUI>();
        view->Object().SetActive(true);
        view->Init();
    }
    static NpcTalkData Line(int textId, const char* tags = "") {
        NpcTalkData line(107001, textId);
        line.Tags = tags;
        return line;
    }
    Color ColorOf(const char* node) const { return view->Object().Find(node)->Get<Kit2dSprite>()->Color(); }
    std::string Typed() const { return view->Object().Find("Box/talkText")->Get<CustomTextMesh>()->Text(); }

    Ref<ITalkUI> view;
};

TEST_F(MinigameTalkTest, ShortLineTalksBrieflyAndALongOneCanBeFinished) {
    view->SetConversation({Line(262689), Line(922021)}, 0);
    EXPECT_TRUE(view->MoveNext());
    Wait(0.2);
    EXPECT_EQ(std::pair(Typed(), view->IsTalking), std::pair(std::string("Next"), true));
    Wait(0.2);
    EXPECT_FALSE(view->IsTalking);

    EXPECT_FALSE(view->MoveNext());
    Wait(0.2);
    EXPECT_LT(Typed().size(), 15u);
    view->FinishTalkAnim();
    EXPECT_FALSE(view->IsTalking || view->MoveNext());
    EXPECT_EQ(Typed(), cText::GetText(922021));
}

TEST_F(MinigameTalkTest, TagsIgnoreTheirTimingAndASkipKeepsTheLastMask) {
    const Color usual = ColorOf("background");
    view->SetConversation({Line(922021, "<frontMask=F00F,t=2><shakeNpc=1>"), Line(922021, "<midMask=-1>"),
                           Line(922021, "<backMask=8888>"), Line(922004)},
                          0);
    view->MoveNext();
    Wait(0.1);
    EXPECT_EQ(std::pair(ColorOf("colorMask"), ColorOf("background").a), std::pair(Color{1, 0, 0, 1}, 0.f));
    view->MoveNext();
    Wait(0.1);
    EXPECT_EQ(std::pair(ColorOf("colorMask").a, ColorOf("background")), std::pair(0.f, usual));
    view->Skip();
    EXPECT_EQ(ColorOf("colorMask"), (Color{0.5f, 0.5f, 0.5f, 0.5f}));
    EXPECT_EQ(Typed(), cText::GetText(922004));
    EXPECT_FALSE(view->MoveNext());
}
