#include "engine/draw/Texture.h"

#include "engine/BigEndian.h"
#include "engine/Clock.h"
#include "engine/Errors.h"
#include "engine/Json.h"
#include "engine/PerRun.h"
#include "engine/Resources.h"
#include "engine/Workers.h"
#include "engine/draw/DrawStats.h"
#include "engine/draw/PreparedMemory.h"
#include "engine/draw/SoftwareRendering.h"

#include <GLES3/gl3.h>
#include <mutex>
#include <unordered_set>

const ResourceKind Texture::Kind{
    .name = "texture",
    .endings = {".png"},
    .load = [](const ResourceFile& file) { return FromPng(file.bytes, file.name); },
    .loadsOnWorker = true,
    .discard = [](void* texture) { static_cast<Texture*>(texture)->Discard(); }};

const ResourceKind RenderTexture::Kind{"render texture", {".target"}, [](const ResourceFile& file) {
    const Json size = Json::Parse(file.bytes);
    const int width = size["width"].AsInt(512), height = size["height"].AsInt(512);
    if (std::min(width, height) < 1 || std::max(width, height) > 4096) throw FormatError("no size for a texture");
    return std::make_shared<RenderTexture>(width, height);
}};

namespace {

constexpr float secondsKept = 10;

struct AllTextures {
    std::mutex lock; // workers create textures, too
    std::unordered_set<const Texture*> textures;
};
AllTextures& Every() {
    static AllTextures& all = *new AllTextures;
    return all;
}

std::atomic<bool> keepsDecoded = false;

} // namespace

/// Which texels of a picture are opaque, and which are visible at all: a bit each.
class TexelCovers {
public:
    bool Empty() const { return opaque.empty(); }

    void Read(const unsigned char* pixels, int width, int height) {
        rowSize = (static_cast<size_t>(width) + 63) / 64;
        opaque.resize(rowSize * static_cast<size_t>(height));
        seen.resize(opaque.size());
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++, pixels += 4) {
                opaque[Word(x, y)] |= uint64_t{pixels[3] == 255} << (x % 64);
                seen[Word(x, y)] |= uint64_t{pixels[3] > 0} << (x % 64);
            }
    }

    /// How opaque a range of texels is. `right` and `top` are included.
    Texture::Cover Of(int left, int bottom, int right, int top) const {
        bool isAll = true, isNothing = true;
        for (int y = bottom; y <= top && (isAll || isNothing); y++)
            for (int x = left; x <= right; x += 64 - x % 64) {
                const int more = std::min(right - x, 63 - x % 64);
                const uint64_t wanted = (~uint64_t{0} >> (63 - more)) << (x % 64);
                isAll &= (opaque[Word(x, y)] & wanted) == wanted;
                isNothing &= (seen[Word(x, y)] & wanted) == 0;
            }
        return isAll ? Texture::Cover::All : isNothing ? Texture::Cover::Nothing : Texture::Cover::Some;
    }

private:
    size_t Word(int x, int y) const { return static_cast<size_t>(y) * rowSize + static_cast<size_t>(x) / 64; }
    std::vector<uint64_t> opaque, seen;
    size_t rowSize = 0;
};

/// A PNG file. Its pixels are decoded when needed, and freed again.
struct Texture::File {
    File(std::string_view png, std::string name) : name(std::move(name)), png(png) {
        constexpr size_t header = 16; // the part of the file that contains the picture's size
        const bool isWhole = png.size() > header + 8 && png.find("IHDR") == header - 4 && png.rfind("IEND") != png.npos;
        const auto number = [&](size_t at) { return BigEndian::Read<int>(reinterpret_cast<const uint8_t*>(&png[at])); };
        if (isWhole) {
            width = number(header);
            height = number(header + 4);
        }
        if (std::min(width, height) < 1) throw FormatError("Not a good PNG picture");
        if (!Picture::IsPossible(static_cast<size_t>(width), static_cast<size_t>(height), png.size()))
            throw FormatError("Not a good PNG picture: too large");
    }

