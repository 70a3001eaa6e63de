/*
 * Opens the desktop window with its OpenGL ES 3 context through SDL and passes on what happens to
 * it. TakeEvents drains SDL's queue, State::Take sorts the events, and they end up in Input,
 * Pointers, Joysticks, Application or Screen. Mouse and touch places go through OnScreen, which
 * needs the size and margin that MeasureScreen gave to Screen, so the constructor measures before
 * it returns. The on-screen keyboard at the end switches SDL's text input, without which typed
 * letters don't arrive as text.
 */
#include "engine/device/Window.h"

#include <SDL.h>
#include <pthread.h>
#include <sys/prctl.h>

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <map>
#include <stdexcept>
#include <string>

#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "engine/device/Joysticks.h"
#include "engine/device/OnScreenKeyboard.h"
#include "engine/device/Screen.h"
#include "engine/ui/Pointers.h"

struct Window::State {
    Kind kind;
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    // Follows the events in TakeWindow; while it is set, TakeEvents waits for a moment.
    bool isHidden = false;

    void MeasureScreen();
    Vector2 Place(int x, int y) const;
    void Take(const SDL_Event& event);
    void TakeWindow(const SDL_WindowEvent& event);
    void TakeKey(const SDL_KeyboardEvent& event, bool isDown);
    void TakeFinger(const SDL_TouchFingerEvent& event);
};

namespace {

// Goes by what the layout puts on the key, not by its place. Letters, digits and F keys are
// counted from the first of their row, so Key has to list each row without gaps: SDLK_c lies 2
// after SDLK_a and gives Key::A + 2.
Key KeyOf(const SDL_Keysym& pressed) {
    SDL_Keycode code = pressed.sym;
    // Where a layout has no Latin letters, their places on an English keyboard count.
    bool isLetter = pressed.scancode >= SDL_SCANCODE_A && pressed.scancode <= SDL_SCANCODE_Z;
    // No key of the layout gives an "a", as on a Russian one. The key at SDL_SCANCODE_D then
    // becomes SDLK_a + 3, which is "d".
    if (isLetter && SDL_GetScancodeFromKey(SDLK_a) == SDL_SCANCODE_UNKNOWN)
        code = SDLK_a + (pressed.scancode - SDL_SCANCODE_A);
    auto from = [code](SDL_Keycode first, Key own) {
        return static_cast<Key>(static_cast<int>(own) + (code - first));
    };
    if (code >= SDLK_a && code <= SDLK_z) return from(SDLK_a, Key::A);
    if (code >= SDLK_0 && code <= SDLK_9) return from(SDLK_0, Key::Digit0);
    if (code >= SDLK_F1 && code <= SDLK_F12) return from(SDLK_F1, Key::F1);
    static const std::map<SDL_Keycode, Key> others = {
        {SDLK_LEFT, Key::Left},
        {SDLK_RIGHT, Key::Right},
        {SDLK_UP, Key::Up},
        {SDLK_DOWN, Key::Down},
        {SDLK_SPACE, Key::Space},
        {SDLK_RETURN, Key::Enter},
        {SDLK_KP_ENTER, Key::Enter},
        {SDLK_TAB, Key::Tab},
        {SDLK_BACKSPACE, Key::Backspace},
        {SDLK_DELETE, Key::Delete},
        {SDLK_HOME, Key::Home},
        {SDLK_END, Key::End},
        {SDLK_PAGEUP, Key::PageUp},
        {SDLK_PAGEDOWN, Key::PageDown},
        {SDLK_ESCAPE, Key::Escape},
        {SDLK_AC_BACK, Key::Escape},
        {SDLK_LSHIFT, Key::LeftShift},
        {SDLK_RSHIFT, Key::RightShift},
        {SDLK_LCTRL, Key::LeftControl},
        {SDLK_RCTRL, Key::RightControl},
        {SDLK_LALT, Key::LeftAlt},
        {SDLK_RALT, Key::RightAlt},
    };
    auto found = others.find(code);
    return found == others.end() ? Key::None : found->second;
}

/// A window of that shape which lies with its frame in what the display leaves free, as large as wanted if it
/// can.
SDL_Rect WithinDisplay(Vector2 size) {
    constexpr float frameWidth = 12, frameHeight = 40;  // nobody knows them before there is a window
    SDL_Rect free;
    if (SDL_GetDisplayUsableBounds(0, &free) != 0)
        return {SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, static_cast<int>(size.x),
                static_cast<int>(size.y)};
    Vector2 room = {static_cast<float>(free.w) - frameWidth, static_cast<float>(free.h) - frameHeight};
    // One factor for both sides keeps the shape, and the 1 keeps a small window from growing. With
    // 1292 by 840 free there is room for 1280 by 800; a wanted 1600 by 900 gets the factor 0.8 and
    // becomes 1280 by 720. Neither side of the size may be 0.
    size = size * std::min({1.0f, room.x / size.x, room.y / size.y});
    Vector2 corner = (room - size) / 2;
    return {free.x + static_cast<int>(corner.x), free.y + static_cast<int>(corner.y),
            static_cast<int>(size.x), static_cast<int>(size.y)};
}

/// From shares of the window, which count downwards, to pixels of the screen.
Vector2 OnScreen(Vector2 share) {
    // The shares refer to the whole window, black rest included. With a screen of 1800 by 1000 and
    // a margin of 100 by 0, the share (0.5, 0.25) becomes (1000, 750) and then (900, 750). A place
    // in the black rest comes out below 0 or beyond the size.
    return Vector2{share.x, 1 - share.y} * (Screen::size() + Screen::margin() * 2) - Screen::margin();
}

/// When its display goes, Xlib ends the process, in the middle of what the other threads do.
void EndBeforeXlib() {
    using Handler = int (*)(void* display);
    // Looked up while running, so the game also starts where there is no Xlib. The handler may not
    // come back: it has no value to return, and Xlib would then exit by itself.
    void* library = SDL_LoadObject("libX11.so.6");
    auto* set = library ? SDL_LoadFunction(library, "XSetIOErrorHandler") : nullptr;
    if (set) reinterpret_cast<Handler (*)(Handler)>(set)([](void*) -> int { Application::LoseDisplay(); });
}

}  // namespace

