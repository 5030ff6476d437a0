#pragma once
#include "engine/BoxCollider.h"
#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "ground/data/tables/skills/SkillDataManager.h"
#include "ground/net/wire/MovementPacket.h"
#include "tests/support/FieldTest.h"

#include <deque>

/// A target that counts as a monster, but does nothing.
struct Dummy : ACharacterHealth {
    void Hit(const AttackerPacketData&, const VictimPacketData&) override {}
    void RemoveDebufF(int) override {}
};

/// In the town at x 10, facing right, with a server that only records the requests.
class Sparring : public FieldTest {
protected:
    using Requests = std::vector<std::shared_ptr<GSObject>>;
    using Bytes = std::vector<uint8_t>;
    using Ids = std::vector<int>;
    using enum eAttackProtocolType;

    void Enter(uint8_t job = 2) {
        Join({.job = job, .level = 10, .x = 1000, .y = 784});
        Me().CharacterState().facingDirection = 1;
        Me().playerHealth->SetMaxMP(100);
        Me().playerHealth->SetMaxFP(100);
        Me().playerHealth->SetEnergy(100);
        hits = Listen(Protocol::REQUEST_ATTACK_FIELD_MONSTER);
        casts = Listen(Protocol::REQUEST_CAST_SKILL_ATTACK);
        starts = Listen(Protocol::REQUEST_START_CHARGE);
        stops = Listen(Protocol::REQUEST_STOP_CHARGE);
        Wait(0.1);
    }
    const Requests* Listen(const Protocol* command) {
        Unanswered({command});
        return &Watch(command);
    }

    static PlayerBaseAttack& Arms() { return *Me().playerAttack; }
    static int Running() { return Arms().CurrentAttack() ? Arms().CurrentAttack()->Skill().skill_id : 0; }
    void Button(bool down, double seconds) {
        Arms().attackInput = down;
        Wait(seconds);
    }

    /// Returns a copy of a skill, to be changed before it is equipped.
    SkillData& Skill(int id) { return skills.emplace_back(*SkillDataManager::Instance()->GetData_SkillData(id)); }
    static void Equip(eAttackProtocolType type, const std::vector<const SkillData*>& slots) {
        const auto groups = PlayerCharacterInit::GetAttackGroupList(type, slots);
        for (int slot = 0; const auto& group : groups) {
            if (group) {
                group->index = slot;
                group->baseSkillId = group->skillData->skill_id;
                group->SetCost(nullptr);
            }
            slot++;
        }
        type == PETSKILL ? Arms().SetPetSkills(groups) : Arms().SetJobSkills(groups);
    }

    /// Places a dummy, 0.2 units wide, this far to the right of the character.
    static Ref<Dummy> Stand(int key, float ahead, int hp = 100) {
        const auto object = SceneObject::Create("dummy");
        object->SetPosition(Me().Object().Position() + Vector3{ahead, 0.5f, 0});
        const auto dummy = object->Add<Dummy>();
        dummy->CharacterState = std::make_shared<CharacterStateContainer>();
        dummy->hitArea = object->Add<BoxCollider>();
        dummy->hitArea->size = {0.2f, 1, 1};
        dummy->id = key;
        dummy->SetFaction(Faction::Monster);
        dummy->SetMaxHP(hp);
        dummy->SetHP(hp);
        return dummy;
    }

    /// Returns the value of one key from each hit that was sent since the last call.
    template <class T>
    std::vector<T> Sent(T (*of)(const GSObject&)) {
        Settle();
        std::vector<T> fresh;
        for (; read < hits->size(); read++) fresh.push_back(of(*(*hits)[read]));
        return fresh;
    }
    Ids SentSkills() { return Sent(+[](const GSObject& hit) -> int { return hit.GetInt("2"); }); }
    std::vector<Ids> SentMonsters() { return Sent(+[](const GSObject& hit) -> Ids { return hit.GetIntArray("3"); }); }
    std::vector<Ids> SentPlayers() { return Sent(+[](const GSObject& hit) -> Ids { return hit.GetIntArray("7"); }); }

    const Requests *hits = nullptr, *casts = nullptr, *starts = nullptr, *stops = nullptr;

private:
    std::deque<SkillData> skills;
    size_t read = 0;
};
