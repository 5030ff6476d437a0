#include "engine/draw/Texture.h"

#include "engine/Errors.h"
#include "engine/Json.h"
#include "engine/PerRun.h"
#include "engine/Resources.h"
#include "engine/draw/DrawStats.h"

#include <GLES3/gl3.h>
#include <atomic>
#include <mutex>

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

Texture::Texture(Picture picture, std::string name)
    : name(std::move(name)), width(picture.width), height(picture.height), changedTo(height) {
    const auto* first = reinterpret_cast<const unsigned char*>(picture.pixels.data());
    bytes.assign(first, first + picture.pixels.size() * sizeof(Color32));
}

Texture::Texture(int width, int height, Format format)
    : width(width), height(height), format(format), keepsBytes(true), changedTo(height) {
    bytes.resize(static_cast<size_t>(width) * static_cast<size_t>(height) * (format == Format::Color ? 4 : 1));
}

static std::atomic<bool> keepsDecoded = false;
void Texture::KeepDecoded() { keepsDecoded = true; }

std::shared_ptr<Texture> Texture::FromPng(std::string_view png, std::string name) {
    std::shared_ptr<Texture> texture;
    const auto decode = [&] {
        Picture::ReadPng(png, [&](int width, int height) {
            texture = std::make_shared<Texture>(width, height);
            return texture->bytes.data();
        });
        return texture;
    };
    if (keepsDecoded) {
        static std::mutex lock;
        static auto& known = *new std::map<std::string, std::shared_ptr<const Texture>, std::less<>>;
        std::lock_guard guard(lock);
        auto found = known.find(png);
        if (found == known.end()) found = known.emplace(png, decode()).first;
        texture.reset(new Texture(found->second->width, found->second->height, WithoutPixels{}));
        texture->decoded = &found->second->bytes;
        texture->changedTo = texture->height;
    } else {
        decode();
    }
    texture->name = std::move(name);
    texture->keepsBytes = false;
    return texture;
}

Texture::~Texture() {
    if (glName) glDeleteTextures(1, &glName);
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
    bytes = std::vector<unsigned char>(sizeof(Color32));
    decoded = nullptr;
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
    if (glName) glDeleteTextures(1, &glName);
    glName = 0;
    boundAs = -1;
}

unsigned Texture::Bind() const {
    const bool fresh = !glName;
    if (fresh) glGenTextures(1, &glName);
    glBindTexture(GL_TEXTURE_2D, glName);
    if (fresh) glTexStorage2D(GL_TEXTURE_2D, 1, format == Format::Color ? GL_RGBA8 : GL_R8, width, height);
    if (const int sampling = smooth * 2 + repeat; boundAs != sampling) {
        boundAs = sampling;
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    }
    if (const auto& texels = decoded ? *decoded : bytes; changedFrom < changedTo && !texels.empty()) {
        const size_t rowSize = texels.size() / static_cast<size_t>(height);
        glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, changedFrom, width, changedTo - changedFrom,
                        format == Format::Color ? GL_RGBA : GL_RED, GL_UNSIGNED_BYTE,
                        &texels[static_cast<size_t>(changedFrom) * rowSize]);
        drawStats.uploadedBytes += static_cast<size_t>(changedTo - changedFrom) * rowSize;
        changedFrom = changedTo = 0;
        if (!keepsBytes) std::vector<unsigned char>().swap(bytes);
        decoded = nullptr;
    }
    return glName;
}

Picture Texture::Pixels() const {
    Picture picture(width, height);
    if (const auto& texels = decoded ? *decoded : bytes; !texels.empty() && format == Format::Color) {
        std::copy(texels.begin(), texels.end(), reinterpret_cast<unsigned char*>(picture.pixels.data()));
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
        glGenRenderbuffers(1, &depthAndStencil);
        glBindRenderbuffer(GL_RENDERBUFFER, depthAndStencil);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width, height);
        glGenFramebuffers(1, &framebuffer);
        glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, color, 0);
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
