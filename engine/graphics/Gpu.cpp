/*
 * Draws batches of triangles with OpenGL ES and keeps the shaders, textures and framebuffers for
 * it in one shared State. Start must run in each new context; it raises the context number by
 * which Has tells whether a texture's name is still good. Target or TargetSamples chooses the
 * framebuffer and viewport that Clear, Draw, Read and CopyTo then work on. Shaders are compiled
 * and textures uploaded when something first needs them. MakeRoom gives up textures that came from
 * files, and Bind reads them again when they are next drawn.
 */
#include "engine/graphics/Gpu.h"

#include <GLES3/gl3.h>
#include <malloc.h>

#include <algorithm>
#include <cstddef>
#include <map>
#include <numbers>

#include "engine/base/Log.h"
#include "engine/device/Screen.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/PackedBitmap.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/TexturePixels.h"
#include "engine/time/Clock.h"

namespace {

// What every shader in content/shaders/ finds in place. Colours are premultiplied everywhere.
constexpr char cornerShader[] = R"(#version 300 es
layout(location = 0) in vec2 cornerPlace;
layout(location = 1) in vec2 cornerTexture;
layout(location = 2) in vec4 cornerColor;
layout(location = 3) in vec2 cornerExtra;
out highp vec2 place;
out vec4 color;
out vec2 extra;
void main() {
    gl_Position = vec4(cornerPlace, 0.0, 1.0);
    place = cornerTexture;
    color = cornerColor;
    extra = cornerExtra;
}
)";
// Stands before the text of each shader file, so the file must not declare these names or a
// version itself. The last line makes the compiler's messages count from the file's own first
// line.
constexpr char pixelShaderStart[] = R"(#version 300 es
precision mediump float;
in highp vec2 place;
in vec4 color;
in vec2 extra;
out vec4 pixel;
uniform sampler2D _MainTex;
#line 1
)";

struct Program {
    struct Uniform {
        Property name;
        GLint place;
        GLenum type;
        GLint unit;  // of a texture
    };
    GLuint name = 0;
    std::vector<Uniform> uniforms;
};

/// A driver without a graphics card starts a new list of work whenever the last one is still being drawn. It
/// keeps each list with all its pages, also deleted ones, until it needs that many again. So it is given the
/// time to finish wherever it would start one.
class SingleList {
public:
    void Start() {
        const std::string_view driver = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
        m_isNeeded = driver.starts_with("llvmpipe");
    }
    void Finish() {
        if (m_isNeeded) glFinish();
        m_textures.clear();
        m_bytes = 0;
    }
    void Target(GLuint framebuffer) {
        // Another framebuffer or a new frame would begin a new list. Going on in the same one
        // within a frame doesn't, so nothing has to wait there.
        if (framebuffer != m_framebuffer || Clock::frame() != m_frame) Finish();
        m_framebuffer = framebuffer;
        m_frame = Clock::frame();
    }
    void Add(const Texture& texture) {
        if (!m_isNeeded || std::ranges::count(m_textures, &texture)) return;
        constexpr size_t mostBytes = 60 << 20;  // the driver ends a list at 64 MB
        const size_t own = texture.pixels().bytes;
        // With 50 MB listed, a texture of 12 MB would make 62, so the list is finished first and
        // the count begins again at 12 MB. A texture that is listed already costs nothing more.
        if (m_bytes + own > mostBytes) Finish();
        m_textures.push_back(&texture);
        m_bytes += own;
    }

private:
    bool m_isNeeded = false;
    GLuint m_framebuffer = 0;
    int64_t m_frame = 0;
    // These are only compared, not followed, so a texture that is gone does no harm here.
    std::vector<const Texture*> m_textures;
    size_t m_bytes = 0;
};

/// One for all pictures, as large as the largest so far.
struct SampleSheet {
    GLuint framebuffer = 0;
    GLuint colors = 0;
    GLuint depth = 0;
    int width = 0;
    int height = 0;

