#pragma once
#include "game/character/combat/buffs/PlayerBuff.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/effects/EffectManager.h"
#include "game/field/fight/Fighters.h"
#include "game/monster/body/MonsterHealth.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "sample/server/Packed.h"
#include "tests/support/FieldTest.h"
#include "tests/support/ground/LoggedErrors.h"
#include "user/character/BuffTimeData.h"

/// In the bytes of these tests, the player's character is 00000065, the first bot 00000066 and the first slime
/// 000003E8.
class ResultsTest : public FieldTest {
protected:
    static constexpr int Mine = 0x65, Isa = 0x66, Slime = 0x3E8;
    using Texts = std::vector<std::string>;
    using Message = std::shared_ptr<GSObject>;

    static std::shared_ptr<ByteArray> Hex(std::string digits) {
        std::erase(digits, ' ');
        const auto bytes = std::make_shared<ByteArray>();
        for (size_t i = 0; i < digits.size(); i += 2) bytes->WriteByte(std::stoi(digits.substr(i, 2), nullptr, 16));
        return bytes;
    }
    static std::shared_ptr<GSArray> List(const Texts& entries) {
        const auto list = std::make_shared<GSArray>();
        for (const std::string& entry : entries) list->AddByteArray(Hex(entry));
        return list;
    }
    static std::shared_ptr<GSArray> Records(const std::vector<Message>& records) {
        return std::make_shared<GSArray>(std::vector<GSDataWrapper>(records.begin(), records.end()));
    }

    /// The result of an attack at (4.2, -8), facing right.
    static Message Result(int cid, const Texts& entries, int16_t skill = 172, int skillIndex = -1) {
        return Keys({{"1", int16_t{0}}, {"2", skill}, {"3", List(entries)}, {"4", Hex("000001A4 FFFFFCE0 01")},
                     {"5", cid}, {"6", uint8_t{1}}, {"7", skillIndex}, {"mmi", Hub().channelInfo.roomID}});
    }
    static Message WithSpawn(Message result, uint8_t kind, int key) {
        const Message spawn = Keys(
            {{"f", 5003}, {"e", kind}, {"m", 1}, {"x", 900}, {"y", -790}, {"i", key}, {"t", 0}, {"h", 777}, {"s", 0}});
        for (const auto& [name, value] : *spawn) result->Put(name, value);
        return result;
    }
    static Message Ranked(int cid) { return Keys({{"a", uint8_t{1}}, {"b", cid}, {"c", 50}, {"5", 1}, {"6", 1}}); }
    static Message Strike(int key, int x) {
        return Keys({{"1", uint8_t{0}}, {"2", 172}, {"3", std::vector{key}}, {"4", Packed(x, -800, true)},
                     {"6", uint8_t{1}}, {"7", std::vector<int>()}});
    }
    void Provoke(int key) {
        Protocol::REQUEST_ATTACK_FIELD_MONSTER->Send(Strike(key, static_cast<int>(PixelOf(Me()).x)));
        Settle();
    }
    void Land(const Texts& entries, int cid = 999) {
        Push(Protocol::REQUEST_ATTACK_FIELD_MONSTER, Result(cid, entries));
    }
    void Rejoin(int map) {
        LoseConnection();
        UntilPlaying(map);
    }

    /// The visible damage numbers, sorted by text.
    static Texts Numbers() {
        Texts shown;
        for (const auto& text : EffectManager::Instance()->dmgTxtRoot->GetAllInChildren<CustomTextMesh>())
            if (!text->Text().empty()) shown.push_back(text->Text());
        std::ranges::sort(shown);
        return shown;
    }
    static std::vector<int> BuffsOn(const ACharacterHealth& bearer) {
        std::vector<int> ids;
        for (const auto& buff : bearer.charBuffManager->BuffList()) ids.push_back(buff->buffReference->id);
        return ids;
    }
    static PlayerHealth& Health() { return *Me().playerHealth; }
    static MonsterAI& Mob(int key = Slime) { return *Fighters::Monster(key); }
};
