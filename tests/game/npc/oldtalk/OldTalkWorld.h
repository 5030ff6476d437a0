#pragma once
#include "engine/sprites/Kit2dSprite.h"
#include "game/npc/NPCManager.h"
#include "game/npc/talk/old/CommonTalkUI.h"
#include "game/npc/talk/old/CommonTalkUIView.h"
#include "ground/data/tables/npcs/NPCDataManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "tests/game/quest/QuestWorld.h"

/// A player with the old dialogue window.
class OldTalkWorld : public QuestWorld {
protected:
    static constexpr int Mira = 7001, Tobin = 7002, Harl = 7003;

    void Open(CommonPopup_NpcTalk request) {
        talk = As<CommonTalkUI>(OrvaneUIManager::OpenUIControl(std::make_shared<CommonPopup_NpcTalk>(request)));
    }
    auto Ending() {
        return [this] { heard.push_back("ended"); };
    }
    void Play(int talkID) { Open({talkID, Ending(), false}); }
    void TalkTo(int npcNo) { Open({NPCManager::Instance()->GetNpcControl(npcNo), Ending()}); }

    bool IsOpen() const { return talk && !talk->isDestroyed(); }
    CommonTalkUIView& View() const { return *talk->uiView; }
    std::string Line() const { return View().talkTMesh->ShownText(); }
    void TapAnywhere() { TapAt({-60, 40}); }
    void ReadOn() {
        Wait(3);
        TapAnywhere();
    }
    /// The captions, from right to left.
    std::vector<std::string> Buttons() const {
        std::map<float, std::string, std::greater<>> row;
        for (const auto& button : View().Object().GetAllInChildren<CommonTalkButton>())
            row[button->Object().Position().x] = button->tMesh->Text();
        std::vector<std::string> labels;
        for (const auto& [x, label] : row) labels.push_back(label);
        return labels;
    }
    void ExpectBackInTheField() {
        Wait(2);
        EXPECT_FALSE(talk);
        EXPECT_EQ(WhyNot("Jump"), "");
    }

    // To change the tables, as a faulty download might.
    static NpcTalkData& LineRow(int no) {
        return const_cast<NpcTalkData&>(*NPCDataManager::Instance()->GetNpcTalkData(no));
    }
    static NpcDatas& NpcRow(int no) { return const_cast<NpcDatas&>(*NPCDataManager::Instance()->GetNpcDatas(no)); }

    Ref<CommonTalkUI> talk;
};