    void Grow(int leastWidth, int leastHeight) {
        if (!framebuffer) {
            glGenFramebuffers(1, &framebuffer);
            glGenRenderbuffers(1, &colors);
            glGenRenderbuffers(1, &depth);
        }
        // Each side grows by itself: after 100 x 200 and 200 x 100 the sheet is 200 x 200. New
        // storage loses what was drawn before.
        width = std::max(width, leastWidth);
        height = std::max(height, leastHeight);
        glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
        Attach(colors, GL_RGBA8, GL_COLOR_ATTACHMENT0);
        Attach(depth, GL_DEPTH_COMPONENT16, GL_DEPTH_ATTACHMENT);
    }

    // Colours and depth need the same number of samples, or the framebuffer is incomplete. So both
    // get theirs here, 4 or as many as the driver allows.
    void Attach(GLuint buffer, GLenum format, GLenum place) const {
        GLint most = 0;
        glGetIntegerv(GL_MAX_SAMPLES, &most);
        glBindRenderbuffer(GL_RENDERBUFFER, buffer);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, std::min(most, 4), format, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
    }
};

/// What is drawn into of the present target.
struct Viewport {
    int x = 0, y = 0, width = 0, height = 0;
};

struct State {
    int context = 0;  // grows with each start
    bool isOn = false;
    GLuint vertices = 0;
    GLuint triangles = 0;
    GLuint layout = 0;
    std::map<std::string, Program, std::less<>> programs;
    std::vector<std::string> unmade;  // shaders that nothing has needed yet
    // Lets WarmUp draw with a texture that was in use anyway.
    Ref<const Texture> lastTexture;
    SampleSheet samples;
    Viewport viewport;
    SingleList list;
    std::vector<Texture*> fromFiles;  // whose pixels the driver holds
    std::string fileBytes;            // of the one that was read last, kept for its room
};

State& Shared() {
    static State state;
    return state;
}

