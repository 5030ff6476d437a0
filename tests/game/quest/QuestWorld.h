#pragma once
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/quest/QuestCommands.h"
#include "ground/data/tables/monsters/MOBARRANGE.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"
#include "sample/files/SampleTables.h"
#include "sample/server/quests/Quests.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"

/// A player in the field, with shortcuts for quests.
class QuestWorld : public FieldTest {
protected:
    using FieldTest::FieldTest;
    using enum eQuestPositionType;
    static constexpr int Slime = 5001, Bee = 5002;

    static CharacterQuestInfo& Quests() { return Own().CharQuestInfo; }
    static std::shared_ptr<DCharQuest> Held(eQuestPositionType place) { return Quests().GetDCharQuest(place, false); }
    static int HeldID(eQuestPositionType place) { return Held(place) ? Held(place)->Data->quest_id : 0; }
    static const QuestData* Row(int id) { return QuestDataManager::Instance()->GetQuestData_ByQuestID(id); }

    struct Holding {
        eQuestPositionType place;
        int id;
        std::array<int, 2> counts{};
    };
    /// Quests that the hero already has; for Hero::more.
    static auto With(std::vector<Holding> quests) {
        return [quests](::User&, OwnedCharacter& character) {
            for (const Holding& each : quests) character.Of<QuestLog>().Take(each.place, each.id).counts = each.counts;
        };
    }

    void Accept(int id) {
        QuestCommands::SendQuestAcceptReq(id);
        Wait(0.1);
    }
    void HandIn(eQuestPositionType place) {
        QuestCommands::SendQuestRewardReq(Held(place), -1, 0);
        Wait(2);
    }

    /// Does what client and server do when a monster of this kind is killed on its own map, without the fight and the
    /// way there.
    void Kill(int monsterId, int times = 1) {
        const auto monsters = MonsterSpawnManager::Instance();
        while (times-- > 0) {
            if (const auto keys = monsters->GetMonsterKeyList(monsterId, MonsterAIType::NONE); !keys.empty())
                monsters->OnPlayerMonsterKill_AITYPE(MonsterAIType::FIELD_NORMAL, keys[0]);
            OnServer([=](::User& user) {
                const auto message = Keys({{"id", monsterId}});
                int& map = PlayedBy(user).map;
                const int here = std::exchange(map, HuntingGround(monsterId, map));
                FieldHook::Run(FieldHook::Kill, user, *message);
                map = here;
                user.Send(Protocol::MONSTER_DEATH_INFO, message);
            });
            Wait(0.05);
        }
    }

    /// Records each window that opens from now on, with its NPC.
    void WatchWindows() {
        OrvaneUIManager::Instance()->OnUIListChange.Add(nullptr, [this] {
            for (const auto& window : OrvaneUIManager::Instance()->ItemList(UIPriorType::normal))
                if (seenWindows.insert(Life(window.Get()).Id()).second)
                    opened.emplace_back(window->UIType, window->NpcNo);
        });
    }
    std::vector<std::pair<const UIControlType*, int>> Opened() { return std::exchange(opened, {}); }

private:
    static int HuntingGround(int monsterId, int here) {
        int found = 0;
        for (const MOBARRANGE& each : SampleTable<&MOBARRANGE::No>().Rows())
            if (each.MobID == monsterId && (found == 0 || each.MapIndex() == here)) found = each.MapIndex();
        return found;
    }

    std::set<int> seenWindows;
    std::vector<std::pair<const UIControlType*, int>> opened;
};
