/*
 * Defines some OpenGL ES functions in the program itself, so that its calls arrive here first.
 * They go on to the driver until IdleDriver sets the shared flag, which nothing here takes back;
 * from then on they return at once. GL functions that are not defined here are not affected by the
 * flag.
 */
#include "benchmarks/IdleDriver.h"

#include <GLES3/gl3.h>
#include <dlfcn.h>

static bool isIdle = false;

void IdleDriver() {
    isIdle = true;
}

// The function given as template argument supplies the pointer's type and gives each GL function
// an instance, and so a static pointer, of its own. The lookup runs once, with __func__ as the
// name. RTLD_NEXT skips the definition in this program; an ordinary lookup could find it again and
// call itself without end.
template <auto own>
static void PassOn(const char* name, auto... arguments) {
    static const auto drivers = reinterpret_cast<decltype(own)>(dlsym(RTLD_NEXT, name));
    if (!isIdle) drivers(arguments...);
}

// In place of the driver's.

void glClear(GLbitfield what) {
    PassOn<glClear>(__func__, what);
}

void glDrawElements(GLenum mode, GLsizei count, GLenum type, const void* first) {
    PassOn<glDrawElements>(__func__, mode, count, type, first);
}

void glTexImage2D(GLenum target, GLint level, GLint kept, GLsizei width, GLsizei height, GLint border,
                  GLenum given, GLenum type, const void* pixels) {
    PassOn<glTexImage2D>(__func__, target, level, kept, width, height, border, given, type, pixels);
}

void glTexStorage2D(GLenum target, GLsizei levels, GLenum kept, GLsizei width, GLsizei height) {
    PassOn<glTexStorage2D>(__func__, target, levels, kept, width, height);
}

void glTexSubImage2D(GLenum target, GLint level, GLint left, GLint bottom, GLsizei width, GLsizei height,
                     GLenum given, GLenum type, const void* pixels) {
    PassOn<glTexSubImage2D>(__func__, target, level, left, bottom, width, height, given, type, pixels);
}

void glBlitFramebuffer(GLint left, GLint bottom, GLint right, GLint top, GLint toLeft, GLint toBottom,
                       GLint toRight, GLint toTop, GLbitfield what, GLenum filter) {
    PassOn<glBlitFramebuffer>(__func__, left, bottom, right, top, toLeft, toBottom, toRight, toTop, what,
                              filter);
}

void glRenderbufferStorage(GLenum target, GLenum kept, GLsizei width, GLsizei height) {
    PassOn<glRenderbufferStorage>(__func__, target, kept, width, height);
}

void glRenderbufferStorageMultisample(GLenum target, GLsizei samples, GLenum kept, GLsizei width,
                                      GLsizei height) {
    PassOn<glRenderbufferStorageMultisample>(__func__, target, samples, kept, width, height);
}