void DrawInto(GLuint framebuffer, int width, int height) {
    // Only the screen, framebuffer 0, has a margin; pictures are drawn from their corner.
    Vector2 margin = framebuffer ? Vector2() : Screen::margin();
    const Viewport& part =
        Shared().viewport = {static_cast<int>(margin.x), static_cast<int>(margin.y), width, height};
    // This comes before the bind, so that work for the old framebuffer is finished before the new
    // one takes over.
    Shared().list.Target(framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glViewport(part.x, part.y, width, height);
}

void Complain(const std::string& shader, GLuint name, decltype(glGetShaderInfoLog) read) {
    char text[1000] = "";
    read(name, sizeof text, nullptr, text);
    Log::Error("shader {0}: {1}", shader, text);
}

GLuint Compile(GLenum kind, std::initializer_list<const char*> parts, const std::string& shader) {
    GLuint name = glCreateShader(kind);
    glShaderSource(name, static_cast<GLsizei>(parts.size()), parts.begin(), nullptr);
    glCompileShader(name);
    GLint isDone = 0;
    glGetShaderiv(name, GL_COMPILE_STATUS, &isDone);
    if (!isDone) Complain(shader, name, glGetShaderInfoLog);
    // The name is returned even after a failure. Linking then fails too, and Make deals with both
    // cases there.
    return name;
}

void FindUniforms(Program& program) {
    GLint count = 0;
    glGetProgramiv(program.name, GL_ACTIVE_UNIFORMS, &count);
    // glUniform1i acts on the program in use, so the program has to be chosen before the loop.
    glUseProgram(program.name);
    GLint unit = 0;
    for (GLint i = 0; i < count; ++i) {
        char name[100] = "";
        GLint size = 0;
        GLenum type = 0;
        glGetActiveUniform(program.name, static_cast<GLuint>(i), sizeof name, nullptr, &size, &type, name);
        GLint place = glGetUniformLocation(program.name, name);
        // The picture that is drawn always comes first.
        GLint own = type != GL_SAMPLER_2D ? 0 : std::string_view(name) == "_MainTex" ? 0 : ++unit;
        if (type == GL_SAMPLER_2D) glUniform1i(place, own);
        program.uniforms.push_back({name, place, type, own});
    }
}

Program Make(const std::string& shader) {
    Program program;
    std::string source;
    if (!Content::ReadFile("shaders/" + shader + ".glsl", source)) {
        Log::Error("there is no shader {0}", shader);
        return program;
    }
    GLuint corner = Compile(GL_VERTEX_SHADER, {cornerShader}, shader);
    GLuint pixel = Compile(GL_FRAGMENT_SHADER, {pixelShaderStart, source.c_str()}, shader);
    program.name = glCreateProgram();
    glAttachShader(program.name, corner);
    glAttachShader(program.name, pixel);
    glLinkProgram(program.name);
    // An attached shader is only marked here and goes when its program is deleted.
    glDeleteShader(corner);
    glDeleteShader(pixel);
    GLint isDone = 0;
    glGetProgramiv(program.name, GL_LINK_STATUS, &isDone);
    if (isDone) {
        FindUniforms(program);
    } else {
        Complain(shader, program.name, glGetProgramInfoLog);
        glDeleteProgram(program.name);
        program.name = 0;
    }
    return program;
}

Program& Find(const std::string& shader) {
    auto found = Shared().programs.find(shader);
    if (found == Shared().programs.end()) {
        std::erase(Shared().unmade, shader);
        // A shader that failed is stored as well, with the name 0, so it is compiled and reported
        // once and not with each batch.
        found = Shared().programs.emplace(shader, Make(shader)).first;
    }
    // A failed shader is replaced by "sprite". If that one failed too it is returned as it is, or
    // the call would go on forever.
    return found->second.name || shader == "sprite" ? found->second : Find("sprite");
}

GLenum FormatOf(int channels) {
    return channels == 4 ? GL_RGBA : GL_RED;
}

/// From pixels that begin at the bottom, as textures do; without any it only makes room.
void Fill(int level, int width, int height, int channels, const uint8_t* pixels = nullptr) {
    glTexImage2D(GL_TEXTURE_2D, level, channels == 4 ? GL_RGBA8 : GL_R8, width, height, 0, FormatOf(channels),
                 GL_UNSIGNED_BYTE, pixels);
}

/// Where a picture is shown much reduced the driver draws from its smaller level alone, so a small screen
/// needs no other.
bool IsHalfEnough(const Texture& texture) {
    const float pixelsPerUnit = Screen::size().y / 720;
    // A screen 1440 high has 2 pixels per unit, which puts the limit at about 2.83: a texture of
    // density 3 is halved, one of density 2.5 is not.
    return texture.pixels().density > std::numbers::sqrt2_v<float> * pixelsPerUnit;
}

void FillFromFile(const Texture& texture) {
    TexturePixels& pixels = texture.pixels();
    std::string& bytes = Shared().fileBytes;
    if (!Content::ReadFile(pixels.file, bytes)) throw std::runtime_error("it is missing");
    const PackedBitmap packed(bytes);
    std::span levels(packed.levels());
    // Only trilinear textures use smaller levels, so others load just the first and are never
    // halved.
    if (texture.filter() != Texture::Filter::Trilinear) levels = levels.first(1);
    pixels.isHalf = levels.size() > 1 && IsHalfEnough(texture);
    // Of levels 512, 256 and 128 wide, 256 and 128 remain. Of two levels only one remains, and
    // hasLevels becomes false.
    if (pixels.isHalf) levels = levels.subspan(1);
    pixels.hasLevels = levels.size() > 1;
    // All levels at once, or the driver makes room for a whole chain of them.
    glTexStorage2D(GL_TEXTURE_2D, static_cast<GLsizei>(levels.size()),
                   packed.channels() == 4 ? GL_RGBA8 : GL_R8, levels[0].width, levels[0].height);
    pixels.bytes = 0;
    for (GLint i = 0; const PackedBitmap::Level& level : levels) {
        packed.Unpack(level, [&](const PackedBitmap::Strip& strip) {
            glTexSubImage2D(GL_TEXTURE_2D, i, 0, strip.firstRow, level.width, strip.rows,
                            FormatOf(packed.channels()), GL_UNSIGNED_BYTE, strip.pixels);
        });
        pixels.bytes += static_cast<size_t>(level.width * level.height * packed.channels());
        ++i;
    }
    // Reached only when all levels are in place, so MakeRoom doesn't count a texture whose file
    // failed.
    Shared().fromFiles.push_back(const_cast<Texture*>(&texture));
}

void SetFilter(const Texture& texture) {
    bool hasLevels = texture.pixels().hasLevels;
    bool isPoint = texture.filter() == Texture::Filter::Point;
    // A filter with levels on a texture that was given only level 0 by glTexImage2D makes it
    // incomplete, and it would be sampled as black.
    GLint whenSmaller = isPoint ? GL_NEAREST : hasLevels ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR;
    auto wrap = [](bool repeats) { return repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE; };
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, whenSmaller);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, isPoint ? GL_NEAREST : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap(texture.repeats()));
    // A strip repeats along its width only.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap(texture.repeats() && !texture.isStrip()));
}

