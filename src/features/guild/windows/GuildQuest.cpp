/*
 * Paints the guild window's quest tab and collects the reward of the current quest. GuildQuest
 * works out a state for each slot from the progress that the guild manager holds, and
 * GuildQuestSlot::Init turns a quest and its state into texts, bar and button. Pressing the button
 * sends the request, and TakeReward books the reply in the shared guild data. It then raises the
 * refresh events, so the slots are repainted by the same RefreshData that painted them when the
 * tab was shown.
 */
#include "features/guild/windows/GuildQuest.h"

#include "game/Window.h"
#include "game/guild/GuildCommands.h"
#include "game/guild/GuildManager.h"
#include "ground/core/Resubscribe.h"
#include "ground/data/tables/quests/eQuestCompleteType.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/ProgressBars.h"

COMPONENT(GuildQuestSlot);
COMPONENT(GuildQuest);

// A quest.

void GuildQuestSlot::NameFields(Fields& f) {
    f("background", background);
    f("QuestIdxName", QuestIdxName);
    f("QuestName", QuestName);
    f("rcvPoint", rcvPoint);
    f("rcvGp", rcvGp);
    f("progressCount", progressCount);
    f("progressBar", progressBar);
    f("completeGO", completeGO);
    f("rcvBtn", rcvBtn);
    f.Action("OnPressRecieveRewardButton", &GuildQuestSlot::OnPressRecieveRewardButton);
}

/// What the quest asks for; empty for kinds of quests without a text.
static std::string MissionOf(const GuildQuestData& quest) {
    using enum eQuestCompleteType;
    static constexpr std::pair<eQuestCompleteType, int> texts[] = {
        {HUNT, 262977}, {GATHERING, 262978}, {PLAY_PVP, 262979}};
    for (const auto& [type, text] : texts)
        if (type == eQuestCompleteType{quest.guild_quest_type})
            return FilledText(text, {{ReplacingValueType::COUNT, TextOf(quest.guild_quest_count)}});
    return "";
}

// Only the current quest reads the guild's counter; a cleared one counts as full and a waiting one
// as untouched. With a target of 5 and a counter of 3, the slot shows 3/5 and a bar at 0.6 as
// Current, 5/5 as Cleared and 0/5 as Waiting.
void GuildQuestSlot::Init(const GuildQuestData& quest, State state) {
    const int target = quest.guild_quest_count;
    const int progress = state == Cleared ? target : state == Current ? Guilds()->guildQuestCount : 0;
    // Kept for the button, which sends a request only if this was true at the last repaint.
    canCollect = state == Current && progress >= target;
    background->SetSprite(state == Current ? "c_window_28" : "c_window_71");
    QuestIdxName->SetText(cText::GetText(quest.guild_quest_name_id, "TEXT_ERROR"));
    QuestName->SetText(MissionOf(quest));
    rcvPoint->SetText(Format("{0}", quest.recv_user_point));
    rcvGp->SetText(Format("{0}", quest.guild_donate_point));
    progressCount->SetText(Format("{0}/{1}", progress, target));
    // Testing the target first keeps the bar at 1 when the counter has passed it, and avoids a
    // division by a target of zero.
    progressBar->SetValue(progress >= target ? 1 : static_cast<float>(progress) / static_cast<float>(target));
    completeGO->SetActive(state == Cleared);
    rcvBtn->SetActive(state != Cleared);
    rcvBtn->SetBlockDisplay(!canCollect); // tapping the grey button explains why the reward can't be collected
}

// The amounts under "1" and "2" are added to what the player has, while the values under "4", "6",
// "7" and "8" replace the stored ones.
static void TakeReward(const Record& reply) {
    static constexpr int doneText = 260332, thanksText = 260283;
    static constexpr Color underline{1, 0.92f, 0.016f, 1};
    GuildData* guild = Guilds()->MyGuild();
    // Without a guild there is nothing to book the reward in, so the reply is dropped without a
    // popup.
    if (!guild) return;
    const RecordReader read("guild quest", *reply);
    const int donated = read.Get<int>("1");
    guild->GuildChar.DonatePoint += donated;
    guild->GuildInfo.day_accure_donate += donated;
    Guilds()->SetGuildCoin(Guilds()->GuildCoin() + read.Get<int>("2"));
    Guilds()->guildQuestID = static_cast<int16_t>(read.Get<int>("7"));
    read("8", Guilds()->guildQuestCount)("4", guild->GuildInfo.exp_point)("6", guild->useable_accrue_donate);
    Guilds()->ReCalculateLevel();
    OrvaneUIManager::OpenUIControl(
        UIControlType::COMMON_POPUP_INFOR_POPUP,
        std::make_shared<CommonPopup_Infor>(cText::GetText(doneText), underline, cText::GetText(thanksText), 1.f));
    Guilds()->SetNewQuestReward(false);
    // The events come last because their listeners, such as GuildQuest::RefreshData, read the
    // quest id and counter stored above.
    Guilds()->OnRefreshInfo();
    Guilds()->OnRefreshQuest();
}

void GuildQuestSlot::OnPressRecieveRewardButton() {
    static constexpr int notYetText = 260282;
    if (canCollect) GuildCommands::Guild_RequestQuestReward(TakeReward);
    else OrvaneUIManager::YesPopup(notYetText);
}

// All three quests.

void GuildQuest::NameFields(Fields& f) {
    f("m_slotArr", m_slotArr);
    f.Optional("m_alertIcon", m_alertIcon); // on the window's tab, not in this template
}

// Runs each time the tab is shown, and paints at once instead of waiting for the first event.
void GuildQuest::Init() {
    Resubscribe(Guilds()->OnRefreshQuest, Ref(this), &GuildQuest::RefreshData);
    RefreshData();
}

void GuildQuest::RefreshData() {
    const auto quests = Guilds()->LoadGuildQuestData();
    const int current = Guilds()->GetCurrentQuestIdx();
    // Goes through the slots, not the quests: slots without a quest are hidden, and quests beyond
    // the last slot would not appear.
    for (int i = 0; i < std::ssize(m_slotArr); i++) {
        using enum GuildQuestSlot::State;
        const auto slot = m_slotArr[static_cast<size_t>(i)];
        slot->Object().SetActive(i < std::ssize(quests));
        // A negative guildQuestID makes every slot Cleared, whatever the current index is.
        // Otherwise the position decides: with a current index of 1, slot 0 is Cleared, slot 1 is
        // Current and slot 2 is Waiting.
        if (i < std::ssize(quests))
            slot->Init(*quests[static_cast<size_t>(i)], Guilds()->guildQuestID < 0 || i < current ? Cleared
                                                        : i == current                            ? Current
                                                                                                  : Waiting);
    }
    m_alertIcon->SetActive(Guilds()->IsAvailGetGuildQuestReward());
}
