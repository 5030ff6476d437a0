#pragma once
#include "game/chat/ChattingPopupUI.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "sample/server/social/Chat.h"
#include "tests/support/FieldTest.h"

/// A player in the field with another player, Isa, to chat with.
class ChatTest : public FieldTest {
protected:
    static ChattingUI& Chat() { return *BattleFieldUI::Instance()->m_ChattingUI; }
    static Hero Grown(const std::string& name, int x = 1000) { return {.name = name, .level = 20, .x = x, .y = 784}; }
    FieldBot& Isa() {
        if (!isa) isa = std::make_unique<FieldBot>(server, Grown("Isa", 1100));
        return *isa;
    }
    void Says(FieldBot& bot, const Protocol* command, const std::string& text) {
        bot.Send(command, Keys({{"1", text}}));
        bot.Settle();
        Settle();
        Wait(0.1);
    }
    void OpenChat() {
        OrvaneUIManager::Instance()->g_bCanLoad = true; // as after the downloads at the title
        Tap("LandscapeBFChattingUIView");
        Wait(0.5);
    }
    void Send(const std::string& text) {
        Type("m_InputText", text); // Type ends with Return, which sends the text
        Wait(0.2);
    }
    /// Returns the newest link in the chat: a name, an item, a web address or an advertised party.
    static Ref<CommonButton> Link() {
        Ref<CommonButton> lowest;
        for (const auto& line :
             OrvaneUIManager::GetTopUIControlByUIView()->Object().GetAllInChildren<ChattingTemplate>())
            for (const auto& each : line->Object().GetAllInChildren<CommonButton>())
                if (!lowest || each->Object().Position().y <= lowest->Object().Position().y) lowest = each;
        return lowest;
    }
    static std::string HeardBy(FieldBot& bot, const Protocol* command) {
        bot.Settle();
        std::string text;
        std::erase_if(bot.heard, [&](const Bot::Message& each) {
            if (each.command == command) text += each.payload->GetString("3") + "|";
            return each.command == command;
        });
        return text;
    }

private:
    std::unique_ptr<FieldBot> isa;
};