void HandOver(const Texture& texture) {
    TexturePixels& pixels = texture.pixels();
    // The room that was made for a file can't be made anew.
    if (!pixels.file.empty()) Gpu::Forget(const_cast<Texture&>(texture));
    // After Forget or a new context the old names mean nothing. Setting the framebuffer to 0 makes
    // Target create another around the new texture.
    if (pixels.context != Shared().context) {
        pixels.context = Shared().context;
        pixels.framebuffer = 0;
        glGenTextures(1, &pixels.name);
    }
    glBindTexture(GL_TEXTURE_2D, pixels.name);
    // Rows are packed without gaps. The default alignment of 4 would misread one-channel rows
    // whose width is no multiple of 4.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    pixels.isStale = false;
    pixels.hasLevels = false;
    pixels.isHalf = false;
    // An estimate at four bytes a pixel; FillFromFile replaces it with the sum of the levels it
    // loads.
    pixels.bytes = static_cast<size_t>(texture.width() * texture.height() * 4);
    if (!pixels.bitmap.pixels.empty()) {
        // The copy is turned, so the texture's own bitmap keeps its order of rows.
        Bitmap turned = pixels.bitmap;
        turned.Turn();
        Fill(0, turned.width, turned.height, turned.channels, turned.pixels.data());
    } else if (pixels.file.empty()) {
        Fill(0, texture.width(), texture.height(), 4);
    } else {
        // A missing file is reported once: context and isStale are set already, so the texture
        // counts as ready and isn't tried again with every Bind.
        try {
            FillFromFile(texture);
        } catch (const std::runtime_error& problem) {
            Log::Error("{0} can't be shown: {1}", pixels.file, problem.what());
        }
    }
    SetFilter(texture);
}

void Bind(const Texture& texture) {
    // MakeRoom and SeenLately go by this frame number.
    texture.pixels().lastUsed = Clock::frame();
    if (Gpu::IsReady(texture))
        glBindTexture(GL_TEXTURE_2D, texture.pixels().name);
    else
        HandOver(texture);
}

const Material& Plain() {
    static const Material material("sprite");
    return material;
}

/// Every property the shader knows gets a value, so that none is left from another material.
void Use(const Program& program, const Material& material) {
    glUseProgram(program.name);
    for (auto& uniform : program.uniforms) {
        switch (uniform.type) {
            case GL_FLOAT:
                glUniform1f(uniform.place, material.Number(uniform.name));
                break;
            case GL_FLOAT_VEC2: {
                Vector2 pair = material.Pair(uniform.name);
                glUniform2f(uniform.place, pair.x, pair.y);
                break;
            }
            case GL_FLOAT_VEC4: {
                Color color = material.GetColor(uniform.name);
                glUniform4f(uniform.place, color.r, color.g, color.b, color.a);
                break;
            }
            case GL_FLOAT_MAT4: {
                Matrix4 matrix = material.GetMatrix(uniform.name);
                glUniformMatrix4fv(uniform.place, 1, GL_FALSE, matrix.m.data());
                break;
            }
            case GL_SAMPLER_2D: {
                // Unit 0 belongs to the batch's own texture, which Sender binds.
                if (uniform.unit == 0) break;
                glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(uniform.unit));
                Texture* texture = material.GetTexture(uniform.name);
                Bind(texture ? *texture : Texture::white());
                // Every other bind here relies on unit 0 being active, so it is made active again
                // at once.
                glActiveTexture(GL_TEXTURE0);
                break;
            }
            default:
                Log::Error("shader {0}: {1} is of a kind that materials don't have", material.shader(),
                           uniform.name.name());
        }
    }
}