    const std::string name, png;
    int width = 0, height = 0;
    std::mutex lock; // guards everything below
    std::vector<unsigned char> pixels;
    TexelCovers covers; // kept when the pixels are freed
    std::optional<PreparedMemory> room;
    std::atomic<bool> isReady = false, isAsked = false;
    GLuint keptName = 0; // the OpenGL texture that all textures of the file share with KeepDecoded

    size_t Size() const { return size_t{4} * static_cast<size_t>(width) * static_cast<size_t>(height); }

    /// Can be called on any thread. If another thread is already decoding the file, this waits until that is done.
    void Decode() {
        std::lock_guard guard(lock);
        if (isReady) return;
        if (const auto tell = onDecoded.load()) tell(name, Size());
        if (room) room->Touch();
        Picture::ReadPng(png, [&](int, int) {
            pixels.resize(Size());
            return pixels.data();
        });
        if (covers.Empty()) covers.Read(pixels.data(), width, height);
        isReady = true;
    }

    /// Has a worker decode the pixels if needed. False until that is done.
    static bool Fetch(const std::shared_ptr<File>& file) {
        if (file->isReady) return true;
        if (keepsDecoded || file->Size() <= Large) return file->Decode(), true;
        if (file->isAsked.exchange(true)) return false;
        if (const std::unique_lock guard(file->lock, std::try_to_lock); guard && SoftwareRendering::IsOn())
            file->room.emplace(PreparedMemory::OfTexture(file->width, file->height));
        Workers::Run([file] { file->Decode(); });
        return false;
    }

    void Drop() {
        const std::unique_lock guard(lock, std::try_to_lock);
        if (keepsDecoded || !guard) return;
        std::vector<unsigned char>().swap(pixels);
        room.reset();
        isReady = isAsked = false;
    }
};

void Texture::KeepDecoded(bool on) { keepsDecoded = on; }

Texture::Texture(int width, int height, WithoutPixels) : width(width), height(height) {
    std::lock_guard guard(Every().lock);
    Every().textures.insert(this);
}

Texture::Texture(Picture picture, std::string name) : Texture(picture.width, picture.height, WithoutPixels{}) {
    this->name = std::move(name);
    changedTo = height;
    const auto* first = reinterpret_cast<const unsigned char*>(picture.pixels.data());
    bytes.assign(first, first + picture.pixels.size() * sizeof(Color32));
}

Texture::Texture(int width, int height, Format format) : Texture(width, height, WithoutPixels{}) {
    this->format = format;
    keepsBytes = true;
    changedTo = height;
    bytes.resize(static_cast<size_t>(width) * static_cast<size_t>(height) * (format == Format::Color ? 4 : 1));
}

std::shared_ptr<Texture> Texture::FromPng(std::string_view png, std::string name) {
    std::shared_ptr<File> file;
    if (keepsDecoded) {
        static std::mutex lock;
        // the keys are the files' bytes, not copies of them
        static auto& known = *new std::map<std::string_view, std::shared_ptr<File>>;
        std::lock_guard guard(lock);
        if (const auto found = known.find(png); found != known.end()) file = found->second;
        else file = std::make_shared<File>(png, name);
        known.emplace(file->png, file);
    } else {
        file = std::make_shared<File>(png, name);
    }
    // a small picture is decoded quickly, and an invalid one is reported immediately
    if (file->Size() <= Large) file->Decode();
    std::shared_ptr<Texture> texture(new Texture(file->width, file->height, WithoutPixels{}));
    texture->name = std::move(name);
    texture->file = std::move(file);
    return texture;
}

Texture::~Texture() {
    LeaveDriver();
    std::lock_guard guard(Every().lock);
    Every().textures.erase(this);
}

void Texture::Keep() const {
    neededAt = Clock::UnscaledTime();
    if (file && !glName && file->Size() > Large) File::Fetch(file);
}

void Texture::GiveBack() {
    std::lock_guard guard(Every().lock);
    for (const Texture* each : Every().textures) {
        if (!each->file) continue;
        if (each->neededAt < 0) each->neededAt = Clock::UnscaledTime();
        if (Clock::UnscaledTime() - each->neededAt < secondsKept) continue;
        each->LeaveDriver();
        each->file->Drop();
    }
}

