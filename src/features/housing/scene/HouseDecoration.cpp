#include "features/housing/scene/HouseDecoration.h"

#include "engine/BigEndian.h"
#include "engine/Log.h"
#include "ground/net/wire/RecordReader.h"

namespace {

/// Reads consecutive numbers.
struct Numbers {
    std::span<const uint8_t> left;
    Numbers& operator()(auto& member) {
        member = BigEndian::Read<std::remove_reference_t<decltype(member)>>(left.data());
        left = left.subspan(sizeof(member));
        return *this;
    }
};

template <class Entry>
std::vector<Entry> ReadEntries(int count, std::span<const uint8_t> bytes, size_t size, auto read) {
    std::vector<Entry> entries;
    for (; count > 0; count--, bytes = bytes.subspan(size)) {
        if (bytes.size() < size) {
            PlatformLog::Error("a house's list ends too early");
            break;
        }
        read(Numbers{bytes}, entries.emplace_back());
    }
    return entries;
}

std::vector<UpgradeInfo> ReadUpgrades(bool isMine, int count, std::span<const uint8_t> bytes) {
    return ReadEntries<UpgradeInfo>(count, bytes, isMine ? 40 : 32, [=](Numbers read, UpgradeInfo& upgrade) {
        read(upgrade.seq);
        if (isMine) read(upgrade.remainMilliTime);
        for (int i = 0; i < 3; i++) {
            int64_t pet = 0;
            read(pet);
            if (pet != 0) upgrade.upgradePetSeq.push_back(pet);
        }
    });
}

} // namespace

HouseDecoration::HouseDecoration(bool isMine, int furnitureCount, std::span<const uint8_t> furnitureArray, int petCount,
                                 std::span<const uint8_t> petArray) {
    furnitures = ReadEntries<ServerHouseFurniture>(
        furnitureCount, furnitureArray, isMine ? 17 : 7, [=](Numbers read, ServerHouseFurniture& piece) {
            if (isMine) read(piece.seq)(piece.id);
            read(piece.deco_id)(piece.x)(piece.y)(piece.layer);
        });
    pets = ReadEntries<ServerHousePet>(petCount, petArray, isMine ? 16 : 4, [=](Numbers read, ServerHousePet& pet) {
        if (isMine) read(pet.seq);
        uint8_t place = 0;
        read(pet.id)(place)(pet.tilex);
        pet.floor = place >> 5;
        pet.tiley = 31 - (place & 31); // sent with rows starting at the bottom
        if (isMine) read(pet.update_time);
    });
}

HouseDecoration HouseDecoration::Read(bool isMine, const GSObject& reply) {
    const RecordReader read("a house's contents", reply);
    const auto bytes = [&](const char* key) {
        return read.Has(key) ? read.Bytes(key).left : std::span<const uint8_t>();
    };
    HouseDecoration deco(isMine, read.Get<int16_t>("s2"), bytes("2"), read.Get<int16_t>("s3"), bytes("3"));
    deco.upgradeInfoList = ReadUpgrades(isMine, read.Get<int16_t>("s4"), bytes("4"));
    return deco;
}