/// Sends out batches and changes only what the one before left otherwise.
class Sender {
public:
    void Send(const Gpu::Batch& batch) {
        const Material& material = batch.material ? *batch.material : Plain();
        const Texture& texture = batch.texture ? *batch.texture : Texture::white();
        if (&material != m_material) Use(Find(material.shader()), material);
        if (&texture != m_texture) {
            // Bind may upload the texture and so set its size in bytes, which Add then counts. The
            // other way round Add would see an old size.
            Bind(texture);
            Shared().list.Add(texture);
        }
        m_material = &material;
        m_texture = &texture;
        // The batch counts in indices, the driver in bytes: a first of 6 becomes an offset of 24.
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.count), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(batch.first * sizeof(uint32_t)));
    }
    const Texture* texture() const { return m_texture; }

private:
    // Both are null at the start of each Draw, so the first batch sets everything, and changes
    // made to a material between two Draws take effect.
    const Material* m_material = nullptr;
    const Texture* m_texture = nullptr;
};

}  // namespace

void Gpu::Start() {
    // Otherwise the heap keeps the room of pages that a driver without a graphics card has let go.
    mallopt(M_MMAP_THRESHOLD, 1 << 20);
    State& state = Shared();
    ++state.context;
    state.isOn = true;
    // The names in these belong to the context before, so they are dropped without deleting
    // anything in the new one.
    state.programs.clear();
    state.fromFiles.clear();
    state.samples = {};
    state.list.Start();
    state.unmade = Content::Names("shaders");
    glGenVertexArrays(1, &state.layout);
    glGenBuffers(1, &state.vertices);
    glGenBuffers(1, &state.triangles);
    // The layout and both buffers stay bound from here on. Draw fills them without binding, so
    // code that binds others has to restore these.
    glBindVertexArray(state.layout);
    glBindBuffer(GL_ARRAY_BUFFER, state.vertices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, state.triangles);
    auto field = [](GLuint place, GLint count, GLenum type, GLboolean isFraction, size_t offset) {
        glEnableVertexAttribArray(place);
        glVertexAttribPointer(place, count, type, isFraction, sizeof(Vertex),
                              reinterpret_cast<const void*>(offset));
    };
    field(0, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, place));
    field(1, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, texture));
    // Four bytes from 0 to 255 reach the shader as fractions from 0 to 1.
    field(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, offsetof(Vertex, color));
    field(3, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, extra));
    glDisable(GL_DITHER);
    glDepthFunc(GL_LEQUAL);
    glEnable(GL_BLEND);
    // Fits premultiplied colours: the source is added as it is, and what lies below is weakened by
    // the source's alpha.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    // Made at once because Find falls back on it for any shader that fails. It has to follow the
    // filling of unmade, from which it is taken out.
    Find("sprite");
}

void Gpu::Stop() {
    // Nothing is deleted. From now on Has is false for all textures and Draw does nothing.
    Shared().isOn = false;
}

bool Gpu::isOn() {
    return Shared().isOn;
}

void Gpu::WarmUp() {
    if (Shared().unmade.empty()) return;
    // Drivers leave most of the work to the first use, so draw nothing with it.
    const Material material(Shared().unmade.back());
    // All three corners lie on one point, so the triangle covers no pixel.
    const Vertex corners[3] = {};
    const uint32_t triangles[] = {0, 1, 2};
    const Batch batches[] = {{Shared().lastTexture, &material, false, 0, 3}};
    Draw(corners, triangles, batches);
}

