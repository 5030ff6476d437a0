#pragma once
#include "engine/Vector.h"

#include <cstdint>
#include <string>

class ByteArray;

/// Compact records of a character's actions. The field's messages use MovementPacket instead.
struct N_BaseMultiData {
    virtual ~N_BaseMultiData() = default;
    virtual void Read(ByteArray& bytes);
    void Write(ByteArray& bytes) const;

protected:
    /// Reads or writes one field after another.
    struct Codec {
        ByteArray& bytes;
        bool reads;
        const Codec& operator()(uint8_t& value) const;
        const Codec& operator()(float& value) const;
        const Codec& Hundredths(float& value) const; // stored as an integer
    };
    virtual void Fields(const Codec&) {}
};

struct N_MoveMultiData_0 : N_BaseMultiData {
    uint8_t hor = 0;
    void Fields(const Codec& c) override { c(hor); }
};
struct N_MoveMultiData_1 : N_BaseMultiData {
    uint8_t fixedCount = 0;
    void Fields(const Codec& c) override { c(fixedCount); }
};
struct N_PosMultiData_0 : N_BaseMultiData {
    float posX = 0, posY = 0;
    void Fields(const Codec& c) override { c(posX)(posY); }
};
struct N_JumpMultiData_0 : N_BaseMultiData {
    uint8_t hor = 0;
    float startPosX = 0, startPosY = 0;
    void Fields(const Codec& c) override { c(hor)(startPosX)(startPosY); }
};
struct N_JumpMultiData_1 : N_JumpMultiData_0 {
    uint8_t fixedCount = 0;
    void Fields(const Codec& c) override { N_JumpMultiData_0::Fields(c(fixedCount)); }
};

struct BaseMultiData : N_BaseMultiData {
    uint8_t seq = 0;
    virtual bool hasFinalPos() const { return false; }
    virtual Vector2 GetFinalPos() const; // if the record has no final position, logs an error and returns zero
};

struct HorMultiData : BaseMultiData {
    uint8_t hor = 0;
    void Fields(const Codec& c) override { c(hor); }
};
struct MoveMultiData : HorMultiData {
    float PosX = 0, PosY = 0;
    void Fields(const Codec& c) override { c(hor).Hundredths(PosX).Hundredths(PosY); }
    bool hasFinalPos() const override { return true; }
    Vector2 GetFinalPos() const override { return {PosX, PosY}; }
    std::string ToString() const;
};
struct PosMultiData : BaseMultiData {
    float posX = 0, posY = 0;
    void Fields(const Codec& c) override { c.Hundredths(posX).Hundredths(posY); }
    bool hasFinalPos() const override { return true; }
    Vector2 GetFinalPos() const override { return {posX, posY}; }
    std::string ToString() const;
};
struct JumpMultiData : HorMultiData {
    float extraJumpPower = 0, startPosX = 0, startPosY = 0;
    uint8_t jumpCount = 0;
    void Fields(const Codec& c) override {
        c(extraJumpPower)(hor).Hundredths(startPosX).Hundredths(startPosY)(jumpCount);
    }
    std::string ToString() const;
};
struct AttackMultiData : BaseMultiData {
    int16_t PetID = 0, SkillID = 0;
    float startPosX = 0, startPosY = 0;
    void Fields(const Codec& c) override { c(startPosX)(startPosY); }
    void Read(ByteArray& bytes) override; // if bytes are missing, logs a warning and changes nothing
    bool hasFinalPos() const override { return true; }
    Vector2 GetFinalPos() const override { return {startPosX, startPosY}; }
    std::string ToString() const;
};
struct BuffMultiData : BaseMultiData {
    int16_t buffID = 0;
    int64_t buffRmdTime = 0;
    std::string ToString() const;
};
struct SkillCastingMultiData : BaseMultiData {
    int skillID = 0;
};
