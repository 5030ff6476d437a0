#include "user/goods/Purse.h"

#include "engine/Errors.h"
#include "engine/Format.h"
#include "ground/core/NamedEnum.h"

static std::vector<const Purse*>& Purses() {
    static std::vector<const Purse*> all;
    return all;
}

Purse::Purse(E_GIFT_TYPE kind, Read read, Write write) : kind(kind), read(read), write(write) {
    Purses().push_back(this);
}

const Purse& Purse::Of(E_GIFT_TYPE kind) {
    const auto found = std::ranges::find(Purses(), kind, &Purse::kind);
    if (found == Purses().end()) throw ArgumentError(Format("{0} is no currency", kind), "kind");
    return **found;
}