void Gpu::Target(const Texture* picture, int width, int height) {
    GLuint framebuffer = 0;
    if (picture) {
        TexturePixels& pixels = picture->pixels();
        if (!Has(*picture)) HandOver(*picture);
        // Made when the picture first becomes a target and kept until Forget. The depth buffer is
        // for batches that hide others.
        if (!pixels.framebuffer) {
            glGenFramebuffers(1, &pixels.framebuffer);
            glBindFramebuffer(GL_FRAMEBUFFER, pixels.framebuffer);
            glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, pixels.name, 0);
            glGenRenderbuffers(1, &pixels.depth);
            glBindRenderbuffer(GL_RENDERBUFFER, pixels.depth);
            glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT16, picture->width(), picture->height());
            glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, pixels.depth);
        }
        framebuffer = pixels.framebuffer;
    }
    DrawInto(framebuffer, width, height);
}

void Gpu::TargetSamples(int width, int height) {
    SampleSheet& sheet = Shared().samples;
    // The sheet may be larger than what is asked for; the viewport then covers only its lower left
    // part.
    if (sheet.width < width || sheet.height < height) sheet.Grow(width, height);
    DrawInto(sheet.framebuffer, width, height);
}

void Gpu::Resolve(const Texture& picture) {
    const int width = picture.width(), height = picture.height();
    Target(&picture, width, height);
    // Target has bound the picture for both reading and drawing; this changes only the side that
    // is read. The two rectangles must be equal, because samples can't be scaled while they are
    // merged.
    glBindFramebuffer(GL_READ_FRAMEBUFFER, Shared().samples.framebuffer);
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    Shared().list.Finish();
    // Binds the picture for reading again too, so that Read or CopyTo afterwards take from it and
    // not from the samples.
    Target(&picture, width, height);
}

void Gpu::Clear(const Color& color) {
    // glClear ignores the viewport. With a margin the whole screen is made black first, then the
    // scissor limits the colour to the part inside.
    if (const Viewport& part = Shared().viewport; part.x || part.y) {
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
        glEnable(GL_SCISSOR_TEST);
        glScissor(part.x, part.y, part.width, part.height);
    }
    // Premultiplied like all colours: 1, 0.5, 0 at alpha 0.5 becomes 0.5, 0.25, 0, 0.5.
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    glClear(GL_COLOR_BUFFER_BIT);
    glDisable(GL_SCISSOR_TEST);
}

void Gpu::Draw(std::span<const Vertex> vertices, std::span<const uint32_t> triangles,
               std::span<const Batch> batches) {
    if (batches.empty() || !isOn()) return;
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size_bytes()), vertices.data(),
                 GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(triangles.size_bytes()), triangles.data(),
                 GL_STREAM_DRAW);
    Sender sender;
    // Each batch lies before the ones that came earlier.
    auto send = [&](size_t i) {
        // Three batches get the depths 0.75, 0.5 and 0.25, so a later one is nearer. An equal near
        // and far puts the whole batch at that depth.
        const float depth = 1 - static_cast<float>(i + 1) / static_cast<float>(batches.size() + 1);
        glDepthRangef(depth, depth);
        sender.Send(batches[i]);
    };
    // What hides others goes out first, the nearest at the start: so nobody works on what can't be seen.
    if (std::ranges::any_of(batches, &Batch::hides)) {
        glEnable(GL_DEPTH_TEST);
        // The mask has to be on before the clear, which otherwise leaves the depth buffer as it
        // was.
        glDepthMask(GL_TRUE);
        glClear(GL_DEPTH_BUFFER_BIT);
        glDisable(GL_BLEND);
        for (size_t i = batches.size(); i-- > 0;)
            if (batches[i].hides) send(i);
        glEnable(GL_BLEND);
        glDepthMask(GL_FALSE);
    }
    // The rest blends, so it goes from back to front. It is tested against the depths of what
    // hides but writes none itself. If nothing hides, the test is off and the order alone decides.
    for (size_t i = 0; i < batches.size(); ++i)
        if (!batches[i].hides) send(i);
    glDisable(GL_DEPTH_TEST);
    Shared().lastTexture = sender.texture();
}