// Needs no window, so it can also tell why there is none. The death signal is set in the forked
// process and outlasts the start of another program there; Linux sends it when the thread that
// forked ends.
void Window::ShowMessage(const std::string& text) {
    // SDL shows it from a process of its own, which would outlive this one.
    pthread_atfork(nullptr, nullptr, [] { prctl(PR_SET_PDEATHSIG, SIGTERM); });
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, GAME_TITLE, text.c_str(), nullptr);
}

bool Window::hasDisplay() {
    return std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
}

// The order matters: hints before SDL_Init, attributes before the window whose pixel format they
// choose, the window before its context. When SDL, the window or the context fails, this throws
// with SDL's own reason.
Window::Window(Kind kind, Vector2 size) : m_state(new State{kind}) {
    // Left alone, SDL finds the off-screen driver too, but complains first.
    if (kind == Kind::OffScreen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    // Otherwise SDL would catch SIGINT and SIGTERM and make SDL_QUIT of them.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    // Otherwise a finger would also come as a mouse and press twice.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "0");
    bool isSeen = kind == Kind::Seen;
    if (isSeen) EndBeforeXlib();
    auto check = [](bool isRight, const char* what) {
        if (!isRight) throw std::runtime_error(std::string(what) + ": " + SDL_GetError());
    };
    check(SDL_Init(isSeen ? SDL_INIT_VIDEO | SDL_INIT_GAMECONTROLLER : SDL_INIT_VIDEO) == 0, "no display");
    // Where the display doesn't answer SDL goes off screen, and the game would run on with nobody to see it.
    bool isOffScreen = std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen";
    // Whoever sets SDL_VIDEODRIVER has chosen the driver, so then it may be the off-screen one.
    if (isSeen && isOffScreen && !std::getenv("SDL_VIDEODRIVER"))
        throw std::runtime_error("the display doesn't answer; without DISPLAY, two bots fight off screen");
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 16);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 0);
    Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_ALLOW_HIGHDPI;
    flags |= isSeen ? SDL_WINDOW_RESIZABLE : SDL_WINDOW_HIDDEN;
    SDL_Rect place = {0, 0, static_cast<int>(size.x), static_cast<int>(size.y)};
    if (isSeen && !isOffScreen) place = WithinDisplay(size);
    m_state->window = SDL_CreateWindow(GAME_TITLE, place.x, place.y, place.w, place.h, flags);
    check(m_state->window, "no window");
    m_state->context = SDL_GL_CreateContext(m_state->window);
    check(m_state->context, "no OpenGL ES 3");
    // With 1, Present waits for the display's refresh; pictures off screen needn't wait.
    SDL_GL_SetSwapInterval(isSeen ? 1 : 0);
    m_state->MeasureScreen();
    // SDL may begin with text input on, but letters shall arrive as text only after
    // OnScreenKeyboard::Show.
    SDL_StopTextInput();
}

bool Window::isHidden() const {
    return m_state->isHidden;
}

