/*
 * Decodes the two forms in which the server sends an item into the same ItemRecord, which
 * UserItemData then takes over. The packed form is read by position, so the order of the reads is
 * the format itself; the keyed form is read by name. The same key can mean different things in
 * them: "f" is the tradable flag in one and part of the third socket in the other.
 */
#include "user/items/ItemRecord.h"

#include "ground/net/wire/GSObjectUtil.h"
#include "ground/net/wire/RecordReader.h"

ItemRecord ItemRecord::FromPacked(const std::shared_ptr<GSObject>& obj) {
    return ReadRecord("UserItemData", obj, [&] {
        ItemRecord item;
        ByteArray core(obj->GetByteArray("0")->Bytes);
        item.serial = core.ReadLong();
        item.id = core.ReadInt();
        item.count = core.ReadShort();
        item.position = ITEM_POS{core.ReadByte()};
        // The first fields take 15 bytes and each option 3, so a 21-byte array fills two options
        // and leaves the others at their defaults. The braces guarantee that the index is read
        // before the value, which function arguments wouldn't.
        for (BasicOptionData& option : item.options)
            if (core.BytesAvailable() >= 3) option = {core.ReadShort(), core.ReadByte()};

        item.exp = GSObjectUtil::GetShort(obj, "1");
        // Without this key the group stays 0 and the sockets keep their defaults. If socket
        // enchanting is off, the bytes after the group id are left unread.
        if (obj->ContainsKey("2")) {
            ByteArray socket(obj->GetByteArray("2")->Bytes);
            item.puzzleGroupId = socket.ReadShort();
            if (UsesSocketEnchant())
                for (PuzzleEnchantInfo& info : item.sockets) info = {socket.ReadByte(), socket.ReadInt()};
        }
        item.grindingCount = GSObjectUtil::GetByte(obj, "3");
        item.usedDurability = GSObjectUtil::GetByte(obj, "4");
        item.tradable = GSObjectUtil::GetByte(obj, "f");
        return item;
    });
}

ItemRecord ItemRecord::FromKeyed(const std::shared_ptr<GSObject>& obj) {
    return ReadRecord("UserItemData", obj, [&] {
        ItemRecord item;
        item.serial = obj->GetLong("1");
        item.id = obj->GetInt("2");
        item.count = obj->GetShort("3");
        item.position = ITEM_POS{obj->GetByte("4")};
        item.exp = obj->GetShort("5");
        item.puzzleGroupId = obj->GetShort("6");
        item.options = {{{obj->GetShort("7"), obj->GetByte("8")},
                         {obj->GetShort("9"), obj->GetByte("10")},
                         {obj->GetShort("11"), obj->GetByte("12")},
                         {obj->GetShort("13"), obj->GetByte("14")}}};
        item.grindingCount = obj->GetByte("15");
        item.usedDurability = obj->GetByte("16");
        item.tradable = obj->GetByte("17");
        // These keys are read only with socket enchanting, so a record without them is accepted
        // when it is off.
        if (UsesSocketEnchant())
            item.sockets = {{{obj->GetByte("a"), obj->GetInt("b")},
                             {obj->GetByte("c"), obj->GetInt("d")},
                             {obj->GetByte("e"), obj->GetInt("f")}}};
        return item;
    });
}
