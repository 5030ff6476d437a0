#include "sample/server/account/AccountBlock.h"

#include <stdexcept>

struct Group {
    const char* name;
    size_t bytes;
};
#define GROUP_ROW(name, bytes) {#name, bytes},
static constexpr Group Groups[] = {ACCOUNT_GROUPS(GROUP_ROW)};

static auto& Writers() {
    static std::array<void (*)(User&, ByteArray&), std::size(Groups)> writers{};
    return writers;
}

BlockWriter::BlockWriter(Group group, void (*write)(User&, ByteArray&)) {
    if (std::exchange(Writers().at(group), write))
        throw std::logic_error(std::string(Groups[group].name) + " is written twice");
}

std::shared_ptr<ByteArray> BlockWriter::Whole(User& user) {
    auto block = std::make_shared<ByteArray>();
    size_t end = 0;
    for (size_t i = 0; i < std::size(Groups); i++) {
        end += Groups[i].bytes;
        if (Writers()[i]) Writers()[i](user, *block);
        else block->Bytes.resize(end);
        if (block->Bytes.size() != end) throw std::logic_error(std::string(Groups[i].name) + " has another length");
    }
    return block;
}