// The surface borrows the bytes of picture and SDL copies them for the window, so both may go
// afterwards. The format takes four bytes a pixel, so picture needs 4 channels: a row of 64 pixels
// makes 256 bytes.
void Window::icon(Bitmap picture) {
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormatFrom(picture.pixels.data(), picture.width, picture.height, 32,
                                           picture.width * picture.channels, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(m_state->window, surface);
    SDL_FreeSurface(surface);
}

void Window::Present() {
    SDL_GL_SwapWindow(m_state->window);
}

void Window::TakeEvents() {
    SDL_Event event;
    // Keeps the loop from spinning while nobody sees the window. The event that ends the wait has
    // already left the queue, so it must be taken here or it would be lost.
    if (m_state->isHidden && SDL_WaitEventTimeout(&event, 100)) m_state->Take(event);
    while (SDL_PollEvent(&event)) m_state->Take(event);
}

void Window::State::MeasureScreen() {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    Vector2 pixels = {static_cast<float>(width), static_cast<float>(height)};
    // A size of 0 leaves the last one in place. Off screen the pixels are taken as they are,
    // without a margin for a phone's shape.
    if (width > 0 && height > 0) kind == Kind::Seen ? Screen::FitInto(pixels) : Screen::size(pixels);
    float dotsPerInch = 0;
    if (SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(window), &dotsPerInch, nullptr, nullptr) == 0)
        Screen::dotsPerInch(dotsPerInch);
}

// Mouse places count in window units, which can be fewer than the pixels on a dense display, so
// they become shares first. In a window 500 high, y = 125 is the share 0.25 and ends up at three
// quarters of the height.
Vector2 Window::State::Place(int x, int y) const {
    int width = 1, height = 1;
    SDL_GetWindowSize(window, &width, &height);
    return OnScreen({static_cast<float>(x) / static_cast<float>(width),
                     static_cast<float>(y) / static_cast<float>(height)});
}

void Window::State::Take(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
            return Application::Quit();
        case SDL_WINDOWEVENT:
            return TakeWindow(event.window);
        case SDL_KEYDOWN:
            return TakeKey(event.key, true);
        case SDL_KEYUP:
            return TakeKey(event.key, false);
        case SDL_TEXTINPUT:
            return Input::Type(event.text.text);
        case SDL_MOUSEMOTION:
            return Pointers::Move(Pointers::mouse, Place(event.motion.x, event.motion.y));
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button == SDL_BUTTON_LEFT)
                Pointers::Down(Pointers::mouse, Place(event.button.x, event.button.y));
            return;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT)
                Pointers::Up(Pointers::mouse, Place(event.button.x, event.button.y));
            return;
        case SDL_MOUSEWHEEL:
            return Pointers::Wheel(Pointers::position(), {event.wheel.preciseX, event.wheel.preciseY});
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            return TakeFinger(event.tfinger);
        default:
            return Joysticks::Take(event);
    }
}

void Window::State::TakeWindow(const SDL_WindowEvent& event) {
    switch (event.event) {
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            return MeasureScreen();
        case SDL_WINDOWEVENT_MINIMIZED:
        case SDL_WINDOWEVENT_HIDDEN:
            isHidden = true;
            return;
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_MAXIMIZED:
        case SDL_WINDOWEVENT_SHOWN:
            isHidden = false;
            return;
        // What is let go while another window has the focus may not be reported here, and would
        // stay pressed.
        case SDL_WINDOWEVENT_FOCUS_LOST:
            Input::ReleaseAll();
            Pointers::CancelAll();
            return;
        default:
            return;
    }
}

// Backspace and Enter don't come as SDL_TEXTINPUT, so they are typed from here. That happens
// before repeats are dropped: holding Backspace goes on deleting, while Input::Press comes once
// for a held key.
void Window::State::TakeKey(const SDL_KeyboardEvent& event, bool isDown) {
    Key key = KeyOf(event.keysym);
    if (isDown && key == Key::Backspace) Input::Type("\b");
    if (isDown && key == Key::Enter) Input::Type("\n");
    if (event.repeat) return;
    if (key == Key::F11) {
        bool isFull = SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN_DESKTOP;
        if (isDown) SDL_SetWindowFullscreen(window, isFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
        return;
    }
    isDown ? Input::Press(key) : Input::Release(key);
}

void Window::State::TakeFinger(const SDL_TouchFingerEvent& event) {
    // 31 bits fit an int without touching its sign: 0x100000002 becomes 2.
    int finger = static_cast<int>(event.fingerId & 0x7fffffff);
    Vector2 place = OnScreen({event.x, event.y});
    if (event.type == SDL_FINGERDOWN) return Pointers::Down(finger, place);
    if (event.type == SDL_FINGERUP) return Pointers::Up(finger, place);
    Pointers::Move(finger, place);
}

// The keyboard on the screen

namespace {
bool isShown = false;
}

void OnScreenKeyboard::Show() {
    // Without SDL's video there is no text input to switch.
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StartTextInput();
    // On a desktop without such a keyboard typing is on, and isVisible() still says false.
    isShown = SDL_HasScreenKeyboardSupport();
}

void OnScreenKeyboard::Hide() {
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StopTextInput();
    isShown = false;
}

bool OnScreenKeyboard::isVisible() {
    return isShown;
}

void OnScreenKeyboard::isVisible(bool value) {
    isShown = value;
}
