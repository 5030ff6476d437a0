#include "game/character/player/movement/MultiData.h"

#include "engine/Format.h"
#include "engine/Numbers.h"
#include "engine/net/GSObject.h"
#include "ground/core/Debugs.h"

void N_BaseMultiData::Read(ByteArray& bytes) { Fields({bytes, true}); }
void N_BaseMultiData::Write(ByteArray& bytes) const { const_cast<N_BaseMultiData*>(this)->Fields({bytes, false}); }

auto N_BaseMultiData::Codec::operator()(uint8_t& value) const -> const Codec& {
    if (reads) value = bytes.ReadByte();
    else bytes.WriteByte(value);
    return *this;
}
auto N_BaseMultiData::Codec::operator()(float& value) const -> const Codec& {
    if (reads) value = bytes.ReadFloat();
    else bytes.WriteFloat(value);
    return *this;
}
auto N_BaseMultiData::Codec::Hundredths(float& value) const -> const Codec& {
    if (reads) value = static_cast<float>(bytes.ReadInt()) / 100;
    else bytes.WriteInt(ToInt(value * 100));
    return *this;
}

Vector2 BaseMultiData::GetFinalPos() const { return Debugs::LogError("Unimplemented!"), Vector2{}; }

void AttackMultiData::Read(ByteArray& bytes) {
    if (bytes.Bytes.size() > 7) return BaseMultiData::Read(bytes);
    Debugs::LogWarning("AttackMultiData StartPosition ERROR. ByteArr Length: " + std::to_string(bytes.Bytes.size()));
}

std::string MoveMultiData::ToString() const { return Format(" dir:{0} PosX:{1} PosY:{2}", int{hor}, PosX, PosY); }
std::string PosMultiData::ToString() const { return Format(" posX:{0} posY:{1}", posX, posY); }
std::string JumpMultiData::ToString() const { return Format("JUMP hor:{0}", int{hor}); }
std::string AttackMultiData::ToString() const { return Format("ATTACK startPox:{0},{1}", startPosX, startPosY); }
std::string BuffMultiData::ToString() const {
    return Format("Buff Id : {0} Buff Remaining Time : {1}", buffID, buffRmdTime);
}