void Texture::LeaveDriver() const {
    if (glName && !(file && file->keptName == glName)) glDeleteTextures(1, &glName);
    glName = 0;
    boundAs = -1;
}

size_t Texture::BytesHeld() const {
    const size_t drawn = glName ? size_t{format == Format::Color ? 4u : 1u} * static_cast<size_t>(width * height) : 0;
    return drawn + bytes.capacity() + (file ? file->png.size() + (file->isReady ? file->Size() : 0) : 0);
}

std::vector<std::pair<std::string, size_t>> Texture::Held() {
    std::vector<std::pair<std::string, size_t>> held;
    std::lock_guard guard(Every().lock);
    for (const Texture* each : Every().textures) held.emplace_back(each->name, each->BytesHeld());
    return held;
}

void Texture::Write(int x, int y, int partWidth, int partHeight, const unsigned char* source) {
    if (!keepsBytes || std::min({x, y, partWidth, partHeight}) < 0 || partWidth > width - x || partHeight > height - y)
        throw OutOfRangeError("no such part of a texture to write");
    const int pixelSize = format == Format::Color ? 4 : 1;
    for (int row = 0; row < partHeight; row++)
        std::copy_n(source + row * partWidth * pixelSize, partWidth * pixelSize,
                    bytes.begin() + ((y + row) * width + x) * pixelSize);
    const bool first = changedFrom == changedTo;
    changedFrom = first ? y : std::min(changedFrom, y);
    changedTo = first ? y + partHeight : std::max(changedTo, y + partHeight);
}

void Texture::Clear() {
    std::fill(bytes.begin(), bytes.end(), static_cast<unsigned char>(0));
    changedFrom = 0;
    changedTo = height;
}

void Texture::Discard() {
    LeaveDriver();
    bytes = std::vector<unsigned char>(sizeof(Color32));
    file = nullptr;
    keepsBytes = true;
    width = height = 1;
    Grow(1, 1);
}

void Texture::Grow(int newWidth, int newHeight) {
    if (!keepsBytes || newWidth < width || newHeight < height) throw OutOfRangeError("a texture can't grow so");
    const int pixelSize = format == Format::Color ? 4 : 1, oldRow = width * pixelSize, newRow = newWidth * pixelSize;
    std::vector<unsigned char> larger(static_cast<size_t>(newRow) * static_cast<size_t>(newHeight));
    for (int y = 0; y < height; y++) std::copy_n(bytes.begin() + y * oldRow, oldRow, larger.begin() + y * newRow);
    bytes = std::move(larger);
    width = newWidth;
    height = newHeight;
    changedFrom = 0;
    changedTo = height;
    LeaveDriver();
}

/// Drawn in place of a texture whose pixels aren't there yet.
static const Texture& Blank() {
    static const auto& blank = *new Texture(Picture(1, 1), "Blank");
    return blank;
}

/// How many bytes of large pictures may still be uploaded in this frame. Uploading more would delay the frame.
static size_t& LeftForNow() {
    constexpr size_t bytesAFrame = 3'000'000;
    static int frame = -1;
    static size_t left = 0;
    if (std::exchange(frame, Clock::FrameCount()) != Clock::FrameCount()) left = bytesAFrame;
    return left;
}

Texture::Cover Texture::CoverOf(const Rect& part) const {
    if (!file || !glName || changedFrom < changedTo) return Cover::Some;
    constexpr float half = 0.5f; // a smooth texture blends in neighbouring texels up to this distance
    const auto texel = [](float at, int size) { return std::clamp(static_cast<int>(std::floor(at)), 0, size - 1); };
    const auto w = static_cast<float>(width), h = static_cast<float>(height);
    return file->covers.Of(texel(part.x * w - half, width), texel(part.y * h - half, height),
                           texel(part.Right() * w + half, width), texel(part.Top() * h + half, height));
}

