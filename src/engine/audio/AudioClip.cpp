#include "engine/audio/AudioClip.h"

#include "engine/Errors.h"

#include <cstring>

namespace {

struct Chunk { // the fields are little-endian, like our CPUs
    char tag[4];
    uint32_t size;
};
struct WaveFormat {
    uint16_t encoding, channels;
    uint32_t rate, bytesPerSecond;
    uint16_t frameSize, bits;
};

void Require(bool holds, const char* otherwise) {
    if (!holds) throw FormatError(std::string("Not a good sound: ") + otherwise);
}

template <class T>
T Read(std::string_view bytes) {
    Require(bytes.size() >= sizeof(T), "it is cut short");
    T value;
    std::memcpy(&value, bytes.data(), sizeof(T));
    return value;
}

std::string Chunked(const char* tag, std::string_view body) {
    const auto size = static_cast<uint32_t>(body.size());
    return (tag + std::string(reinterpret_cast<const char*>(&size), 4)).append(body);
}

} // namespace

AudioClip AudioClip::FromWav(std::string_view bytes) {
    Require(bytes.size() >= 12 && bytes.starts_with("RIFF") && bytes.substr(8).starts_with("WAVE"),
            "it is no wave file");
    WaveFormat format{};
    for (bytes.remove_prefix(12);;) {
        const size_t size = Read<Chunk>(bytes).size;
        const std::string_view body = bytes.substr(sizeof(Chunk), size);
        Require(body.size() == size, "it is cut short");
        if (bytes.starts_with("fmt ")) format = Read<WaveFormat>(body);
        if (bytes.starts_with("data")) {
            Require(format.encoding == 1 && format.channels == 1 && format.bits == 16,
                    "it isn't one channel of 16 bits");
            Require(format.rate >= 4000 && format.rate <= 192000 && size >= 2, "its rate or length is out of range");
            AudioClip clip{"", static_cast<int>(format.rate), std::vector<int16_t>(size / 2)};
            std::memcpy(clip.samples.data(), body.data(), clip.samples.size() * 2);
            return clip;
        }
        bytes.remove_prefix(std::min(bytes.size(), sizeof(Chunk) + size + size % 2));
    }
}

std::string AudioClip::ToWav() const {
    const WaveFormat format{1, 1, static_cast<uint32_t>(rate), static_cast<uint32_t>(rate) * 2, 2, 16};
    return Chunked("RIFF", "WAVE" + Chunked("fmt ", {reinterpret_cast<const char*>(&format), sizeof(format)}) +
                               Chunked("data", {reinterpret_cast<const char*>(samples.data()), samples.size() * 2}));
}

const ResourceKind AudioClip::Kind{.name = "sound", .endings = {".wav"},
                                   .load = [](const ResourceFile& file) {
                                       const auto clip = std::make_shared<AudioClip>(FromWav(file.bytes));
                                       clip->name = file.name;
                                       return clip;
                                   },
                                   .loadsOnWorker = true};
