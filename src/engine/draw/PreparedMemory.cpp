#include "engine/draw/PreparedMemory.h"

#include "engine/Workers.h"

#include <cstdint>
#include <cstdlib>
#include <malloc.h>
#include <sys/mman.h>

static constexpr size_t Page = 4096;

size_t PreparedMemory::OfTexture(int width, int height) {
    constexpr size_t edge = 64; // the driver rounds texture sizes up to a multiple of this
    return 4 * (static_cast<size_t>(width) + edge) * (static_cast<size_t>(height) + edge);
}

void PreparedMemory::Prepare() {
    // the number and size of the blocks; larger ones would go back to the system when freed
    constexpr size_t rooms = 4, bytes = 30 << 20;
    for (size_t i = 0; i < rooms; i++) Workers::Run([room = std::make_shared<PreparedMemory>(bytes)] { room->Touch(); });
}

PreparedMemory::PreparedMemory(size_t bytes) : size(bytes) {
    constexpr int most = 32 << 20;
    static const bool isKept = mallopt(M_MMAP_THRESHOLD, most) && mallopt(M_TRIM_THRESHOLD, 8 * most);
    if (isKept) memory.reset(static_cast<char*>(std::malloc(size)));
}

void PreparedMemory::Free::operator()(char* all) const { std::free(all); }

void PreparedMemory::Touch() const {
    if (!memory) return;
    const uintptr_t from = (reinterpret_cast<uintptr_t>(memory.get()) + Page - 1) / Page * Page;
    const uintptr_t to = (reinterpret_cast<uintptr_t>(memory.get()) + size) / Page * Page;
    // the system provides large pages far faster
    if (from < to) madvise(reinterpret_cast<void*>(from), to - from, MADV_HUGEPAGE);
    for (size_t i = 0; i < size; i += Page) static_cast<volatile char*>(memory.get())[i] = 0;
}