unsigned Texture::Bind() const {
    neededAt = Clock::UnscaledTime();
    if (!glName && file) glName = file->keptName;
    const bool fresh = !glName, inParts = file && file->Size() > Large && !keepsDecoded;
    if (fresh && file) {
        // Allocating a large texture uses up all that may be uploaded in this frame.
        if (!File::Fetch(file) || (inParts && std::exchange(LeftForNow(), 0) == 0))
            return drawStats.texturesToCome++, Blank().Bind();
        changedFrom = 0;
        changedTo = height;
    }
    if (fresh) glGenTextures(1, &glName);
    glBindTexture(GL_TEXTURE_2D, glName);
    if (fresh && file) file->room.reset();
    if (fresh && format == Format::Color) SoftwareRendering::AllocateColors(width, height);
    else if (fresh) glTexStorage2D(GL_TEXTURE_2D, 1, GL_R8, width, height);
    if (fresh && file && keepsDecoded) file->keptName = glName;
    if (const int sampling = smooth * 2 + repeat; boundAs != sampling || (file && file->keptName)) {
        boundAs = sampling;
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    }
    if (const auto& texels = file ? file->pixels : bytes; changedFrom < changedTo && !texels.empty()) {
        const size_t rowSize = texels.size() / static_cast<size_t>(height);
        const int rows = std::min(changedTo - changedFrom, inParts ? static_cast<int>(LeftForNow() / rowSize) : height);
        if (inParts) LeftForNow() -= static_cast<size_t>(rows) * rowSize;
        glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
        const unsigned char* first = texels.data() + static_cast<size_t>(changedFrom) * rowSize;
        if (rows > 0 && format == Format::Color) SoftwareRendering::UploadColors(changedFrom, width, rows, first);
        else if (rows > 0)
            glTexSubImage2D(GL_TEXTURE_2D, 0, 0, changedFrom, width, rows, GL_RED, GL_UNSIGNED_BYTE, first);
        drawStats.uploadedBytes += static_cast<size_t>(rows) * rowSize;
        changedFrom += rows;
        if (changedFrom < changedTo) return drawStats.texturesToCome++, Blank().Bind();
        changedFrom = changedTo = 0;
        if (!keepsBytes) std::vector<unsigned char>().swap(bytes);
        if (file) file->Drop();
    }
    return glName;
}

Picture Texture::Pixels() const {
    Picture picture(width, height);
    if (file) return Picture::FromPng(file->png);
    if (!bytes.empty() && format == Format::Color) {
        std::copy(bytes.begin(), bytes.end(), reinterpret_cast<unsigned char*>(picture.pixels.data()));
    } else if (!bytes.empty()) {
        for (size_t i = 0; i < bytes.size(); i++) picture.pixels[i] = {255, 255, 255, bytes[i]};
    } else if (glName) {
        GLint before;
        glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &before);
        GLuint framebuffer;
        glGenFramebuffers(1, &framebuffer);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
        glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, glName, 0);
        glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
        glBindFramebuffer(GL_READ_FRAMEBUFFER, static_cast<GLuint>(before));
        glDeleteFramebuffers(1, &framebuffer);
    }
    return picture;
}

const std::shared_ptr<Texture>& Texture::White() {
    // never destroyed: the graphics driver may be gone by then
    static const auto& white = *new std::shared_ptr(std::make_shared<Texture>(Picture(1, 1, Color32{}), "White"));
    return white;
}

RenderTexture::~RenderTexture() {
    if (!framebuffer) return;
    glDeleteFramebuffers(1, &framebuffer);
    glDeleteRenderbuffers(1, &depthAndStencil);
}

unsigned RenderTexture::Framebuffer() const {
    if (!framebuffer) {
        const unsigned color = Bind();
        glGenFramebuffers(1, &framebuffer);
        glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, color, 0);
        if (!hasDepth) return framebuffer;
        glGenRenderbuffers(1, &depthAndStencil);
        glBindRenderbuffer(GL_RENDERBUFFER, depthAndStencil);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depthAndStencil);
    }
    return framebuffer;
}

static PerRun<std::vector<std::shared_ptr<RenderTexture>>> pool;

std::shared_ptr<RenderTexture> RenderTexture::Temporary(int width, int height) {
    std::erase_if(*pool, [&](const auto& each) {
        return each.use_count() == 1 && (each->Width() != width || each->Height() != height);
    });
    for (const auto& each : *pool)
        if (each.use_count() == 1) return each;
    return pool->emplace_back(std::make_shared<RenderTexture>(width, height));
}