Bitmap Gpu::Read(int width, int height) {
    Bitmap bitmap(width, height);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    // Rows come from the bottom up, so the bitmap is turned afterwards. A framebuffer with samples
    // can't be read: after TargetSamples, Resolve has to come first.
    glReadPixels(Shared().viewport.x, Shared().viewport.y, width, height, GL_RGBA, GL_UNSIGNED_BYTE,
                 bitmap.pixels.data());
    bitmap.Turn();
    return bitmap;
}

void Gpu::CopyTo(Texture& texture) {
    // The copy goes into existing storage, so the texture needs its room beforehand.
    if (!Has(texture)) HandOver(texture);
    glBindTexture(GL_TEXTURE_2D, texture.pixels().name);
    Shared().list.Finish();
    glCopyTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, Shared().viewport.x, Shared().viewport.y, texture.width(),
                        texture.height());
    Shared().list.Finish();
}

void Gpu::Take(const Texture& texture) {
    // Uploads the texture ahead of its first drawing, if it isn't ready.
    if (isOn()) Bind(texture);
}

void Gpu::Keep(const Texture& texture) {
    texture.pixels().lastUsed = Clock::frame();
}

std::vector<Texture*> Gpu::SeenLately() {
    std::vector<Texture*> seen = Shared().fromFiles;
    // Keeps those used in this frame or the one before.
    std::erase_if(seen, [](Texture* texture) { return texture->pixels().lastUsed < Clock::frame() - 1; });
    return seen;
}

void Gpu::MakeRoom() {
    constexpr size_t mostBytes = 90 << 20, withSmallPages = 110 << 20, small = 4 << 20;
    // As if all were read whole: a small screen keeps no more of them than a large one.
    auto sizeOf = [](const Texture* texture) {
        // A picture of 4 MB with a smaller level of 1 MB holds only the 1 MB when halved, and
        // counts as 5.
        return texture->pixels().bytes * (texture->pixels().isHalf ? 5 : 1);
    };
    auto& held = Shared().fromFiles;
    size_t sum = 0;
    for (Texture* texture : held) sum += sizeOf(texture);
    // Small pages free little, and many of them come and go with a scroll or a screen in front.
    auto dueAt = [&](const Texture* texture) {
        // A small page last used in frame 100 is due at 3700, but at 145 while the sum is above
        // 110 MB. The sum shrinks with each one forgotten, so the rest may get the longer time
        // back within the same call.
        const int idleFrames = sizeOf(texture) >= small ? 2 : sum > withSmallPages ? 45 : 3600;
        return texture->pixels().lastUsed + idleFrames;
    };
    while (sum > mostBytes) {
        Texture* first = *std::ranges::min_element(held, {}, dueAt);
        // If even the earliest isn't due, none is, and the sum may stay above the limit for now.
        if (dueAt(first) > Clock::frame()) return;
        sum -= sizeOf(first);
        Forget(*first);
    }
}

bool Gpu::Has(const Texture& texture) {
    return Shared().isOn && texture.pixels().context == Shared().context;
}

bool Gpu::IsReady(const Texture& texture) {
    // When the screen has grown, a halved texture can become too coarse; Bind then loads it anew.
    const bool isTooSmall = texture.pixels().isHalf && !IsHalfEnough(texture);
    return Has(texture) && !texture.pixels().isStale && !isTooSmall;
}

void Gpu::Forget(Texture& texture) {
    if (!Has(texture)) return;
    // The list holds plain pointers, so a texture has to leave it before it is destroyed.
    std::erase(Shared().fromFiles, &texture);
    TexturePixels& pixels = texture.pixels();
    glDeleteTextures(1, &pixels.name);
    if (pixels.framebuffer) {
        glDeleteFramebuffers(1, &pixels.framebuffer);
        glDeleteRenderbuffers(1, &pixels.depth);
    }
    // Start counts contexts from 1, so 0 matches none and the next Bind uploads again.
    pixels.context = 0;
}

void Gpu::FilterChanged(Texture& texture) {
    if (!Has(texture)) return;
    glBindTexture(GL_TEXTURE_2D, texture.pixels().name);
    // Changes only how the texture is sampled. One loaded without smaller levels stays without
    // them, even if it is trilinear now.
    SetFilter(texture);
}
